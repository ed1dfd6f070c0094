/*
 * Holds the transitions to the ticket screens that several screens share. The variants with a
 * confirmation look at TicketsCount and either go on or put TicketConfirmState in between. Where
 * data is needed first, a loading screen is shown, the request is sent from its callback, and the
 * next state is made from the response.
 */
#include "sdk/support/screens/BaseViewState.h"

#include "sdk/support/screens/SupportOverlayController.h"
#include "sdk/support/screens/TicketStates.h"

namespace KelvorinSDK {

void BaseViewState::SetHeaderHeight(float height, float seconds) {
    Controller().CurrentOverlay().Canvas().RebuildByHeader(height, seconds);
}

void BaseViewState::TransitionToListWithConfirm(Pointer back, std::string_view loadingScreen) {
    if (Controller().TicketsCount > 0) {
        TicketsListTransition(std::move(back), loadingScreen);
    } else {
        // The empty string stands for no common question, since this way does not start from one.
        Controller().Transition(std::make_shared<TicketConfirmState>(std::move(back), ""));
    }
}

void BaseViewState::TransitionToFormWithConfirm(Pointer back, const std::string& faqId) {
    if (Controller().TicketsCount > 0) {
        TransitionToForm(std::move(back), faqId);
    } else {
        Controller().Transition(std::make_shared<TicketConfirmState>(std::move(back), faqId));
    }
}

void BaseViewState::TransitionToForm(Pointer back, const std::string& faqId) {
    Controller().Transition(std::make_shared<TicketFormState>(std::move(back), faqId));
}

void BaseViewState::TicketsListTransition(Pointer back, std::string_view loadingScreen) {
    DoWithLoadingScreen(loadingScreen, [this, back = std::move(back)] {
        Controller().Server().GetTickets().Send().Done(
            WhileWaiting([this, back](const ServerResponse<std::vector<Ticket>>& response) {
                // Closed before the response is checked, so that a failed request does not leave
                // the loading screen standing over this one.
                CloseLoadingScreen();
                if (!Controller().IsResponseValid(response)) return;
                Controller().SetTickets(*response.data);
                // The list is stored in the controller before the transition, so it is there when
                // TicketsListState is entered.
                Controller().Transition(std::make_shared<TicketsListState>(back));
            }));
    });
}

void BaseViewState::TransitionToTicket(const Ticket& ticket) {
    // The ticket is captured by value, because the caller's reference may be gone by the time the
    // answer comes.
    DoWithLoadingScreen(SupportViewNames::LOADING_SCREEN, [this, ticket] {
        const auto open = [this, ticket](const ServerResponse<std::vector<Message>>& response) {
            CloseLoadingScreen();
            if (!Controller().IsResponseValid(response)) return;
            // Passes PreviousState() instead of this screen, so the ticket does not lead back
            // here.
            Controller().Transition(std::make_shared<TicketState>(PreviousState(), ticket, *response.data));
        };
        Controller().Server().GetMessages(ticket.id).Send().Done(WhileWaiting(open));
    });
}

}  // namespace KelvorinSDK

#pragma once

#include <string>

#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/screens/SupportOverlayState.h"

namespace KelvorinSDK {

// What screens have in common from which the player can go to the tickets.
class BaseViewState : public SupportOverlayState {
public:
    using SupportOverlayState::SupportOverlayState;

protected:
    // The height of what the screen has on top; 0 without anything.
    void SetHeaderHeight(float height, float seconds = 0);

    // Leads to the player's tickets, or if there are none to the question whether to write one. `back` is
    // where the way back leads.
    void TransitionToListWithConfirm(Pointer back, std::string_view loadingScreen);
    // The form for a new ticket, behind the same question. It may be about a question that did not help.
    void TransitionToFormWithConfirm(Pointer back, const std::string& faqId);
    void TransitionToForm(Pointer back, const std::string& faqId);
    void TicketsListTransition(Pointer back, std::string_view loadingScreen);
    // The way back from the ticket skips this screen.
    void TransitionToTicket(const Ticket& ticket);
};

}  // namespace KelvorinSDK

#pragma once

#include <string>

#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/screens/SupportOverlayState.h"

namespace KelvorinSDK {

// The base of all screens: sets the height of the header, and leads to the player's tickets.
class BaseViewState : public SupportOverlayState {
public:
    using SupportOverlayState::SupportOverlayState;

protected:
    // The height of what the screen has on top; 0 without anything.
    void SetHeaderHeight(float height, float seconds = 0);

    // Leads to the player's tickets, or if there are none to the question whether to write one. `back` is
    // where the way back leads.
    void TransitionToListWithConfirm(Pointer back, std::string_view loadingScreen);
    // Leads to the form for a new ticket; players without tickets are asked that question first. `faqId` is
    // the common question that did not help, if any.
    void TransitionToFormWithConfirm(Pointer back, const std::string& faqId);
    void TransitionToForm(Pointer back, const std::string& faqId);
    void TicketsListTransition(Pointer back, std::string_view loadingScreen);
    // From the ticket, the way back leads over the list to this screen's PreviousState().
    void TransitionToTicket(const Ticket& ticket);
};

}  // namespace KelvorinSDK

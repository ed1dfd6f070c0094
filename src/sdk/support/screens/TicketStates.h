#pragma once

#include <string>
#include <vector>

#include "sdk/support/api/SupportRecords.h"
#include "sdk/support/lib/Updater.h"
#include "sdk/support/screens/BaseViewState.h"
#include "sdk/support/windows/TicketWindow.h"
#include "sdk/support/windows/TicketWindows.h"

namespace KelvorinSDK {

// The first screen for players who want to see their tickets: asks the server how many there are.
class TicketListLoadingScreenState : public BaseViewState {
protected:
    void OnEnterState() override;
};

// The first screen for players who want to write a ticket: leads to the form.
class TicketFormLoadingScreenState : public BaseViewState {
protected:
    void OnEnterState() override;
};

// Asks players who have no tickets yet whether to write one.
class TicketConfirmState : public BaseViewState {
public:
    TicketConfirmState(Pointer previous, std::string faqId)
        : BaseViewState(std::move(previous)), _faqId(std::move(faqId)) {}

protected:
    void OnEnterState() override;

private:
    void OnCreateTicketButtonClick() { TransitionToForm(PreviousState(), _faqId); }

    std::string _faqId;
};

// What screens with attached pictures share.
class AttachingState : public BaseViewState {
public:
    using BaseViewState::BaseViewState;

protected:
    // Lets the player choose a picture, which then goes to the function.
    void PickImage(std::function<void(const GalleryPickerResult&)> picked);
    // Uploads all at once and tells their addresses, in the same order. A failure ends the wait with a
    // notice.
    void Upload(const std::vector<GalleryPickerResult>& images,
                std::function<void(std::vector<std::string>)> done);
};

// Takes a new ticket: first its pictures go to the server, then the ticket itself.
class TicketFormState : public AttachingState {
public:
    TicketFormState(Pointer previous, std::string faqId)
        : AttachingState(std::move(previous)), _faqId(std::move(faqId)) {}

protected:
    void OnEnterState() override;
    void OnExitState() override;

private:
    void OnCreateTicketButtonClick(const TicketFormWindow::TicketData& data);
    void OnAddFileButtonClick();
    void Send(const TicketFormWindow::TicketData& data);
    void CreateTicket(const TicketFormWindow::TicketData& data, const NewTicket& ticket);
    void Await(const Promise<ServerResponse<Ticket>>& answer);
    void OnCreateTicket();
    void FindLetter(std::function<void()> otherwise, bool isSending = false);

    std::string _faqId;
    engine::Ref<TicketFormWindow> _window;
    bool _isAwaiting = false;  // the answer to the letter that was sent last
    bool _isSent = false;      // so the form is empty
};

// The player's tickets, kept up to date.
class TicketsListState : public BaseViewState {
public:
    using BaseViewState::BaseViewState;

protected:
    void OnEnterState() override;
    void OnExitState() override;

private:
    void OnTicketSelected(const std::string& id);
    void OnCreateTicketButtonClick() { TransitionToForm(shared_from_this(), ""); }
    void UpdateTickets(int = 0);
    void ShowTickets();

    engine::Ref<TicketsListWindow> _window;
    engine::Ref<TicketsListHeaderWindow> _header;
    UpdateTaskToken _updateToken;
};

// The talk about one ticket, kept up to date. The way back leads to the list, which is fetched anew.
class TicketState : public AttachingState {
public:
    TicketState(Pointer previous, Ticket ticket, std::vector<Message> messages)
        : AttachingState(std::move(previous)), _ticket(std::move(ticket)), _messages(std::move(messages)) {
        _lastMessage.Resolve();
    }

protected:
    void OnEnterState() override;
    void OnExitState() override;
    void OnBackButtonClick() override;

private:
    void OnPostMessageButtonClick(const std::string& text);
    void OnPostImageButtonClick(const std::vector<GalleryPickerResult>& images);
    void OnRateClick(int rating, const std::string& comment);
    // Each message goes out when the one before has been answered, so that they arrive in their order.
    Promise<ServerResponse<engine::Json>> SendMessage(const std::string& text,
                                                      const std::vector<std::string>& images = {});
    // Comes back as a draft if the program ends before the answer.
    Promise<ServerResponse<engine::Json>> SendText(DraftStore::SentMessage message);
    // For the answer to what the player has sent: a failure is told wherever he is by then, and goes to the
    // function, which puts everything back.
    auto Sent(std::function<void(TicketWindow& window)> fail);
    void OnAddFileButtonClick();
    void OnToTicketClick(int issue);
    void OnUpdateTicket(int = 0);
    void SetMessages(std::vector<Message> messages);

    Ticket _ticket;
    std::vector<Message> _messages;  // as the server told them
    Promise<> _lastMessage;          // resolved when nothing is under way
    engine::Ref<TicketWindow> _window;
    UpdateTaskToken _updateToken;
};

}  // namespace KelvorinSDK

/*
 * Leads the player through tickets: from loading to a confirmation, the form, the list and the
 * talk. Screens fill their windows and subscribe on entry, ask the server through the controller,
 * and wrap answers in WhileHere or WhileWaiting, so that late ones do not touch a screen that was
 * left. Answers that count wherever the player is hold references to the window, the drafts or the
 * controller instead. The ticket list and the last letter live in the controller, so they outlast
 * a single screen. WhileWaiting must be called inside DoWithLoadingScreen, which makes the token
 * it relies on.
 */
#include "sdk/support/screens/TicketStates.h"

#include <algorithm>

#include "engine/base/Contains.h"
#include "engine/base/Format.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/SupportEvents.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/screens/SupportOverlayController.h"
#include "sdk/support/windows/GalleryWindow.h"

namespace KelvorinSDK {

using engine::on;
using Names = SupportViewNames;

// --- ways in ---

void TicketListLoadingScreenState::OnEnterState() {
    DoWithLoadingScreen(Names::START_LOADING_SCREEN, [this] {
        // WhileHere is enough here: this screen has no window of its own, so the back button
        // leaves it altogether rather than only ending the wait. After a failure there is nothing
        // to show, so the overlay closes once the notice is dismissed.
        Controller().Server().Init().Send().Done(WhileHere([this](const ServerResponse<Faq>& response) {
            const auto close = on<&SupportOverlayController::Close>(&Controller());
            if (!Controller().IsResponseValid(response, close)) return;
            Controller().TicketsCount = response.data->tickets;
            TransitionToListWithConfirm(nullptr, Names::START_LOADING_SCREEN);
        }));
    });
}

void TicketFormLoadingScreenState::OnEnterState() {
    DoWithLoadingScreen(Names::START_LOADING_SCREEN, [this] { TransitionToForm(nullptr, ""); });
}

void TicketConfirmState::OnEnterState() {
    SetHeaderHeight(0);
    auto& window = Take<TicketConfirmWindow>(Names::TICKET_CONFIRM_WINDOW);
    Subscribe(window.CreateTicketClickEvent, on<&TicketConfirmState::OnCreateTicketButtonClick>(this));
    Subscribe(window.CancelingClickEvent, on<&TicketConfirmState::OnBackButtonClick>(this));
    window.Open();
}

// --- pictures ---

void AttachingState::PickImage(std::function<void(const GalleryPickerResult&)> picked) {
    auto& gallery = Take<GalleryWindow>(Names::GALLERY_WINDOW);
    gallery.Show(WhileHere([this, picked = std::move(picked)](const std::string& path) {
        DoWithLoadingScreen(Names::LOADING_SCREEN, [this, path, picked] {
            // Wrapped only now, when the wait for this picture has begun. If the player ends that
            // wait, the picture is dropped and `picked` is never called.
            Gallery::PickImage(path, WhileWaiting([this, picked](const GalleryPickerResult& result) {
                                   CloseLoadingScreen();
                                   picked(result);
                               }));
        });
    }));
}

void AttachingState::Upload(const std::vector<GalleryPickerResult>& images,
                            std::function<void(std::vector<std::string>)> done) {
    // Each answer writes to its own index, so the order holds however the answers come in. With
    // three pictures answered as 2, 0, 1, the counter goes 3, 2, 1, 0 and `done` runs once, with
    // the addresses in the order 0, 1, 2. An empty list sends nothing and never calls `done`,
    // which is why Send goes round this method for a ticket without pictures.
    const auto addresses = std::make_shared<std::vector<std::string>>(images.size());
    const auto missing = std::make_shared<size_t>(images.size());
    for (size_t i = 0; i < images.size(); ++i) {
        const auto take = [this, i, addresses, missing, done](const ServerResponse<ImageUrl>& response) {
            if (!Controller().IsResponseValid(response)) {
                // Drops the token that the other uploads are wrapped with, so one failure gives
                // one notice and `done` is not called.
                CloseLoadingScreen();  // nobody waits for the others now
                return;
            }
            (*addresses)[i] = response.data->url;
            if (--*missing == 0) done(*addresses);
        };
        Controller()
            .Server()
            .UploadImage(images[i].fileName, images[i].bytes)
            .Send()
            .Done(WhileWaiting(take));
    }
}

// --- form ---

void TicketFormState::OnEnterState() {
    // The same state can be entered again by the way back, so what the last visit left in the
    // flags must not count.
    _isAwaiting = _isSent = false;
    SetHeaderHeight(0);
    auto& window = Take<TicketFormWindow>(Names::TICKET_FORM_WINDOW);
    _window = &window;
    // The form is filled from the drafts before FindLetter runs, because FindLetter compares the
    // old letter with what the window holds.
    window.SetData(Controller().Drafts(), _faqId);
    Subscribe(window.CreateTicketButtonClickEvent, on<&TicketFormState::OnCreateTicketButtonClick>(this));
    Subscribe(window.CancelButtonClickEvent, on<&TicketFormState::OnBackButtonClick>(this));
    Subscribe(window.OnAddFileButtonClickEvent, on<&TicketFormState::OnAddFileButtonClick>(this));
    window.Open();
    if (Controller().Drafts().NewTalk.Unanswered.empty()) return;
    DoWithLoadingScreen(Names::LOADING_SCREEN, [this] { FindLetter([this] { CloseLoadingScreen(); }); });
}

// The program or the connection ended before the answer to the letter came: it may have become the newest
// ticket.
void TicketFormState::FindLetter(std::function<void()> otherwise, bool isSending) {
    // With no letter open, `otherwise` runs at once and no request is made. If there is one, the
    // newest ticket's messages show whether it arrived. If it did and the form still holds it, the
    // form is cleared and the list follows; if not, `otherwise` goes on: it ends the wait on
    // entry, or sends the form's letter after a click.
    if (Controller().Drafts().NewTalk.Unanswered.empty()) return otherwise();
    const auto settle = [this, otherwise](const std::vector<Message>& messages) {
        DraftStore& drafts = Controller().Drafts();
        const std::string letter = std::exchange(drafts.NewTalk.Unanswered, {}).back().Text;
        drafts.Changed();
        const bool hasArrived = engine::Contains(messages, letter, &Message::text);
        // A letter that the player has changed since, by a picture say, counts as a new one.
        const auto& last = Controller().LastLetter;
        // While the program has kept running, the whole letter can be compared, pictures included.
        // After a restart LastLetter is empty and only the text is left to go by.
        const bool isSame = last ? _window->Holds(last->Data) : letter == _window->Message();
        if (!hasArrived || !isSame) return otherwise();
        _window->Clear();
        OnCreateTicket();
    };
    const auto giveUp = [this, otherwise, isSending](const auto& response) {
        // Status 0 means that no answer came at all. On entry that merely ends the wait, and the
        // letter stays open for the next look. When sending, it stops here with a notice. Another
        // status, such as 500, lets the sending go on.
        if (response.httpStatusCode != 0 || !isSending) return otherwise();
        // Without a connection a new letter would not arrive either, and the one before would be forgotten.
        CloseLoadingScreen();
        Controller().IsResponseValid(response);
    };
    const auto look = [this, settle, giveUp](const ServerResponse<std::vector<Ticket>>& tickets) {
        if (!tickets.data) return giveUp(tickets);
        Controller().SetTickets(*tickets.data);
        // Only a ticket from after the letter counts: an earlier one may read the same.
        const size_t known = Controller().Drafts().NewTalk.Unanswered.back().KnownMessages;
        // If 3 tickets were known when the letter went out and the server lists 3, nothing was
        // added and the letter counts as not arrived. If it lists 4, the newest one is read. Being
        // above `known` also means that the list is not empty, which max_element needs before its
        // result is used.
        if (tickets.data->size() <= known) return settle({});
        const Ticket& newest = *std::ranges::max_element(*tickets.data, {}, &Ticket::created);
        Controller().Server().GetMessages(newest.id).Send().Done(
            WhileWaiting([settle, giveUp](const ServerResponse<std::vector<Message>>& messages) {
                if (!messages.data) return giveUp(messages);
                settle(*messages.data);
            }));
    };
    Controller().Server().GetTickets().Send().Done(WhileWaiting(look));
}

void TicketFormState::OnAddFileButtonClick() {
    PickImage([this](const GalleryPickerResult& result) { _window->OnImagePicked(result); });
}

void TicketFormState::OnCreateTicketButtonClick(const TicketFormWindow::TicketData& data) {
    // The look for an earlier letter comes before the sending. In the other order, a letter that
    // had arrived without an answer would become a second ticket.
    DoWithLoadingScreen(Names::LOADING_SCREEN,
                        [this, data] { FindLetter([this, data] { Send(data); }, true); });
}

void TicketFormState::Send(const TicketFormWindow::TicketData& data) {
    // The player has ended the wait, and sends the same letter again before its answer has come.
    const auto& last = Controller().LastLetter;
    if (last && last->Answer.State() == PromiseState::Pending && _window->Holds(last->Data)) {
        // Joins the request under way instead of making another. If this visit already listens,
        // nothing is added, or the answer would be handled twice. After leaving and coming back
        // the flag is false again, so the new visit has to join.
        if (!_isAwaiting) Await(last->Answer);
        return;
    }
    const auto create = [this, data](std::vector<std::string> addresses) {
        // The copy gets the addresses of the uploaded pictures, while `data` keeps the pictures as
        // they were picked, so that Holds can later compare it with the form.
        NewTicket ticket = data.ticket;
        ticket.images = std::move(addresses);
        CreateTicket(data, ticket);
    };
    if (data.images.empty()) return create({});
    Upload(data.images, create);
}

// From here on the answer counts wherever the player is: the form must not offer for a second time what has
// become a ticket.
void TicketFormState::CreateTicket(const TicketFormWindow::TicketData& data, const NewTicket& ticket) {
    const auto answer = Controller().Server().CreateTicket(ticket).Send();
    Controller().LastLetter = {data, answer};
    DraftStore& drafts = Controller().Drafts();
    // For a new ticket KnownMessages holds the number of tickets, not of messages: FindLetter
    // checks it against the length of the ticket list.
    const DraftStore::SentMessage letter{.Text = ticket.message,
                                         .KnownMessages = size_t(Controller().TicketsCount)};
    drafts.Await(drafts.NewTalk, letter, answer);
    // Not tied to the visit, so the form and the drafts learn of the answer even after the screen
    // was left, as long as they exist. It is registered ahead of Await, whose own handler asks
    // whether the form is empty. An error with status 0 leaves open whether the letter arrived, so
    // it is kept for FindLetter; an error with another status is an answer, and nothing is kept.
    answer.Done([window = _window, drafts = engine::Ref(&drafts), data,
                 letter](const ServerResponse<Ticket>& response) {
        if (response.data && window) window->OnCreateTicket(data);
        const bool isUnanswered = response.isError && response.httpStatusCode == 0;
        if (isUnanswered && drafts) drafts->NewTalk.Unanswered = {letter};
    });
    Await(answer);
}

void TicketFormState::Await(const Promise<ServerResponse<Ticket>>& answer) {
    _isAwaiting = true;
    // Ending the wait does not end this: if the ticket is created and the form is empty, the list
    // still opens. If the player has written something else meanwhile, the form stays, and no
    // notice appears for a success.
    answer.Done(WhileHere([this](const ServerResponse<Ticket>& response) {
        _isAwaiting = false;
        // The wait goes on until the list is in sight: nobody is to see the form that is empty by now.
        if (response.data && _window->IsEmpty()) {
            // Added before the list opens, since the list first shows what the controller holds
            // and only later asks the server.
            Controller().AddTicket(*response.data);
            return OnCreateTicket();
        }
        CloseLoadingScreen();
        Controller().IsResponseValid(response);
    }));
}

// The form, which is empty by now, is not to shine through while the wait fades.
void TicketFormState::OnExitState() {
    if (_isSent) _window->ForceClose();
}

// The way back from the list is not to lead to the form, nor to an older list.
void TicketFormState::OnCreateTicket() {
    // Set before the transition, because OnExitState reads it when the form is left.
    _isSent = true;
    // If the form was opened from a list whose previous screen is P, the new list gets P. If it
    // was opened from P itself, the new list gets P as well.
    const bool isFromList = std::dynamic_pointer_cast<TicketsListState>(PreviousState()) != nullptr;
    Controller().Transition(
        std::make_shared<TicketsListState>(isFromList ? PreviousState()->PreviousState() : PreviousState()));
}

// --- list ---

void TicketsListState::OnEnterState() {
    auto& header = Take<TicketsListHeaderWindow>(Names::TIKETS_LIST_HEADER);
    auto& window = Take<TicketsListWindow>(Names::TICKETS_LIST_WINDOW);
    _header = &header;
    _window = &window;
    Subscribe(header.CreateTicketEvent, on<&TicketsListState::OnCreateTicketButtonClick>(this));
    Subscribe(window.ElementSelectEvent, on<&TicketsListState::OnTicketSelected>(this));
    Subscribe(SupportEvents::MessageCameEvent(), on<&TicketsListState::UpdateTickets>(this));
    header.Open();
    // The height comes from the header once it is open. Screens without a header, such as the
    // form, pass 0 instead.
    SetHeaderHeight(header.Object().Rectangle()->Size().Y);
    ShowTickets();
    window.Open();
    window.ScrollToTop();
    _updateToken = Updater::AddTask([this] { UpdateTickets(); }, SupportConstants::UPDATE_TASK_INTERVAL);
}

void TicketsListState::OnExitState() {
    // The task holds a plain pointer to this state, so it must not outlive the visit. An answer
    // already on its way is stopped by WhileHere.
    Updater::RemoveTask(_updateToken);
}

void TicketsListState::ShowTickets() {
    _header->SetUnreadMessageCount(Controller().TicketsCount);
    _window->SetTickets(Controller().Emoji(), Controller().Tickets());
}

// A failure is not worth a notice: what is there stays, and the next look may have more luck.
void TicketsListState::UpdateTickets(int) {
    Controller().Server().GetTickets().Send().Done(
        WhileHere([this](const ServerResponse<std::vector<Ticket>>& response) {
            if (!response.data) return;
            Controller().SetTickets(*response.data);
            ShowTickets();
        }));
}

void TicketsListState::OnTicketSelected(const std::string& id) {
    const auto& tickets = Controller().Tickets();
    const auto found = std::ranges::find(tickets, id, &Ticket::id);
    // An id that the latest list no longer holds is passed over without a word.
    if (found != tickets.end()) TransitionToTicket(*found);
}

// --- talk ---

void TicketState::OnEnterState() {
    auto& header = Take<TicketHeaderWindow>(Names::TIKET_HEADER);
    auto& window = Take<TicketWindow>(Names::TICKET_WINDOW);
    _window = &window;
    Subscribe(window.ToTicketClickEvent, on<&TicketState::OnToTicketClick>(this));
    Subscribe(window.RateEvent, on<&TicketState::OnRateClick>(this));
    Subscribe(window.PostMessageButtonClickEvent, on<&TicketState::OnPostMessageButtonClick>(this));
    Subscribe(window.PostImageButtonClickEvent, on<&TicketState::OnPostImageButtonClick>(this));
    Subscribe(window.OnAddFileButtonClickEvent, on<&TicketState::OnAddFileButtonClick>(this));
    Subscribe(SupportEvents::MessageCameEvent(), on<&TicketState::OnUpdateTicket>(this));
    header.SetData(_ticket.subject, _ticket.issue);
    header.Open();
    SetHeaderHeight(header.Object().Rectangle()->Size().Y);
    window.Open();
    DraftStore& drafts = Controller().Drafts();
    // The draft is settled against the messages before the window reads it; the other way round,
    // the window would be filled from the unsettled draft.
    drafts.Settle(drafts.Talks[_ticket.id], _messages);
    window.SetData(drafts, Controller().Emoji(), Controller().Pictures(), _ticket, _messages, _ticket.status);
    Controller().ReadTicket(_ticket.id);
    _updateToken = Updater::AddTask([this] { OnUpdateTicket(); }, SupportConstants::UPDATE_TASK_INTERVAL);
}

void TicketState::OnExitState() {
    Updater::RemoveTask(_updateToken);
}

void TicketState::OnBackButtonClick() {
    Controller().Transition(std::make_shared<TicketsListState>(PreviousState()));
}

void TicketState::OnUpdateTicket(int) {
    Controller()
        .Server()
        .GetMessages(_ticket.id)
        .Send()
        .Done(WhileHere([this](const ServerResponse<std::vector<Message>>& response) {
            // The answer may lack a message that is still on its way, which would vanish from sight.
            if (_lastMessage.State() == PromiseState::Pending) return;
            // A talk never gets shorter.
            if (response.data && response.data->size() > _messages.size()) SetMessages(*response.data);
        }));
}

void TicketState::SetMessages(std::vector<Message> messages) {
    _messages = std::move(messages);
    // Only the messages were fetched, so no status is passed; it was given to the window on entry.
    _window->SetData(Controller().Drafts(), Controller().Emoji(), Controller().Pictures(), _ticket, _messages,
                     std::nullopt);
    Controller().ReadTicket(_ticket.id);
}

// The return type is deduced, so this body has to stand above the methods that call it. The
// handler holds references rather than `this`, because it may run after the screen is gone. It
// puts things back first and then shows the notice, which is left out if the overlay has been
// closed.
auto TicketState::Sent(std::function<void(TicketWindow& window)> fail) {
    return [controller = engine::Ref(&Controller()), window = _window,
            fail = std::move(fail)](const ServerResponse<engine::Json>& response) {
        if (!response.isError) return;
        if (window) fail(*window);
        if (controller && controller->IsOpen()) controller->IsResponseValid(response);
    };
}

Promise<ServerResponse<engine::Json>> TicketState::SendMessage(const std::string& text,
                                                               const std::vector<std::string>& images) {
    const Promise<ServerResponse<engine::Json>> answer;
    const auto request = Controller().Server().SendMessage(_ticket.id, text, MessageType::Message, images);
    // The new answer takes the place of the last one, and the request starts when that last one
    // resolves. If A and B are posted quickly, B waits for A's answer. A failure resolves it too,
    // so it does not hold up what follows. The constructor resolves the first link, so the first
    // message goes out at once. Nothing here depends on the visit, so the queue goes on after the
    // player leaves.
    std::exchange(_lastMessage, answer).Done([request, answer] {
        request.Send().Done(
            [answer](const ServerResponse<engine::Json>& response) { answer.Resolve(response); });
    });
    return answer;
}

Promise<ServerResponse<engine::Json>> TicketState::SendText(DraftStore::SentMessage message) {
    const auto answer = SendMessage(message.Text);
    // Counted at the moment of sending, so that an older message with the same words can be told
    // from this one.
    message.KnownMessages = _messages.size();
    DraftStore& drafts = Controller().Drafts();
    drafts.Await(drafts.Talks[_ticket.id], std::move(message), answer);
    return answer;
}

void TicketState::OnPostMessageButtonClick(const std::string& text) {
    const auto answer = SendText({.Text = text});
    // The id goes along because the answer may come after this talk was left. The second handler
    // only refreshes what is on show, so it is tied to the visit.
    answer.Done(Sent([id = _ticket.id, text](TicketWindow& window) { window.OnMessageFailed(id, text); }));
    answer.Done(WhileHere([this](const ServerResponse<engine::Json>&) { OnUpdateTicket(); }));
}

void TicketState::OnPostImageButtonClick(const std::vector<GalleryPickerResult>& images) {
    DoWithLoadingScreen(Names::LOADING_SCREEN, [this, images] {
        Upload(images, [this, images](const std::vector<std::string>& addresses) {
            // From here on they may arrive: they must not be sent for a second time.
            _window->OnImagesSent();
            // Goes through SendMessage rather than SendText, so no draft is recorded; after a
            // failure the pictures come back through OnImagesFailed.
            const auto answer = SendMessage("", addresses);
            answer.Done(WhileHere([this](const ServerResponse<engine::Json>& response) {
                CloseLoadingScreen();
                if (!response.isError) OnUpdateTicket();
            }));
            answer.Done(
                Sent([id = _ticket.id, images](TicketWindow& window) { window.OnImagesFailed(id, images); }));
        });
    });
}

void TicketState::OnAddFileButtonClick() {
    PickImage([this](const GalleryPickerResult& result) { _window->OnImagePicked(result); });
}

// A rating is only a number, and ends the talk. So what the player adds in words is sent before it, as a
// message, wherever the player is by then.
void TicketState::OnRateClick(int rating, const std::string& comment) {
    // Set at once, and taken back by the handler below if the rating does not get through.
    _ticket.rating = rating;
    const auto unrated = [this, id = _ticket.id](const std::string& unsaid) {
        return Sent([self = engine::Ref(this), id, unsaid](TicketWindow& window) {
            if (self) self->_ticket.rating.reset();
            window.OnRateFailed(id, unsaid);
        });
    };
    const auto rate = [request = Controller().Server().RateTicket(_ticket.id, uint8_t(rating))](
                          const auto& fail) { request.Send().Done(fail); };
    // Without words there is nothing to send first, and nothing to give back if the rating fails.
    if (comment.empty()) return rate(unrated(""));
    const auto answer = SendText({.Text = comment, .IsComment = true});
    // Both handlers are made now, while this state certainly exists, since the answer may come
    // after it is gone. `said` gives back no words because they have arrived; `unsaid` gives back
    // the comment.
    answer.Done(
        [rate, said = unrated(""), unsaid = unrated(comment)](const ServerResponse<engine::Json>& response) {
            // A closed ticket takes no more words, but still the stars.
            const bool isRefused = response.httpStatusCode >= 400 && response.httpStatusCode < 500;
            // A status of 403 counts as refused: the rating is still sent, and the words come back
            // only if it fails too. With 500 or 0 the rating is not sent, and both the words and
            // the stars are put back.
            if (response.isError && !isRefused) return unsaid(response);
            rate(isRefused ? unsaid : said);
        });
}

void TicketState::OnToTicketClick(int issue) {
    const auto& tickets = Controller().Tickets();
    const auto found = std::ranges::find(tickets, issue, &Ticket::issue);
    if (found != tickets.end()) {
        TransitionToTicket(*found);
    } else {
        KelvorinDebug::LogError(SupportConstants::LOG_TYPE,
                                engine::Format("Ticket with issue: {0} not found!", issue));
    }
}

}  // namespace KelvorinSDK

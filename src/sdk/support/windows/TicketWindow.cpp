/*
 * Shows the talk of one ticket, sends words, pictures and a rating, and keeps what is unsent for
 * each ticket in the DraftStore. SetData stores the stores and the messages, changes over to
 * another talk if the id differs, and calls Show, which rebuilds the rows and works out from the
 * messages which of the lower parts are to be seen. Sending goes out by events; the OnFailed
 * methods put back what did not arrive, into the fields if its ticket is still shown, otherwise
 * into its draft. Until SetData has run there are no drafts to write to.
 */
#include "sdk/support/windows/TicketWindow.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/windows/SupportItem.h"
#include "sdk/support/windows/TapTarget.h"

namespace KelvorinSDK {

using engine::on;

namespace {

std::string GetText(std::string_view key) {
    return Localization::GetText(key, SupportConstants::SUPPORT_SHEET);
}

// Switches on the first `count` of the nodes that lie on the stars.
void FillStars(engine::SceneObject& stars, int count) {
    int index = 0;
    for (const auto& star : stars.Children())
        star->FindChild("fill")->SetActive(index++ < count);
}

}  // namespace

void TicketHeaderWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_title", _title)("_number", _number);
}

void TicketHeaderWindow::SetData(const std::string& title, int number) {
    _title->SetText(title);
    _title->Object().SetActive(!title.empty());
    _number->SetText(engine::Format("{0} #{1}", GetText("Support.Ticket.Request"), number));
}

// --- a message ---

static void ReadValue(const engine::Json& json, MessageRole& role) {
    constexpr std::string_view Names[] = {"user", "support", "bot", "system"};
    // The place in the list gives the role: "user" is 1 and "system" 4. An unknown name is logged
    // and comes out as 5.
    const auto* name = std::ranges::find(Names, std::string_view(json.AsString()));
    if (name == std::end(Names)) engine::Console::Error("Nobody has the role " + json.AsString());
    role = MessageRole(name - Names + 1);
}

void MessageSideView::Bind(engine::Binder& bind) {
    bind("_message", _message)("_imagePrefab", _imagePrefab)("_roles", _roles);
}

void MessageSideView::SetData(EmojiService& emojiService, PictureStore& pictures, const Message& message) {
    _message->Object().SetActive(!message.text.empty());
    _message->SetText(emojiService, message.text);
    // The views are kept and used again, and new ones are copied only when a message has more
    // pictures than any before it in this view. After three pictures, a message with one hides the
    // second and third.
    for (size_t i = 0; i < message.attachment.size(); ++i) {
        if (i == _imageViewsPool.size()) {
            engine::SceneObject& prefab = _imagePrefab->Object();
            _imageViewsPool.emplace_back(engine::Template::Copy(prefab, prefab.Parent()).Get<ImageView>());
        }
        _imageViewsPool[i]->SetData(pictures, message.attachment[i].Address());
    }
    for (size_t i = message.attachment.size(); i < _imageViewsPool.size(); ++i)
        _imageViewsPool[i]->Object().SetActive(false);
}

void TicketMessage::Bind(engine::Binder& bind) {
    bind("_name", _name)("_date", _date)("_who", _who)("_agentPhoto", _agentPhoto)("_rateRoot", _rateRoot)(
        "_fillStars", _fillStars)("_serviceRoot", _serviceRoot)("_serviceText", _serviceText);
}

void TicketMessage::SetData(EmojiService& emojiService, PictureStore& pictures, const Message& message,
                            std::function<void(int)> onLinkClick) {
    _name->SetText(message.name);
    _date->SetText(GetDateText(message.time));
    // The player's own messages have their name line at the right, the others at the left.
    _who->SetAlignment({message.role == MessageRole::User ? 1.f : 0.f, 0.5f});
    const bool isRating = message.type == MessageType::Rating, isMerge = message.type == MessageType::Merge;
    const bool isUser = message.role == MessageRole::User, isSpoken = !isRating && !isMerge;

    _rateRoot->SetActive(isRating);
    if (isRating) {
        const auto rating = message.GetServiceData<Rating>();
        FillStars(*_fillStars, rating ? rating->rating : 0);
    }
    _serviceRoot->SetActive(isMerge);
    if (isMerge) {
        const ServiceMessage merge = message.GetServiceData<ServiceMessage>().value_or(ServiceMessage());
        // The ticket this one was merged into goes before the one that was merged into it; if
        // neither is known, the line is hidden.
        const int ticket = merge.to != 0 ? merge.to : merge.from;
        _serviceText->Object().SetActive(ticket != 0);
        const std::string text =
            GetText(merge.to != 0 ? "Support.Ticket.MergeTo" : "Support.Ticket.MergeFrom") + " ";
        const std::string number = std::to_string(ticket);
        // Only the number is a link: after a text of 12 bytes, ticket 345 takes the bytes 12 to
        // 15.
        _serviceText->SetText(emojiService, text + number,
                              {{text.size(), text.size() + number.size(), [=] { onLinkClick(ticket); }}});
    }
    MessageSideView* own = nullptr;
    for (MessageSideView* side : Object().GetAllInChildren<MessageSideView>(true)) {
        // The first side that takes the role gets the message and the rest are hidden. For a
        // rating or a merge own stays null, so all of them are hidden.
        if (isSpoken && !own && side->ContainsRoles(message.role)) own = side;
        side->Object().SetActive(side == own);
    }
    if (own) own->SetData(emojiService, pictures, message);

    const bool hasPhoto = !message.agentPhoto.empty() && !isRating && !isUser;
    _agentPhoto->Object().SetActive(hasPhoto);
    if (hasPhoto) _agentPhoto->SetData(pictures, message.agentPhoto);
}

// --- the ticket ---

void TicketWindow::Bind(engine::Binder& bind) {
    BaseSupportListWindow::Bind(bind);
    bind("_messagePrefab", _rows.Prefab)("_messageInput", _messageInput)("_addFileHelper", _addFileHelper)(
        "_sendMessageButton", _sendMessageButton)("_sendRateButton", _sendRateButton)(
        "_bottomRoot", _bottomRoot)("_rateRoot", _rateRoot)("_thanksRoot", _thanksRoot);
    bind("_starButtons", _starButtons)("_rateMessage", _rateMessage)("_addMessageButton", _addMessageButton);
}

void TicketWindow::OnCreate() {
    _sendMessageButton->CLICK.Add(on<&TicketWindow::PostMessageButtonClick>(this));
    _sendRateButton->CLICK.Add(on<&TicketWindow::SendRate>(this));
    _addMessageButton->CLICK.Add(on<&TicketWindow::AddRateMessage>(this));
    _scrollView->SCROLLED.Add(on<&TicketWindow::OnScrolled>(this));
    _messageInput->OnValueChangedEvent.Add(on<&TicketWindow::OnTextChanged>(this));
    _rateMessage->OnValueChangedEvent.Add(on<&TicketWindow::OnCommentChanged>(this));
    _addFileHelper->ImagesChangedEvent.Add(on<&TicketWindow::ShowBox>(this));
    _addFileHelper->OnAddFileButtonClickEvent.Add(on<&TicketWindow::OnAddFileClick>(this));
    // Each star keeps its own number, counted from 1, so a tap on the third gives a rating of 3.
    int stars = 0;
    for (const auto& star : _starButtons->Children())
        star->Get<TapTarget>()->OnTap = [this, count = ++stars] { RateClick(count); };
}

void TicketWindow::Open() {
    Window::Open();
    _thanksRoot->SetActive(false);
    SetActiveRateMessage(!_rateMessage->Text().empty());
    // Takes back a choice of stars that was not sent and locks the button until one is made.
    RateClick(0);
    ShowBox();
}

void TicketWindow::SetData(DraftStore& drafts, EmojiService& emojiService, PictureStore& pictures,
                           const Ticket& ticket, const std::vector<Message>& messages,
                           std::optional<TicketStatus> status) {
    _drafts = &drafts;
    _emojiService = &emojiService;
    _pictures = &pictures;
    // Without a status the one known so far stays, and so does the player's place in the talk.
    _status = status.value_or(_status);
    _rate = ticket.rating;
    if (ticket.id != _ticketId) ShowTalk(ticket.id);
    _messages = messages;
    if (status) {
        _followsEnd = true;
        // Makes the next OnLateUpdate see a change of height and scroll to the end, even if the
        // talk is as high as before.
        _heights = {};
    }
    Show();
}

void TicketWindow::ShowTalk(const std::string& ticketId) {
    // Words and comments are saved at each change, but pictures only here, on leaving the talk. At
    // the first ticket there is no talk to leave.
    if (!_ticketId.empty()) _drafts->Talks[_ticketId].Images = _addFileHelper->GetPickedImages();
    // Set before the fields are filled: their change handlers save under _ticketId and would
    // otherwise write this ticket's words into the draft of the one before.
    _ticketId = ticketId;
    const DraftStore::Talk& draft = _drafts->Talks[ticketId];
    _messageInput->SetText(draft.Text);
    _rateMessage->SetText(draft.Comment);
    SetActiveRateMessage(!draft.Comment.empty());
    _addFileHelper->ClearResults();
    for (const GalleryPickerResult& image : draft.Images)
        _addFileHelper->OnImagePicked(image);
}

// Goes through the messages in order, so the latest change decides. Solved and then another
// status, or a ReOpen, gives Open; a status that is no end and follows none tells nothing, and
// _status stays as it was given. Status messages get no row, and a rating closes the ticket and
// sets _rate.
void TicketWindow::Show() {
    std::vector<Message> shown;
    std::optional<TicketStatus> status;  // as the messages tell it, from the first end of the talk on
    for (const Message& message : _messages) {
        if (message.type == MessageType::Status) {
            const auto change = message.GetServiceData<ServiceMessage>();
            const auto to = change ? TicketStatus(change->to) : TicketStatus();
            if (to == TicketStatus::Rejected || to == TicketStatus::Closed) {
                status = TicketStatus::Closed;
            } else if (to == TicketStatus::Solved) {
                status = to;
            } else if (change && status) {
                status = TicketStatus::Open;  // again
            }
            continue;
        }
        if (message.type == MessageType::ReOpen) status = TicketStatus::Open;
        if (message.type == MessageType::Rating) {
            if (const auto rating = message.GetServiceData<Rating>()) {
                status = TicketStatus::Closed;
                _rate = rating->rating;
            }
        }
        shown.push_back(message);
    }
    _status = status.value_or(_status);
    _rows.CreateList(shown, [this](TicketMessage& row, const Message& message) {
        row.SetData(*_emojiService, *_pictures, message,
                    [this](int ticket) { ToTicketClickEvent.Invoke(ticket); });
    });
    const bool isSettled = _status == TicketStatus::Closed || _status == TicketStatus::Solved;
    const bool isOpenAgain = status && !isSettled;  // also after it was rated
    // A solved ticket without a rating shows both the box and the stars, a closed one only the
    // stars, and a rated one neither, unless the messages say it was opened again.
    _bottomRoot->SetActive(isOpenAgain || (_status != TicketStatus::Closed && !_rate));
    _rateRoot->SetActive(!_rate && isSettled);
    // The rows were created in the same content, so the stars and then the thanks are moved behind
    // them.
    _rateRoot->SetAsLastSibling();
    _thanksRoot->SetAsLastSibling();
}

// Whoever reads the end of the talk goes on doing so when it grows, by messages, pictures or a keyboard that
// takes some of the room.
void TicketWindow::OnLateUpdate() {
    // Without this the height read next would be the one from before new rows were laid out.
    _scrollView->Content()->UpdateLayout();
    const engine::Vec2 heights{_scrollView->Content()->Size().Y, _scrollView->Viewport()->Size().Y};
    // The heights are stored even when the player is not at the end, so that a growth from that
    // time causes no jump later.
    if (std::exchange(_heights, heights) != heights && _followsEnd) ScrollToBottom();
}

void TicketWindow::OnTextChanged() {
    _drafts->Talks[_ticketId].Text = _messageInput->Text();
    _drafts->Changed();
    ShowBox();
}

void TicketWindow::OnCommentChanged() {
    _drafts->Talks[_ticketId].Comment = _rateMessage->Text();
    _drafts->Changed();
}

// A message has either words or pictures. When both are here, since some have come back unsent, the pictures
// go first.
void TicketWindow::ShowBox() {
    // Written leaves out blanks and empty lines at the end, so a field with nothing else in it
    // counts as empty and cannot be sent. With neither words nor pictures both boxes are offered.
    const bool hasImages = !_addFileHelper->IsEmpty(), hasText = !_messageInput->Written().empty();
    _messageInput->Object().SetActive(hasText || !hasImages);
    _addFileHelper->Object().SetActive(hasImages || !hasText);
    _sendMessageButton->SetInteractable(hasImages || hasText);
}

void TicketWindow::PostMessageButtonClick() {
    // Before PostText, since that calls Show, which falls back on this status when the messages
    // tell none.
    _status = TicketStatus::Open;
    if (_addFileHelper->IsEmpty()) {
        PostText();
    } else {
        // Pictures get no row of their own here, and words that are waiting as well stay in the
        // field for the next press.
        PostImageButtonClickEvent.Invoke(_addFileHelper->GetPickedImages());
    }
    // Comes last because Show may just have switched it on again, if the messages still end with
    // Solved.
    _rateRoot->SetActive(false);  // until the server's copy of the talk is here
}

void TicketWindow::PostText() {
    const std::string text = _messageInput->Written();
    // Seen at once; the server's own copy takes its place later.
    const engine::DateTime now = engine::Engine::Clock().DeviceUtc();
    Message& message = _messages.emplace_back();
    // The prefix marks a message that the server has not confirmed; OnMessageFailed looks for it.
    message.id = engine::Format("unknown{0}", _idCount++);
    message.text = text;
    message.time =
        uint64_t((now - engine::DateTime::FromUnix(0)).Ticks / engine::Duration::TicksPerMillisecond);
    _messageInput->Clear();
    _messageInput->Focus();  // the player may go on
    _followsEnd = true;
    Show();
    // Raised after the row is in the list, so a failure that is reported during the call finds the
    // message to remove.
    PostMessageButtonClickEvent.Invoke(text);
}

void TicketWindow::OnMessageFailed(const std::string& ticketId, const std::string& text) {
    DraftStore::Talk& draft = _drafts->Talks[ticketId];
    draft.GiveBack(text);
    _drafts->Changed();
    // For another ticket the draft is enough; ShowTalk puts it into the field when that talk is
    // opened.
    if (ticketId != _ticketId) return;
    _messageInput->SetText(draft.Text);
    const auto isFailed = [&](const Message& message) {
        return message.id.starts_with("unknown") && message.text == text;
    };
    // Of two unconfirmed messages with the same words one is removed for each failure. If the
    // server's copy of the talk has replaced the list meanwhile, none is found and nothing is
    // erased.
    const auto failed = std::ranges::find_if(_messages, isFailed);
    if (failed != _messages.end()) _messages.erase(failed);
    Show();
}

void TicketWindow::OnImagesFailed(const std::string& ticketId,
                                  const std::vector<GalleryPickerResult>& images) {
    if (ticketId != _ticketId) {
        // The picker holds the pictures of the talk that is shown, so those of another one wait in
        // its draft.
        std::vector<GalleryPickerResult>& kept = _drafts->Talks[ticketId].Images;
        kept.insert(kept.end(), images.begin(), images.end());
        return;
    }
    for (const GalleryPickerResult& image : images)
        _addFileHelper->OnImagePicked(image);
}

void TicketWindow::OnRateFailed(const std::string& ticketId, const std::string& comment) {
    if (ticketId != _ticketId) {
        _drafts->Talks[ticketId].Comment = comment;
        _drafts->Changed();
        return;
    }
    // Without a rating Show offers the stars again for a settled ticket.
    _rate.reset();
    _thanksRoot->SetActive(false);
    _rateMessage->SetText(comment);
    Show();
}

void TicketWindow::RateClick(int stars) {
    // Only a choice so far; _rate is set by SendRate.
    _tempRate = stars;
    FillStars(*_starButtons, stars);
    _sendRateButton->SetInteractable(stars > 0);
}

void TicketWindow::SetActiveRateMessage(bool isActive) {
    _rateMessage->Object().SetActive(isActive);
    _addMessageButton->Object().SetActive(!isActive);
}

void TicketWindow::AddRateMessage() {
    SetActiveRateMessage(true);
    _followsEnd = true;
    _rateMessage->Focus();
}

void TicketWindow::SendRate() {
    // Keeps the stars hidden if Show runs before the server answers.
    _rate = _tempRate;
    _rateRoot->SetActive(false);
    _thanksRoot->SetActive(true);
    _bottomRoot->SetActive(false);
    _followsEnd = true;
    // Read before the field is cleared. Clearing goes through OnCommentChanged, which empties the
    // draft as well; OnRateFailed brings the comment back.
    const std::string comment = _rateMessage->Written();
    _rateMessage->Clear();
    RateEvent.Invoke(_tempRate, comment);
}

}  // namespace KelvorinSDK

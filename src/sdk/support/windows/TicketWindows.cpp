/*
 * Fills the windows of the support tickets: the list with its header, the question whether to
 * write a ticket, and the form for a new one. Clicks leave the windows as events, so nothing here
 * sends anything itself. The form lives on a draft: Open copies it into the fields, each change
 * writes all fields back and runs Check, and a click on the create button passes the data on only
 * when Check agrees. OnCreateTicket later empties the form if it still holds that same data.
 */
#include "sdk/support/windows/TicketWindows.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/Localization.h"
#include "sdk/support/windows/SupportItem.h"

namespace KelvorinSDK {

using engine::on;

namespace {

std::string GetText(std::string_view key) {
    return Localization::GetText(key, SupportConstants::SUPPORT_SHEET);
}

// True at the first character above 0xFFFF, where most emoji lie, or at a symbol that the engine
// counts as "other". NextCharacter moves the position on, so the loop has no step of its own.
bool HasEmoji(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
        const char32_t character = engine::NextCharacter(text, at);
        if (character > 0xFFFF || engine::IsOtherSymbol(character)) return true;
    }
    return false;
}

}  // namespace

bool IsEmail(std::string_view text) {
    const auto consistsOf = [](std::string_view part, std::string_view signs) {
        return !part.empty() && std::ranges::all_of(part, [=](unsigned char c) {
            return (c < 0x80 && std::isalnum(c)) || signs.find(char(c)) != signs.npos;
        });
    };
    const size_t at = text.rfind('@'), point = text.rfind('.');
    if (at == text.npos || point == text.npos || point < at) return false;
    const std::string_view domain = text.substr(point + 1);
    return consistsOf(text.substr(0, at), "._%+-") && consistsOf(text.substr(at + 1, point - at - 1), ".-") &&
           domain.size() >= 2 &&
           std::ranges::all_of(domain, [](unsigned char c) { return c < 0x80 && std::isalpha(c); });
}

// --- list ---

void TicketsListHeaderWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_createNewTicket", _createNewTicket)("_unreadMessageIcon", _unreadMessageIcon)(
        "_unreadMessageCount", _unreadMessageCount);
}

void TicketsListHeaderWindow::OnCreate() {
    _createNewTicket->CLICK.Add(on<&TicketsListHeaderWindow::OnCreateClick>(this));
}

void TicketsListHeaderWindow::SetUnreadMessageCount(int count) {
    _unreadMessageIcon->SetActive(count > 0);
    _unreadMessageCount->SetText(std::to_string(count));
}

void TicketButton::Bind(engine::Binder& bind) {
    // OnCreate takes the button from this same object, so a row cannot work without one.
    bind.Needs<engine::Button>();
    bind("_number", _number)("_date", _date)("_unreadCount", _unreadCount)("_title", _title)(
        "_lastMessage", _lastMessage)("_unreadIcon", _unreadIcon)("_middleRoot", _middleRoot);
}

void TicketButton::OnCreate() {
    Object().Get<engine::Button>()->CLICK.Add(on<&TicketButton::Click>(this));
}

// Has to run before the row can be clicked, since Click calls _onClick without looking whether it
// is set. A ticket without a subject hides the middle part.
void TicketButton::SetData(EmojiService& emojiService, const Ticket& ticket, std::function<void()> onClick) {
    _number->SetText(engine::Format("{0} #{1}", GetText("Support.Ticket.Request"), ticket.issue));
    _title->SetText(emojiService, ticket.subject);
    _lastMessage->SetText(emojiService, ticket.lastmessage);
    _date->SetText(GetDateText(ticket.updated));
    _unreadIcon->SetActive(ticket.unread > 0);
    _unreadCount->SetText(std::to_string(ticket.unread));
    _middleRoot->SetActive(!ticket.subject.empty());
    _onClick = std::move(onClick);
}

void TicketsListWindow::Bind(engine::Binder& bind) {
    BaseSupportListWindow::Bind(bind);
    bind("_supportButtonPrefab", _rows.Prefab);
}

void TicketsListWindow::SetTickets(EmojiService& emojiService, const std::vector<Ticket>& tickets) {
    _rows.CreateList(tickets, [&](TicketButton& row, const Ticket& ticket) {
        // The id is copied into the handler, because a click comes long after the reference to the
        // ticket has ended.
        row.SetData(emojiService, ticket, [this, id = ticket.id] { ElementSelectEvent.Invoke(id); });
    });
}

// --- confirmation ---

void TicketConfirmWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_createNewTicketButton", _createNewTicketButton)("_cancelButton", _cancelButton);
}

void TicketConfirmWindow::OnCreate() {
    _createNewTicketButton->CLICK.Add(on<&TicketConfirmWindow::OnCreateClick>(this));
    _cancelButton->CLICK.Add(on<&TicketConfirmWindow::OnCancelClick>(this));
}

// --- form ---

void TicketFormWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_createTicketButton", _createTicketButton)("_cancelButton", _cancelButton)(
        "_scrollRect", _scrollRect)("_type", _type)("_name", _name)("_email", _email)("_message", _message)(
        "_nameError", _nameError)("_emailError", _emailError)("_messageError", _messageError)(
        "_addFileHelper", _addFileHelper);
}

void TicketFormWindow::OnCreate() {
    _createTicketButton->CLICK.Add(on<&TicketFormWindow::OnCreateClick>(this));
    _cancelButton->CLICK.Add(on<&TicketFormWindow::OnCancelClick>(this));
    _addFileHelper->OnAddFileButtonClickEvent.Add(on<&TicketFormWindow::OnAddFileClick>(this));
    for (const auto& field : {_name, _email, _message})
        field->OnValueChangedEvent.Add(on<&TicketFormWindow::OnChange>(this));
    _type->VALUE_CHANGED.Add(on<&TicketFormWindow::OnTypeChange>(this));
}

void TicketFormWindow::Open() {
    Window::Open();
    const NewTicket letter = _drafts->Letter;  // a copy: each field that is filled changes it
    std::vector<std::string> types;
    // The place in this list is the value of TicketType: OnChange and OnCreateClick cast the
    // chosen index straight to it. A new name must therefore stand where its enum value says.
    for (const char* name : {"Unknown", "Purchases", "TechnicalIssues", "Gameplay", "Update", "Other"})
        types.push_back(GetText(std::string("Support.TicketForm.") + name));
    _type->SetOptions(std::move(types));
    _type->SetValue(int(letter.type));
    // Emptied first, so that the fields copy their captions anew: the language may have changed.
    for (const auto& field : {_name, _email, _message})
        field->Clear();
    _name->SetText(letter.name);
    _email->SetText(letter.email);
    _message->SetText(letter.message);
    // A newly opened form does not complain about the empty message, even if an earlier try to
    // send had failed.
    _hasTried = false;
    Check();
    _scrollRect->SetNormalizedPosition({0, 1});
}

void TicketFormWindow::OnChange() {
    // The draft is replaced as a whole, from all the fields, whichever of them changed. The FAQ id
    // is not part of it and stays in _faqId.
    _drafts->Letter = {.name = _name->Text(),
                       .type = TicketType(_type->Value()),
                       .message = _message->Text(),
                       .email = _email->Text()};
    _drafts->Changed();
    Check();
}

// Name and address may be missing, but not be wrong.
bool TicketFormWindow::Check() {
    const bool isNameValid = !HasEmoji(_name->Text());
    const std::string email = _email->Written();
    const bool isEmailValid = email.empty() || IsEmail(email);
    const bool isMessageValid = !_message->Written().empty();
    _nameError->SetActive(!isNameValid);
    _emailError->SetActive(!isEmailValid);
    _messageError->SetActive(!isMessageValid && _hasTried);
    return isNameValid && isEmailValid && isMessageValid;
}

// The field that the player types in stays in view when it grows, or a keyboard takes some of the room.
void TicketFormWindow::OnLateUpdate() {
    // The layout is brought up to date first, or the height read below would be that from before
    // the last typed text.
    _scrollRect->Content()->UpdateLayout();
    const engine::Vec2 heights{_scrollRect->Content()->Size().Y, _scrollRect->Viewport()->Size().Y};
    const auto fields = {_name, _email, _message};
    const auto typed = std::ranges::find_if(fields, [](const auto& field) { return field->IsFocused(); });
    const engine::Ref<InputFieldManager> focused = typed != fields.end() ? *typed : nullptr;
    // Scrolling only when a height or the focus has changed leaves the player free to scroll away
    // from the field in between.
    const bool isKnown = heights == _heights && focused == _focused;
    _heights = heights;
    _focused = focused;
    if (focused && !isKnown) _scrollRect->Reveal(*focused->Object().Rectangle());
}

void TicketFormWindow::OnCreateClick() {
    // Must come before Check: it lets a missing message show its mark, and the search below relies
    // on a failed Check leaving at least one mark active.
    _hasTried = true;
    if (!Check()) {
        // The order decides which field is shown when several are wrong: with no message and
        // "ann@" as the address, it is the message.
        const std::pair<const InputFieldManager*, const engine::SceneObject*> fields[] = {
            {_message.Get(), _messageError.Get()},
            {_name.Get(), _nameError.Get()},
            {_email.Get(), _emailError.Get()}};
        const auto wrong =
            std::ranges::find_if(fields, [](const auto& field) { return field.second->IsActiveSelf(); });
        // First the mark, then the field, so that the field wins if there is no room for both.
        _scrollRect->Reveal(*wrong->second->Rectangle());
        _scrollRect->Reveal(*wrong->first->Object().Rectangle());
        return;
    }
    CreateTicketButtonClickEvent.Invoke({.ticket = {.name = _name->Text(),
                                                    .type = TicketType(_type->Value()),
                                                    .message = _message->Written(),
                                                    .faqId = _faqId,
                                                    .email = _email->Written()},
                                         .images = _addFileHelper->GetPickedImages()});
}

// Reads each field the same way as OnCreateClick did when it built the data, otherwise an
// untouched form could seem changed. Pictures must match in number and order; the FAQ id is not
// compared.
bool TicketFormWindow::Holds(const TicketData& data) const {
    const NewTicket& ticket = data.ticket;
    return _name->Text() == ticket.name && _email->Written() == ticket.email &&
           _message->Written() == ticket.message && TicketType(_type->Value()) == ticket.type &&
           std::ranges::equal(_addFileHelper->GetPickedImages(), data.images, {},
                              &GalleryPickerResult::picture, &GalleryPickerResult::picture);
}

void TicketFormWindow::OnCreateTicket(const TicketData& data) {
    if (Holds(data)) Clear();
}

void TicketFormWindow::Clear() {
    for (const auto& field : {_name, _email, _message})
        field->Clear();
    _faqId.clear();
    _type->SetValue(0);
    _addFileHelper->ClearResults();
    // Reset before Check, so that the emptied message is not marked as missing.
    _hasTried = false;
    Check();
}

}  // namespace KelvorinSDK

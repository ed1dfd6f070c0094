#pragma once

#include <string>
#include <vector>

#include "engine/ui/Dropdown.h"
#include "sdk/support/api/DraftStore.h"
#include "sdk/support/windows/AddFileHelper.h"
#include "sdk/support/windows/BaseSupportListWindow.h"
#include "sdk/support/windows/InputFieldManager.h"
#include "sdk/support/windows/TextManager.h"

namespace KelvorinSDK {

// The top of the list of tickets: how many tickets there are, and the button for a new ticket.
class TicketsListHeaderWindow : public Window {
public:
    engine::Event<> CreateTicketEvent;

    void SetUnreadMessageCount(int count);

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void OnCreateClick() { CreateTicketEvent.Invoke(); }

    engine::Ref<engine::Button> _createNewTicket;
    engine::Ref<engine::SceneObject> _unreadMessageIcon;
    engine::Ref<engine::Label> _unreadMessageCount;
};

// A ticket in the list.
class TicketButton : public engine::Component {
public:
    void SetData(EmojiService& emojiService, const Ticket& ticket, std::function<void()> onClick);

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void Click() { _onClick(); }

    engine::Ref<engine::Label> _number, _date, _unreadCount;
    engine::Ref<TextManager> _title, _lastMessage;
    engine::Ref<engine::SceneObject> _unreadIcon, _middleRoot;
    std::function<void()> _onClick;
};

class TicketsListWindow : public BaseSupportListWindow {
public:
    engine::Event<const std::string&> ElementSelectEvent;  // the ticket's id

    void SetTickets(EmojiService& emojiService, const std::vector<Ticket>& tickets);

    void Bind(engine::Binder& bind) override;

private:
    Rows<TicketButton> _rows;
};

// Asks players who have no tickets yet whether to write one.
class TicketConfirmWindow : public Window {
public:
    engine::Event<> CreateTicketClickEvent, CancelingClickEvent;

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;

private:
    void OnCreateClick() { CreateTicketClickEvent.Invoke(); }
    void OnCancelClick() { CancelingClickEvent.Invoke(); }

    engine::Ref<engine::Button> _createNewTicketButton, _cancelButton;
};

// The form for a new ticket. What was typed stays until a ticket was really made of it.
class TicketFormWindow : public Window {
public:
    struct TicketData {
        NewTicket ticket;
        std::vector<GalleryPickerResult> images;
    };
    engine::Event<const TicketData&> CreateTicketButtonClickEvent;
    engine::Event<> CancelButtonClickEvent;
    engine::Event<> OnAddFileButtonClickEvent;

    void Open() override;
    // To be called before the window is opened.
    void SetData(DraftStore& drafts, const std::string& faqId) {
        _drafts = &drafts;
        _faqId = faqId;
    }
    void OnImagePicked(const GalleryPickerResult& result) { _addFileHelper->OnImagePicked(result); }
    // A ticket was made of this data: empties the form, unless the player has changed it since.
    void OnCreateTicket(const TicketData& data);
    bool Holds(const TicketData& data) const;  // and nothing else
    void Clear();
    bool IsEmpty() const { return _message->Text().empty(); }
    std::string Message() const { return _message->Written(); }

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    bool Check();
    void OnChange();
    void OnTypeChange(int) { OnChange(); }
    void OnCreateClick();
    void OnCancelClick() { CancelButtonClickEvent.Invoke(); }
    void OnAddFileClick() { OnAddFileButtonClickEvent.Invoke(); }

    engine::Ref<engine::Button> _createTicketButton, _cancelButton;
    engine::Ref<engine::ScrollView> _scrollRect;
    engine::Ref<engine::Dropdown> _type;
    engine::Ref<InputFieldManager> _name, _email, _message;
    engine::Ref<engine::SceneObject> _nameError, _emailError, _messageError;
    engine::Ref<AddFileHelper> _addFileHelper;
    engine::Vec2 _heights;  // of the form and of the room for it, when a field was last brought into view
    engine::Ref<InputFieldManager> _focused;
    engine::Ref<DraftStore> _drafts;
    std::string _faqId;
    bool _hasTried = false;  // to send it: before that nobody is told that the message is missing
};

// Whether all of the text reads like name@host.domain.
bool IsEmail(std::string_view text);

}  // namespace KelvorinSDK

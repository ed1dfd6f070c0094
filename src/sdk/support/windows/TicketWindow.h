#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Contains.h"
#include "engine/ui/Layout.h"
#include "sdk/support/api/DraftStore.h"
#include "sdk/support/api/EmojiService.h"
#include "sdk/support/windows/AddFileHelper.h"
#include "sdk/support/windows/BaseSupportListWindow.h"
#include "sdk/support/windows/ImageView.h"
#include "sdk/support/windows/InputFieldManager.h"
#include "sdk/support/windows/TextManager.h"

namespace KelvorinSDK {

// The top of a ticket: what it is about, and its number.
class TicketHeaderWindow : public Window {
public:
    void SetData(const std::string& title, int number);

    void Bind(engine::Binder& bind) override;

private:
    engine::Ref<engine::Label> _title, _number;
};

// The text and pictures of a message, on the player's side of the talk or on the other.
class MessageSideView : public engine::Component {
public:
    void SetData(EmojiService& emojiService, PictureStore& pictures, const Message& message);
    bool ContainsRoles(MessageRole role) const { return _roles.empty() || engine::Contains(_roles, role); }

    // "_roles": whose messages stand here, "user", "support", "bot" or "system"; without it all that no
    // side before it takes
    void Bind(engine::Binder& bind) override;

private:
    std::vector<MessageRole> _roles;
    engine::Ref<TextManager> _message;
    engine::Ref<ImageView> _imagePrefab;
    std::vector<engine::Ref<ImageView>> _imageViewsPool;
};

// A message, on the first side that is meant for its sender; stars for a rating; a line for what happened to
// the ticket.
class TicketMessage : public engine::Component {
public:
    void SetData(EmojiService& emojiService, PictureStore& pictures, const Message& message,
                 std::function<void(int ticket)> onLinkClick);

    void Bind(engine::Binder& bind) override;

private:
    engine::Ref<engine::Label> _name, _date;
    engine::Ref<engine::HorizontalGroup> _who;  // the row with name and date
    engine::Ref<ImageView> _agentPhoto;
    engine::Ref<engine::SceneObject> _rateRoot, _fillStars, _serviceRoot;
    engine::Ref<TextManager> _serviceText;
};

// The talk about one ticket: the messages, the box for a new one, and stars once the matter is settled.
class TicketWindow : public BaseSupportListWindow {
public:
    engine::Event<int> ToTicketClickEvent;             // its number
    engine::Event<int, const std::string&> RateEvent;  // stars, and what the player adds in words
    engine::Event<const std::string&> PostMessageButtonClickEvent;
    engine::Event<const std::vector<GalleryPickerResult>&> PostImageButtonClickEvent;
    engine::Event<> OnAddFileButtonClickEvent;

    void Open() override;
    // With a status when the ticket is opened; without one when there are new messages.
    void SetData(DraftStore& drafts, EmojiService& emojiService, PictureStore& pictures, const Ticket& ticket,
                 const std::vector<Message>& messages, std::optional<TicketStatus> status);
    void OnImagePicked(const GalleryPickerResult& result) { _addFileHelper->OnImagePicked(result); }
    void OnImagesSent() { _addFileHelper->ClearResults(); }
    // What did not reach the server goes back to where the player had it, in the talk of that ticket. What is
    // being typed there by now stays.
    void OnMessageFailed(const std::string& ticketId, const std::string& text);
    void OnImagesFailed(const std::string& ticketId, const std::vector<GalleryPickerResult>& images);
    void OnRateFailed(const std::string& ticketId, const std::string& comment);

    void Bind(engine::Binder& bind) override;
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void ShowTalk(const std::string& ticketId);
    void Show();
    void OnScrolled(engine::Vec2) { _followsEnd = IsAtBottom(); }
    void AddRateMessage();
    void SetActiveRateMessage(bool isActive);
    void OnTextChanged();
    void OnCommentChanged();
    void ShowBox();
    void PostMessageButtonClick();
    void PostText();
    void RateClick(int stars);
    void SendRate();
    void OnAddFileClick() { OnAddFileButtonClickEvent.Invoke(); }

    Rows<TicketMessage> _rows;
    engine::Ref<InputFieldManager> _messageInput, _rateMessage;
    engine::Ref<AddFileHelper> _addFileHelper;
    engine::Ref<engine::Button> _sendMessageButton, _sendRateButton, _addMessageButton;
    engine::Ref<engine::SceneObject> _bottomRoot, _rateRoot, _thanksRoot, _starButtons;

    engine::Ref<DraftStore> _drafts;
    engine::Ref<EmojiService> _emojiService;
    engine::Ref<PictureStore> _pictures;
    std::string _ticketId;
    std::optional<int> _rate;
    TicketStatus _status = TicketStatus::New;
    std::vector<Message> _messages;
    bool _followsEnd = true;  // the newest message stays in sight when something grows
    engine::Vec2 _heights;    // of the talk and of the room for it, when it was last brought to its end
    int _idCount = 0;         // of messages that the server has not confirmed yet
    int _tempRate = 0;        // stars that the player has tapped
};

}  // namespace KelvorinSDK

#pragma once

#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include "sdk/support/SupportService.h"
#include "sdk/support/api/DraftStore.h"
#include "sdk/support/api/EmojiService.h"
#include "sdk/support/screens/OrientationLocker.h"
#include "sdk/support/screens/SupportOverlayState.h"
#include "sdk/support/windows/SupportItem.h"
#include "sdk/support/windows/TicketWindows.h"

namespace KelvorinSDK {

// Runs the overlay: opens and closes it, leads from screen to screen, says what went wrong, and keeps what
// the screens share.
class SupportOverlayController : public engine::Tracked {
public:
    explicit SupportOverlayController(SupportService& supportService);
    ~SupportOverlayController() override;

    void ShowFaq();
    void ShowCreateTicket();
    void ShowTicketList();
    void Close();
    bool IsOpen() const { return _state != nullptr; }
    // The next screen comes when the present one is out of sight. Until then all other wishes are dropped.
    void Transition(SupportOverlayState::Pointer nextState);

    engine::Event<> OpenEvent, CloseEvent;

    // Whether the answer holds what was asked for, if it was anything. Otherwise a notice says what is wrong,
    // and then calls `closed`.
    template <class T>
    bool IsResponseValid(const ServerResponse<T>& response, std::function<void()> closed = nullptr) {
        constexpr bool asksForNothing = std::is_same_v<T, SupportServer::Anything>;
        if (response.data || (asksForNothing && !response.isError)) return true;
        const auto& error = response.internalClientError;
        OpenNotificationWindow(error ? error->code : response.httpStatusCode,
                               error ? error->msg : response.errorText, std::move(closed));
        return false;
    }
    void OpenNotificationWindow(int64_t code, const std::string& message,
                                std::function<void()> closed = nullptr);

    // --- what the screens share ---

    SupportService& Service() const { return _supportService; }
    const SupportServer& Server() const { return _supportService.Server(); }
    SupportOverlay& CurrentOverlay() { return _overlay; }
    PictureStore& Pictures() { return _pictures; }
    EmojiService& Emoji() { return _emojiService; }
    DraftStore& Drafts();

    // The letter that was sent last: until the server has answered, it may arrive.
    struct SentLetter {
        TicketFormWindow::TicketData Data;
        Promise<ServerResponse<Ticket>> Answer;
    };
    std::optional<SentLetter> LastLetter;

    int TicketsCount = 0;
    // As the server listed them last.
    const std::vector<Ticket>& Tickets() const { return _tickets; }
    void SetTickets(std::vector<Ticket> tickets);
    void AddTicket(const Ticket& ticket);
    void ReadTicket(const std::string& id);

    const std::vector<Topic>& Topics() const { return _topics; }
    void SetTopics(std::vector<Topic> topics);
    Question* FindQuestion(std::string_view id);
    // A row for each question, in their order.
    const std::vector<SupportButtonData>& QuestionIds() const { return _questionIds; }

private:
    void Open(SupportOverlayState::Pointer initialState);
    void Start(const SupportOverlayState::Pointer& initialState);
    void OnBackClick();

    SupportService& _supportService;
    SupportOverlay _overlay;
    PictureStore _pictures;
    EmojiService _emojiService;
    OrientationLocker _orientationLocker;

    SupportOverlayState::Pointer _state;  // none while the overlay is closed
    SupportOverlayState::Pointer _next;   // it is on its way to this one
    engine::Tween _opening;

    std::vector<Ticket> _tickets;
    std::vector<Topic> _topics;
    std::vector<SupportButtonData> _questionIds;
};

}  // namespace KelvorinSDK

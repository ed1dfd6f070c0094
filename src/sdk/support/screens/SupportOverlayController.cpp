/*
 * Drives the overlay as a chain of states, of which _state is the present one and _next the one on
 * its way. Open locks the orientation and starts the first state after a delay; Transition lets
 * the present state leave and then enters the next; Close ends whatever is under way. It also
 * keeps the topics and tickets that the states share, so a state can be replaced without losing
 * them.
 */
#include "sdk/support/screens/SupportOverlayController.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/base/Format.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/screens/FaqStates.h"
#include "sdk/support/screens/TicketStates.h"
#include "sdk/support/windows/NoticeWindows.h"

namespace KelvorinSDK {

using engine::Engine;
using engine::on;

namespace {

constexpr float TurningTime = 0.5f;  // of the device, in seconds

// A screen may be left by its own code, so it is freed only in the next frame.
void Retire(SupportOverlayState::Pointer state) {
    // The posted function does nothing but hold the last reference of the controller; the state is
    // let go together with it.
    if (state) Engine::Frame().Post([state = std::move(state)] {});
}

}  // namespace

SupportOverlayController::SupportOverlayController(SupportService& supportService)
    : _supportService(supportService),
      _pictures([&supportService]() -> const SupportServer& { return supportService.Server(); }),
      _emojiService(_pictures) {}

SupportOverlayController::~SupportOverlayController() {
    // At shutdown the engine may already be gone, and Close needs it for the device and the frame.
    if (Engine::Exists()) Close();
}

void SupportOverlayController::ShowFaq() {
    Open(std::make_shared<FaqLoadingScreenState>());
}

void SupportOverlayController::ShowCreateTicket() {
    Open(std::make_shared<TicketFormLoadingScreenState>());
}

void SupportOverlayController::ShowTicketList() {
    Open(std::make_shared<TicketListLoadingScreenState>());
}

void SupportOverlayController::Open(SupportOverlayState::Pointer initialState) {
    // Also refuses a second request during the delay, when no state has been set yet.
    if (IsOpen() || _opening.IsRunning()) return;
    if (!_orientationLocker.LockePortraitMode(true)) return;
    // The first screen is entered only after the device has had time to turn.
    _opening = Engine::Tweens().Delay(this, TurningTime, [this, initialState] { Start(initialState); });
}

void SupportOverlayController::Start(const SupportOverlayState::Pointer& initialState) {
    _state = initialState;
    OpenEvent.Invoke();
    CanvasWindow& canvas = _overlay.Canvas();
    // The overlay keeps the canvas between openings. Without the removal a second opening would
    // leave two handlers, and one click would count twice.
    canvas.BackButtonClickEvent.RemoveAll();
    canvas.BackButtonClickEvent.Add(on<&SupportOverlayController::OnBackClick>(this));
    canvas.QuitButtonClickEvent.RemoveAll();
    canvas.QuitButtonClickEvent.Add(on<&SupportOverlayController::Close>(this));
    canvas.Open();
    initialState->Enter(*this);
}

void SupportOverlayController::Close() {
    // Closing during the delay keeps Start from running afterwards.
    _opening.Kill();
    const bool wasOpen = IsOpen();
    if (wasOpen) {
        // With another screen on its way, the present one has been left already.
        if (!_next) _state->Exit();
        // Both pointers are emptied before the notification is closed. Its callback compares the
        // state it was opened in with _state, so it does not run its `closed` action for a screen
        // that has gone.
        Retire(std::move(_state));
        Retire(std::move(_next));
        _overlay.LoadWindow<NotificationWindow>(SupportViewNames::NOTIFICATION_WINDOW).ForceClose();
        _overlay.Canvas().Close();
    }
    // Stands outside the condition because the lock is taken in Open, before there is a state.
    _orientationLocker.LockePortraitMode(false);
    if (wasOpen) CloseEvent.Invoke();
}

void SupportOverlayController::Transition(SupportOverlayState::Pointer nextState) {
    if (!IsOpen()) return;
    // One transition at a time: a second request, such as a double click, is dropped and not
    // queued.
    if (_next) {
        KelvorinDebug::LogDebug(
            SupportConstants::LOG_TYPE,
            engine::Format("SupportOverlayController is busy! CurrentState: {0}", engine::TypeName(*_next)));
        return;
    }
    _next = nextState;
    const Promise<> gone = _state->Exit();
    gone.Done(engine::whileAlive(this, [this, nextState] {
        // Close empties _next while the old screen is still leaving, and then the waiting state
        // must not be entered.
        if (_next != nextState) return;  // closed meanwhile
        // From the inside out: _next is emptied, its value becomes _state, and the old state is
        // retired. _next has to be empty before Enter, which may itself ask for a transition.
        Retire(std::exchange(_state, std::exchange(_next, nullptr)));
        _state->Enter(*this);
    }));
}

void SupportOverlayController::OnBackClick() {
    using Names = SupportViewNames;
    // What lies over the screen goes first, one window for each click, with the notification
    // before the pictures.
    for (const auto name : {Names::NOTIFICATION_WINDOW, Names::OPEN_IMAGE_WINDOW, Names::GALLERY_WINDOW}) {
        auto& notice = _overlay.LoadWindow<ClosableWindow>(name);
        if (!notice.IsOpen()) continue;
        notice.Close();
        return;
    }
    // While a transition runs the click is ignored, as the present state has already been left.
    if (_state && !_next) _state->BackClick();
}

void SupportOverlayController::OpenNotificationWindow(int64_t code, const std::string& message,
                                                      std::function<void()> closed) {
    auto& notice = _overlay.LoadWindow<NotificationWindow>(SupportViewNames::NOTIFICATION_WINDOW);
    notice.SetData(code, message);
    notice.Open();
    if (!closed) return;
    notice.GetDisablePromise().Done(
        engine::whileAlive(this, [this, state = _state, closed = std::move(closed)] {
            // Skips the action if the player has moved to another screen since the notice opened,
            // or if there was no screen then.
            if (state && state == _state) closed();
        }));
}

DraftStore& SupportOverlayController::Drafts() {
    engine::SceneObject& canvas = _overlay.Canvas().Object();
    // The store lives on the canvas object and is loaded for the player on first use; later calls
    // return the same one.
    if (auto* drafts = canvas.Get<DraftStore>()) return *drafts;
    auto& drafts = canvas.Add<DraftStore>();
    drafts.Load(_supportService.Player());
    return drafts;
}

void SupportOverlayController::SetTickets(std::vector<Ticket> tickets) {
    _tickets = std::move(tickets);
    TicketsCount = int(_tickets.size());
}

void SupportOverlayController::AddTicket(const Ticket& ticket) {
    _tickets.insert(_tickets.begin(), ticket);
    // Counts up instead of taking the list's size, because the count can come from the server
    // before the list is loaded. With a count of 3 and an empty list the result is 4, not 1.
    ++TicketsCount;
}

// The list shows it without news at once, also before the server's own comes.
void SupportOverlayController::ReadTicket(const std::string& id) {
    Server().ReadTicket(id).Send();
    const auto ticket = std::ranges::find(_tickets, id, &Ticket::id);
    // A ticket that is not in the list is still reported to the server.
    if (ticket != _tickets.end()) ticket->unread = 0;
}

void SupportOverlayController::SetTopics(std::vector<Topic> topics) {
    _topics = std::move(topics);
    _questionIds.clear();
    for (Topic& topic : _topics) {
        for (Question& question : topic.questions) {
            question.TopicTitle = topic.title;
            // A question that stands in two topics is listed once for the search, with the title
            // and keywords of its first place.
            if (!engine::Contains(_questionIds, question.id, &SupportButtonData::id)) {
                _questionIds.push_back({question.id, question.title, question.keywords, {}});
            }
        }
    }
}

Question* SupportOverlayController::FindQuestion(std::string_view id) {
    for (Topic& topic : _topics) {
        const auto found = std::ranges::find(topic.questions, id, &Question::id);
        // Points into _topics, so it holds until SetTopics replaces them. For an id in two topics
        // the first one is found.
        if (found != topic.questions.end()) return &*found;
    }
    return nullptr;
}

}  // namespace KelvorinSDK

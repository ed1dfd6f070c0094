#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "sdk/support/overlay/SupportOverlay.h"

namespace KelvorinSDK {

class SupportOverlayController;

// One screen of the overlay: the windows that it shows, and what they do. The player goes from one to the
// next, and back to the previous one, which is then entered again.
class SupportOverlayState : public engine::Tracked, public std::enable_shared_from_this<SupportOverlayState> {
public:
    using Pointer = std::shared_ptr<SupportOverlayState>;

    // Without a previous screen the way back leads out of the overlay.
    explicit SupportOverlayState(Pointer previous = nullptr) : _previousState(std::move(previous)) {}

    void Enter(SupportOverlayController& controller);
    // Closes its windows; the promise resolves when they are out of sight.
    Promise<> Exit();
    // The back button: ends a wait, and otherwise leads to the previous screen.
    void BackClick();

    const Pointer& PreviousState() const { return _previousState; }

protected:
    SupportOverlayController& Controller() const { return *_controller; }

    virtual void OnEnterState() = 0;
    virtual void OnExitState() {}
    virtual void OnBackButtonClick();

    // A window of this screen, to be filled and then opened. It closes when the screen is left.
    template <class T>
    T& Take(std::string_view name) {
        T& window = Overlay().LoadWindow<T>(name);
        _windows.emplace_back(&window);
        return window;
    }
    template <class Event, class Listener>
    void Subscribe(Event& event, Listener listener) {
        _subscriptions.Add(event, listener);
    }

    // Covers the screen while the player has to wait, and then begins with what takes the time.
    void DoWithLoadingScreen(std::string_view name, std::function<void()> callback);
    void CloseLoadingScreen();
    // Whether the player is on this screen.
    bool IsHere() const { return _visit != nullptr; }
    // Wraps what is to follow an answer. It comes to nothing when the player has left the screen by then.
    template <class Function>
    auto WhileHere(Function function) {
        return engine::whileAlive(_visit.get(), std::move(function));
    }
    // The same, but it also comes to nothing when the player has ended the wait.
    template <class Function>
    auto WhileWaiting(Function function) {
        return engine::whileAlive(_waiting.get(), std::move(function));
    }

private:
    SupportOverlay& Overlay() const;

    Pointer _previousState;
    SupportOverlayController* _controller = nullptr;  // which owns the state, once it was entered
    std::vector<engine::Ref<Window>> _windows;
    engine::Ref<Window> _loadingScreen;
    engine::Subscriptions _subscriptions;
    // Exist as long as the player is on this screen, and as long as he waits.
    std::unique_ptr<engine::Tracked> _visit, _waiting;
};

}  // namespace KelvorinSDK

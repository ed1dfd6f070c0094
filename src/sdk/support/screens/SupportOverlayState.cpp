/*
 * Gives a screen its life between Enter and Exit. Two tokens decide which late answers still
 * count: Enter makes one for the visit, DoWithLoadingScreen one for the wait, and dropping a token
 * silences the callbacks wrapped with it. Enter has to come first, since the overlay is reached
 * through the controller it stores.
 */
#include "sdk/support/screens/SupportOverlayState.h"

#include "sdk/support/screens/SupportOverlayController.h"

namespace KelvorinSDK {

SupportOverlay& SupportOverlayState::Overlay() const {
    return _controller->CurrentOverlay();
}

void SupportOverlayState::Enter(SupportOverlayController& controller) {
    _controller = &controller;
    _visit = std::make_unique<engine::Tracked>();
    OnEnterState();
}

Promise<> SupportOverlayState::Exit() {
    // The token goes first, so that no answer wrapped in WhileHere runs while the screen is taken
    // down. OnExitState comes before the windows close and can still reach them.
    _visit.reset();
    OnExitState();
    _subscriptions.Clear();
    CloseLoadingScreen();
    std::vector<Promise<>> gone;
    for (const engine::Ref<Window>& window : std::exchange(_windows, {})) {
        if (!window) continue;
        gone.push_back(window->GetDisablePromise());
        window->Close();
    }
    return WhenAll(gone);
}

void SupportOverlayState::BackClick() {
    // A screen that shows nothing but the wait is left together with it.
    if (_waiting && !_windows.empty()) {
        CloseLoadingScreen();
    } else {
        OnBackButtonClick();
    }
}

void SupportOverlayState::OnBackButtonClick() {
    if (_previousState) {
        _controller->Transition(_previousState);
    } else {
        _controller->Close();
    }
}

void SupportOverlayState::DoWithLoadingScreen(std::string_view name, std::function<void()> callback) {
    _waiting = std::make_unique<engine::Tracked>();
    _loadingScreen = &Overlay().LoadWindow<Window>(name);
    _loadingScreen->Object().SetAsLastSibling();
    _loadingScreen->Open();
    _loadingScreen->GetOpenAnimationPromise().Done(WhileWaiting(std::move(callback)));
}

void SupportOverlayState::CloseLoadingScreen() {
    _waiting.reset();
    if (_loadingScreen) _loadingScreen->Close();
    _loadingScreen = nullptr;
}

}  // namespace KelvorinSDK

/*
 * Opens the address from the window's data and remembers the click, so that the window closes
 * itself when the application next gains focus. Gaining focus before any click changes nothing.
 */
#include "windows/system/WindowRateUs.h"

#include "core/log/Log.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowRateUsMediator> windows;

void WindowRateUsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_rateButton", RateButton);
}

void WindowRateUsMediator::ShowStart() {
    // Reset at each opening, or a click from an earlier showing would let the first gain of focus
    // close the window.
    _isOpened = false;
    Subscribe(Target().RateButton->CLICK, on<&WindowRateUsMediator::OpenUrl>(this));
    Subscribe(ApplicationBehaviourManager().FOCUS(), on<&WindowRateUsMediator::OnApplicationFocus>(this));
}

void WindowRateUsMediator::OpenUrl() {
    _isOpened = true;
    if (Data().OnRatedUs) Data().OnRatedUs();
    Engine::Device().OpenAddress(Data().URL);
}

void WindowRateUsMediator::OnApplicationFocus(bool focused) {
    if (!focused || !_isOpened) return;
    MVC::Log::Info(Channel::Info, "[WindowRateUsMediator] Close RateUs Window");
    CloseSelf();
}

}  // namespace game

/*
 * Binds the one button of a warning without data and subscribes it straight to Close, so a press
 * has no other effect here.
 */
#include "windows/info/WindowConnectionLost.h"

#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowConnectionLostMediator> windows;

void WindowConnectionLostView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_okButton", OkButton);
}

void WindowConnectionLostMediator::ShowStart() {
    Subscribe(Target().OkButton->CLICK, on<&WindowConnectionLostMediator::Close>(this));
}

}  // namespace game

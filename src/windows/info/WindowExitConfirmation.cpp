/*
 * Connects the two answers to the question whether to leave. Confirming plays the click sound and
 * quits the engine, while cancelling is subscribed straight to Close.
 */
#include "windows/info/WindowExitConfirmation.h"

#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowExitConfirmationMediator> windows;

void WindowExitConfirmationView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_confirmButton", ConfirmButton)("_cancelButton", CancelButton);
}

void WindowExitConfirmationMediator::ShowStart() {
    Subscribe(Target().ConfirmButton->CLICK, on<&WindowExitConfirmationMediator::ExitGame>(this));
    Subscribe(Target().CancelButton->CLICK, on<&WindowExitConfirmationMediator::Close>(this));
}

void WindowExitConfirmationMediator::ExitGame() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Quitting is asked for directly, without closing this window first.
    Engine::Quit();
}

}  // namespace game

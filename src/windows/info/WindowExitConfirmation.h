/*
 * Declares a window that takes no data: one button leads to ExitGame, and the other closes the
 * window.
 */
#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowExitConfirmationView : public BaseWindowView {
public:
    Ref<Button> ConfirmButton;
    Ref<Button> CancelButton;

    void Bind(Binder& bind) override;
};

// Asks whether to leave the game.
class WindowExitConfirmationMediator : public WindowMediator<WindowExitConfirmationView> {
public:
    void ShowStart() override;

private:
    void ExitGame();
};

}  // namespace game

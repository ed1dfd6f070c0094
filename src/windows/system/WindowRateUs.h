#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowRateUsData.h"

namespace game {

class WindowRateUsView : public BaseWindowView {
public:
    Ref<Button> RateButton;

    void Bind(Binder& bind) override;
};

// Invites the player to rate the game, and closes when they come back from the store.
class WindowRateUsMediator : public WindowMediator<WindowRateUsView, WindowRateUsData> {
public:
    void ShowStart() override;

private:
    void OpenUrl();
    void OnApplicationFocus(bool focused);

    bool _isOpened = false;
};

}  // namespace game

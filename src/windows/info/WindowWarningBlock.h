#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowWarningBlockData.h"

namespace game {

class WindowWarningBlockView : public BaseWindowView {
public:
    Ref<Label> Description;
    Ref<Button> ActionButton;
    Ref<Label> ActionButtonLabel;

    void Bind(Binder& bind) override;
};

// Stays until the condition is met. Only a player who is in the game already may close it before.
class WindowWarningBlockMediator : public WindowMediator<WindowWarningBlockView, WindowWarningBlockData> {
public:
    void ShowStart() override;
    void OnMisClick() override { ActionPressed(); }
    void BackButtonClick() override {}
    SoundsUIName OpenPopupSound() const override;

private:
    void ActionPressed();
    void OnSecond();
    void OnSatisfied() { Data().OnConditionIsSatisfied(true); }
    void EnableButton() { Target().ActionButton->SetInteractable(true); }

    int _seconds = 0;  // since it opened
};

}  // namespace game

#pragma once

#include "engine/scene/SceneObject.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowSettingsAccountView : public BaseWindowView {
public:
    Ref<Label> Info;
    Ref<Button> FacebookButton;
    Ref<Label> FacebookButtonLabel;
    Ref<SceneObject> FacebookCheckMark;
    Ref<Button> AppleButton;
    Ref<Label> AppleButtonLabel;
    Ref<Flynote> Note;

    void Bind(Binder& bind) override;
};

// Connects the player's progress to an account elsewhere, so that it can be taken to another device.
class WindowSettingsAccountMediator : public WindowMediator<WindowSettingsAccountView> {
public:
    void ShowStart() override;

private:
    void SetView();
    void OnFacebookButtonClick();
    void OnAppleButtonClick();
    void LogInToFacebook();
    void LogInToApple();
    void ShowConnectionLost();
};

}  // namespace game

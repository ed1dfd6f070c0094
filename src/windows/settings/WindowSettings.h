#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowSettingsView : public BaseWindowView {
public:
    Ref<Toggle> MusicToggle;
    Ref<Toggle> SoundToggle;
    Ref<Toggle> GemsConfirmationToggle;
    Ref<Button> AccountButton;
    Ref<SceneObject> AccountCheckMark;
    Ref<Button> LanguageButton;
    Ref<Button> NotificationButton;
    Ref<Button> SupportButton;
    Ref<Button> PrivacyButton;
    Ref<Button> CheatsButton;
    Ref<Label> PlayerId;
    Ref<Button> PlayerIdButton;

    void Bind(Binder& bind) override;
};

// The player's control panel: switches, the player's id, and the way to the windows for the account, the
// language, the reminders and the legal pages, which open above it.
class WindowSettingsMediator : public WindowMediator<WindowSettingsView> {
public:
    void ShowStart() override;

private:
    void ShowAccount();
    void OnMusicToggle(bool on);
    void OnSoundToggle(bool on);
    void OnGemsConfirmationToggle(bool on);
    void SetGemsConfirmation(bool on);
    void OnFacebookClick();
    void OnLanguageClick();
    void OnNotificationClick();
    void OnSupportClick();
    void OnPrivacyPolicyButtonClick();
    void OnPlayerIdClick();
    void OpenCheatsWindow();
};

}  // namespace game

/*
 * Fills the settings window with the current state and passes the player's actions on to the
 * managers that own it. ShowStart reads the values first and then subscribes the handlers, which
 * play the click sound and switch something, open a further window or call a manager. The window
 * keeps no state of its own: sound, gem confirmation and account link are read anew at each
 * showing. Switching off the gem confirmation is the one change that takes a second step, through
 * a question in a window above.
 */
#include "windows/settings/WindowSettings.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "core/device/Defines.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "profile/SupportManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "profile/notifications/LocalNotificationManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/info/WindowAttention.h"

namespace game {

static const Windows<WindowSettingsMediator> windows;

namespace {

using Keys = LocalizationKeys::UI;

// Called first in the handlers of taps and switches, but not in ShowAccount and
// SetGemsConfirmation, which can also run without a tap on this window.
void PlayClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
}

}  // namespace

void WindowSettingsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_musicToggle", MusicToggle)("_soundToggle", SoundToggle);
    bind("_gemsConfirmationToggle", GemsConfirmationToggle);
    bind("_accountButton", AccountButton)("_accountCheckMark", AccountCheckMark)("_languageButton",
                                                                                 LanguageButton);
    bind("_notificationButton", NotificationButton)("_supportButton", SupportButton);
    bind("_privacyButton", PrivacyButton)("_cheatsButton", CheatsButton);
    bind("_playerId", PlayerId)("_playerIdButton", PlayerIdButton);
}

void WindowSettingsMediator::ShowStart() {
    using Self = WindowSettingsMediator;
    WindowSettingsView& view = Target();
    // The toggles are set silently, or opening the window could run the handlers for changes.
    view.MusicToggle->SetOnSilently(SoundController::IsMusicOn());
    view.SoundToggle->SetOnSilently(SoundController::IsSoundOn());
    view.GemsConfirmationToggle->SetOnSilently(UserManager().Settings().GemsConfirmation());
    view.PlayerId->SetText(std::string(Keys::TXT_PLAYER_ID) + " " + UserManager().UserId().ToString());
    // Users for whom IsUserCARU holds don't get the account button, and so no way from here to the
    // account window.
    view.AccountButton->Object().SetActive(!UserManager().IsUserCARU());
    ShowAccount();

    Subscribe(view.MusicToggle->VALUE_CHANGED, on<&Self::OnMusicToggle>(this));
    Subscribe(view.SoundToggle->VALUE_CHANGED, on<&Self::OnSoundToggle>(this));
    Subscribe(view.GemsConfirmationToggle->VALUE_CHANGED, on<&Self::OnGemsConfirmationToggle>(this));
    Subscribe(view.AccountButton->CLICK, on<&Self::OnFacebookClick>(this));
    Subscribe(view.LanguageButton->CLICK, on<&Self::OnLanguageClick>(this));
    Subscribe(view.NotificationButton->CLICK, on<&Self::OnNotificationClick>(this));
    Subscribe(view.SupportButton->CLICK, on<&Self::OnSupportClick>(this));
    Subscribe(view.PrivacyButton->CLICK, on<&Self::OnPrivacyPolicyButtonClick>(this));
    Subscribe(view.PlayerIdButton->CLICK, on<&Self::OnPlayerIdClick>(this));
    // A link can be completed while this window is open, so the check mark is refreshed then too.
    Subscribe(MergeProgressManager().Complete(), on<&Self::ShowAccount>(this));

    // In production the button is hidden and gets no handler either. It is set in both cases, so
    // the result doesn't depend on how the scene was saved.
    view.CheatsButton->Object().SetActive(!Defines::PRODUCTION);
    if (!Defines::PRODUCTION) Subscribe(view.CheatsButton->CLICK, on<&Self::OpenCheatsWindow>(this));
}

void WindowSettingsMediator::ShowAccount() {
    Target().AccountCheckMark->SetActive(FacebookManager().IsLinked());
}

void WindowSettingsMediator::OnMusicToggle(bool on) {
    PlayClick();
    SoundController::SwitchMusic(on);
}

void WindowSettingsMediator::OnSoundToggle(bool on) {
    PlayClick();
    SoundController::SwitchSound(on);
}

// Without the confirmation gems are spent at the first tap, so the player must agree to switch it off.
void WindowSettingsMediator::OnGemsConfirmationToggle(bool on) {
    PlayClick();
    if (on) return SetGemsConfirmation(true);
    // The toggle has already moved to off, so it goes back to on while the question is open. If
    // the player doesn't agree, nothing more needs to be done: the setting was not touched and the
    // toggle shows it rightly.
    Target().GemsConfirmationToggle->SetOnSilently(true);
    // The answer comes later, so whileAlive ties the callback to this mediator, whose view it
    // uses.
    OpenWindowAbove(WindowType::UI_Window_Attention,
                    std::make_shared<WindowAttentionData>(
                        Keys::TITLE_ATTENTION, Keys::TXT_GEMS_CONFIRMATION, Keys::BTN_YES,
                        whileAlive(this, [this] { SetGemsConfirmation(false); })));
}

void WindowSettingsMediator::SetGemsConfirmation(bool on) {
    UserManager().Settings().SetGemsConfirmationEnabled(on);
    // Silent, because a change to off that was reported would run OnGemsConfirmationToggle and ask
    // the question again.
    Target().GemsConfirmationToggle->SetOnSilently(on);
}

void WindowSettingsMediator::OnFacebookClick() {
    PlayClick();
    OpenWindowAbove(WindowType::UI_Window_Settings_Account);
}

void WindowSettingsMediator::OnLanguageClick() {
    PlayClick();
    OpenWindowAbove(WindowType::UI_Window_Settings_Language);
}

void WindowSettingsMediator::OnNotificationClick() {
    PlayClick();
    // The choice of reminders opens only if notifications are enabled; otherwise the player is led
    // to the setting that enables them.
    if (LocalNotificationManager().IsNotificationEnable()) {
        OpenWindowAbove(WindowType::UI_Window_Settings_Notifications);
    } else {
        LocalNotificationManager().OpenNotificationSetting();
    }
}

void WindowSettingsMediator::OnSupportClick() {
    PlayClick();
    SupportManager().ShowFaq();
}

void WindowSettingsMediator::OnPrivacyPolicyButtonClick() {
    PlayClick();
    OpenWindowAbove(WindowType::UI_Window_Settings_Privacy);
}

void WindowSettingsMediator::OnPlayerIdClick() {
    PlayClick();
    // Copies the bare id, without the label that ShowStart puts before it on the screen.
    Engine::Device().SetClipboard(UserManager().UserId().ToString());
    TooltipManager().Announce(Keys::TXT_FLYNOTE_COPIED);
}

void WindowSettingsMediator::OpenCheatsWindow() {
    PlayClick();
    // Unlike the other windows reached from here, the cheats panel replaces this one instead of
    // opening above it.
    Close();
    WindowsManager().Open(WindowType::UI_Window_CheatsPanel);
}

}  // namespace game

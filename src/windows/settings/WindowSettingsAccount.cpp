/*
 * Shows whether the player's Facebook and Apple accounts are connected, and starts the login for
 * either. A tap first checks the internet connection; only if that succeeds does the login begin,
 * otherwise a window about the lost connection opens above. The login methods don't touch the view
 * themselves. SetView is subscribed to the events of both sides and redraws the texts, buttons and
 * check mark from the managers' current state.
 */
#include "windows/settings/WindowSettingsAccount.h"

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "net/InternetConnectionManager.h"
#include "profile/accounts/AppStoreManager.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/CommonInfoWindowData.h"

namespace game {

static const Windows<WindowSettingsAccountMediator> windows;

using Keys = LocalizationKeys::UI;
using Self = WindowSettingsAccountMediator;

void WindowSettingsAccountView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_info", Info)("_facebookButton", FacebookButton)("_facebookButtonLabel", FacebookButtonLabel);
    bind("_facebookCheckMark", FacebookCheckMark);
    bind("_appleButton", AppleButton)("_appleButtonLabel", AppleButtonLabel)("_flynote", Note);
}

void WindowSettingsAccountMediator::ShowStart() {
    AppStoreSignInWithAppleHandler& apple = AppStoreManager().AppStoreSignInWithApple();
    // Puts away a note that may still be showing from the last time.
    Target().Note->ToggleFlynote(false);
    SetView();
    Subscribe(Target().FacebookButton->CLICK, on<&Self::OnFacebookButtonClick>(this));
    Subscribe(Target().AppleButton->CLICK, on<&Self::OnAppleButtonClick>(this));
    // Completed merges matter for the Facebook part and the next event for the Apple part, but
    // SetView redraws both, so it doesn't matter which comes first.
    Subscribe(MergeProgressManager().Complete(), on<&Self::SetView>(this));
    Subscribe(apple.OnSignInWithAppleUpdate(), on<&Self::SetView>(this));
}

void WindowSettingsAccountMediator::SetView() {
    const AppStoreSignInWithAppleHandler& apple = AppStoreManager().AppStoreSignInWithApple();
    const bool isLinked = FacebookManager().IsLinked();
    // The Apple id doesn't count: the server doesn't know it, so it takes no progress to other devices.
    Target().Info->SetText(std::string(isLinked ? Keys::TXT_ACCOUNT_CONNECTED : Keys::TXT_ACCOUNT_INFO));
    Target().FacebookButtonLabel->SetText(
        std::string(isLinked ? Keys::BTN_CONNECTED : Keys::BTN_SIGN_FACEBOOK));
    Target().FacebookCheckMark->SetActive(isLinked);
    // The button is hidden where signing in with Apple isn't supported, while the Facebook button
    // stays.
    Target().AppleButton->Object().SetActive(apple.IsCurrentPlatformSupported());
    Target().AppleButtonLabel->SetText(
        std::string(apple.IsLoggedIn() ? Keys::BTN_CONNECTED : Keys::BTN_APPLE_CONNECT));
}

void WindowSettingsAccountMediator::OnFacebookButtonClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // A linked account is not logged in again, nor is it unlinked here: the tap only brings up a
    // note that progress is already being saved.
    if (FacebookManager().IsLinked()) {
        Target().Note->OpenFlynote(std::string(Keys::TXT_FLYNOTE_ALREADY_SAVES));
        return;
    }
    InternetConnectionManager().Check(
        {.OnSuccess = on<&Self::LogInToFacebook>(this), .OnFailure = on<&Self::ShowConnectionLost>(this)});
}

void WindowSettingsAccountMediator::OnAppleButtonClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Once logged in, the button still clicks but does nothing more, and no note appears as it
    // does for Facebook.
    if (AppStoreManager().AppStoreSignInWithApple().IsLoggedIn()) return;
    InternetConnectionManager().Check(
        {.OnSuccess = on<&Self::LogInToApple>(this), .OnFailure = on<&Self::ShowConnectionLost>(this)});
}

void WindowSettingsAccountMediator::LogInToFacebook() {
    FacebookManager().LogIn();
}

void WindowSettingsAccountMediator::LogInToApple() {
    AppStoreManager().AppStoreSignInWithApple().Login();
}

void WindowSettingsAccountMediator::ShowConnectionLost() {
    // Shared by both logins as the failure handler; this window stays beneath, so the player can
    // try again.
    OpenWindowAbove(WindowType::UI_Window_CommonInfo, LostConnectionInfoWindowData());
}

}  // namespace game

/*
 * Shows the title and text from the window's data, with buttons for the legal pages and a toggle
 * whose changes are written to the player prefs. Where the view has both birth dropdowns, they
 * drive that toggle: a new month or year sets it, and its change event saves the answer. The
 * accept button merely closes the window.
 */
#include "windows/system/WindowPrivacyPolicy.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/LocalizationKeys.h"
#include "core/Settings.h"
#include "core/clock/DateHelper.h"
#include "core/device/PlayerPrefsManager.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "profile/UserManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowPrivacyPolicyMediator> windows;

void WindowPrivacyPolicyView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_info", Info)("_userOlderThirteenToggle", UserOlderThirteenToggle);
    // A layout may lack the dropdowns. ShowStart asks for the date only if it finds both.
    bind.Optional("_birthMonth", BirthMonth).Optional("_birthYear", BirthYear);
    bind("_privacyButton", PrivacyButton)("_termOfUseButton", TermOfUseButton)("_acceptButton", AcceptButton);
}

void WindowPrivacyPolicyMediator::ShowStart() {
    WindowPrivacyPolicyView& view = Target();
    view.SetTitle(Data().Title);
    view.Info->SetText(Data().Description);
    // Set silently and before the subscription, since showing the stored answer must not count as
    // the player giving one.
    view.UserOlderThirteenToggle->SetOnSilently(
        PlayerPrefsManager().UserOlderThirteen().GetUserOlderThirteen());
    Subscribe(view.UserOlderThirteenToggle->VALUE_CHANGED,
              on<&WindowPrivacyPolicyMediator::OnUserOlderThirteenToggle>(this));
    // Comes after the toggle's subscription, because this call may change the toggle at once, and
    // that change has to be saved.
    if (view.BirthMonth && view.BirthYear) AskForBirthDate();
    Subscribe(view.PrivacyButton->CLICK, on<&WindowPrivacyPolicyMediator::OnPrivacyPolicyButtonClick>(this));
    Subscribe(view.TermOfUseButton->CLICK, on<&WindowPrivacyPolicyMediator::OnTermOfUseButtonClick>(this));
    Subscribe(view.AcceptButton->CLICK, on<&WindowPrivacyPolicyMediator::Close>(this));
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialPrivacyPolicyWindow();
}

// Entry 0 of both lists is a caption. A month's index is therefore its number, and a year's index
// less one tells how many years ago it was: in 2024, index 1 is 2024, index 11 is 2014 and the
// last, 101, is 1924.
void WindowPrivacyPolicyMediator::AskForBirthDate() {
    std::vector<std::string> months{LocalizationKeys::UI::TXT_AGE_MONTH},
        years{LocalizationKeys::UI::TXT_AGE_YEAR};
    for (int month = 1; month <= 12; ++month)
        months.push_back(std::to_string(month));
    for (int ago = 0; ago <= 100; ++ago)
        years.push_back(std::to_string(DateHelper::TimeUtcNow().Calendar().Year - ago));
    Target().BirthMonth->SetOptions(months);
    Target().BirthYear->SetOptions(years);
    Subscribe(Target().BirthMonth->VALUE_CHANGED, on<&WindowPrivacyPolicyMediator::OnBirthDate>(this));
    Subscribe(Target().BirthYear->VALUE_CHANGED, on<&WindowPrivacyPolicyMediator::OnBirthDate>(this));
    // Whoever has answered before keeps that answer unless they choose anew.
    if (!PlayerPrefsManager().UserOlderThirteen().HasKey()) OnBirthDate(0);
}

// Whoever hasn't chosen both month and year counts as younger, and so does whoever turns thirteen this month.
void WindowPrivacyPolicyMediator::OnBirthDate(int) {
    // With no year chosen, yearsAgo is -1 and the age comes out below zero for any chosen month,
    // so only the month needs its own test. In May 2024, May 2011 gives 13 * 12 + 5 - 5 = 156,
    // which isn't above 156, while April 2011 gives 157 and passes.
    const int month = Target().BirthMonth->Value(), yearsAgo = Target().BirthYear->Value() - 1;
    const int age = yearsAgo * 12 + DateHelper::TimeUtcNow().Calendar().Month - month;  // in months
    Target().UserOlderThirteenToggle->SetOn(month > 0 && age > 13 * 12);
}

void WindowPrivacyPolicyMediator::OnPrivacyPolicyButtonClick() {
    // Reported first, as opening the address may take the player out of the game.
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialPrivacyPolicyButton();
    Engine::Device().OpenAddress(
        Settings::Text(UserManager().IsUserCARU() ? "links/childPrivacyPolicy" : "links/privacyPolicy"));
}

void WindowPrivacyPolicyMediator::OnTermOfUseButtonClick() {
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialTermOfUse();
    Engine::Device().OpenAddress(Settings::Text("links/termsOfUse"));
}

void WindowPrivacyPolicyMediator::OnUserOlderThirteenToggle(bool older) {
    PlayerPrefsManager().UserOlderThirteen().SetUserOlderThirteen(older);
}

}  // namespace game

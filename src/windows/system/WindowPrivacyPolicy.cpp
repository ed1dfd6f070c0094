#include "windows/system/WindowPrivacyPolicy.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "core/Settings.h"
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
    bind("_privacyButton", PrivacyButton)("_termOfUseButton", TermOfUseButton)("_acceptButton", AcceptButton);
}

void WindowPrivacyPolicyMediator::ShowStart() {
    WindowPrivacyPolicyView& view = Target();
    view.SetTitle(Data().Title);
    view.Info->SetText(Data().Description);
    view.UserOlderThirteenToggle->SetOnSilently(
        PlayerPrefsManager().UserOlderThirteen().GetUserOlderThirteen());
    Subscribe(view.UserOlderThirteenToggle->VALUE_CHANGED,
              on<&WindowPrivacyPolicyMediator::OnUserOlderThirteenToggle>(this));
    Subscribe(view.PrivacyButton->CLICK, on<&WindowPrivacyPolicyMediator::OnPrivacyPolicyButtonClick>(this));
    Subscribe(view.TermOfUseButton->CLICK, on<&WindowPrivacyPolicyMediator::OnTermOfUseButtonClick>(this));
    Subscribe(view.AcceptButton->CLICK, on<&WindowPrivacyPolicyMediator::Close>(this));
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialPrivacyPolicyWindow();
}

void WindowPrivacyPolicyMediator::OnPrivacyPolicyButtonClick() {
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

/*
 * Opens the two legal pages from the settings through the device. Bind fills the view's buttons,
 * ShowStart subscribes to their clicks, and a click looks its address up in Settings at that
 * moment, so the mediator keeps no state of its own.
 */
#include "windows/settings/WindowSettingsPolicy.h"

#include "core/Settings.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "profile/UserManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowSettingsPolicyMediator> windows;

void WindowSettingsPolicyView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_privacyButton", PrivacyButton)("_termOfUseButton", TermOfUseButton);
}

void WindowSettingsPolicyMediator::ShowStart() {
    using Self = WindowSettingsPolicyMediator;
    Subscribe(Target().PrivacyButton->CLICK, on<&Self::OnPrivacyPolicyButtonClick>(this));
    Subscribe(Target().TermOfUseButton->CLICK, on<&Self::OnTermOfUseButtonClick>(this));
}

// The user's CARU flag is read at the click, so a change while the window is open still leads to
// the right page.
void WindowSettingsPolicyMediator::OnPrivacyPolicyButtonClick() {
    Engine::Device().OpenAddress(
        Settings::Text(UserManager().IsUserCARU() ? "links/childPrivacyPolicy" : "links/privacyPolicy"));
}

void WindowSettingsPolicyMediator::OnTermOfUseButtonClick() {
    Engine::Device().OpenAddress(Settings::Text("links/termsOfUse"));
}

}  // namespace game

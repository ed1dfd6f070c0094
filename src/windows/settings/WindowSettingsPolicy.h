#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowSettingsPolicyView : public BaseWindowView {
public:
    Ref<Button> PrivacyButton;
    Ref<Button> TermOfUseButton;

    void Bind(Binder& bind) override;
};

// The way to the legal pages, which the browser shows.
class WindowSettingsPolicyMediator : public WindowMediator<WindowSettingsPolicyView> {
public:
    void ShowStart() override;

private:
    void OnPrivacyPolicyButtonClick();
    void OnTermOfUseButtonClick();
};

}  // namespace game

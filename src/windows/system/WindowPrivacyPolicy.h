#pragma once

#include <string>
#include <utility>

#include "engine/ui/Dropdown.h"
#include "engine/ui/Toggle.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// For UI_Window_PrivacyPolicy.
struct WindowPrivacyPolicyData : WindowData {
    explicit WindowPrivacyPolicyData(std::string title = {}, std::string description = {})
        : Title(std::move(title)), Description(std::move(description)) {}

    std::string Title;
    std::string Description;
};

class WindowPrivacyPolicyView : public BaseWindowView {
public:
    Ref<Label> Info;
    Ref<Toggle> UserOlderThirteenToggle;
    Ref<Dropdown> BirthMonth, BirthYear;  // of Parts/BirthDate, where a publisher has to ask for it
    Ref<Button> PrivacyButton;
    Ref<Button> TermOfUseButton;
    Ref<Button> AcceptButton;

    void Bind(Binder& bind) override;
};

// Asks the player to accept the rules before the game begins. They are accepted however the window closes;
// whoever opens it saves that.
class WindowPrivacyPolicyMediator : public WindowMediator<WindowPrivacyPolicyView, WindowPrivacyPolicyData> {
public:
    void ShowStart() override;

private:
    void OnPrivacyPolicyButtonClick();
    void OnTermOfUseButtonClick();
    void OnUserOlderThirteenToggle(bool older);
    void AskForBirthDate();
    void OnBirthDate(int);
};

}  // namespace game

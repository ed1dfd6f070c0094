/*
 * Declares a message window with two ways out that share one path. The action button and the close
 * button differ in the data member whose callback they hand to CloseBy.
 */
#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/CommonInfoWindowData.h"

namespace game {

class WindowCommonInfoView : public BaseWindowView {
public:
    Ref<Label> Description;
    Ref<Button> ActionButton;
    Ref<Label> ActionButtonLabel;

    void Bind(Binder& bind) override;
};

// Shows a message, and tells its opener how the player has left it.
class WindowCommonInfoMediator : public WindowMediator<WindowCommonInfoView, CommonInfoWindowData> {
public:
    void ShowStart() override;
    void HideStart() override;
    void CloseButtonClick() override { CloseBy(&CommonInfoWindowData::OnClickClosed); }
    // Left empty so that the back button neither closes the window nor runs a callback.
    void BackButtonClick() override {}

private:
    void ActionPress() { CloseBy(&CommonInfoWindowData::OnAction); }
    void CloseBy(CommonInfoCallback CommonInfoWindowData::*callback);
};

}  // namespace game

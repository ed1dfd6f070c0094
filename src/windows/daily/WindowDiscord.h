#pragma once

#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class WindowDiscordView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> RewardPoolFactory;
    Ref<Button> JoinButton;

    void Bind(Binder& bind) override;
};

// Invites the player to the game's community. The reward is there when the player comes back from it.
class WindowDiscordMediator : public WindowMediator<WindowDiscordView> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void OnJoinButtonClick();
    void OnFocus(bool focused);
};

}  // namespace game

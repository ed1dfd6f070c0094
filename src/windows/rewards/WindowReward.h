#pragma once

#include <functional>
#include <vector>

#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowRewardData.h"

namespace game {

class WindowRewardView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> RewardItemsPool;
    Ref<Label> InformationText;
    Ref<Button> ClaimButton;
    Ref<Button> BackgroundButton;
    Ref<SceneObject> TextElements;

    void Bind(Binder& bind) override;
};

// Shows the rewards and lets them fly to the HUD, however the player leaves the window.
class WindowRewardMediator : public WindowMediator<WindowRewardView, WindowRewardData> {
public:
    void ShowStart() override;
    void HideStart() override;
    void PlayOpenPopupSound() const override;

private:
    void Claim();
    void ClaimAndLeave();
    void OnClaimed(int showing, const std::function<void()>& callback);

    std::vector<Ref<RewardResourceItem>> _rewardItems;
    Tween _tween;  // claims by itself after a while
    bool _isClaimed = false;
    bool _isLeftAtOnce = false;
    int _showing = 0;  // so that an effect which ends late doesn't close the window for the next rewards
};

}  // namespace game

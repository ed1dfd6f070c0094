#pragma once

#include <vector>

#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowRewardData.h"

namespace game {

class WindowRewardAdditionalView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> RewardItemsPool;
    Ref<Label> InformationText;
    Ref<Button> BackgroundButton;
    Ref<SceneObject> SpawnPoint;  // the rewards come from there

    void Bind(Binder& bind) override;
};

// Another way to show rewards: they leap out of a box one after the other, and line up until the player taps.
class WindowRewardAdditionalMediator : public WindowMediator<WindowRewardAdditionalView, WindowRewardData> {
public:
    void ShowStart() override;
    void HideStart() override;
    void PlayOpenPopupSound() const override;

private:
    void ShowReward(size_t index);
    void Claim();

    std::vector<Ref<RewardResourceItem>> _rewardItems;
    std::vector<Tween> _tweens;  // the rewards to come, and the moment from which the player may claim
    bool _isClaimed = false;
};

}  // namespace game

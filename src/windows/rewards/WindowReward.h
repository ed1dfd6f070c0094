#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "characters/effects/RewardsEffectHandler.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// What the player gets, for UI_Window_Rewards. The opener has given up the source of the reward already, so
// it is the player's as soon as the window is asked for.
struct WindowRewardData : WindowData {
    explicit WindowRewardData(std::vector<ResourceAmountModel> rewards = {}, RewardSource source = {},
                              std::function<void()> onRewardClaimed = {}, bool isWaitTap = false,
                              std::string title = {}, std::string description = {})
        : RewardsList(std::move(rewards)),
          Source(std::move(source)),
          OnRewardClaimed(std::move(onRewardClaimed)),
          IsWaitTap(isWaitTap),
          Title(std::move(title)),
          Description(std::move(description)) {}

    void OnRequest(ManagersContexts& managers) override;
    void OnDropped(ManagersContexts& managers) override;

    std::vector<ResourceAmountModel> RewardsList;
    RewardSource Source;
    std::function<void()> OnRewardClaimed;  // once, when all has arrived and the window has closed
    bool IsWaitTap;                         // otherwise the window claims by itself, and shows no texts
    std::string Title;                      // keys of texts; there are common ones for empty keys
    std::string Description;

private:
    bool _isPending = false;
};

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
    void OnClaimed(int showing, const std::function<void()>& callback);

    std::vector<Ref<RewardResourceItem>> _rewardItems;
    Tween _tween;  // the claim to come
    bool _isClaimed = false;
    int _showing = 0;  // tells a flight that its window has closed, and may show something else
};

}  // namespace game

/*
 * Shows the reward for joining, sends the player to the community's address and opens the reward
 * window once the game has focus again. OnJoinButtonClick records the joining and starts listening
 * for focus; OnFocus does the rest, so this window stays open in between. Two flags in UserManager
 * carry the state: joined, set before the player leaves, and reward collected, checked before the
 * reward window opens and set after it.
 */
#include "windows/daily/WindowDiscord.h"

#include <algorithm>

#include "analytics/AnalyticsEventsConstant.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Binder.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/UserManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/CommonInfoWindowData.h"
#include "windows/rewards/WindowDelayedReward.h"

namespace game {

static const Windows<WindowDiscordMediator> windows;

void WindowDiscordView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_rewardPoolFactory", RewardPoolFactory)("_joinButton", JoinButton);
}

void WindowDiscordMediator::ShowStart() {
    auto rewards =
        DesignModelExtension::ToModel(DesignModelManager().JoinUsSettings.DiscordConfiguration()->Reward);
    // Rewards with the same Order keep their configured sequence: orders 2, 1, 1 become the two
    // ones as configured, then the 2.
    std::ranges::stable_sort(rewards, {}, &ResourceAmountModel::Order);
    ShowRewards(*Target().RewardPoolFactory, rewards, ResourcesManager().Sprite());
    Subscribe(Target().JoinButton->CLICK, on<&WindowDiscordMediator::OnJoinButtonClick>(this));
}

void WindowDiscordMediator::HideStart() {
    Target().RewardPoolFactory->ReleaseAllInstances();
}

void WindowDiscordMediator::OnJoinButtonClick() {
    // Without a network nothing is recorded and no focus is awaited, so this press can't lead to a
    // reward.
    if (!Engine::Device().NetworkReachable) {
        Close();
        WindowsManager().Open(WindowType::UI_Window_CommonInfo, LostConnectionInfoWindowData());
        return;
    }
    UserManager().SetIsJoinedToDiscord(true);
    // Must come before OpenAddress, which can take the focus away at once.
    Subscribe(ApplicationBehaviourManager().FOCUS(), on<&WindowDiscordMediator::OnFocus>(this));
    Engine::Device().OpenAddress(DesignModelManager().JoinUsSettings.DiscordConfiguration()->Link);
}

// The player is back from the community. Whoever closes this window or the game before that gets the reward
// from the JoinUsRewardAction.
void WindowDiscordMediator::OnFocus(bool focused) {
    // Losing focus is reported here too, on the way out; only the return counts.
    if (!focused) return;
    Close();
    if (UserManager().SyncData().IsDiscordJoinedRewardCollected) return;
    WindowsManager().Open(
        WindowType::UI_Window_DelayedReward,
        std::make_shared<WindowDelayedRewardData>(
            DesignModelExtension::ToModel(DesignModelManager().JoinUsSettings.DiscordConfiguration()->Reward),
            RewardSource{LocationOpenType::WindowDiscord, std::string(AnalyticsEventsConstant::P_DISCORD)},
            "TXT_JOIN_US_REWARD"));
    UserManager().SetIsDiscordJoinedRewardCollected(true);
}

}  // namespace game

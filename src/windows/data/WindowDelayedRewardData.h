#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "characters/effects/RewardsEffectHandler.h"
#include "core/types/LocationType.h"
#include "ui/WindowData.h"

namespace game {

// Rewards that were earned while the player was away, for UI_Window_DelayedReward. They are the player's as
// soon as the window is asked for, and go to UI_Window_Rewards however it is closed.
struct WindowDelayedRewardData : WindowData {
    explicit WindowDelayedRewardData(std::vector<ResourceAmountModel> rewards = {}, RewardSource source = {},
                                     std::string bodyText = {}, std::function<void()> onClaimed = {})
        : Rewards(std::move(rewards)),
          Source(std::move(source)),
          BodyText(std::move(bodyText)),
          OnClaimed(std::move(onClaimed)) {}

    void OnRequest(ManagersContexts& managers) override;
    void OnDropped(ManagersContexts& managers) override;
    // Called when the window closes: opens UI_Window_Rewards with the same rewards.
    void HandOver(ManagersContexts& managers) const;

    std::vector<ResourceAmountModel> Rewards;
    RewardSource Source;
    std::string BodyText;  // the key of a text; there is a common one for an empty key
    std::function<void()> OnClaimed;
};

// For UI_Window_DelayedRewardExchange, when a location has closed: what the player had gathered there, and
// gets something else for.
struct WindowDelayedRewardEchangeData : WindowDelayedRewardData {
    WindowDelayedRewardEchangeData() = default;
    WindowDelayedRewardEchangeData(std::vector<ResourceAmountModel> rewards,
                                   std::vector<ResourceAmountModel> exchangeResources, RewardSource source,
                                   game::LocationType location)
        : WindowDelayedRewardData(std::move(rewards), std::move(source)),
          ExchangeResources(std::move(exchangeResources)),
          LocationType(location) {}

    std::vector<ResourceAmountModel> ExchangeResources;
    game::LocationType LocationType = game::LocationType::Location_None;
};

}  // namespace game

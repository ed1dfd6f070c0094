#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "characters/effects/RewardsEffectHandler.h"
#include "ui/WindowData.h"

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
    // Whether OnRequest was called already. When UI_Window_Rewards opens above another window, it calls
    // OnRequest itself.
    bool WasRequested() const { return _isPending; }

    std::vector<ResourceAmountModel> RewardsList;
    RewardSource Source;
    std::function<void()> OnRewardClaimed;  // once, when all has arrived and the window has closed
    bool IsWaitTap;                         // otherwise the window claims by itself, and shows no texts
    std::string Title;                      // keys of texts; there are common ones for empty keys
    std::string Description;
    UIAnchor Box = {};  // what a single reward comes out of, if that is in sight
    // Opens the window again in which the player took the reward, while that still flies.
    std::function<void()> Back = {};

private:
    bool _isPending = false;
};

}  // namespace game

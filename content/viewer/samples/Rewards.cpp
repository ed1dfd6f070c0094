/*
 * Pairs the reward and level-up windows with functions that make their data from constants. None
 * of them uses the game it is given, so they can be shown in any order.
 */
#include "content/viewer/Stage.h"
#include "windows/rewards/WindowDelayedReward.h"
#include "windows/rewards/WindowLevelUp.h"
#include "windows/rewards/WindowReward.h"

namespace game {

using enum WindowType;

// Shared by three samples. A new vector is built for each call, so one window can't change the
// rewards of another.
static std::vector<ResourceAmountModel> Rewards() {
    return {{0, GameValue::Soft, 50}, {0, GameValue::Energy, 10}, {0, GameValue::Resource_1001, 3}};
}

static const Samples samples{
    {UI_Window_DelayedReward, [](auto&) { return std::make_shared<WindowDelayedRewardData>(Rewards()); }},
    {UI_Window_DelayedRewardExchange,
     [](auto&) {
         return std::make_shared<WindowDelayedRewardEchangeData>(
             Rewards(), std::vector<ResourceAmountModel>{{0, GameValue::Resource_1002, 2}}, RewardSource(),
             LocationType::Location_02);
     }},
    {UI_Window_LevelUp, [](auto&) { return std::make_shared<WindowLevelUpData>(2); }},
    {UI_Window_Rewards,
     [](auto&) { return std::make_shared<WindowRewardData>(Rewards(), RewardSource(), nullptr, true); }},
};

}  // namespace game

#pragma once

#include <string>
#include <vector>

#include "net/records/Amounts.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"

namespace game {

class SpriteResources;

// What the player gets, as windows show it: a picture of each thing, and how much of it.
void ShowReward(RewardResourceItem& item, const ResourceAmountModel& reward, const SpriteResources& sprites);
// In place of what the pool showed before.
void ShowRewards(ComponentBasePoolFactory& pool, const std::vector<ResourceAmountModel>& rewards,
                 const SpriteResources& sprites);

// What a window says about a reward: the opener's text, or else the common one.
std::string RewardText(const std::string& key, const char* common);

}  // namespace game

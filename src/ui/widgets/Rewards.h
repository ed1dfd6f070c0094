#pragma once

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

}  // namespace game

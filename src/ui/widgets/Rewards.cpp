/*
 * Fills reward items with a sprite and an amount, one pooled item for each reward, and picks the
 * text for them.
 */
#include "ui/widgets/Rewards.h"

#include "content/StringExtensions.h"
#include "content/resources/SpriteResources.h"

namespace game {

void ShowReward(RewardResourceItem& item, const ResourceAmountModel& reward, const SpriteResources& sprites) {
    item.SetResourceImage(sprites.Get(NameOf(reward.Resource)));
    item.SetResourceCount(std::to_string(reward.Amount));
}

void ShowRewards(ComponentBasePoolFactory& pool, const std::vector<ResourceAmountModel>& rewards,
                 const SpriteResources& sprites) {
    pool.ReleaseAllInstances();
    for (const ResourceAmountModel& reward : rewards)
        ShowReward(*pool.Get<RewardResourceItem>(), reward, sprites);
}

std::string RewardText(const std::string& key, const char* common) {
    // `common` is a key too, looked up in the same category; it must not be null when `key` is
    // empty.
    return StringExtensions::Localize(key.empty() ? common : key, LocalesCategory::UI);
}

}  // namespace game

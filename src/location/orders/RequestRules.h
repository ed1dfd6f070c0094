#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "location/orders/Supplies.h"
#include "net/design/Orders.h"
#include "net/records/Amounts.h"

namespace game {

// How everybody who wants something from the player makes up their mind: the order board, the airship and the
// daily task. First come the requests that were written for the player's level, then drawn ones.

// The next of those that were written for this level, by their order; null when each has had its turn. The
// caller saves for which level it counts them, and how many are used.
template <class Preset>
const Preset* NextPreset(const std::vector<Preset>& presets, int level, int& levelOrder, int& used) {
    if (levelOrder != level) {
        levelOrder = level;
        used = 0;
    }
    // The lists hold their entries or links to them.
    const auto of = [](const Preset& preset) {
        if constexpr (requires { preset.Level; }) {
            return &preset;
        } else {
            return preset.operator->();
        }
    };
    std::vector<const Preset*> candidates;
    for (const Preset& preset : presets)
        if (of(preset)->Level == level) candidates.push_back(&preset);
    std::ranges::stable_sort(candidates, {}, [&](const Preset* preset) { return of(*preset)->Order; });
    return used < int(candidates.size()) ? candidates[size_t(used++)] : nullptr;
}

// Draws a request for some resources, each of them once. The supplies suffice for `times` such requests; when
// they allow none, the result is empty.
std::vector<ResourceAmountModel> DrawRequest(const std::vector<GenerationAmountOfTasks>& amounts,
                                             const std::vector<GenerationCohort>& cohorts,
                                             const Supplies& supplies, int times = 1);

// Adds what is paid for this amount.
void AddRewards(std::vector<ResourceAmountModel>& rewards, const ResourceAmountModel& required,
                float coefficient, const DesignModelManager& design);

std::vector<ResourceAmountModel> DrawRewardTier(const std::vector<DeliveryGenerationRewardTier>& tiers);

}  // namespace game

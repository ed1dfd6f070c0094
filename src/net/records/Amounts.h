#pragma once

#include <algorithm>
#include <vector>

#include "core/records/Record.h"
#include "core/types/GameValue.h"

namespace game {

// Amounts of resources, as the player's records hold them.

struct ResourceAmountModel {
    int Order = 0;  // its place among its siblings
    GameValue Resource = GameValue::None;
    int Amount = 0;

    static constexpr auto members() {
        return fields<&ResourceAmountModel::Order, &ResourceAmountModel::Resource,
                      &ResourceAmountModel::Amount>;
    }
};

// Adds to the amount of the same resource, if the list has one.
inline void Combine(std::vector<ResourceAmountModel>& amounts, const ResourceAmountModel& more) {
    const auto known = std::ranges::find(amounts, more.Resource, &ResourceAmountModel::Resource);
    if (known != amounts.end()) {
        known->Amount += more.Amount;
    } else {
        amounts.push_back(more);
    }
}

// One outcome of a draw.
struct ResourceDropChanceModel {
    int Weight = 0;
    std::vector<ResourceAmountModel> Resources;

    static constexpr auto members() {
        return fields<&ResourceDropChanceModel::Weight, &ResourceDropChanceModel::Resources>;
    }
};

// An amount that the server grants. It names the resource by its configured entry.
struct ResourceReward {
    Guid ResourceId;
    int Amount = 0;

    static constexpr auto members() { return fields<&ResourceReward::ResourceId, &ResourceReward::Amount>; }
};

}  // namespace game

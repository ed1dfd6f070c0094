#pragma once

#include "net/design/DesignEntity.h"
#include "net/records/Amounts.h"

namespace game {

// Turns amounts of the configuration into those that the player's records hold. A resource that is missing or
// has an unknown name becomes GameValue::None.
struct DesignModelExtension {
    static GameValue ToGameValue(const Link<Resource>& resource);
    static ResourceAmountModel ToModel(const Link<Resource>& resource, int amount);
    static ResourceAmountModel ToModel(const ResourceAmount& amount);
    static std::vector<ResourceAmountModel> ToModel(const std::vector<ResourceAmount>& amounts);
    static ResourceDropChanceModel ToModel(const ResourceDropChance& chance);
    static std::vector<ResourceDropChanceModel> ToModel(const std::vector<ResourceDropChance>& chances);
};

}  // namespace game

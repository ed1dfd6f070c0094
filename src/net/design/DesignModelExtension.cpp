#include "net/design/DesignModelExtension.h"

namespace game {

ResourceAmountModel DesignModelExtension::ToModel(const ResourceAmount& amount) {
    const GameValue value = amount.Resource ? GameValueOf(amount.Resource->AssetName) : GameValue::None;
    return {amount.Order, value, amount.Amount};
}

std::vector<ResourceAmountModel> DesignModelExtension::ToModel(const std::vector<ResourceAmount>& amounts) {
    std::vector<ResourceAmountModel> models;
    for (const ResourceAmount& amount : amounts)
        models.push_back(ToModel(amount));
    return models;
}

ResourceDropChanceModel DesignModelExtension::ToModel(const ResourceDropChance& chance) {
    return {chance.Weight, ToModel(chance.Resources)};
}

std::vector<ResourceDropChanceModel> DesignModelExtension::ToModel(
    const std::vector<ResourceDropChance>& chances) {
    std::vector<ResourceDropChanceModel> models;
    for (const ResourceDropChance& chance : chances)
        models.push_back(ToModel(chance));
    return models;
}

}  // namespace game

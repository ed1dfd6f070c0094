/*
 * Converts resource links and amounts by building the lists from the single conversions, down to
 * ToGameValue, which turns a link into a value.
 */
#include "net/design/DesignModelExtension.h"

namespace game {

GameValue DesignModelExtension::ToGameValue(const Link<Resource>& resource) {
    return resource ? GameValueOf(resource->AssetName) : GameValue::None;
}

ResourceAmountModel DesignModelExtension::ToModel(const Link<Resource>& resource, int amount) {
    // Order isn't given and keeps its default.
    return {.Resource = ToGameValue(resource), .Amount = amount};
}

ResourceAmountModel DesignModelExtension::ToModel(const ResourceAmount& amount) {
    // The values go by position, so they must follow the order of the model's fields.
    return {amount.Order, ToGameValue(amount.Resource), amount.Amount};
}

std::vector<ResourceAmountModel> DesignModelExtension::ToModel(const std::vector<ResourceAmount>& amounts) {
    std::vector<ResourceAmountModel> models;
    // Entries whose resource becomes None are kept, so the result has the length and order of the
    // source.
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

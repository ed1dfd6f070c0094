/*
 * Joins the separate building lists into one vector of links to their common base.
 */
#include "net/design/GameObjectsSettings.h"

namespace game {

std::vector<Link<Building>> GameObjectsSettings::GetAllBuildings() const {
    std::vector<Link<Building>> all;
    // The comma fold runs left to right, so the order of the arguments is that of the result.
    const auto add = [&](const auto&... lists) { (all.insert(all.end(), lists.begin(), lists.end()), ...); };
    add(AnimalBuildings, CraftingBuildings, ExchangeBuildings, WorkerBuildings, TreasureBuildings,
        PetBuildings, CollectionBuildings, AdventureCampBuildings, PortalBuildings, EvolutionBuildings,
        CommonBuildings);
    return all;
}

}  // namespace game

#pragma once

#include <climits>
#include <string>
#include <vector>

#include "net/records/Amounts.h"

namespace game {

// Whether the player can have one more of a type of map objects. The market shows them in this order.
enum class StoreItemStatus {
    None,
    Available,
    Locked,     // a level, exploration points or an animal's building is missing
    Installed,  // all that there can be
    Storage,    // the player has one that is not on the map
};

// A type of map objects in the market, as it stands with the player at the moment.
struct StoreItemSettings {
    static constexpr int Unlimited = INT_MAX;

    std::string Type;
    ResourceAmountModel Price;  // of the next one
    int CurrentAmount = 0;      // on the map and in storage
    int CurrentMaxAmount = 0;   // that the level allows; in the storage: how many lie there
    int CountToPlace = 0;       // more that the player can place now
    game::StoreItemStatus StoreItemStatus = game::StoreItemStatus::None;
    int PreviousOpeningLevel = 0;  // the last one that allowed more, 0: none
    int NextOpeningLevel = 0;      // the next one that will, 0: none
    ResourceAmountModel ExplorationPointsRequirement;
    std::string RequiredBuilding;  // where an animal would live, while that is missing

    bool IsSingleInstance() const { return CurrentMaxAmount == 1; }
};

// What can be had first, then what the next levels bring, then the rest.
void SortForMarket(std::vector<StoreItemSettings>& items);

}  // namespace game

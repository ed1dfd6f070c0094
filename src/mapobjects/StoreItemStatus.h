#pragma once

namespace game {

// Whether the player can have one more of a type of map objects. The market shows them in this order.
enum class StoreItemStatus {
    None,
    Available,
    Locked,     // a level, exploration points or an animal's building is missing
    Installed,  // all that there can be
    Storage,    // the player has one that is not on the map
};

}  // namespace game

#pragma once

#include <vector>

#include "core/managers/ManagersBinder.h"
#include "core/types/LocationType.h"
#include "net/records/Amounts.h"

namespace game {

// Settles what a location owes when it has closed, also one that closed long ago. Each Take function gives
// its part only once; the caller must make it the player's within the same frame.
class ClosedLocation : public ManagersGetters {
public:
    ClosedLocation(const ManagersGetters& game, LocationType location)
        : ManagersGetters(game), _location(location) {}

    // Whether the player has left the location: whoever is still there when it closes can go on.
    bool IsLeft() const;

    // What was earned with its challenge, and what its buildings have made. Their workers come home, and the
    // player's own things into the storage.
    std::vector<ResourceAmountModel> TakeEarned();

    // Given: what was gathered there and is of no use any more; TakeGathered takes it from the player.
    // Received: what the player is to get for it.
    struct Exchange {
        std::vector<ResourceAmountModel> Given, Received;
    };
    Exchange TakeGathered();

private:
    bool IsExchanged() const;
    void StoreBelongings(LocationType part) const;
    // Adds what the player gets for a resource of this location. False for one that he keeps.
    bool TryExchange(const ResourceAmountModel& gathered, std::vector<ResourceAmountModel>& received) const;

    LocationType _location;
};

}  // namespace game

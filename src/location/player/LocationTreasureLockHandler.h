#pragma once

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

// Lets locked treasures appear on the places that a location has for them: not too many that the player can
// reach there, not too soon after one another, and not for beginners.
class LocationTreasureLockHandler : public ProfileBlockHandler<&ClientProfile::LocationTreasureLockData> {
public:
    LocationTreasureLockHandler() : ProfileBlockHandler("LocationTreasureLock") {}

    bool IsCanGenerateTreasureLock() const;
    // Called when everything stands on the map, and after each full hour.
    void LocationPostInitialize();
    void TreasureLockCollectedSuccessful();
};

}  // namespace game

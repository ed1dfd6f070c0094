#pragma once

#include <string_view>

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

// The skins that the player owns for the buildings.
class LocationBuildingSkinHandler : public ProfileBlockHandler<&ClientProfile::LocationBuildingSkinData> {
public:
    LocationBuildingSkinHandler() : ProfileBlockHandler("LocationBuildingSkin") {}

    // Null when the player does not own it, or no longer.
    const SkinData* GetSkinData(std::string_view building, int skinId) const {
        const BuildingSkinData* skins = Data().BuildingSkinSettings.Find(building);
        return skins ? skins->SkinData.Find(skinId) : nullptr;
    }

    Listeners<>& OnSkinDataUpdated() { return _onSkinDataUpdated; }  // a skin came, changed or went

private:
    OneListener<> _onSkinDataUpdated;
};

}  // namespace game

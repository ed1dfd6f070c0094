#pragma once

#include <string_view>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "core/types/LocationType.h"
#include "net/records/LocationDataSave.h"

namespace game {

class LocationCharacter;
class MapObjectBase;

// Writes what happens to the objects, characters and zones of the loaded location into its save, and answers
// what the saves of the locations hold.
class LocationSaveDataHandler : public BaseHandler {
public:
    // --- the loaded location; before the first load the one that the player is in ---

    const LocationDataSave& Data() const { return Current(); }
    const MapObjectItemDataSave* MapObjectDataByGuid(const Guid& id) const {  // null when there is none
        return Current().MapObjects.Find(id);
    }
    // Objects of the type that the save has and that are not gone.
    int AmountByTypeFromPlayerData(std::string_view type) const;

    // --- all locations ---

    const MapObjectItemDataSave* TryGetMapObject(const Guid& id) const;
    std::vector<const MapObjectItemDataSave*> TryGetMapObjects(std::string_view type) const;
    // An empty one for what is no location.
    const LocationDataSave& GetLocationDataSave(LocationType location) const;
    bool IsZoneOpened(LocationType location, int zone) const;

    // --- changes ---

    // An object of the player's own that is destroyed leaves no trace. One of the layout is remembered as
    // destroyed, also after the player has stored it and placed it anew.
    void Save(MapObjectBase& object);
    void Save(const LocationCharacter& character);
    void SaveOpenedZone(int zone);

private:
    LocationDataSave& Current() const;
    void SaveCurrent();
};

}  // namespace game

/*
 * Copies the state of live objects, characters and zones into the record of the loaded location
 * and has it saved, and searches the records of all locations for others. It holds no data itself:
 * the records belong to LocationSaveManager and are fetched anew with each call. A change to a
 * record must be followed by the matching save, SaveMapObject for a map object and SaveCurrent for
 * the rest, as only the reported map objects are sure to be written.
 */
#include "location/player/LocationSaveDataHandler.h"

#include <algorithm>

#include "core/log/Log.h"
#include "location/LocationManager.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationCharacter.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveManager.h"

namespace game {

// The save of the loaded location: while the player travels, another one may already be the current one.
LocationDataSave& LocationSaveDataHandler::Current() const {
    // The loaded location must be one that LocationSaveManager has a save for, since its null is
    // not checked here.
    return *LocationSaveManager().GetData(LocationManager().Loader().LoadedLocation());
}

void LocationSaveDataHandler::SaveCurrent() {
    LocationSaveManager().SaveLocation(LocationManager().Loader().LoadedLocation());
}

// --- questions ---

int LocationSaveDataHandler::AmountByTypeFromPlayerData(std::string_view type) const {
    // Destroyed objects of the layout stay in the table as marks, so the size of a type's entries
    // alone would be too much: three entries with one destroyed give 2.
    return int(std::ranges::count_if(Current().MapObjects, [&](const auto& entry) {
        return entry.second.Type == type && !entry.second.IsDestroyed;
    }));
}

const LocationDataSave& LocationSaveDataHandler::GetLocationDataSave(LocationType location) const {
    // Static, so that the reference returned for an unknown location stays valid after the call.
    static const LocationDataSave none;
    const LocationDataSave* data = LocationSaveManager().GetData(location);
    return data ? *data : none;
}

const MapObjectItemDataSave* LocationSaveDataHandler::TryGetMapObject(const Guid& id) const {
    // The first active location that has the id answers, also with an object that is marked as
    // destroyed.
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        if (const auto* object = GetLocationDataSave(location).MapObjects.Find(id)) return object;
    }
    return nullptr;
}

std::vector<const MapObjectItemDataSave*> LocationSaveDataHandler::TryGetMapObjects(
    std::string_view type) const {
    std::vector<const MapObjectItemDataSave*> found;
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        for (const auto& [id, object] : GetLocationDataSave(location).MapObjects) {
            // Destroyed ones are included, unlike in AmountByTypeFromPlayerData. The pointers lead
            // into the saves themselves, so they should not be kept beyond the next change to
            // those.
            if (object.Type == type) found.push_back(&object);
        }
    }
    return found;
}

bool LocationSaveDataHandler::IsZoneOpened(LocationType location, int zone) const {
    // A zone without an entry was never opened.
    const ZonesDataSave* saved = GetLocationDataSave(location).Zones.Find(zone);
    return saved && saved->IsOpened;
}

// --- changes ---

void LocationSaveDataHandler::Save(MapObjectBase& object) {
    const bool isGone = object.IsPlayerMapObject() && object.IsDestroyed();
    if (isGone && !LocationManager().LocationConfig().IsDesigned(object.Id())) {
        Current().MapObjects.Remove(object.Id());
    } else {
        // Replaces the whole entry, so a field that is left out here would fall back to its
        // default with the next save of the object.
        Current().MapObjects.Set(object.Id(), {.Type = object.Type(),
                                               .StateId = object.CurrentStateId(),
                                               .Position = ToModel(object.PositionForSave()),
                                               .Flip = object.FlipForSave(),
                                               .IsPlayerMapObject = object.IsPlayerMapObject(),
                                               .Data = object.GetData(),
                                               .IsDestroyed = object.IsDestroyed(),
                                               .IsContent = object.IsContent(),
                                               .IsUnderground = object.IsUnderground()});
    }
    // Needed after the removal too: the handler looks the id up when it writes, and notes it as
    // removed when it finds nothing.
    LocationSaveManager().SaveMapObject(LocationManager().Loader().LoadedLocation(), object.Id());
}

void LocationSaveDataHandler::Save(const LocationCharacter& character) {
    const Vec3 position = character.Position();
    MVC::Log::Info(Channel::Info, "SaveCharacter ({0:F2}, {1:F2}, {2:F2}) {3}", position.X, position.Y,
                   position.Z, NameOf(LocationManager().Loader().LoadedLocation()));
    const std::string_view type = NameOf(character.Type());
    // The type is the key, so a location holds one entry for each type of character, and a later
    // save replaces the earlier one.
    Current().Characters.Set(
        type, {std::string(type), ToModel(position), character.GetData(), character.IsDestroyed()});
    SaveCurrent();
}

void LocationSaveDataHandler::SaveOpenedZone(int zone) {
    Current().Zones[zone].IsOpened = true;
    SaveCurrent();
}

}  // namespace game

#pragma once

#include <functional>
#include <memory>

#include "core/managers/BaseHandler.h"
#include "core/types/LocationType.h"
#include "location/loading/LocationLayout.h"

namespace game {

// What has become of an object of a layout.
struct MapObjectFate {
    int Stage = -1;
    bool IsGone = false;  // destroyed or sold, or its location has closed
};

// Knows what stands on each location: its designed layout, merged with what the player has changed.
class LocationConfigHandler : public BaseHandler {
public:
    // Called when a location loads. What follows is about that one, unless it says otherwise.
    void SetLocation(LocationType location);

    // Whether the object belongs to the designed layout, even if it was moved or is gone.
    bool IsDesigned(const Guid& id) const { return _layout && _layout->mapObjects.Contains(id); }

    MapObjectsData MergedMapObjectsData() const;
    CharactersData MergedCharactersData() const;
    ZonesData Zones() const;  // those that are still closed

    // Any location's objects, by type.
    Table<std::string, MapObjectsData> MergedMapObjectsDataHint(LocationType location) const;
    // What has become of an object of any location.
    MapObjectFate FateOf(const Guid& id) const;
    // Looks up the objects of all active locations. Calls back at once when only the loaded one is active,
    // else in a later frame. A new look-up replaces one that has not been answered yet.
    void MergedMapObjectsDataForQuest(std::function<void(MapObjectsData)> callback);

    // Null when the content has none.
    static std::shared_ptr<const LocationDataOriginal> LoadLocationFile(LocationType location);

private:
    struct QuestLookup {
        std::vector<LocationType> Waiting;
        MapObjectsData Found;
        std::function<void(MapObjectsData)> Callback;
    };

    MapObjectsData Merged(LocationType location) const;
    void Continue(const std::shared_ptr<QuestLookup>& lookup);

    LocationType _location = LocationType::Location_None;
    std::shared_ptr<const LocationDataOriginal> _layout;
    std::shared_ptr<QuestLookup> _questLookup;
};

}  // namespace game

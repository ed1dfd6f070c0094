/*
 * Combines designed layouts with the player's save afresh on each request, so no merged result can
 * go stale. SetLocation has to come first, because the methods for the loaded location use its
 * layout without a check. Layouts of other locations are loaded when needed, and the look-up for
 * quests spreads that work over several frames.
 */
#include "location/loading/LocationConfigHandler.h"

#include <algorithm>
#include <string>
#include <utility>

#include "content/AddressablesPath.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/loading/LocationAvailableHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveDataHandler.h"

namespace game {

std::shared_ptr<const LocationDataOriginal> LocationConfigHandler::LoadLocationFile(LocationType location) {
    return Engine::Assets().Resource<LocationDataOriginal>(AddressablesPath::LocationData(location));
}

void LocationConfigHandler::SetLocation(LocationType location) {
    _location = location;
    _layout = LoadLocationFile(location);
    if (!_layout) {
        Console::Error("there is no layout of " + std::string(NameOf(location)));
        // An empty layout keeps the pointer valid for the merges, which then yield just what the
        // save adds.
        _layout = std::make_shared<const LocationDataOriginal>();
    }
}

MapObjectsData LocationConfigHandler::MergedMapObjectsData() const {
    return MergeMapObjects(LocationManager().LocationSaveData().Data().MapObjects, *_layout);
}

CharactersData LocationConfigHandler::MergedCharactersData() const {
    return MergeCharacters(LocationManager().LocationSaveData().Data(), *_layout);
}

ZonesData LocationConfigHandler::Zones() const {
    return MergeZones(LocationManager().LocationSaveData().Data(), *_layout);
}

MapObjectsData LocationConfigHandler::Merged(LocationType location) const {
    const auto layout = location == _location ? _layout : LoadLocationFile(location);
    if (!layout) return {};
    return MergeMapObjects(LocationManager().LocationSaveData().GetLocationDataSave(location).MapObjects,
                           *layout);
}

Table<std::string, MapObjectsData> LocationConfigHandler::MergedMapObjectsDataHint(
    LocationType location) const {
    Table<std::string, MapObjectsData> byType;
    for (auto& [id, object] : Merged(location))
        byType[object.Type].Set(id, object);
    return byType;
}

MapObjectFate LocationConfigHandler::FateOf(const Guid& id) const {
    if (const auto* saved = LocationManager().LocationSaveData().TryGetMapObject(id))
        return {saved->StateId, saved->IsDestroyed};
    // Holds only if every location searched had a layout. With two layouts that lack the object
    // and a third that can't be loaded, it ends as false, and the stage stays -1. Locations that
    // are closed or not offered are skipped, so they don't stand in the way.
    bool isGone = true;
    for (const LocationType location : ValuesOf<LocationType>()) {
        if (!LocationManager().AvailableHandler().IsLocationAvailable(location) ||
            LocationManager().Management().IsClosed(location))
            continue;
        const auto layout = location == _location ? _layout : LoadLocationFile(location);
        if (const auto* designed = layout ? layout->mapObjects.Find(id) : nullptr)
            return {designed->StateId, false};
        isGone &= layout != nullptr;  // the object may stand in content that is still to be downloaded
    }
    return {.IsGone = isGone};
}

void LocationConfigHandler::MergedMapObjectsDataForQuest(std::function<void(MapObjectsData)> callback) {
    // Replacing the pointer is what cancels an earlier look-up: its next step sees the difference
    // and stops, and its callback is not called.
    _questLookup = std::make_shared<QuestLookup>();
    _questLookup->Callback = std::move(callback);
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        if (location == _location) {
            _questLookup->Found = Merged(location);
        } else {
            _questLookup->Waiting.push_back(location);
        }
    }
    // Continue takes from the back, so A, B, C is stored as C, B, A and A is still handled first.
    // The order matters because the first location with an id wins.
    std::ranges::reverse(_questLookup->Waiting);
    // Passes a copy, because Continue resets the member. A reference to the member itself would be
    // empty by the time the callback is called.
    Continue(std::shared_ptr(_questLookup));
}

// One location a frame: layouts are large.
void LocationConfigHandler::Continue(const std::shared_ptr<QuestLookup>& lookup) {
    if (lookup->Waiting.empty()) {
        // Reset before the callback, so that a look-up started from within it is not wiped out.
        _questLookup.reset();
        lookup->Callback(std::move(lookup->Found));
        return;
    }
    Engine::Frame().Post(whileAlive(this, [this, lookup] {
        if (lookup != _questLookup) return;  // a newer look-up has replaced this one
        const LocationType location = lookup->Waiting.back();
        lookup->Waiting.pop_back();
        for (auto& [id, object] : Merged(location)) {
            if (!lookup->Found.Contains(id)) lookup->Found.Set(id, std::move(object));
        }
        Continue(lookup);
    }));
}

}  // namespace game

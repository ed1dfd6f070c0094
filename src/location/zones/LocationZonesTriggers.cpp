/*
 * Watches the objects that hold zones closed. A removal looks up the object's zones in _zonesOf,
 * tests their groups in _data and hands those with an emptied group to OpenZones, which drops them
 * from _data and announces them. OpenForgotten takes the same way after loading, but judges by the
 * save instead of the map.
 */
#include "location/zones/LocationZonesTriggers.h"

#include <algorithm>
#include <set>

#include "content/audio/SoundController.h"
#include "core/data/StorageManager.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationSaveDataHandler.h"

namespace game {

void LocationZonesTriggers::OnInitialize() {
    Subscribe(LocationManager().DataHandler().OnMapObjectRemoved,
              on<&LocationZonesTriggers::TryTrigger>(this));
}

void LocationZonesTriggers::SetData(const ZonesData& zones) {
    _data.Clear();
    _zonesOf.clear();
    for (const auto& [id, zone] : zones) {
        _data.Set(id, zone.Triggers);
        // An object in two groups of one zone is entered twice; TryTrigger evens that out with a
        // set.
        for (const std::vector<Guid>& group : zone.Triggers) {
            for (const Guid& object : group)
                _zonesOf.emplace(object, id);
        }
    }
}

// True for an empty group as well, so TryTrigger also asks that the group contain the removed
// object.
bool LocationZonesTriggers::IsGone(const std::vector<Guid>& group) const {
    return std::ranges::none_of(group, [this](const Guid& object) {
        return LocationManager().DataHandler().ContainsMapObject(object);
    });
}

// While a location loads, objects that are still to come seem to be gone. OpenForgotten checks afterwards.
void LocationZonesTriggers::TryTrigger(MapObjectBase& removed) {
    if (!LocationManager().Loader().IsLoaded()) return;
    const auto [first, last] = _zonesOf.equal_range(removed.Id());
    std::set<int> touched;
    for (auto entry = first; entry != last; ++entry)
        touched.insert(entry->second);
    if (touched.empty()) return;

    std::vector<int> opened;
    // _zonesOf keeps its entries when a zone opens, so the closed ones are found through _data.
    // They are collected first because OpenZones removes from the table walked here.
    for (const auto& [id, groups] : _data) {
        if (touched.contains(id) && std::ranges::any_of(groups, [&](const std::vector<Guid>& group) {
                return Contains(group, removed.Id()) && IsGone(group);
            }))
            opened.push_back(id);
    }
    OpenZones(opened);
}

// An object that merely failed to load opens nothing.
void LocationZonesTriggers::OpenForgotten() {
    // An object without a record in the save counts as not destroyed.
    const auto isDestroyed = [this](const Guid& object) {
        const MapObjectItemDataSave* saved = LocationManager().LocationSaveData().MapObjectDataByGuid(object);
        return saved && saved->IsDestroyed;
    };
    std::vector<int> forgotten;
    for (const auto& [id, groups] : _data) {
        // all_of holds for an empty group, which would open its zone on loading.
        if (std::ranges::any_of(groups, [&](const std::vector<Guid>& group) {
                return !group.empty() && std::ranges::all_of(group, isDestroyed);
            }))
            forgotten.push_back(id);
    }
    OpenZones(forgotten);
}

void LocationZonesTriggers::OpenZones(const std::vector<int>& zones) {
    if (zones.empty()) return;
    // Gone from the table before anyone hears of it, so a listener that calls CheckTrigger finds
    // the zone open.
    for (const int zone : zones)
        _data.Remove(zone);
    StorageManager().TrySave();
    Announce(zones);
    // Once, however many zones open together.
    SoundController::PlaySound(SoundsLocationName::QV_Sound_Loc_Fog_Opened);
}

// All zones are saved before the first is announced, since listeners such as the quests ask the save.
void LocationZonesTriggers::Announce(const std::vector<int>& zones) {
    for (const int zone : zones)
        LocationManager().LocationSaveData().SaveOpenedZone(zone);
    for (const int zone : zones)
        _open.Invoke(zone);
}

// Zones that have opened are no longer in the table, so Find gives null and the answer is false.
bool LocationZonesTriggers::CheckTrigger(int zone, const Guid& object) const {
    const auto* groups = _data.Find(zone);
    const auto has = [&](const std::vector<Guid>& group) { return Contains(group, object); };
    return groups && std::ranges::any_of(*groups, has);
}

// With a group of A and B both on the map, asking for A gives the zone only if B is among the
// predicted. If several zones would open, the first in the table is returned.
int LocationZonesTriggers::TryPredictTrigger(const Guid& object, const std::vector<Guid>& predicted) const {
    const auto isGone = [&](const Guid& other) {
        return other == object || !LocationManager().DataHandler().ContainsMapObject(other) ||
               Contains(predicted, other);
    };
    for (const auto& [zone, groups] : _data) {
        for (const std::vector<Guid>& group : groups) {
            if (Contains(group, object) && std::ranges::all_of(group, isGone)) return zone;
        }
    }
    return -1;
}

void LocationZonesTriggers::OpenAllFogFromCheats() {
    std::vector<int> closed;
    for (const auto& [zone, groups] : _data)
        closed.push_back(zone);
    Announce(closed);
}

}  // namespace game

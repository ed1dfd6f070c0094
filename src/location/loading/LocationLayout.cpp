/*
 * Reads designed layouts and lays the player's save over them. For objects and characters, a saved
 * entry replaces the designed one, a destroyed one drops out, and what only the save knows is
 * added at the end. Zones work the other way round: the result holds those not yet opened. The
 * inputs stay unchanged.
 */
#include "location/loading/LocationLayout.h"

#include <stdexcept>

#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"

namespace game {
namespace {

const Records<LocationDataOriginal> records;

// A type name that the enum doesn't know becomes Character_None.
CharacterItemDataOriginal FromSave(const CharacterItemDataSave& saved) {
    return {ValueOf<CharacterType>(saved.Type).value_or(CharacterType::Character_None),
            ToVec3(saved.Position), saved.Data};
}

}  // namespace

std::shared_ptr<const LocationDataOriginal> LocationDataOriginal::Read(std::string_view bytes,
                                                                       const std::string&) {
    auto layout = LocalDataManager::Deserialize<LocationDataOriginal>(bytes);
    // Throws, so that a caller never receives a null layout from here.
    if (!layout) throw std::runtime_error("it is empty");
    return std::make_shared<const LocationDataOriginal>(std::move(*layout));
}

MapObjectsData MergeMapObjects(const MapObjectsData& saved, const LocationDataOriginal& layout) {
    MapObjectsData merged;
    for (const auto& [id, designed] : layout.mapObjects) {
        if (const MapObjectItemDataSave* changed = saved.Find(id)) {
            // A destroyed object is left out here, and the second loop skips it as well, so it
            // can't come back.
            if (!changed->IsDestroyed) merged.Set(id, *changed);
        } else {
            merged.Set(id, {.Type = designed.Type,
                            .StateId = designed.StateId,
                            .Position = ToModel(designed.Position),
                            .Flip = designed.Flip,
                            .IsUnderground = designed.IsUnderground});
        }
    }
    for (const auto& [id, object] : saved) {
        // Adds what the player has placed. A saved entry marked as content whose id has left the
        // layout is dropped, and ids merged above are not set again.
        if (!object.IsContent && !object.IsDestroyed && !merged.Contains(id)) merged.Set(id, object);
    }
    return merged;
}

CharactersData MergeCharacters(const LocationDataSave& saved, const LocationDataOriginal& layout) {
    CharactersData merged;
    for (const auto& [type, designed] : layout.characters) {
        // The layout is keyed by the enum and the save by its name, hence the conversion.
        const CharacterItemDataSave* changed = saved.Characters.Find(NameOf(type));
        if (!changed) {
            merged.Set(type, {designed.Type, designed.Position, {}});
        } else if (!changed->IsDestroyed) {
            merged.Set(type, FromSave(*changed));
        }
    }
    for (const auto& [name, character] : saved.Characters) {
        const CharacterType type = ValueOf<CharacterType>(name).value_or(CharacterType::Character_None);
        if (!character.IsDestroyed && !merged.Contains(type)) merged.Set(type, FromSave(character));
    }
    return merged;
}

ZonesData MergeZones(const LocationDataSave& saved, const LocationDataOriginal& layout) {
    ZonesData closed;
    for (const auto& [id, zone] : layout.zones) {
        const ZonesDataSave* changed = saved.Zones.Find(id);
        // A zone without a saved entry has never been touched and counts as closed.
        if (!changed || !changed->IsOpened) closed.Set(id, zone);
    }
    return closed;
}

}  // namespace game

#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/records/Record.h"
#include "core/types/CharacterType.h"
#include "net/records/LocationDataSave.h"

namespace game {

// A location as its designers made it: "QV_Data_<location>" in the content. What the player changes lies in
// the location's save (LocationDataSave), and both are merged when the location loads.

struct MapObjectItemDataOriginal {
    std::string Type;
    int StateId = 0;
    Vec3 Position;  // in cells
    bool Flip = false;
    bool IsUnderground = false;

    static constexpr auto members() {
        using T = MapObjectItemDataOriginal;
        return fields<&T::Type, &T::StateId, &T::Position, &T::Flip, &T::IsUnderground>;
    }
};

struct CharacterItemDataOriginal {
    CharacterType Type = CharacterType::Character_None;
    Vec3 Position;
    SavedState Data;  // none in the layout

    static constexpr auto members() {
        using T = CharacterItemDataOriginal;
        return fields<&T::Type, &T::Position, &T::Data>;
    }
};

// A part of the map that lies in fog until all objects of one of its groups are gone.
struct ZoneData {
    std::vector<Vec2Int> Cells;
    std::vector<std::vector<Guid>> Triggers;

    static constexpr auto members() { return fields<&ZoneData::Cells, &ZoneData::Triggers>; }
};

// The whole layout of one location.
struct LocationDataOriginal {
    // Content, as Engine::Assets() gives it.
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const LocationDataOriginal> Read(std::string_view bytes, const std::string& key);

    std::string LocationType;
    Table<Guid, MapObjectItemDataOriginal> mapObjects;  // an object's id is the same in every save
    Table<CharacterType, CharacterItemDataOriginal> characters;
    Table<int, ZoneData> zones;

    static constexpr auto members() {
        using T = LocationDataOriginal;
        return fields<&T::LocationType, &T::mapObjects, &T::characters, &T::zones>;
    }
};

inline Vec3 ToVec3(const Vector3Model& model) {
    return {model.X, model.Y, model.Z};
}
inline Vector3Model ToModel(const Vec3& vector) {
    return {vector.X, vector.Y, vector.Z};
}

// The whole parts of a position, as a cell. A position too far out for any map becomes a cell far outside.
inline Vec2Int ToCell(const Vec3& position) {
    const auto whole = [](float value) {
        constexpr float Far = 1'000'000;
        return value > -Far && value < Far ? int(value) : int(Far);
    };
    return {whole(position.X), whole(position.Y)};
}

using MapObjectsData = Table<Guid, MapObjectItemDataSave>;
using CharactersData = Table<CharacterType, CharacterItemDataOriginal>;
using ZonesData = Table<int, ZoneData>;

// What stands on a location: the objects of the layout that the player has not removed, as the player left
// them; then the player's own. Objects inside another one are left to that, as a crop to its field.
MapObjectsData MergeMapObjects(const MapObjectsData& saved, const LocationDataOriginal& layout);
CharactersData MergeCharacters(const LocationDataSave& saved, const LocationDataOriginal& layout);
// The zones that are still closed.
ZonesData MergeZones(const LocationDataSave& saved, const LocationDataOriginal& layout);

}  // namespace game

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/records/Record.h"

namespace game {

// What the player has changed in a location: the map starts from the designed layout, and these changes are
// laid over it.

struct Vector3Model {
    float X = 0, Y = 0, Z = 0;

    static constexpr auto members() {
        return describe(structure, fields<&Vector3Model::X, &Vector3Model::Y, &Vector3Model::Z>);
    }
};

// The state of one object or character, as its kind writes it: JSON text under the key "Data".
using SavedState = std::optional<Table<std::string, std::optional<std::string>>>;

// A map object: one of the layout that has changed, or one of the player's own.
struct MapObjectItemDataSave {
    std::string Type;  // the asset name in the configuration
    int StateId = 0;
    Vector3Model Position;
    bool Flip = false;
    bool IsPlayerMapObject = false;  // placed by the player, not by the layout
    SavedState Data;
    bool IsDestroyed = false;  // an object of the layout that is gone
    bool IsContent = false;    // lies in another object, which brings it
    bool IsUnderground = false;

    static constexpr auto members() {
        using T = MapObjectItemDataSave;
        return fields<&T::Type, &T::StateId, &T::Position, &T::Flip, &T::IsPlayerMapObject, &T::Data,
                      &T::IsDestroyed, &T::IsContent, &T::IsUnderground>;
    }
};

struct CharacterItemDataSave {
    std::string Type;  // a CharacterType
    Vector3Model Position;
    SavedState Data;
    bool IsDestroyed = false;

    static constexpr auto members() {
        return fields<&CharacterItemDataSave::Type, &CharacterItemDataSave::Position,
                      &CharacterItemDataSave::Data, &CharacterItemDataSave::IsDestroyed>;
    }
};

struct ZonesDataSave {
    bool IsOpened = false;

    static constexpr auto members() { return fields<&ZonesDataSave::IsOpened>; }
};

// Progress of one task of a location's challenge.
struct ResourceTaskItemData {
    std::vector<std::string> Type;  // the kinds of debris that count
    int Amount = 0;
    bool IsRewardCollected = false;

    static constexpr auto members() {
        return fields<&ResourceTaskItemData::Type, &ResourceTaskItemData::Amount,
                      &ResourceTaskItemData::IsRewardCollected>;
    }
};
using ResourceTaskItems = Table<int, ResourceTaskItemData>;  // by the task's order

struct LocationDataSave {
    Guid VersionCode;
    Table<Guid, MapObjectItemDataSave> MapObjects;
    Table<std::string, CharacterItemDataSave> Characters;  // by CharacterType
    Table<int, ZonesDataSave> Zones;                       // those that were opened

    // Where older versions kept the challenge. LocationsResourceTaskData takes over this very table, so that
    // progress reaches both files until the game is started anew.
    std::shared_ptr<ResourceTaskItems> ResourcesTasks = std::make_shared<ResourceTaskItems>();
    bool isResourcesTaskRewardsCollected = false;

    static constexpr auto members() {
        using T = LocationDataSave;
        return fields<&T::VersionCode, &T::MapObjects, &T::Characters, &T::Zones, &T::ResourcesTasks,
                      &T::isResourcesTaskRewardsCollected>;
    }
};

}  // namespace game

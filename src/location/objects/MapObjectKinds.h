#pragma once

#include "core/records/Enum.h"

namespace game {

// The kinds of things that stand on the map. A kind is an enumeration of its types, and the name of a type is
// what everybody calls it by: saved files, the configuration, templates and pictures. It begins with the
// kind's word, "Building_OrderBoard".
//
// Only types that code asks for have an enumerator here. All of them are listed in MapObjectKinds.cpp. A kind
// of whose types nobody asks needs no enumeration at all.

enum class MapBuilding : int {
    Building_None,
    Building_DeliveryPlatform,
    Building_OrderBoard,
    Building_AdventureCamp = 301,
    Building_Pethouse,
};
enum class MapAnimal : int { Animal_None };
enum class MapFeed : int { Feed_None };
enum class MapDebris : int { Debris_None };
enum class MapTreasure : int { Treasure_None };
enum class MapTreasureTime : int { TreasureTime_None, TreasureTime_1 };
enum class MapTreasureLockField : int { TreasureLockField_None, TreasureLockField_1 };
enum class MapTreasureLock : int { TreasureLock_None, TreasureLock_1 };
enum class MapDecor : int { Decor_None };
enum class MapDecorRoad : int { DecorRoad_None };
enum class MapDecorBridge : int { DecorBridge_None };
enum class MapDecorWander : int { DecorWander_None };
enum class MapField : int { Field_None };
enum class MapPlant : int { Plant_None };
enum class MapFieldTree : int { FieldTree_None };
enum class MapPlantTree : int { PlantTree_None };
enum class MapDynamite : int { Dynamite_None };
enum class MapRescueWheel : int { RescueWheel_None };
enum class MapTrader : int { Trader_None };
enum class MapDailyTask : int { DailyTask_None };
enum class MapLandExpansion : int { LandExpansion_None, LandExpansion_1 };
enum class MapOrderBoardWorker : int { OrderBoardWorker_None, OrderBoardWorker_1 };
enum class MapDeliveryWorker : int { DeliveryWorker_None, DeliveryWorker_1 };
enum class MapDecorWall : int { DecorWall_None };
enum class MapPasserby : int { Passerby_None };

// The kinds whose live objects can be asked for (see MapObjectPools), in the order of their pools.
#define POOLED_MAP_OBJECT_KINDS(ROW) \
    ROW(MapBuilding)                 \
    ROW(MapAnimal)                   \
    ROW(MapFeed)                     \
    ROW(MapDebris)                   \
    ROW(MapTreasure)                 \
    ROW(MapTreasureTime)             \
    ROW(MapTreasureLockField)        \
    ROW(MapTreasureLock)             \
    ROW(MapDecor)                    \
    ROW(MapDecorRoad)                \
    ROW(MapDecorBridge)              \
    ROW(MapDecorWander)              \
    ROW(MapField)                    \
    ROW(MapPlant)                    \
    ROW(MapFieldTree)                \
    ROW(MapPlantTree)                \
    ROW(MapDynamite)                 \
    ROW(MapRescueWheel)              \
    ROW(MapTrader)                   \
    ROW(MapDailyTask)                \
    ROW(MapLandExpansion)            \
    ROW(MapOrderBoardWorker)         \
    ROW(MapDeliveryWorker)
#define MAP_OBJECT_KINDS(ROW)    \
    POOLED_MAP_OBJECT_KINDS(ROW) \
    ROW(MapDecorWall)            \
    ROW(MapPasserby)

#define NAMES(kind) \
    template <>     \
    const EnumNames& enumNames<kind>();
MAP_OBJECT_KINDS(NAMES)
#undef NAMES

// The type of that name, or the kind's "none".
template <class Kind>
Kind ToMapObjectType(std::string_view name) {
    return ValueOf<Kind>(name).value_or(Kind(0));
}

// Whether the name can be a type: its kind lists it, or its kind has no enumeration.
bool IsMapObjectType(std::string_view name);

// Whether these types of debris are of one material. It looks alike in all sizes.
bool IsSameMaterial(std::string_view debris, std::string_view other);

}  // namespace game

#include "mapobjects/MapObjects.h"

#include "engine/scene/Template.h"
#include "location/LocationView.h"
#include "location/objects/MapObjectStates.h"
#include "location/objects/MapObjectTouchController.h"
#include "mapobjects/MapObjectStanding.h"

namespace game {

void RegisterMapObjects() {
    ComponentTypes::Add<LocationView, MapObjectTouchController, MapObjectState, MapObjectContentLeftSide,
                        MapObjectContentRightSide>();

    // The kinds whose objects only stand there.
    for (const char* kind : {"MapObjectBuildingAdventureCamp",
                             "MapObjectBuildingCollection",
                             "MapObjectBuildingCraft",
                             "MapObjectBuildingDeliveryPlatform",
                             "MapObjectBuildingEvolution",
                             "MapObjectBuildingExchange",
                             "MapObjectBuildingFarm",
                             "MapObjectBuildingOrderBoard",
                             "MapObjectBuildingPetHouse",
                             "MapObjectBuildingPortal",
                             "MapObjectBuildingTreasure",
                             "MapObjectBuildingWorker",
                             "MapObjectDebris",
                             "MapObjectDynamiteMovable",
                             "MapObjectDynamiteStatic",
                             "MapObjectTreasureAutoTooltip",
                             "MapObjectTreasureSuper",
                             "MapObjectTreasureTime",
                             "MapObjectTreasureLock",
                             "MapObjectTreasureLockField",
                             "MapObjectRescueWheel",
                             "MapObjectLandExpansion",
                             "MapObjectTrader",
                             "MapObjectField",
                             "MapObjectFieldTree",
                             "MapObjectPlant",
                             "MapObjectPlantTree",
                             "MapObjectFeed",
                             "MapObjectAnimalStatic",
                             "MapObjectDecor",
                             "MapObjectDecorWall",
                             "MapObjectDecorRoad",
                             "MapObjectDecorBridge"})
        ComponentTypes::Add<MapObjectStanding>(kind);
}

}  // namespace game

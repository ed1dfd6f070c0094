#include "mapobjects/MapObjects.h"

#include "engine/scene/Template.h"
#include "location/LocationView.h"
#include "location/objects/MapObjectStates.h"
#include "location/objects/MapObjectTouchController.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/MapObjectDecor.h"
#include "mapobjects/MapObjectStanding.h"

namespace game {

void RegisterMapObjects() {
    ComponentTypes::Add<LocationView, MapObjectTouchController, MapObjectState, MapObjectStateSkeletal,
                        MapObjectContentLeftSide, MapObjectContentRightSide>();

    ComponentTypes::Add<MapObjectDebris, MapObjectDecor, MapObjectDecorBridge, MapObjectDecorRoad,
                        MapObjectDecorWall>();

    // The buildings that can be restored, and then only stand there.
    for (const char* kind :
         {"MapObjectBuildingAdventureCamp", "MapObjectBuildingCollection", "MapObjectBuildingCraft",
          "MapObjectBuildingDeliveryPlatform", "MapObjectBuildingEvolution", "MapObjectBuildingExchange",
          "MapObjectBuildingFarm", "MapObjectBuildingOrderBoard", "MapObjectBuildingPetHouse",
          "MapObjectBuildingPortal", "MapObjectBuildingTreasure", "MapObjectBuildingWorker"})
        ComponentTypes::Add<MapObjectBuilding>(kind);

    // The kinds whose objects only stand there.
    for (const char* kind :
         {"MapObjectDynamiteMovable", "MapObjectDynamiteStatic", "MapObjectTreasureAutoTooltip",
          "MapObjectTreasureSuper", "MapObjectTreasureTime", "MapObjectTreasureLock",
          "MapObjectTreasureLockField", "MapObjectRescueWheel", "MapObjectLandExpansion", "MapObjectTrader",
          "MapObjectField", "MapObjectFieldTree", "MapObjectPlant", "MapObjectPlantTree", "MapObjectFeed",
          "MapObjectAnimalStatic"})
        ComponentTypes::Add<MapObjectStanding>(kind);
}

}  // namespace game

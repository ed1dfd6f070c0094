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
                        MapObjectStateTransitionParticle, MapObjectContentLeftSide,
                        MapObjectContentRightSide>();

    ComponentTypes::Add<MapObjectDebris, MapObjectDecor, MapObjectDecorBridge, MapObjectDecorRoad,
                        MapObjectDecorWall>();

    // The buildings that can be restored, and then only stand there.
    for (const char* kind :
         {"MapObjectBuildingAdventureCamp", "MapObjectBuildingCollection", "MapObjectBuildingCraft",
          "MapObjectBuildingDeliveryPlatform", "MapObjectBuildingEvolution", "MapObjectBuildingExchange",
          "MapObjectBuildingFarm", "MapObjectBuildingOrderBoard", "MapObjectBuildingPetHouse",
          "MapObjectBuildingPortal", "MapObjectBuildingTreasure", "MapObjectBuildingWorker"})
        ComponentTypes::Add<MapObjectBuilding>(kind);

    // The kinds whose objects only stand there, until they get classes of their own.
    for (const char* kind : {"MapObjectAnimalMovable",  "MapObjectAnimalStatic",
                             "MapObjectDailyTask",      "MapObjectDecorWander",
                             "MapObjectDeliveryWorker", "MapObjectDynamiteMovable",
                             "MapObjectDynamiteStatic", "MapObjectFeed",
                             "MapObjectField",          "MapObjectFieldTree",
                             "MapObjectLandExpansion",  "MapObjectOrderBoardWorker",
                             "MapObjectPasserby",       "MapObjectPlant",
                             "MapObjectPlantTree",      "MapObjectRescueWheel",
                             "MapObjectTrader",         "MapObjectTreasureAutoTooltip",
                             "MapObjectTreasureLock",   "MapObjectTreasureLockField",
                             "MapObjectTreasureSuper",  "MapObjectTreasureTime",
                             "MapObjectTreasureTooltip"})
        ComponentTypes::Add<MapObjectStanding>(kind);
}

}  // namespace game

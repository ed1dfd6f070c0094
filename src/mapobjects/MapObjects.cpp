/*
 * Tells the component registry which class to create for each kind of map object. Kinds with
 * behaviour of their own are added by class, while others are added by name to a class that they
 * share. Templates can then refer to a kind by its name, whether or not it has its own class.
 */
#include "mapobjects/MapObjects.h"

#include "content/LocalizationKeys.h"
#include "engine/scene/Template.h"
#include "location/objects/MapObjectStates.h"
#include "location/objects/MapObjectTouchController.h"
#include "location/view/LocationView.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/MapObjectDecor.h"
#include "mapobjects/MapObjectStanding.h"
#include "ui/TooltipManager.h"

namespace game {

// The note is anchored to the object itself, so the player sees which one it is about.
void ShowComingSoon(const MapObjectBase& object) {
    object.TooltipManager().Open(TooltipType::UI_Window_Flynote,
                                 {.Anchor = object, .Text = LocalizationKeys::UI::TXT_COMING_SOON});
}

// A kind's name in these lists is a key that has to match the templates exactly; a misspelt one
// compiles all the same. Giving a kind its own class means taking its name out of the list and
// adding the class by type instead.
void RegisterMapObjects() {
    // These are the parts that objects and the location are built from, rather than kinds of
    // objects.
    ComponentTypes::Add<LocationView, MapObjectTouchController, MapObjectState, MapObjectStateSkeletal,
                        MapObjectStateTransitionParticle, MapObjectContentLeftSide,
                        MapObjectContentRightSide>();

    // No name is passed here, because each of these kinds has its own class.
    ComponentTypes::Add<MapObjectDebris, MapObjectDecor, MapObjectDecorBridge, MapObjectDecorRoad,
                        MapObjectDecorWall>();

    // The buildings that can be restored, and then only stand there.
    for (const char* kind :
         {"MapObjectBuildingAdventureCamp", "MapObjectBuildingCollection", "MapObjectBuildingCraft",
          "MapObjectBuildingDeliveryPlatform", "MapObjectBuildingEvolution", "MapObjectBuildingExchange",
          "MapObjectBuildingFarm", "MapObjectBuildingOrderBoard", "MapObjectBuildingPetHouse",
          "MapObjectBuildingPortal", "MapObjectBuildingTreasure", "MapObjectBuildingWorker"})
        ComponentTypes::Add<MapObjectBuilding>(kind);

    // Both kinds share a class that ignores saved data and gives back empty data, so nothing about
    // them is kept beyond what the base class handles.
    ComponentTypes::Add<MapObjectStanding>("MapObjectDecorWander");
    ComponentTypes::Add<MapObjectStanding>("MapObjectPasserby");

    // The kinds whose objects only stand there, until they get classes of their own.
    for (const char* kind : {"MapObjectAnimalMovable",
                             "MapObjectAnimalStatic",
                             "MapObjectDailyTask",
                             "MapObjectDeliveryWorker",
                             "MapObjectDynamiteMovable",
                             "MapObjectDynamiteStatic",
                             "MapObjectFeed",
                             "MapObjectField",
                             "MapObjectFieldTree",
                             "MapObjectLandExpansion",
                             "MapObjectOrderBoardWorker",
                             "MapObjectPlant",
                             "MapObjectPlantTree",
                             "MapObjectRescueWheel",
                             "MapObjectTrader",
                             "MapObjectTreasureAutoTooltip",
                             "MapObjectTreasureLock",
                             "MapObjectTreasureLockField",
                             "MapObjectTreasureSuper",
                             "MapObjectTreasureTime",
                             "MapObjectTreasureTooltip"})
        ComponentTypes::Add<MapObjectComing>(kind);
}

}  // namespace game

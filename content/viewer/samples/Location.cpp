/*
 * Registers samples for windows about objects on the map. Most take an object that already stands
 * at home, one creates a new object, and one describes a building by its type name alone.
 * HoldFinger serves the two windows that need a touch.
 */
#include "content/viewer/Stage.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "windows/data/MapObjectWindowsData.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/location/WindowMapObjectSell.h"
#include "windows/location/WindowReskinBuilding.h"

namespace game {

using enum WindowType;

// Some windows stay only as long as a finger rests on the screen.
static void HoldFinger() {
    // The size is read on every call because it changes between pictures; at 1280x720 the middle
    // is (640, 360).
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Vec2 middle{float(screen.X) / 2, float(screen.Y) / 2};
    // The finger is left down after each call, so it is lifted first, and the next press is a new
    // one.
    Engine::Input().Release(middle);
    Engine::Input().Press(middle);
}

static const Samples samples{
    {UI_Window_ArrowHoldMapObject,
     [](ManagersContexts& game) {
         HoldFinger();
         return std::make_shared<WindowArrowHoldMapObjectData>(VisitAtHome(game, "Building_Worker_1"));
     }},
    {UI_Window_BuildingPlacement,
     [](ManagersContexts& game) {
         auto data = std::make_shared<WindowBuildingPlacementData>();
         // The object is made for this window, as one that is still to be placed, so none is
         // looked up at home.
         data->MapObject = game.LocationManager->DataHandler().CreateNewMapObject("Decor_2");
         data->ResourceType = GameValue::Soft;
         data->Price = 20;
         return data;
     }},
    {UI_Window_EditorMap,
     [](ManagersContexts& game) {
         return std::make_shared<WindowEditorMapData>(VisitAtHome(game, "Building_Worker_1"));
     }},
    {UI_Window_InfoHoldDebris,
     [](ManagersContexts& game) {
         HoldFinger();
         // The stone has to be a MapObjectDebris at home, or the data gets null.
         return std::make_shared<WindowDebrisInfoMapObjectData>(
             VisitAtHome<MapObjectDebris>(game, "Debris_Stone_S_1"));
     }},
    {UI_Window_MapObjectSell,
     [](ManagersContexts& game) {
         auto data = std::make_shared<WindowMapObjectSellData>();
         data->MapObject = VisitAtHome(game, "Decor_2");
         data->SellObjectSpriteKey = "Decor_2";
         data->SellObjectDescriptionKey = "TXT_SELL_BUILDING";
         return data;
     }},
    {UI_Window_ReskinBuilding,
     [](ManagersContexts& game) {
         return std::make_shared<WindowReskinBuildingData>(VisitAtHome(game, "Building_Worker_1"));
     }},
    {UI_Window_UpgradeMapObject,
     [](auto&) {
         // Needs no object on the map, as the type is given by name and the costs are written out
         // here. The stage shown is 1 of at most 2, with Later holding a second list of costs.
         auto data = std::make_shared<WindowUpgradeMapObjectData>();
         data->MapObjectType = "Building_Craft_1";
         data->Stage = {
             1, {{0, GameValue::Resource_1001, 4}, {0, GameValue::Resource_1002, 2}}, {0, GameValue::XP, 5}};
         data->MaxStateId = 2;
         data->Later = {{0, GameValue::Resource_1002, 4}, {0, GameValue::Resource_3001, 2}};
         return data;
     }},
};

}  // namespace game

/*
 * Registers the mediators of the windows that work with objects on the map: holding, placing,
 * debris, editing, selling, reskinning and upgrading. The skin button and the items of the reskin
 * and upgrade windows are parts inside windows and have no mediator, so they go to ComponentTypes
 * after them.
 */
#include "windows/Windows.h"

#include "engine/scene/Template.h"
#include "windows/RegisterWindow.h"
#include "windows/location/SkinViewComponent.h"
#include "windows/location/WindowArrowHoldMapObject.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowDebrisInfoMapObject.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/location/WindowMapObjectSell.h"
#include "windows/location/WindowReskinBuilding.h"
#include "windows/location/WindowUpgradeMapObject.h"

namespace game {

void RegisterLocationWindows() {
    RegisterWindow<WindowArrowHoldMapObjectMediator>();
    RegisterWindow<WindowBuildingPlacementMediator>();
    RegisterWindow<WindowDebrisInfoMapObjectMediator>();
    RegisterWindow<WindowEditorMapMediator>();
    RegisterWindow<WindowMapObjectSellMediator>();
    RegisterWindow<WindowReskinBuildingMediator>();
    RegisterWindow<WindowUpgradeMapObjectMediator>();

    // What stands in them, mostly cells of their lists.
    ComponentTypes::Add<SkinViewComponent>();
    ComponentTypes::Add<WindowReskinBuildingItem>();
    ComponentTypes::Add<WindowUpgradeRequirementItem>();
}

}  // namespace game

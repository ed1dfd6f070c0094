/*
 * Pairs the order, delivery and worker windows with functions that make their data. Where a window
 * is about a building, the function finds that building by its type name in the loaded location;
 * for the two delivery windows it first runs the location's delivery handler, whose state has to
 * be there before the data is returned.
 */
#include "content/viewer/Stage.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "mapobjects/services/MapObjectBuildingWorker.h"
#include "windows/data/OrderWindowsData.h"

namespace game {

using enum WindowType;

// Returns the base pointer as it was found. A window that needs a particular kind of building must
// cast it, as the workers' building sample does.
static MapObjectBase* FindObject(ManagersContexts& game, const char* type) {
    return game.LocationManager->DataHandler().TryGet(type);
}

static const Samples samples{
    {UI_Window_OrderBoard,
     [](ManagersContexts& game) {
         return std::make_shared<WindowOrderBoardData>(FindObject(game, "Building_OrderBoard"));
     }},
    {UI_Window_Delivery,
     [](ManagersContexts& game) {
         game.LocationManager->Delivery().PostInit();
         // Comes after PostInit and before the data is made. The WindowData returned below is
         // given nothing about the order, so this change lives in the handler alone.
         game.LocationManager->Delivery().CompleteOrder(0, 0, false);
         return std::make_shared<WindowData>();
     }},
    {UI_Window_DeliveryConfirmation,
     [](ManagersContexts& game) {
         game.LocationManager->Delivery().PostInit();
         // The callback is empty, so calling it from the window has no effect on the game.
         return std::make_shared<WindowDeliveryConfirmationData>([] {});
     }},
    {UI_Window_WorkersBuilding,
     [](ManagersContexts& game) {
         // The cast gives null if the object is absent or isn't a worker building.
         return std::make_shared<WindowWorkerBuildingData>(
             dynamic_cast<MapObjectBuildingWorker*>(FindObject(game, "Building_Worker_1")));
     }},
    {UI_Window_WorkerShop,
     [](ManagersContexts& game) {
         return std::make_shared<WindowWorkerShopData>(GameValue::Workers,
                                                       FindObject(game, "Building_Craft_1"));
     }},
};

}  // namespace game

#pragma once

#include <functional>
#include <utility>

#include "core/types/GameValue.h"
#include "location/objects/MapObjectBase.h"
#include "ui/WindowData.h"

namespace game {

class MapObjectBuildingWorker;

// What is handed over to the windows of orders, deliveries and workers.

// UI_Window_OrderBoard
struct WindowOrderBoardData : WindowData {
    explicit WindowOrderBoardData(Ref<MapObjectBase> board) : MapObject(board) {}
    Ref<MapObjectBase> MapObject;
};

// UI_Window_DeliveryConfirmation
struct WindowDeliveryConfirmationData : WindowData {
    explicit WindowDeliveryConfirmationData(std::function<void()> onApply) : OnApply(std::move(onApply)) {}
    std::function<void()> OnApply;
};

// UI_Window_WorkersBuilding
struct WindowWorkerBuildingData : WindowData {
    explicit WindowWorkerBuildingData(Ref<MapObjectBuildingWorker> house) : MapObject(house) {}
    Ref<MapObjectBuildingWorker> MapObject;
};

// UI_Window_WorkerShop: what kind of workers is needed, and where.
struct WindowWorkerShopData : WindowData {
    WindowWorkerShopData(GameValue workerType, Ref<MapObjectBase> building)
        : WorkerType(workerType), MapObject(building) {}
    GameValue WorkerType;
    Ref<MapObjectBase> MapObject;
};

}  // namespace game

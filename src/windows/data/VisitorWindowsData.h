#pragma once

#include "mapobjects/visitors/MapObjectTrader.h"
#include "ui/WindowData.h"

namespace game {

// UI_Window_Merchant
struct WindowMerchantData : WindowData {
    explicit WindowMerchantData(Ref<MapObjectTrader> trader, double listPosition = 0)
        : MapObject(trader), ListPosition(listPosition) {}
    Ref<MapObjectTrader> MapObject;
    double ListPosition;  // where the list was before a trade, when the window comes back
};

}  // namespace game

#pragma once

#include "mapobjects/visitors/MapObjectTrader.h"
#include "ui/WindowData.h"

namespace game {

// UI_Window_Merchant
struct WindowMerchantData : WindowData {
    explicit WindowMerchantData(Ref<MapObjectTrader> trader, double listPosition = 0)
        : MapObject(trader), ListPosition(listPosition) {}
    Ref<MapObjectTrader> MapObject;
    double ListPosition;  // how far the list is scrolled at first; after a trade, as far as before
};

}  // namespace game

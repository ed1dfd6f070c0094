#pragma once

#include "mapobjects/visitors/MapObjectTrader.h"
#include "ui/WindowData.h"

namespace game {

// UI_Window_Merchant
struct WindowMerchantData : WindowData {
    explicit WindowMerchantData(Ref<MapObjectTrader> trader) : MapObject(trader) {}
    Ref<MapObjectTrader> MapObject;
};

}  // namespace game

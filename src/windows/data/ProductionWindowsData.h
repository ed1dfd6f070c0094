#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "core/records/Link.h"
#include "core/types/GameValue.h"
#include "location/objects/MapObjectBase.h"
#include "ui/WindowData.h"

namespace game {

class MapObjectBuildingCraft;
class MapObjectBuildingExchange;
struct Resource;

// What the buildings that make something hand over to their windows.

// UI_Window_Craft
struct WindowCraftBuildingData : WindowData {
    WindowCraftBuildingData(Ref<MapObjectBuildingCraft> building, std::vector<Link<Resource>> possibleCrafts)
        : MapObject(building), PossibleCrafts(std::move(possibleCrafts)) {}
    Ref<MapObjectBuildingCraft> MapObject;
    std::vector<Link<Resource>> PossibleCrafts;  // by unlock level
};

// UI_Window_Exchange
struct WindowExchangeData : WindowData {
    explicit WindowExchangeData(Ref<MapObjectBuildingExchange> building) : MapObject(building) {}
    Ref<MapObjectBuildingExchange> MapObject;
};

// UI_Window_MapObjectProductSpeedUp, for an object that is an ISpeedUpUser
struct WindowMapObjectProductSpeedUpData : WindowData {
    explicit WindowMapObjectProductSpeedUpData(Ref<MapObjectBase> mapObject) : MapObject(mapObject) {}
    Ref<MapObjectBase> MapObject;
    GameValue Product = GameValue::None;
    int ProductAmount = 1;
    GameValue Booster = GameValue::None;
    int StagesTotal = 1;  // how often it gives something, in all
    int StagesLeft = 1;
    // Takes the price and shortens or ends the wait. Calls `close` if the window should close then.
    std::function<void(const std::function<void()>& close)> OnSkip;
};

}  // namespace game

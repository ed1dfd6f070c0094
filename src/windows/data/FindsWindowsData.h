#pragma once

#include "ui/WindowData.h"

namespace game {

class MapObjectLandExpansion;
class MapObjectRescueWheel;
class MapObjectTreasureTime;

// What the finds on the map hand over to their windows.

// UI_Window_TreasureTime
struct WindowTreasureTimeData : WindowData {
    explicit WindowTreasureTimeData(Ref<MapObjectTreasureTime> treasure) : Treasure(treasure) {}
    Ref<MapObjectTreasureTime> Treasure;
};

// UI_Window_RescueWheel
struct WindowRescueWheelData : WindowData {
    explicit WindowRescueWheelData(Ref<MapObjectRescueWheel> wheel) : Wheel(wheel) {}
    Ref<MapObjectRescueWheel> Wheel;
};

// UI_Window_LandExpansion
struct WindowLandExpansionData : WindowData {
    explicit WindowLandExpansionData(Ref<MapObjectLandExpansion> land) : Land(land) {}
    Ref<MapObjectLandExpansion> Land;
};

}  // namespace game

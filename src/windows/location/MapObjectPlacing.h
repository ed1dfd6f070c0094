#pragma once

#include <memory>
#include <string>

#include "core/Game.h"

namespace engine {
class PointerEvent;
}

namespace game {

class LocationManager;
class MapObjectBase;
struct WindowBuildingPlacementData;

// For the windows that accompany a map object while the player moves it over the map.

void PlayPlacingClick();
// False, with a note for the player, when something is in its way.
bool CanPutDown(const MapObjectBase& object);
// Makes a new object of what the finger has taken out of a window, and lets the finger move it on. `data`
// says what the placing costs.
void PlaceFromWindow(const LocationManager& location, const std::string& type, PointerEvent& finger,
                     const std::shared_ptr<WindowBuildingPlacementData>& data);
// The same after a tap: the object waits near the middle of the screen, and the camera moves to where there
// is room.
void PlaceInView(const LocationManager& location, const std::string& type,
                 const std::shared_ptr<WindowBuildingPlacementData>& data);

}  // namespace game

/*
 * Derives how an object looks in fog from the zones under its foundation cells, and follows it as
 * they open. The constructor counts the cells once and listens for opened zones if it found closed
 * ones. Each opening that concerns the object leads to a new count, until no zone is left and the
 * object is shown for good.
 */
#include "location/objects/MapObjectFogController.h"

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"

namespace game {

MapObjectFogController::MapObjectFogController(MapObjectBase& object) : _mapObject(object) {
    Calculate();
    if (!_zones.empty())
        _subscriptions.Add(object.LocationManager().Zones().Triggers().Open(),
                           on<&MapObjectFogController::OpenZone>(this));
}

void MapObjectFogController::Calculate() {
    const LocationZonesCells& cells = _mapObject.LocationManager().Zones().Cells();
    const std::vector<Vec2Int> border = GetMapObjectCellsFoundationArea(_mapObject);
    size_t closed = 0;
    for (const Vec2Int cell : border) {
        const int zone = cells.GetZone(cell);
        if (zone < 0) continue;
        ++closed;
        if (!Contains(_zones, zone)) _zones.push_back(zone);
    }
    // Of 6 cells, 0 closed ones give Visible, 6 give InVisible and 2 give Fade. Visible is tested
    // first, so an empty area counts as visible.
    Set(closed == 0 ? State::Visible : closed == border.size() ? State::InVisible : State::Fade);
}

void MapObjectFogController::OpenZone(int zone) {
    if (std::erase(_zones, zone) == 0) return;
    if (_zones.empty()) {
        Set(State::Visible);
    } else {
        // The cells are asked again, so they must already report the zone as open, or it returns
        // to _zones.
        Calculate();
    }
}

void MapObjectFogController::Set(State state) {
    const State before = std::exchange(_state, state);
    if (state == State::InVisible) {
        _mapObject.FogControllerInVisible();
    } else if (state == State::Fade) {
        _mapObject.FogControllerFade();
    } else {
        _subscriptions.Clear();
        // An object that was never in fog needs no fading.
        if (before == State::None) {
            _mapObject.FogControllerDefault();
        } else {
            _mapObject.FogControllerUnFade();
        }
    }
}

}  // namespace game

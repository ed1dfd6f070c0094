/*
 * Works out one point for each zone that has cells and shows these points with their ids in a
 * single tooltip. SetData must run before the numbers are toggled, as the tooltip gets the list as
 * it is then.
 */
#include "location/zones/LocationZonesNumber.h"

#include <algorithm>

#include "location/input/LocationInputHandler.h"
#include "ui/TooltipManager.h"
#include "ui/tooltips/FogNumbersTooltip.h"

namespace game {

// A number stands in the middle of what its zone covers.
void LocationZonesNumber::SetData(const ZonesData& zones) {
    _data.clear();
    _tooltipMediator = nullptr;
    _isActive = false;
    for (const auto& [id, zone] : zones) {
        // minmax needs at least one element.
        if (zone.Cells.empty()) continue;
        const auto [left, right] = std::ranges::minmax(zone.Cells, {}, &Vec2Int::X);
        const auto [bottom, top] = std::ranges::minmax(zone.Cells, {}, &Vec2Int::Y);
        const Vec2 from = LocationInputHandler::CellToWorld({left.X, bottom.Y});
        const Vec2 to = LocationInputHandler::CellToWorld({right.X, top.Y});
        // Halfway between the corners of the bounding box: cells with X from 2 to 6 and Y from 1
        // to 3 give the middle between (2, 1) and (6, 3).
        _data.emplace_back(id, Vec3((from + to) * 0.5f));
    }
}

void LocationZonesNumber::ToggleZoneNumbers(bool isShow) {
    _isActive = isShow;
    if (_tooltipMediator) {
        TooltipManager().Close(TooltipType::UI_Window_FogNumbers, _tooltipMediator);
        _tooltipMediator = nullptr;
    } else {
        _tooltipMediator =
            TooltipManager().Open(TooltipType::UI_Window_FogNumbers, FogNumbersTooltipData{.Zones = _data});
    }
}

}  // namespace game

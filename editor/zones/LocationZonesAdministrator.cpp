/*
 * Keeps the cells of the zones in two forms: the layout's table lists cells by zone, and _cells
 * finds the zone of a cell. Edit must change both before it paints and sends CellsChange, because
 * the painter and the listeners read them.
 */
#include "editor/zones/LocationZonesAdministrator.h"

#include <algorithm>

#include "engine/base/Console.h"

namespace editor {

void LocationZonesAdministrator::Initialize(LocationView& view) {
    for (const auto& [id, zone] : _data)
        for (const Vec2Int cell : zone.Cells)
            _cells[cell] = id;
    _painter.Initialize(view);
    _painter.DrawAll(_cells, _zoneId);
}

int LocationZonesAdministrator::GetZoneId(Vec2Int cell) const {
    const auto found = _cells.find(cell);
    return found == _cells.end() ? 0 : found->second;
}

void LocationZonesAdministrator::SetZoneId(int id) {
    _zoneId = id;
    _painter.DrawAll(_cells, id);
    ZoneIdChange.Invoke(id);
}

void LocationZonesAdministrator::New() {
    // One above the highest id, and at least 1 because 0 means none: 1 and 4 give 5. The table
    // gets no entry yet, so a second call before painting gives the same id.
    int id = 1;
    for (const auto& [other, zone] : _data)
        id = std::max(id, other + 1);
    SetZoneId(id);
}

bool LocationZonesAdministrator::TrySelect(Vec2Int cell) {
    const int id = GetZoneId(cell);
    if (id <= 0) return false;
    SetZoneId(id);
    return true;
}

bool LocationZonesAdministrator::MayJoin(Vec2Int cell) const {
    constexpr Vec2Int Neighbours[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    const ZoneData* zone = _data.Find(_zoneId);
    // The first cell may lie anywhere; later ones must share a side with the zone.
    if (!zone || zone->Cells.empty()) return true;
    return std::ranges::any_of(Neighbours, [&](Vec2Int side) { return GetZoneId(cell + side) == _zoneId; });
}

void LocationZonesAdministrator::Edit(int actionId, Vec2Int cell) {
    if (_zoneId <= 0) return Console::Error("Error: zone not exist. Select or create zone");
    const int there = GetZoneId(cell);
    const bool isFree = there == 0 && MayJoin(cell);
    // Decides once per stroke. One that begins on a free neighbour keeps adding and passes over
    // cells the zone already has. Clicks come with -1, -2 and so on, so two in a row are two
    // strokes.
    if (std::exchange(_lastActId, actionId) != actionId)
        _act = there == _zoneId ? Act::Remove : isFree ? Act::Add : Act::None;
    if (_act == Act::Add && isFree) {
        _cells[cell] = _zoneId;
        _data[_zoneId].Cells.push_back(cell);
        _painter.Draw(cell, _cells);
    } else if (_act == Act::Remove && there == _zoneId) {
        _cells.erase(cell);
        std::erase(_data[_zoneId].Cells, cell);
        _painter.Remove(cell, _cells);
    } else {
        return;
    }
    CellsChange.Invoke();
}

}  // namespace editor

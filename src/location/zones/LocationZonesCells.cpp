/*
 * Keeps a map from packed cell coordinates to the closed zone that covers them. SetData fills it,
 * and the trigger for an opened zone removes that zone's cells, so a cell that is absent counts as
 * open.
 */
#include "location/zones/LocationZonesCells.h"

#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "location/LocationManager.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"

namespace game {

void LocationZonesCells::OnInitialize() {
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&LocationZonesCells::OnOpen>(this));
}

void LocationZonesCells::Dispose() {
    _data.clear();
}

void LocationZonesCells::SetData(const ZonesData& zones) {
    _data.clear();
    for (const auto& [id, zone] : zones) {
        for (const Vec2Int cell : zone.Cells) {
            // emplace does not overwrite, so a cell listed twice stays with the zone that came
            // first and the clash is logged.
            const auto [entry, isNew] = _data.emplace(KeyOf(cell), id);
            if (!isNew) {
                Console::Error(Format("the cell {0}, {1} is in the zones {2} and {3}", cell.X, cell.Y,
                                      entry->second, id));
            }
        }
    }
}

int LocationZonesCells::GetZone(Vec2Int cell) const {
    const auto zone = _data.find(KeyOf(cell));
    return zone != _data.end() ? zone->second : -1;
}

void LocationZonesCells::OnOpen(int zone) {
    std::erase_if(_data, [=](const auto& entry) { return entry.second == zone; });
}

}  // namespace game

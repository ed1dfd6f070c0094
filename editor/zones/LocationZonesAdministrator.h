#pragma once

#include <map>

#include "editor/zones/LocationZonePainter.h"
#include "location/loading/LocationLayout.h"

namespace editor {

// Creates the zones and paints their cells, in the layout's own table. The first cell of a stroke decides
// what all of it does: a free one next to the zone paints, one of the zone erases, any other does nothing.
class LocationZonesAdministrator : public Tracked {
public:
    explicit LocationZonesAdministrator(ZonesData& data) : _data(data) {}
    void Initialize(LocationView& view);
    void SetShown(bool shown) { _painter.SetShown(shown); }

    int ZoneId() const { return _zoneId; }  // the active one; 0: none is
    Event<int> ZoneIdChange;
    Event<> CellsChange;  // of the active one

    void New();
    void Edit(Vec2Int cell) { Edit(--_clicks, cell); }  // a stroke of its own
    void Edit(int actionId, Vec2Int cell);
    bool TrySelect(Vec2Int cell);
    int GetZoneId(Vec2Int cell) const;  // 0: it is in none

private:
    enum class Act { None, Add, Remove };

    void SetZoneId(int id);
    bool MayJoin(Vec2Int cell) const;

    ZonesData& _data;
    LocationZonePainter _painter;
    std::map<Vec2Int, int> _cells;
    int _zoneId = 0;
    int _clicks = 0, _lastActId = 0;
    Act _act = Act::None;
};

}  // namespace editor

#pragma once

#include <map>

#include "editor/LocationDirector.h"
#include "engine/render/Drawable.h"
#include "engine/world/TileMap.h"
#include "location/zones/LocationZonesFog.h"

namespace editor {

// Lines around the zones.
class ZoneOutlines : public Drawable {
public:
    void Show(const std::map<Vec2Int, int>& cells);  // with their zones
    void Draw(Painter& painter) override;
    Rect Bounds() const override { return _bounds; }

private:
    struct Line {
        Affine Placement;
        float Length;
    };
    std::vector<Line> _lines;
    Rect _bounds;
};

// The zones of the loaded location: their cells are painted, and the things named that hold each closed. The
// first cell of a stroke decides what all of it does: a free one next to the zone paints, one of the zone
// erases.
class LocationZones {
public:
    explicit LocationZones(LocationDirector& director);

    int ZoneId() const { return _zoneId; }  // 0: none
    void New();
    void Edit(int actionId, Vec2Int cell);
    bool TrySelect(Vec2Int cell);
    int GetZoneId(Vec2Int cell) const;

    // --- groups of things. A zone opens when all of one group are gone ---

    static constexpr int MaxGroups = 6;
    std::vector<std::vector<Guid>> Triggers() const;
    // Puts the thing into the group, or takes it out; an empty group goes.
    void ToggleTrigger(size_t group, const Guid& id);
    static Color ColorOfGroup(size_t group);

    void SetShown(bool shown);
    void PreviewFog(bool shown);

private:
    enum class Act { None, Add, Remove };

    void Draw();
    bool MayJoin(Vec2Int cell) const;

    LocationDirector& _director;
    std::map<Vec2Int, int> _cells;
    int _zoneId = 0;
    int _lastActId = -1;
    Act _act = Act::None;
    Ref<TileMap> _map;
    Ref<ZoneOutlines> _outlines;
    std::unique_ptr<ZoneSprites> _fog;
};

}  // namespace editor

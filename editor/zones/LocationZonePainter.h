#pragma once

#include <map>
#include <vector>

#include "editor/context/ContextItem.h"
#include "engine/render/Drawable.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/TileMap.h"

namespace game {
class LocationView;
}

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

// Shows the zones on the map: each in a colour of its own, with a line around it, and the active one in blue.
class LocationZonePainter {
public:
    void Initialize(LocationView& view);
    void SetShown(bool shown) { _zoneMap->Object().SetActive(shown); }

    void DrawAll(const std::map<Vec2Int, int>& cells, int activeZone);
    void Draw(Vec2Int cell, const std::map<Vec2Int, int>& cells);  // of the active zone
    void Remove(Vec2Int cell, const std::map<Vec2Int, int>& cells);

private:
    Ref<TileMap> _zoneMap;
    Ref<ZoneOutlines> _outlines;
    std::shared_ptr<const Tile> _tile;
};

}  // namespace editor

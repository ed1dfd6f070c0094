/*
 * Paints the zones as coloured tiles, with lines where neighbouring cells differ in zone. The
 * caller's map from cells to zones is the source for both. A single edit changes one tile but
 * rebuilds the lines as a whole, since one cell can add or remove lines on all four sides.
 * Initialize must come before the other calls, which use the objects it makes.
 */
#include "editor/zones/LocationZonePainter.h"

#include "engine/render/Painter.h"
#include "engine/world/IsoWorld.h"
#include "location/view/LocationView.h"

namespace editor {
namespace {

constexpr Color Active{0.2f, 0.4f, 1};

// Neighbours differ.
Color ColorOf(int zone) {
    constexpr Color Colors[] = {{1, 0.82f, 0.3f},     {0.95f, 0.45f, 0.75f}, {0.45f, 0.85f, 0.45f},
                                {0.35f, 0.85f, 0.9f}, {0.75f, 0.55f, 1},     {1, 0.55f, 0.4f}};
    // Zones 1 and 2 differ, while 7 comes round to the colour of 1.
    return Colors[size_t(zone) % std::size(Colors)] * Color{1, 1, 1, 1};
}

}  // namespace

void ZoneOutlines::Show(const std::map<Vec2Int, int>& cells) {
    _lines.clear();
    _bounds = {};
    const auto zoneAt = [&](Vec2Int cell) {
        const auto found = cells.find(cell);
        return found == cells.end() ? 0 : found->second;
    };
    const auto add = [&](Vec2Int from, Vec2Int to) {
        const Vec2 start = IsoWorld::ToPlane({float(from.X), float(from.Y)});
        const Vec2 way = IsoWorld::ToPlane({float(to.X), float(to.Y)}) - start;
        const Vec2 along = way * (1 / way.Length());
        _lines.push_back({{along, {-along.Y, along.X}, start}, way.Length()});
        // Reaches 2 to each side of the start, which takes in the far end as long as a side is no
        // longer than that.
        _bounds = _bounds.Union({start.X - 2, start.Y - 2, 4, 4});
    };
    // Two cells of one zone side by side give six lines, since the shared side is skipped. If
    // their zones differ, each cell adds that side, which makes eight.
    for (const auto& [cell, zone] : cells) {
        const Vec2Int x{1, 0}, y{0, 1};
        if (zoneAt(cell - x) != zone) add(cell, cell + y);
        if (zoneAt(cell - y) != zone) add(cell, cell + x);
        if (zoneAt(cell + x) != zone) add(cell + x, cell + x + y);
        if (zoneAt(cell + y) != zone) add(cell + y, cell + x + y);
    }
    Change();
}

void ZoneOutlines::Draw(Painter& painter) {
    constexpr float Width = 0.05f;
    for (const auto& [placement, length] : _lines)
        painter.Quad(nullptr, placement, {0, -Width / 2, length, Width}, {0, 0, 1, 1}, {1, 1, 1});
}

void LocationZonePainter::Initialize(LocationView& view) {
    _tile = view.BuildIndicatorTile();
    SceneObject& object = view.Object().AddChild("ZonesTilemap");
    _zoneMap = &object.Add<TileMap>();
    _outlines = &object.AddChild("Outlines").Add<ZoneOutlines>();
    _outlines->SetOrder(1);
    SetShown(false);
}

// Also needed when just the active zone changes, because the former one must get its own colour
// back.
void LocationZonePainter::DrawAll(const std::map<Vec2Int, int>& cells, int activeZone) {
    _zoneMap->Clear();
    for (const auto& [cell, zone] : cells) {
        _zoneMap->SetTile(cell, _tile);
        _zoneMap->SetColor(cell, zone == activeZone ? Active : ColorOf(zone));
    }
    _outlines->Show(cells);
}

void LocationZonePainter::Draw(Vec2Int cell, const std::map<Vec2Int, int>& cells) {
    _zoneMap->SetTile(cell, _tile);
    _zoneMap->SetColor(cell, Active);
    _outlines->Show(cells);
}

void LocationZonePainter::Remove(Vec2Int cell, const std::map<Vec2Int, int>& cells) {
    _zoneMap->SetTile(cell, nullptr);
    _outlines->Show(cells);
}

}  // namespace editor

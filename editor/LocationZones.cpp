/*
 * Paints the zones over the map and edits their cells and triggers. The director's zones are what
 * is changed; the map from cells to zone ids is a second copy for quick lookup, so each edit must
 * change both. Nearly everything acts on the selected zone, which New or TrySelect sets, and 0
 * stands for none. Selecting repaints all tiles because the colour depends on it, while a stroke
 * touches one tile at a time and only the outlines are made anew.
 */
#include "editor/LocationZones.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteView.h"

namespace editor {
namespace {

constexpr Vec2Int Neighbours[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};

}  // namespace

// --- outlines ---

void ZoneOutlines::Show(const std::map<Vec2Int, int>& cells) {
    _lines.clear();
    _bounds = {};
    const auto zoneAt = [&](Vec2Int cell) {
        const auto found = cells.find(cell);
        return found == cells.end() ? 0 : found->second;
    };
    // Stores an edge as a frame that starts at its first corner, with one axis along it and one
    // across, so that Draw can lay a plain level quad in it.
    const auto add = [&](Vec2Int from, Vec2Int to) {
        const Vec2 start = IsoWorld::ToPlane({float(from.X), float(from.Y)});
        const Vec2 way = IsoWorld::ToPlane({float(to.X), float(to.Y)}) - start;
        const Vec2 along = way * (1 / way.Length());
        _lines.push_back({{along, {-along.Y, along.X}, start}, way.Length()});
        _bounds = _bounds.Union({start.X - 2, start.Y - 2, 4, 4});
    };
    // A side gets a line where the zone beyond it differs. A lone cell gets four, two cells of one
    // zone side by side get six, and a border between two zones is drawn from both sides.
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

// --- cells ---

LocationZones::LocationZones(LocationDirector& director) : _director(director) {
    for (const auto& [id, zone] : director.Zones())
        for (const Vec2Int cell : zone.Cells)
            _cells[cell] = id;
    SceneObject& object = director.View().Object().AddChild("ZonesTilemap");
    _map = &object.Add<TileMap>();
    _outlines = &object.AddChild("Outlines").Add<ZoneOutlines>();
    _outlines->SetOrder(1);
    object.SetActive(false);
    Draw();
}

void LocationZones::Draw() {
    _map->Clear();
    const auto tile = _director.View().BuildIndicatorTile();
    for (const auto& [cell, id] : _cells) {
        _map->SetTile(cell, tile);
        _map->SetColor(
            cell, id == _zoneId ? Color{0.2f, 0.4f, 1} : ColorOfGroup(size_t(id)) * Color{1, 1, 1, 0.6f});
    }
    _outlines->Show(_cells);
}

int LocationZones::GetZoneId(Vec2Int cell) const {
    const auto found = _cells.find(cell);
    return found == _cells.end() ? 0 : found->second;
}

void LocationZones::New() {
    // One above the highest id, so zones 1 and 4 give 5, and 3 is not used to fill the gap.
    // Nothing is added to the director's zones yet, so a second call before any edit gives the
    // same number.
    _zoneId = 1;
    for (const auto& [id, zone] : _director.Zones())
        _zoneId = std::max(_zoneId, id + 1);
    Draw();
}

bool LocationZones::TrySelect(Vec2Int cell) {
    const int id = GetZoneId(cell);
    if (id <= 0) return false;
    _zoneId = id;
    Draw();
    return true;
}

bool LocationZones::MayJoin(Vec2Int cell) const {
    const ZoneData* zone = _director.Zones().Find(_zoneId);
    // A zone without cells may begin anywhere; after that it grows only across shared sides, not
    // corners.
    if (!zone || zone->Cells.empty()) return true;
    return std::ranges::any_of(Neighbours, [&](Vec2Int side) { return GetZoneId(cell + side) == _zoneId; });
}

void LocationZones::Edit(int actionId, Vec2Int cell) {
    if (_zoneId <= 0) return Console::Error("Error: zone not exist. Select or create zone");
    const int there = GetZoneId(cell);
    // A new number means a new stroke, whose first cell settles the act. A stroke begun on another
    // zone's cell does nothing to its end, even where it crosses free cells.
    if (std::exchange(_lastActId, actionId) != actionId)
        _act = there == _zoneId ? Act::Remove : there == 0 && MayJoin(cell) ? Act::Add : Act::None;
    // Checked again for each cell, so a painting stroke skips other zones and cells that don't
    // touch this one.
    if (_act == Act::Add && there == 0 && MayJoin(cell)) {
        _cells[cell] = _zoneId;
        _director.Zones()[_zoneId].Cells.push_back(cell);
        _map->SetTile(cell, _director.View().BuildIndicatorTile());
        _map->SetColor(cell, {0.2f, 0.4f, 1});
    } else if (_act == Act::Remove && there == _zoneId) {
        _cells.erase(cell);
        std::erase(_director.Zones()[_zoneId].Cells, cell);
        _map->SetTile(cell, nullptr);
    }
    _outlines->Show(_cells);
}

// --- triggers ---

std::vector<std::vector<Guid>> LocationZones::Triggers() const {
    const ZoneData* zone = _director.Zones().Find(_zoneId);
    return zone ? zone->Triggers : std::vector<std::vector<Guid>>();
}

void LocationZones::ToggleTrigger(size_t group, const Guid& id) {
    if (_zoneId <= 0) return Console::Error("Error: zone not exist. Select or create zone");
    auto& groups = _director.Zones()[_zoneId].Triggers;
    // Any number past the end means a new group: with two groups, 5 makes the third, at index 2.
    if (group >= groups.size()) groups.emplace_back(), group = groups.size() - 1;
    if (std::erase(groups[group], id) == 0) groups[group].push_back(id);
    // Later groups move down by one, so a group's number, and with it its colour, may change.
    if (groups[group].empty()) groups.erase(groups.begin() + ptrdiff_t(group));
}

Color LocationZones::ColorOfGroup(size_t group) {
    constexpr Color Colors[] = {{1, 0.92f, 0.016f}, {1, 0, 1}, {0, 1, 0}, {0, 1, 1}, {0, 0, 1}, {1, 0, 0}};
    // Repeats after six: 7 gives the second colour.
    return Colors[group % std::size(Colors)];
}

// --- looks ---

void LocationZones::SetShown(bool shown) {
    _map->Object().SetActive(shown);
    // The fog hangs on the location's world, not on the zones' object, so hiding that object would
    // leave it standing.
    if (!shown) PreviewFog(false);
}

void LocationZones::PreviewFog(bool shown) {
    // Fades only when it is turned off; when shown again, the old fog is dropped at once and laid
    // anew from the zone's present cells.
    if (!shown && _fog) _fog->FadeOut();
    _fog.reset();
    const ZoneData* zone = _director.Zones().Find(_zoneId);
    const auto config = Engine::Assets().Resource<LocationZoneFogConfig>("QV_Loc_FogConfig");
    if (!shown || !zone || !config) return;
    _fog = std::make_unique<ZoneSprites>(_director.View().IsoWorld(), "ZoneFog_" + std::to_string(_zoneId));
    for (const ZoneCloud& cloud : LayClouds(zone->Cells, config->_fogs))
        _fog->Add("Fog", IsoWorld::ToPlane({float(cloud.Cell.X), float(cloud.Cell.Y)}),
                  Engine::Assets().Resource<Sprite>(*cloud.Sprite));
}

}  // namespace editor

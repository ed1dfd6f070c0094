/*
 * Three records describe a tile here: the objects on it in order of arrival, the path tile map,
 * and the cost in the grid that searches read. Occupy adds an object to the first, removes the
 * path tile and sets the cost; Release undoes the first two and leaves the cost to its callers.
 * Moving an object goes from MapObjectOnGridEditStart through MapObjectOnGridEdit to
 * MapObjectOnGridApply, which brings the costs of the lifted tiles up to date. Initialize has to
 * come first, since it sets the tile maps and the grid's origin.
 */
#include "location/paths/CharactersPathBuilder.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Contains.h"
#include "engine/world/TileMap.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/view/LocationView.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"

namespace game {
namespace {

constexpr Color FreeTile{62 / 255.f, 175 / 255.f, 0, 1};
constexpr Color TakenTile{1, 0, 0, 1};
// The marks are drawn below or above the object that is edited.
constexpr int IndicatorBelow = 4, IndicatorAbove = 6;
constexpr float PlotHeight = 0.3f;  // at most; the earth of a plot would cover the indicator

uint64_t KeyOf(Vec2Int tile) {
    // The casts to 32 bits come first so that a negative Y doesn't spill into the half of X: (1,
    // -1) becomes 0x1FFFFFFFF.
    return uint64_t(uint32_t(tile.X)) << 32 | uint32_t(tile.Y);
}

template <class Function>
void ForEachTile(const Vec3& position, const Vec3& size, Function function) {
    // Part of a tile counts as a whole one: a size of 1.5 by 2 covers 2 by 2 tiles.
    ForEachCell({ToCell(position), {int(std::ceil(size.X)), int(std::ceil(size.Y))}}, function);
}
template <class Function>
void ForEachTile(const MapObjectBase& object, Function function) {
    ForEachTile(object.Position(), object.GridSize(), function);
}

}  // namespace

void CharactersPathBuilder::Initialize(LocationView& view) {
    _path = &view.TileMapPath();
    _indicator = &view.TileMapIndicator();
    _occupants.clear();
    _lifted.clear();
    _pathTile = view.PathTile();
    _indicatorTile = view.BuildIndicatorTile();
    _first = _path->CellBounds().Min;
    _grid = PathGrid(_path->CellBounds().Size.X, _path->CellBounds().Size.Y);
    // This comes last because it reads the emptied occupants, the new tile map and the new origin.
    GlobalMapRefresh();
}

void CharactersPathBuilder::GlobalMapRefresh() {
    _grid.Fill(_first, [this](Vec2Int tile) { return CheckTileIsFreeForCharacterMove(tile); });
}

void CharactersPathBuilder::SetCost(Vec2Int tile, bool isFree) {
    // Nodes count from 0 while tiles may start anywhere: with a first tile of (-5, 3), tile (-4,
    // 3) is node (1, 0). Tiles outside the grid are passed over.
    const Vec2Int at = tile - _first;
    if (_grid.Contains(at)) _grid.At(at).cost = isFree ? Node::Free : Node::Blocked;
}

// --- placing ---

void CharactersPathBuilder::MapObjectOnGridApply(MapObjectBase& object, bool isNewGameObject) {
    if (object.IsNeedDeleteTileInPath()) Occupy(object);
    // This follows Occupy, so that a lifted tile which the object covers again gets its cost from
    // the object.
    RefreshLifted();
    _indicator->Clear();
    LocationManager().DataHandler().AddMapObject(object, isNewGameObject);
}

// A tile may already belong to another object. That one keeps it, and the new one gets it afterwards.
void CharactersPathBuilder::Occupy(MapObjectBase& object) {
    ForEachTile(object, [&](Vec2Int tile) {
        _path->SetTile(tile, nullptr);
        auto& occupants = _occupants[KeyOf(tile)];
        const Ref<MapObjectBase> ref = &object;
        if (!Contains(occupants, ref)) occupants.push_back(ref);
        SetCost(tile, object.IsCharacterCanMoveOnThisTile());
    });
}

void CharactersPathBuilder::Release(MapObjectBase& object) {
    ForEachTile(object, [&](Vec2Int tile) {
        const auto entry = _occupants.find(KeyOf(tile));
        // An object that is being moved doesn't own the tiles below it, which may be water.
        if (entry == _occupants.end() || std::erase(entry->second, Ref<MapObjectBase>(&object)) == 0) return;
        if (!entry->second.empty()) return;  // the tile belongs to the next object now
        _occupants.erase(entry);
        if (_grid.Contains(tile - _first)) _path->SetTile(tile, _pathTile);
    });
}

void CharactersPathBuilder::RefreshLifted() {
    for (const Vec2Int tile : std::exchange(_lifted, {}))
        SetCost(tile, CheckTileIsFreeForCharacterMove(tile));
}

void CharactersPathBuilder::RemoveMapObjectFromGrid(MapObjectBase& object) {
    if (object.IsNeedDeleteTileInPath()) {
        Release(object);
        // The costs are worked out after Release, because they depend on the occupants and path
        // tiles that it changes.
        ForEachTile(object, [&](Vec2Int tile) { SetCost(tile, CheckTileIsFreeForCharacterMove(tile)); });
    }
    RefreshLifted();
    _indicator->Clear();
    LocationManager().DataHandler().RemoveMapObject(object);
}

void CharactersPathBuilder::MapObjectOnGridEditStart(MapObjectBase& object) {
    // Without this the object would find its own tiles taken as soon as it is marked. The costs
    // are left alone here; RefreshLifted sets them once the object is put down or removed.
    Release(object);
    ForEachTile(object, [&](Vec2Int tile) { _lifted.push_back(tile); });
    OnMapObjectOnGridEditStart.Invoke(object.IsFlippable(), object.IsCanBeSold());
    MapObjectOnGridEdit(object);
}

void CharactersPathBuilder::MapObjectOnGridEdit(MapObjectBase& object) {
    _indicator->Clear();
    bool isAllFree = true;
    ForEachTile(object, [&](Vec2Int tile) {
        const bool isFree = IsTileFreeForPlaceMapObject(tile);
        _indicator->SetTile(tile, _indicatorTile);
        _indicator->SetColor(tile, isFree ? FreeTile : TakenTile);
        isAllFree = isAllFree && isFree;
    });
    OnMapObjectOnGridEdit.Invoke(isAllFree);
    const float height = object.Size().Z;
    // A plot 0.2 high is marked above even where it fits, while a height of 0 isn't taken for a
    // plot.
    const bool isPlot = height > 0 && height < PlotHeight;
    _indicator->SetOrder(isAllFree && !isPlot ? IndicatorBelow : IndicatorAbove);
}

void CharactersPathBuilder::MapObjectOnGridCancelCreateNewMapObject() {
    _indicator->Clear();
    GlobalMapRefresh();
}

bool CharactersPathBuilder::MapObjectOnGridCanPut(const MapObjectBase& object) const {
    return MapObjectOnGridCanPut(object.Position(), object.GridSize());
}

bool CharactersPathBuilder::MapObjectOnGridCanPut(const Vec3& position, const Vec3& size) const {
    bool isAllFree = true;
    ForEachTile(position, size,
                [&](Vec2Int tile) { isAllFree = isAllFree && IsTileFreeForPlaceMapObject(tile); });
    return isAllFree;
}

bool CharactersPathBuilder::IsTileFreeForPlaceMapObject(Vec2Int tile) const {
    return !GetMapObjectByTilePosition(tile) && LocationManager().Zones().Cells().IsOpen(tile) &&
           _path->HasTile(tile);
}

// --- walking ---

bool CharactersPathBuilder::CheckTileIsFreeForCharacterMove(Vec2Int tile) const {
    const MapObjectBase* object = GetMapObjectByTilePosition(tile);
    // The object is asked first because Occupy removes the path tile: by the second test alone, a
    // tile with something that can be walked over would be blocked.
    return object ? object->IsCharacterCanMoveOnThisTile() : IsTileFreeForPlaceMapObject(tile);
}

std::vector<Node> CharactersPathBuilder::GetCharacterPath(Vec2Int startTile, Vec2Int endTile,
                                                          bool diagonally) {
    const Vec2Int start = startTile - _first;
    if (!_grid.Contains(start)) return {};
    // A figure can still leave a tile on which something was put.
    const bool isBlocked = _grid.At(start).cost == Node::Blocked;
    if (isBlocked) _grid.At(start).cost = Node::Free;
    std::vector<Node> path = _grid.Find(start, endTile - _first, diagonally);
    // The block is put back, or later ways could lead across the object.
    if (isBlocked) _grid.At(start).cost = Node::Blocked;
    return path;
}

bool CharactersPathBuilder::IsOnOneBank(Vec2Int startTile, Vec2Int endTile) const {
    // The search runs on a copy, so that the characters' own grid keeps its costs.
    PathGrid cleared = _grid;
    for (const Node& node : _grid.Nodes()) {
        const MapObjectBase* object = GetMapObjectByTilePosition({node.tileX, node.tileY});
        if (object && object->IsPassableInFog()) cleared.At({node.x, node.y}).cost = Node::Free;
    }
    return !cleared.Find(startTile - _first, endTile - _first, false).empty();
}

// --- tiles ---

MapObjectBase* CharactersPathBuilder::GetMapObjectByTilePosition(Vec2Int tile) const {
    const auto occupants = _occupants.find(KeyOf(tile));
    if (occupants == _occupants.end()) return nullptr;
    for (const Ref<MapObjectBase>& object : occupants->second) {
        // A null reference is passed over, and the next object in order answers.
        if (object) return object.Get();
    }
    return nullptr;
}

Vec3 CharactersPathBuilder::NearestOnMap(const Vec3& position) const {
    const Vec2Int cell = ToCell(position);
    // The limits lie one map size beyond each border: with a first X of 0 and a height of 10, X is
    // held between -10 and 19. The grid must not be empty, as std::clamp needs a lower limit that
    // isn't above the upper one.
    return {float(std::clamp(cell.X, _first.X - _grid.Height(), _first.X + 2 * _grid.Height() - 1)),
            float(std::clamp(cell.Y, _first.Y - _grid.Width(), _first.Y + 2 * _grid.Width() - 1)),
            position.Z};
}

bool CharactersPathBuilder::IsOnMap(const Vec3& position) const {
    const Vec2Int cell = ToCell(position);
    return ToCell(NearestOnMap(position)) == cell;
}

}  // namespace game

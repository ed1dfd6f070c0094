/*
 * Keeps a map from each cell to the items on it, and paints the cells of a held item green or red.
 * Initialize has to come first, because the other methods draw through the tile maps it takes from
 * the view. EditStart lifts the item out of the map and remembers the cells it left; Edit then
 * judges every new place against the map, the scenery and the path; Apply enters the item at its
 * final cells and ends the marking.
 */
#include "editor/location/LocationValidator.h"

#include <algorithm>

#include "content/map/Types.h"
#include "engine/base/Console.h"
#include "engine/scene/SceneObject.h"
#include "location/view/LocationView.h"

namespace editor {
namespace {

constexpr Color Green{0, 1, 0}, Red{1, 0, 0};

CellArea AreaOf(const LocationItem& item) {
    return {item.Cell(), item.Size()};
}

bool IsObject(const LocationItem& item) {
    return item.ItemType() == LocationItemType::Object;
}

}  // namespace

void LocationValidator::Initialize(LocationView& view) {
    _indicatorTileMap = &view.TileMapIndicator();
    _indicatorTile = view.BuildIndicatorTile();
    _pathTileMap = &view.TileMapPath();
    const TileMap& path = *_pathTileMap;
    ForEachCell(path.CellBounds(), [&](Vec2Int cell) { _pathCellsCount += path.HasTile(cell); });
    // So far only the scenery is there: items are placed later.
    for (const IsoObject* scenery : view.IsoWorld().GetAllInChildren<IsoObject>())
        _scenery.insert(ToCell(scenery->Position()));
}

void LocationValidator::Apply(LocationItem& item) {
    ForEachCell(AreaOf(item), [&](Vec2Int cell) {
        auto& there = _taken[cell];
        // An overlap of two objects is only reported: the item is entered all the same, so Remove
        // finds it on each of its cells.
        for (const Ref<LocationItem>& other : there)
            if (other && IsObject(*other) && IsObject(item))
                Console::Error(" ====== Attention!!! Dont ignore! Collide mapObjects : " + other->Type() +
                               " and " + item.Type() + " in position " + std::to_string(cell.X) + ", " +
                               std::to_string(cell.Y));
        there.emplace_back(&item);
    });
    CancelCreate();
}

void LocationValidator::Remove(LocationItem& item) {
    // The cells are worked out anew from the item, so it must still have the position and size it
    // had in Apply.
    ForEachCell(AreaOf(item), [&](Vec2Int cell) {
        const auto there = _taken.find(cell);
        if (there == _taken.end()) return;
        std::erase(there->second, Ref(&item));
        // An empty list has to go, since Edit takes the mere presence of a cell in the map as
        // taken.
        if (there->second.empty()) _taken.erase(there);
    });
    CancelCreate();
}

void LocationValidator::EditStart(LocationItem& item) {
    // This must come first: it ends in CancelCreate, which would wipe the home cells and marks
    // made below.
    Remove(item);
    ForEachCell(AreaOf(item), [&](Vec2Int cell) {
        _home.insert(cell);
        Mark(cell, Green);
    });
    ChangeSortingGroupTileRender(false);
}

void LocationValidator::Edit(const LocationItem& item) {
    _indicatorTileMap->Clear();
    const map::Type* type = map::FindType(item.Type());
    const bool isAfloat = type && type->IsAfloat;
    bool isFree = true;
    ForEachCell(AreaOf(item), [&](Vec2Int cell) {
        // Take an item that is not afloat, picked up from cells (3,0) and (4,0) and now over (4,0)
        // and (5,0), with no path under either. Cell (4,0) passes as home, (5,0) turns red, and
        // the whole place counts as not free.
        const bool isLand = isAfloat || _pathTileMap->HasTile(cell) || _home.contains(cell);
        const bool isTaken = _taken.contains(cell) || _scenery.contains(cell) || !isLand;
        Mark(cell, isTaken ? Red : Green);
        isFree = isFree && !isTaken;
    });
    ChangeSortingGroupTileRender(!isFree);
    ApplyStatusChange.Invoke(isFree);
}

void LocationValidator::Mark(Vec2Int cell, Color color) {
    _indicatorTileMap->SetTile(cell, _indicatorTile);
    _indicatorTileMap->SetColor(cell, color);
}

void LocationValidator::CancelCreate() {
    _indicatorTileMap->Clear();
    _home.clear();
}

void LocationValidator::ChangeSortingGroupTileRender(bool isAbove) {
    _indicatorTileMap->SetOrder(isAbove ? 6 : 4);
}

}  // namespace editor

#pragma once

#include <map>
#include <set>
#include <vector>

#include "editor/location/LocationItem.h"
#include "engine/world/TileMap.h"

namespace game {
class LocationView;
}

namespace editor {

// Knows what stands on each cell, and shows whether an item may stand where it is held.
class LocationValidator : public Tracked {
public:
    Event<bool> ApplyStatusChange;

    void Initialize(LocationView& view);
    int PathCellsCount() const { return _pathCellsCount; }

    void Apply(LocationItem& item);       // the item takes its cells
    void Remove(LocationItem& item);      // the item leaves its cells
    void EditStart(LocationItem& item);   // the item leaves its cells, but may come back
    void Edit(const LocationItem& item);  // shows and tells whether it may stand where it is now
    void CancelCreate();                  // shows nothing any more

private:
    void Mark(Vec2Int cell, Color color);
    void ChangeSortingGroupTileRender(bool isAbove);

    int _pathCellsCount = 0;
    // A cell has several items only where they overlap. Two things that do are an error of the layout.
    std::map<Vec2Int, std::vector<Ref<LocationItem>>> _taken;
    std::set<Vec2Int> _scenery;  // cells of things that can't be moved
    std::set<Vec2Int> _home;     // cells that the edited item has left, and may take again even if not land
    Ref<TileMap> _pathTileMap, _indicatorTileMap;
    std::shared_ptr<const Tile> _indicatorTile;
};

}  // namespace editor

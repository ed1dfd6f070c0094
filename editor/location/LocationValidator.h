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

    void Apply(LocationItem& item);      // it takes its cells
    void Remove(LocationItem& item);     // it leaves them
    void EditStart(LocationItem& item);  // it leaves them to be moved
    void Edit(const LocationItem& item);
    void CancelCreate();

private:
    void Mark(Vec2Int cell, Color color);
    void ChangeSortingGroupTileRender(bool isAbove);

    int _pathCellsCount = 0;
    // Several only where things lie in one another, which is an error of the layout.
    std::map<Vec2Int, std::vector<Ref<LocationItem>>> _taken;
    std::set<Vec2Int> _scenery;  // which stays
    std::set<Vec2Int> _home;     // of what is being edited: it may stand on the shore, and stay there
    Ref<TileMap> _pathTileMap, _indicatorTileMap;
    std::shared_ptr<const Tile> _indicatorTile;
};

}  // namespace editor

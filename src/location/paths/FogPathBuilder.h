#pragma once

#include <vector>

#include "core/managers/ManagersBinder.h"
#include "location/paths/PathGrid.h"

namespace game {

class CharactersPathBuilder;

// Finds ways through the fog for hints: over everything that the player can clear away, also where nobody
// could walk yet.
class FogPathBuilder : public ManagersBinder {
public:
    using ManagersBinder::ManagersBinder;

    // Looks for a way over the zone's passable cells, then over all its cells, then over the whole map. The
    // cells must be sorted by x, then by y.
    std::vector<Node> GetFogPath(Vec2Int start, Vec2Int end, const std::vector<Vec2Int>& zoneCells);

    // A new location. Its grid is made when it is first asked for.
    void ClearMap() { _grid = {}; }

private:
    bool CheckTileIsFreeForCharacterMove(Vec2Int tile) const;
    void FillMap();
    PathGrid CreateArea(const std::vector<Vec2Int>& zoneCells, Vec2Int end, bool allClear) const;

    PathGrid _grid;
    Vec2Int _first;
};

}  // namespace game

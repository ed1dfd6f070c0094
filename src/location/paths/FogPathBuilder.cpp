/*
 * Hints get their way from up to three searches, and the first that finds one ends the work. For
 * two of them the zone's cells are copied into a small grid of their own, while the last uses the
 * grid of the whole map. That grid is filled on the first request and keeps the passable tiles of
 * that moment until ClearMap.
 */
#include "location/paths/FogPathBuilder.h"

#include <algorithm>

#include "location/LocationManager.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"

namespace game {
namespace {

Vec2Int FindTile(const PathGrid& area, Vec2Int tile) {
    // The area's rows are numbered by the runs of cells in it, so a node's place can't be worked
    // out from the tile and is searched for.
    const auto node = std::ranges::find_if(
        area.Nodes(), [&](const Node& each) { return each.tileX == tile.X && each.tileY == tile.Y; });
    return node != area.Nodes().end() ? Vec2Int{node->x, node->y} : Vec2Int();
}

}  // namespace

std::vector<Node> FogPathBuilder::GetFogPath(Vec2Int start, Vec2Int end,
                                             const std::vector<Vec2Int>& zoneCells) {
    if (_grid.Nodes().empty()) FillMap();
    for (const bool allClear : {false, true}) {
        PathGrid area = CreateArea(zoneCells, end, allClear);
        // This comes after CreateArea, which still reads the distances of the last search.
        _grid.ClearDistances();
        std::vector<Node> path = area.Find(FindTile(area, start), FindTile(area, end), true);
        if (!path.empty()) return path;
    }
    return _grid.Find(start - _first, end - _first, true);
}

void FogPathBuilder::FillMap() {
    const CharactersPathBuilder& characters = LocationManager().Path().CharactersPath();
    _first = characters.First();
    _grid = PathGrid(characters.LevelMap().Height(), characters.LevelMap().Width());
    _grid.Fill(_first, [this](Vec2Int tile) { return CheckTileIsFreeForCharacterMove(tile); });
}

bool FogPathBuilder::CheckTileIsFreeForCharacterMove(Vec2Int tile) const {
    const MapObjectBase* object = LocationManager().Path().CharactersPath().GetMapObjectByTilePosition(tile);
    // Unlike for characters, neither closed zones nor missing path tiles matter here.
    return !object || object->IsPassableInFog();
}

// Each run of cells with the same x is a row of the area, and what is missing in it is blocked.
PathGrid FogPathBuilder::CreateArea(const std::vector<Vec2Int>& zoneCells, Vec2Int end, bool allClear) const {
    if (zoneCells.empty()) return {};
    std::vector<std::vector<Vec2Int>> rows;
    for (const Vec2Int cell : zoneCells) {
        if (rows.empty() || rows.back().front().X != cell.X) rows.emplace_back();
        rows.back().push_back(cell);
    }
    // For the cells (2, 5), (2, 7) and (3, 5) the area gets 2 rows and 3 columns, with Y from 5 to
    // 7, and tile (2, 6) is blocked.
    const auto [lowest, highest] = std::ranges::minmax(zoneCells, {}, &Vec2Int::Y);
    PathGrid area(int(rows.size()), highest.Y - lowest.Y + 1);
    for (int r = 0; r < area.Height(); ++r) {
        const std::vector<Vec2Int>& row = rows[size_t(r)];
        size_t next = 0;
        for (int c = 0; c < area.Width(); ++c) {
            const Vec2Int tile{row.front().X, lowest.Y + c};
            int cost = Node::Blocked;
            // Cells are matched by rising Y. One that is out of order would not be met again, and
            // the rest of its row would stay blocked.
            if (next < row.size() && row[next].Y == tile.Y) {
                const Vec2Int at = tile - _first;
                // The end is open whatever stands on it, so that a way can lead up to an object.
                if (allClear || row[next] == end) {
                    cost = Node::Free;
                } else if (_grid.Contains(at)) {
                    // The last search over the whole map has left distances, which count as blocked.
                    cost = _grid.At(at).cost == Node::Free ? Node::Free : Node::Blocked;
                }
                ++next;
            }
            area.At({r, c}) = {r, c, cost, tile.X, tile.Y};
        }
    }
    return area;
}

}  // namespace game

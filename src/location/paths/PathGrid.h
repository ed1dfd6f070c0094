#pragma once

#include <cstdint>
#include <vector>

#include "core/Game.h"
#include "engine/world/TileGrid.h"

namespace game {

// One tile of a path grid.
struct Node {
    static constexpr int Free = -1, Blocked = -2;

    int x = 0, y = 0;    // its place in the grid
    int cost = Blocked;  // or, from 0 on, the distance that the last search has written
    int tileX = 0, tileY = 0;

    friend bool operator==(const Node&, const Node&) = default;
};

// Tiles that may be entered or not, and the way from one to another over them.
class PathGrid {
public:
    PathGrid() = default;
    PathGrid(int height, int width)
        : _height(height), _width(width), _nodes(size_t(height) * size_t(width)) {}

    // The function says of each tile, from the first one on, whether it may be entered.
    template <class Function>
    void Fill(Vec2Int first, Function isFree) {
        ForEachCell({first, {_height, _width}}, [&](Vec2Int tile) {
            const auto [x, y] = tile - first;
            At({x, y}) = {x, y, isFree(tile) ? Node::Free : Node::Blocked, tile.X, tile.Y};
        });
    }

    int Height() const { return _height; }  // along x
    int Width() const { return _width; }    // along y
    bool Contains(Vec2Int at) const { return at.X >= 0 && at.X < _height && at.Y >= 0 && at.Y < _width; }
    Node& At(Vec2Int at) { return _nodes[size_t(at.X) * size_t(_width) + size_t(at.Y)]; }
    const Node& At(Vec2Int at) const { return const_cast<PathGrid*>(this)->At(at); }
    const std::vector<Node>& Nodes() const { return _nodes; }

    // The nodes from start to end, both included; none when there is no way. A wave spreads from the end over
    // the sides of the tiles and writes each one's distance, and the way leads back along falling distances.
    // It may take a corner between two blocked tiles if diagonal steps are allowed.
    std::vector<Node> Find(Vec2Int start, Vec2Int end, bool diagonally);
    // Removes the distances that the last search has written.
    void ClearDistances();

private:
    bool IsOpen(Vec2Int at) const { return Contains(at) && At(at).cost != Node::Blocked; }

    int _height = 0, _width = 0;
    std::vector<Node> _nodes;
    std::vector<Vec2Int> _wave;  // the nodes with distances, by rising distance
};

}  // namespace game

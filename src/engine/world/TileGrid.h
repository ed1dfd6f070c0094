#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Json;
class Sprite;

// What a cell of a tile map shows. An asset in JSON:
//
//     {"sprite": "World/TileDot"}
//     {"sprite": ["World/GroundGrass_1", "World/GroundGrass_2"], "corners": "World/GroundSandGrass_*"}
//
// Of several sprites each cell shows one, always the same. With "corners" or "edges" a cell at the border of
// such tiles looks different; the star is then the sum of those corners where all tiles are alike (1 the
// lower, 2 the right, 4 the left, 8 the upper) or of those edges (1 upper right, 2 upper left, 4 lower left,
// 8 lower right).
struct Tile {
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const Tile> Read(std::string_view bytes, const std::string& key);

    virtual ~Tile() = default;

    enum class Rule : uint8_t { None, Corners, Edges };

    std::vector<std::shared_ptr<const Sprite>> Sprites;
    Rule Border = Rule::None;
    std::array<std::shared_ptr<const Sprite>, 16> Borders;
};

// A rectangle of cells.
struct CellArea {
    Vec2Int Min, Size;

    Vec2Int Max() const { return Min + Size; }  // the first cell beyond
    bool Contains(Vec2Int cell) const {
        return cell.X >= Min.X && cell.Y >= Min.Y && cell.X < Max().X && cell.Y < Max().Y;
    }
    friend bool operator==(const CellArea&, const CellArea&) = default;
};

// Row by row, along x first.
template <class Function>
void ForEachCell(const CellArea& area, Function function) {
    for (int y = area.Min.Y; y < area.Max().Y; ++y) {
        for (int x = area.Min.X; x < area.Max().X; ++x)
            function(Vec2Int{x, y});
    }
}

// Tiles with their colours, by their cells.
class TileGrid {
public:
    const std::shared_ptr<const Tile>& Get(Vec2Int cell) const;  // null for none
    // Puts a tile into the cell, or with null takes it away. The cell loses the colour that it was given.
    void Set(Vec2Int cell, const std::shared_ptr<const Tile>& tile);
    Color GetColor(Vec2Int cell) const;
    void SetColor(Vec2Int cell, Color color);  // only where there is a tile
    // Makes room for the whole area at once, which is quicker than cell by cell.
    void Include(const CellArea& area);
    void Clear();

    // Around every cell that ever held a tile.
    const CellArea& Bounds() const { return _bounds; }
    // The picture that the cell shows, which may depend on its neighbours. Null for none.
    const Sprite* SpriteAt(Vec2Int cell) const;

private:
    struct Cell {
        uint16_t Tile = 0;  // in the palette
        std::array<uint8_t, 4> Tint{255, 255, 255, 255};
    };

    const Cell* Find(Vec2Int cell) const;

    CellArea _bounds;
    CellArea _room;  // what there are cells for
    std::vector<Cell> _cells;
    std::vector<std::shared_ptr<const Tile>> _palette{nullptr};
};

// {"at": [0, 0], "tiles": {"g": "Palette/Grass"}, "rows": ["ggg", "g g"]}: a letter for each cell. The last
// row begins at "at", the others lie above it along y.
void ReadValue(const Json& json, TileGrid& grid);

}  // namespace engine

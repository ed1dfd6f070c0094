/*
 * Reads tiles from JSON and keeps them in a rectangle of cells that grows on demand. A cell holds
 * a tint and an index into the palette, whose entry 0 is null, so an empty cell and one outside
 * the room both read as no tile. Set makes room through Include before it writes, and SpriteAt
 * asks Get about the neighbours to choose a border picture. Palette entries are only ever added,
 * so the indices in the cells stay valid.
 */
#include "engine/world/TileGrid.h"

#include <map>
#include <stdexcept>

#include "engine/render/Sprite.h"
#include "engine/scene/Binder.h"

namespace engine {

std::shared_ptr<const Tile> Tile::Read(std::string_view bytes, const std::string&) {
    const Json json = Json::Parse(bytes);
    auto tile = std::make_shared<Tile>();
    const Json& sprite = json["sprite"];
    if (sprite.IsArray()) {
        ReadValue(sprite, tile->Sprites);
    } else if (sprite.IsString()) {
        ReadValue(sprite, tile->Sprites.emplace_back());
    }
    const Json* border = json.Find("corners");
    // Edges is provisional: without either key the rule becomes None below. Where both keys are
    // given, the corners win.
    tile->Border = border ? Rule::Corners : Rule::Edges;
    if (!border) border = json.Find("edges");
    if (!border) {
        tile->Border = Rule::None;
        return tile;
    }
    const std::string& pattern = border->AsString();
    const size_t star = pattern.find('*');
    if (star == pattern.npos) throw std::runtime_error("the borders of a tile need a star in their key");
    for (size_t i = 0; i < tile->Borders.size(); ++i) {
        // For i = 15, "World/GroundSandGrass_*" gives "World/GroundSandGrass_15".
        const std::string key = std::string(pattern).replace(star, 1, std::to_string(i));
        tile->Borders[i] = Engine::Assets().Resource<Sprite>(key);
    }
    return tile;
}

const TileGrid::Cell* TileGrid::Find(Vec2Int cell) const {
    if (!_room.Contains(cell)) return nullptr;
    const Vec2Int place = cell - _room.Min;
    return &_cells[size_t(place.X) + size_t(place.Y) * size_t(_room.Size.X)];
}

const std::shared_ptr<const Tile>& TileGrid::Get(Vec2Int cell) const {
    const Cell* found = Find(cell);
    return _palette[found ? found->Tile : 0];
}

void TileGrid::Set(Vec2Int cell, const std::shared_ptr<const Tile>& tile) {
    // Taking a tile away must not make the grid grow.
    if (!tile && !_room.Contains(cell)) return;
    Include({cell, {1, 1}});
    // Null is found at 0, so an emptied cell needs no case of its own.
    const size_t index = size_t(std::ranges::find(_palette, tile) - _palette.begin());
    if (index == _palette.size()) _palette.push_back(tile);
    const_cast<Cell&>(*Find(cell)) = {uint16_t(index)};
}

Color TileGrid::GetColor(Vec2Int cell) const {
    const Cell* found = Find(cell);
    if (!found) return {};
    const auto part = [&](size_t i) { return float(found->Tint[i]) / 255; };
    return {part(0), part(1), part(2), part(3)};
}

void TileGrid::SetColor(Vec2Int cell, Color color) {
    const Cell* found = Find(cell);
    if (!found || !found->Tile) return;
    const auto part = [](float value) { return uint8_t(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    const_cast<Cell*>(found)->Tint = {part(color.R), part(color.G), part(color.B), part(color.A)};
}

void TileGrid::Include(const CellArea& area) {
    const auto around = [](const CellArea& a, const CellArea& b) {
        if (a.Size.X == 0) return b;
        const Vec2Int min{std::min(a.Min.X, b.Min.X), std::min(a.Min.Y, b.Min.Y)};
        const Vec2Int max{std::max(a.Max().X, b.Max().X), std::max(a.Max().Y, b.Max().Y)};
        return CellArea{min, max - min};
    };
    _bounds = around(_bounds, area);
    if (around(_room, area) == _room) return;

    // Spare cells on each side keep a run of single Sets from copying the grid each time. A first
    // cell at 0, 0 makes a room of 17 x 17 from -8, -8; along x, only cell 9 makes it grow again.
    constexpr int Spare = 8;
    const CellArea room =
        around(_room, {area.Min - Vec2Int{Spare, Spare}, area.Size + Vec2Int{2 * Spare, 2 * Spare}});
    std::vector<Cell> cells(size_t(room.Size.X) * size_t(room.Size.Y));
    for (int y = 0; y < _room.Size.Y; ++y) {
        // Where the old row starts in the new room: 8 cells in, if the lower x went from -8 to
        // -16. This needs the old _room, which is therefore replaced last.
        const Vec2Int place = Vec2Int{0, y} + _room.Min - room.Min;
        std::copy_n(_cells.begin() + ptrdiff_t(y) * _room.Size.X, _room.Size.X,
                    cells.begin() + place.X + ptrdiff_t(place.Y) * room.Size.X);
    }
    _room = room;
    _cells = std::move(cells);
}

void TileGrid::Clear() {
    std::ranges::fill(_cells, Cell());
}

const Sprite* TileGrid::SpriteAt(Vec2Int cell) const {
    const Tile* tile = Get(cell).get();
    if (!tile) return nullptr;
    if (tile->Border != Tile::Rule::None) {
        const auto same = [&](int x, int y) { return Get(cell + Vec2Int{x, y}).get() == tile; };
        const auto corner = [&](int x, int y) { return same(x, 0) && same(0, y) && same(x, y); };
        // A number from 0 to 15. In a lone block of 2 x 2 tiles, the cell with the lowest x and y
        // has only its upper corner whole and gets 8.
        const int alike = tile->Border == Tile::Rule::Corners
                              ? corner(-1, -1) + 2 * corner(1, -1) + 4 * corner(-1, 1) + 8 * corner(1, 1)
                              : same(1, 0) + 2 * same(0, 1) + 4 * same(-1, 0) + 8 * same(0, -1);
        if (const auto& border = tile->Borders[size_t(alike)]) return border.get();
        if (alike == 0 && tile->Border == Tile::Rule::Corners) return nullptr;  // too narrow to be seen
    }
    if (tile->Sprites.empty()) return nullptr;
    // Unsigned numbers let negative cells wrap around. Of two sprites, cell 1, 0 gets 577000 % 2 =
    // 0 and cell 0, 1 gets 151169 % 2 = 1.
    const uint32_t chance = (uint32_t(cell.X) * 73856093u ^ uint32_t(cell.Y) * 19349663u) >> 7;
    return tile->Sprites[chance % tile->Sprites.size()].get();
}

void ReadValue(const Json& json, TileGrid& grid) {
    std::map<char, std::shared_ptr<const Tile>> tiles;
    for (const auto& [letter, tile] : json["tiles"].Members())
        ReadValue(tile, tiles[letter.empty() ? ' ' : letter[0]]);
    Vec2 at;
    ReadValue(json["at"], at);
    const Json::Array& rows = json["rows"].Items();
    for (size_t row = 0; row < rows.size(); ++row) {
        const std::string& letters = rows[row].AsString();
        for (size_t x = 0; x < letters.size(); ++x) {
            const auto tile = tiles.find(letters[x]);
            const Vec2Int place{int(x), int(rows.size() - 1 - row)};
            // A letter without a tile leaves its cell as it was.
            if (tile != tiles.end()) grid.Set(place + Vec2Int{int(at.X), int(at.Y)}, tile->second);
        }
    }
}

}  // namespace engine

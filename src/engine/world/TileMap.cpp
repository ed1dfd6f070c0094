/*
 * Draws a grid of tiles by way of cached pictures, each for a fixed block of the plane and found
 * by its column and row. Changes to single cells or areas go to the grid first, then Changed drops
 * the pictures they may touch. Draw paints what the view lacks, uses spare capacity for the
 * surroundings and forgets pictures long unseen. Paint gathers the sprites of one block from back
 * to front and has Snapshot turn them into a texture.
 */
#include "engine/world/TileMap.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"
#include "engine/render/Snapshot.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/IsoWorld.h"

namespace engine {
namespace {

constexpr float PixelsPerUnit = 100;
constexpr int MostHalved = 5;
// How far, in tiles, a picture may reach beyond its cell.
constexpr int Overhang = 1;

Vec2 CornerOf(Vec2Int cell) {
    return IsoWorld::ToPlane({float(cell.X), float(cell.Y)});
}

// The part of the plane that the cells may cover.
Rect AreaOf(const CellArea& cells) {
    // The leftmost corner belongs to the lowest x and highest y, the rightmost to the opposite.
    // Cell 0, 0 alone covers -0.8 to 0.8 across and 0 to 0.8 up; with the overhang that is -2.4 to
    // 2.4 and -0.8 to 1.6.
    const Vec2Int min = cells.Min, max = cells.Max();
    constexpr Vec2 more{Overhang * IsoWorld::TileWidth, Overhang * IsoWorld::TileHeight};
    return Rect::Between(Vec2{CornerOf({min.X, max.Y}).X, CornerOf(min).Y} - more,
                         Vec2{CornerOf({max.X, min.Y}).X, CornerOf(max).Y} + more);
}

}  // namespace

void TileMap::Bind(Binder& bind) {
    Drawable::Bind(bind);
    bind("color", _tint)("ground", _grid);
}

void TileMap::SetTile(Vec2Int cell, const std::shared_ptr<const Tile>& tile) {
    Fill({cell, {1, 1}}, tile);
}

void TileMap::Fill(const CellArea& area, const std::shared_ptr<const Tile>& tile) {
    // Makes room once for the whole area. Null needs none, as cells beyond the room are empty
    // already.
    if (tile) _grid.Include(area);
    ForEachCell(area, [&](Vec2Int cell) { _grid.Set(cell, tile); });
    Changed(area);
}

void TileMap::SetColor(Vec2Int cell, Color color) {
    _grid.SetColor(cell, color);
    Changed({cell, {1, 1}});
}

void TileMap::Clear() {
    _grid.Clear();
    _pictures.clear();
}

void TileMap::CopyFrom(const TileMap& other) {
    _grid = other._grid;
    // These still show the old tiles. The tint of the map itself is not copied.
    _pictures.clear();
    Change();
}

void TileMap::Changed(const CellArea& area) {
    // Neighbours may look different beside another tile.
    const Rect changed = AreaOf({area.Min - Vec2Int{1, 1}, area.Size + Vec2Int{2, 2}});
    constexpr Vec2 size{PictureTiles * IsoWorld::TileWidth, PictureTiles * IsoWorld::TileHeight};
    // A block is 6.4 x 3.2. A change of cell 0, 0 reaches from -4 to 4 across and from -1.6 to 2.4
    // up, so it drops the four blocks that meet at the origin.
    std::erase_if(_pictures, [&](const auto& entry) {
        const auto [column, row] = entry.first;
        return changed.Overlaps({float(column) * size.X, float(row) * size.Y, size.X, size.Y});
    });
    Change();
}

Vec2 TileMap::CellToWorld(Vec2Int cell) const {
    return Object().ToWorld(CornerOf(cell));
}

Vec2Int TileMap::WorldToCell(Vec2 world) const {
    // At 0, 0.4 in the plane the ground is 0.5, 0.5, the middle of cell 0, 0.
    const Vec2 place = IsoWorld::FromPlane(Object().ToLocal(world));
    return {int(std::floor(place.X)), int(std::floor(place.Y))};
}

Rect TileMap::Bounds() const {
    return Object().World().Around(AreaOf(CellBounds()));
}

void TileMap::Draw(Painter& painter) {
    // The map paints ahead by itself, below.
    if (_tint.A <= 0 || CellBounds().Size.X == 0 || Engine::Renderer().IsLookingAhead()) return;
    const Affine& placement = Object().World();
    const Rect view = placement.Inverse().Around(painter.View());
    const float scale = painter.Screen().Direction(placement.Direction({1, 0})).Length();
    // Rounded down, so that a picture has at least the pixels the screen needs, up to the limits.
    // A scale of 30 gives log2(3.33) = 1.74, so 1: 50 pixels for a unit. Scales above 100 stay at
    // 0.
    const int halved = std::clamp(int(std::floor(std::log2(PixelsPerUnit / scale))), 0, MostHalved);

    const int64_t frame = Engine::Frame().Count();
    constexpr int Enough = 3;  // pictures that can be painted in a frame without holding it up
    int painted = 0;
    ForEachPicture(view, [&](Picture& picture, const Rect& area) {
        // After zooming in, coarse pictures give way to finer ones, one in each frame.
        const bool isCoarse = picture.Pixels && picture.Halved > halved && painted == 0;
        // What is in view and unpainted can't wait, however many there are, or the ground would
        // have holes. A coarse picture can, since it is still shown meanwhile.
        if (!picture.IsPainted || isCoarse) {
            picture = Paint(area, halved);
            ++painted;
        }
        // Must follow the painting, which puts a new Picture with SeenIn = 0 in place of the old
        // one.
        picture.SeenIn = frame;
        if (picture.Pixels) {
            painter.Quad(picture.Pixels.get(), placement, picture.Area, {0, 0, 1, 1}, _tint);
        }
    });
    // In quiet frames it is the turn of what will be seen when the view moves on or grows to twice its size.
    const Rect around{view.X - view.Width / 2, view.Y - view.Height / 2, 2 * view.Width, 2 * view.Height};
    ForEachPicture(around, [&](Picture& picture, const Rect& area) {
        if (!picture.IsPainted && painted < Enough) {
            // One step coarser is cheaper; once in view, the first loop replaces it with a finer
            // one. Blocks without tiles don't count towards the limit, as no texture is made for
            // them.
            picture = Paint(area, std::min(halved + 1, MostHalved));
            if (picture.Pixels) ++painted;
        }
        picture.SeenIn = frame;
    });
    constexpr int64_t Kept = 300;  // frames
    std::erase_if(_pictures, [&](const auto& entry) { return entry.second.SeenIn + Kept < frame; });
}

template <class Function>
void TileMap::ForEachPicture(const Rect& view, Function function) {
    constexpr Vec2 size{PictureTiles * IsoWorld::TileWidth, PictureTiles * IsoWorld::TileHeight};
    const Rect area = view.Intersection(AreaOf(CellBounds()));
    // Rounding down also holds left of and below the origin: an area from -1 to 7 across takes
    // columns -1, 0 and 1. Looking up a block creates its entry, still unpainted.
    for (int row = int(std::floor(area.Y / size.Y)); float(row) * size.Y < area.Top(); ++row) {
        for (int column = int(std::floor(area.X / size.X)); float(column) * size.X < area.Right(); ++column)
            function(_pictures[{column, row}], {float(column) * size.X, float(row) * size.Y, size.X, size.Y});
    }
}

TileMap::Picture TileMap::Paint(const Rect& area, int halved) const {
    // Columns and rows of the plane: x - y and x + y.
    const int left = int(std::floor(area.X / IsoWorld::TileWidth * 2)) - 2 * Overhang;
    const int right = int(std::ceil(area.Right() / IsoWorld::TileWidth * 2)) + 2 * Overhang;
    // Two rows more at the bottom, because a tile is placed by its lower corner and rises two rows
    // from there.
    const int bottom = int(std::floor(area.Y / IsoWorld::TileHeight * 2)) - 2 * Overhang - 2;
    const int top = int(std::ceil(area.Top() / IsoWorld::TileHeight * 2)) + 2 * Overhang;

    struct Placed {
        const Sprite* Look;
        Rect Area;
        Color Tint;
    };
    std::vector<Placed> tiles;
    Rect seen;
    // From the top down, so that nearer tiles are painted over those behind them.
    for (int row = top; row >= bottom; --row) {
        // x - y and x + y are both even or both odd. In row 3 with left = -2 the first column is
        // thus -1, which is cell 1, 2, and the halves below come out whole.
        for (int column = left + ((left ^ row) & 1); column <= right; column += 2) {
            const Vec2Int cell{(row + column) / 2, (row - column) / 2};
            const Sprite* sprite = _grid.SpriteAt(cell);
            if (!sprite) continue;
            const Vec2 size = sprite->Size(), corner = CornerOf(cell) - sprite->Pivot * size;
            const Rect covered{corner.X, corner.Y, size.X, size.Y};
            if (!covered.Overlaps(area)) continue;
            seen = tiles.empty() ? covered : seen.Union(covered);
            tiles.push_back({sprite, covered, _grid.GetColor(cell)});
        }
    }
    // Marked as painted, or an empty block would be searched again in each frame.
    if (tiles.empty()) return {.IsPainted = true};

    // Whole pixels, also when they are halved.
    constexpr float Step = float(1 << MostHalved) / PixelsPerUnit;
    // A step is 32 pixels or 0.32 units, which halves five times to one pixel. 0.5 goes down to
    // 0.32 and up to 0.64; the 0.01 keeps a place that is on a step, but for a rounding error,
    // from moving to the next.
    const auto down = [](float place) { return std::floor(place / Step + 0.01f) * Step; };
    const auto up = [](float place) { return std::ceil(place / Step - 0.01f) * Step; };
    seen = seen.Intersection(area);
    // Blocks are 20 x 10 steps, so rounding after the cut doesn't reach into the neighbours.
    seen = Rect::Between({down(seen.X), down(seen.Y)}, {up(seen.Right()), up(seen.Top())});
    auto pixels = Snapshot(seen, PixelsPerUnit, halved, [&](Painter& painter) {
        for (const auto& [sprite, covered, tint] : tiles)
            painter.Quad(sprite->Picture.get(), {}, covered, sprite->Uv(), tint);
    });
    return {std::move(pixels), seen, halved, true};
}

}  // namespace engine

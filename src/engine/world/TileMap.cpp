#include "engine/world/TileMap.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/render/Painter.h"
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
    if (tile) _grid.Include(area);
    for (int y = area.Min.Y; y < area.Max().Y; ++y) {
        for (int x = area.Min.X; x < area.Max().X; ++x)
            _grid.Set({x, y}, tile);
    }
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
    _pictures.clear();
    Change();
}

void TileMap::Changed(const CellArea& area) {
    // Neighbours may show it, too.
    const Rect changed = AreaOf({area.Min - Vec2Int{1, 1}, area.Size + Vec2Int{2, 2}});
    constexpr Vec2 size{PictureTiles * IsoWorld::TileWidth, PictureTiles * IsoWorld::TileHeight};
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
    const Vec2 place = IsoWorld::FromPlane(Object().ToLocal(world));
    return {int(std::floor(place.X)), int(std::floor(place.Y))};
}

Rect TileMap::Bounds() const {
    return Object().World().Around(AreaOf(CellBounds()));
}

void TileMap::Draw(Painter& painter) {
    if (_tint.A <= 0 || CellBounds().Size.X == 0) return;
    constexpr Vec2 size{PictureTiles * IsoWorld::TileWidth, PictureTiles * IsoWorld::TileHeight};
    const Affine& placement = Object().World();
    const Rect seen = placement.Inverse().Around(painter.View()).Intersection(AreaOf(CellBounds()));
    const float scale = painter.Screen().Direction(placement.Direction({1, 0})).Length();
    const int halved = std::clamp(int(std::floor(std::log2(PixelsPerUnit / scale))), 0, MostHalved);

    const int64_t frame = Engine::Frame().Count();
    bool refined = false;
    for (int row = int(std::floor(seen.Y / size.Y)); float(row) * size.Y < seen.Top(); ++row) {
        for (int column = int(std::floor(seen.X / size.X)); float(column) * size.X < seen.Right(); ++column) {
            const Rect area{float(column) * size.X, float(row) * size.Y, size.X, size.Y};
            const auto [entry, isNew] = _pictures.try_emplace({column, row});
            Picture& picture = entry->second;
            // Who zooms in sees the finer ones come one by one.
            const bool refine = !refined && picture.Pixels && picture.Halved > halved;
            if (isNew || refine) {
                picture = Paint(area, halved);
                refined |= refine;
            }
            picture.SeenIn = frame;
            if (!picture.Pixels) continue;
            painter.Quad(picture.Pixels.get(), placement, picture.Area, {0, 0, 1, 1}, _tint);
        }
    }
    constexpr int64_t Kept = 300;  // frames
    std::erase_if(_pictures, [&](const auto& entry) { return entry.second.SeenIn + Kept < frame; });
}

TileMap::Picture TileMap::Paint(const Rect& area, int halved) const {
    // Columns and rows of the plane: x - y and x + y.
    const int left = int(std::floor(area.X / IsoWorld::TileWidth * 2)) - 2 * Overhang;
    const int right = int(std::ceil(area.Right() / IsoWorld::TileWidth * 2)) + 2 * Overhang;
    const int bottom = int(std::floor(area.Y / IsoWorld::TileHeight * 2)) - 2 * Overhang - 2;
    const int top = int(std::ceil(area.Top() / IsoWorld::TileHeight * 2)) + 2 * Overhang;

    struct Placed {
        const Sprite* Look;
        Rect Area;
        Color Tint;
    };
    std::vector<Placed> tiles;
    Rect seen;
    for (int row = top; row >= bottom; --row) {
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
    if (tiles.empty()) return {};

    // Whole pixels, also when they are halved.
    constexpr float Step = float(1 << MostHalved) / PixelsPerUnit;
    const auto down = [](float place) { return std::floor(place / Step + 0.01f) * Step; };
    const auto up = [](float place) { return std::ceil(place / Step - 0.01f) * Step; };
    seen = seen.Intersection(area);
    seen = Rect::Between({down(seen.X), down(seen.Y)}, {up(seen.Right()), up(seen.Top())});
    auto pixels = Snapshot(seen, PixelsPerUnit, halved, [&](Painter& painter) {
        for (const auto& [sprite, covered, tint] : tiles)
            painter.Quad(sprite->Picture.get(), {}, covered, sprite->Uv(), tint);
    });
    return {std::move(pixels), seen, halved};
}

}  // namespace engine

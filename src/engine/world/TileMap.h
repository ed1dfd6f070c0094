#pragma once

#include <map>

#include "engine/render/Drawable.h"
#include "engine/scene/Tinted.h"
#include "engine/world/TileGrid.h"

namespace engine {

class Texture;

// A layer of tiles on the isometric ground: what can be walked on, marks while something is placed, signs of
// what lies under the fog. Maps cover one another by their order. What stands still is kept as pictures of
// many tiles, so a large ground is no more work than a small one, and has no seams at any size.
class TileMap : public Drawable, public Tinted {
public:
    const std::shared_ptr<const Tile>& GetTile(Vec2Int cell) const { return _grid.Get(cell); }
    bool HasTile(Vec2Int cell) const { return GetTile(cell) != nullptr; }
    void SetTile(Vec2Int cell, const std::shared_ptr<const Tile>& tile);  // null takes it away
    void Fill(const CellArea& area, const std::shared_ptr<const Tile>& tile);
    Color GetColor(Vec2Int cell) const { return _grid.GetColor(cell); }
    void SetColor(Vec2Int cell, Color color);  // until the cell gets another tile
    void Clear();
    void CopyFrom(const TileMap& other);

    // Around all tiles that there ever were: it doesn't shrink when some are taken away.
    const CellArea& CellBounds() const { return _grid.Bounds(); }

    // The lower corner of the cell's diamond, where objects and pictures for it are placed.
    Vec2 CellToWorld(Vec2Int cell) const;
    Vec2Int WorldToCell(Vec2 world) const;
    // The cell that the position of a saved object names. Its fraction is cut off, so -0.5 names cell 0,
    // while a point of the world at -0.5 lies in cell -1.
    static constexpr Vec2Int CellOf(Vec3 position) { return {int(position.X), int(position.Y)}; }

    Color GetTint() const override { return _tint; }
    void SetTint(Color tint) override { _tint = tint; }

    void Bind(Binder& bind) override;  // "color", "ground": see TileGrid
    void Draw(Painter& painter) override;
    Rect Bounds() const override;

private:
    // The tiles within a rectangle of the plane, which is PictureTiles wide and high.
    static constexpr int PictureTiles = 4;
    struct Picture {
        std::shared_ptr<const Texture> Pixels;  // null when there is nothing
        Rect Area;                              // of what there is
        int Halved = 0;
        bool IsPainted = false;
        int64_t SeenIn = 0;  // the frame
    };

    // Has the pictures that show cells of the area painted anew.
    void Changed(const CellArea& area);
    // Calls the function with each picture in the view, and the area that it is for.
    template <class Function>
    void ForEachPicture(const Rect& view, Function function);
    Picture Paint(const Rect& area, int halved) const;

    TileGrid _grid;
    Color _tint;
    std::map<Vec2Int, Picture> _pictures;  // by their column and row
};

}  // namespace engine

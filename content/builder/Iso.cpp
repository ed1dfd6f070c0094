/*
 * Turns places in the tiled world into picture shapes and lets flat drawings lie on its faces.
 * Corners go through At to become polygons; for the faces the canvas gets an origin and two steps,
 * each the picture offset of one unit of the drawing, a hundredth of a tile.
 */
#include "content/builder/Iso.h"

#include <vector>

namespace art {

Shape Iso::Face(std::initializer_list<engine::Vec3> corners) const {
    std::vector<Vec2> points;
    for (const engine::Vec3& corner : corners)
        points.push_back(At(corner.X, corner.Y, corner.Z));
    return Polygon(points);
}

Shape Iso::Ground(const Rect& a, float z) const {
    return Face({{a.X, a.Y, z}, {a.Right(), a.Y, z}, {a.Right(), a.Top(), z}, {a.X, a.Top(), z}});
}

void Iso::Left(float x, float y, float width, float top, const std::function<void()>& draw) const {
    // To the right along this wall y falls, and one tile less of y moves the picture point by (80,
    // 40).
    _canvas.On(At(x, y + width, top), Vec2{TileWidth / 2, TileHeight / 2} / 100, {0, Storey / 100}, draw);
}

void Iso::Right(float x, float y, float top, const std::function<void()>& draw) const {
    _canvas.On(At(x, y, top), Vec2{TileWidth / 2, -TileHeight / 2} / 100, {0, Storey / 100}, draw);
}

void Iso::Top(float x, float y, float depth, float z, const std::function<void()>& draw) const {
    _canvas.On(At(x, y + depth, z), Vec2{TileWidth / 2, TileHeight / 2} / 100,
               Vec2{TileWidth / 2, -TileHeight / 2} / 100, draw);
}

void Iso::Slope(Vec2 leftTop, Vec2 rightTop, Vec2 leftBottom, Vec2 size,
                const std::function<void()>& draw) const {
    _canvas.On(leftTop, (rightTop - leftTop) / size.X, (leftBottom - leftTop) / size.Y, draw);
}

void Iso::Shadow(const Rect& a, float height, float strength) const {
    // The ground that the object covers, drawn out away from the sun.
    const float x = height * 0.42f, y = height * 0.26f;
    // The outline around the footprint and its shifted copy, without the two corners that lie
    // inside. Height 2 shifts the copy by 0.84 along x and 0.52 against y.
    _canvas.CastShadow(Face({{a.X, a.Y, 0},
                             {a.X + x, a.Y - y, 0},
                             {a.Right() + x, a.Y - y, 0},
                             {a.Right() + x, a.Top() - y, 0},
                             {a.Right(), a.Top(), 0},
                             {a.X, a.Top(), 0}}),
                       strength);
}

}  // namespace art

#pragma once

#include <functional>

#include "content/builder/Canvas.h"

namespace art {

constexpr float TileWidth = 160, TileHeight = 80;  // of the diamond on the picture
constexpr float Storey = 92;                       // pixels upwards for one tile of height

// The world as the map shows it: x runs up and right, y up and left, z up; all in tiles, from the lower
// corner of the object's diamond, where its picture has its pivot.
//
// Flat drawings come onto walls, roofs and the ground through Left, Right, Top and Slope. On all of them a
// tile is 100 long, x runs to the right and y down.
class Iso {
public:
    Iso(Canvas& canvas, Vec2 corner) : _canvas(canvas), _corner(corner) {}

    Vec2 At(float x, float y, float z = 0) const {
        return _corner + Vec2{(x - y) * TileWidth / 2, -(x + y) * TileHeight / 2 - z * Storey};
    }
    Shape Face(std::initializer_list<engine::Vec3> corners) const;
    Shape Ground(const Rect& area, float z = 0) const;  // the diamond of an area

    // The wall that faces the light: it stands at x, from y + width (its left end) to y; (0, 0) is its upper
    // left corner.
    void Left(float x, float y, float width, float top, const std::function<void()>& draw) const;
    // The wall in shade: it stands at y, from x (its left end) on.
    void Right(float x, float y, float top, const std::function<void()>& draw) const;
    // The ground or a table: (0, 0) is the area's left corner, x runs down and right, y up and right.
    void Top(float x, float y, float depth, float z, const std::function<void()>& draw) const;
    // Any flat face by its upper left, upper right and lower left corners; it is `size` large there.
    void Slope(Vec2 leftTop, Vec2 rightTop, Vec2 leftBottom, Vec2 size,
               const std::function<void()>& draw) const;

    // What stands here keeps the sun from the ground to its lower right.
    void Shadow(const Rect& area, float height, float strength = 0.34f) const;

    Canvas& Picture() const { return _canvas; }

private:
    Canvas& _canvas;
    Vec2 _corner;
};

}  // namespace art

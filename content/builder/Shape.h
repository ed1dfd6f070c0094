#pragma once

#include <initializer_list>
#include <span>
#include <vector>

#include "engine/base/Math.h"

namespace art {

using engine::Rect;
using engine::Vec2;

// An outline made of lines and curves, the stuff that everything is cut from. In pictures y points down,
// unlike everywhere else in the game; a Rect's Y is therefore its upper edge.
class Shape {
public:
    struct Step {
        enum class Kind { Move, Line, Curve, Close } What;
        Vec2 To, Control1, Control2;
    };

    Shape& Move(Vec2 to);
    Shape& Line(Vec2 to);  // an empty shape begins there
    Shape& Curve(Vec2 control1, Vec2 control2, Vec2 to);
    Shape& Close();

    // Both outlines at once; where they overlap twice, a hole is left when the second runs the other way.
    Shape& operator+=(const Shape& other);
    friend Shape operator+(Shape a, const Shape& b) { return a += b; }

    Shape Moved(Vec2 by) const;
    Shape Scaled(Vec2 by, Vec2 about = {}) const;
    Shape Turned(float degrees, Vec2 about = {}) const;  // clockwise on the picture
    Shape Reversed() const;                              // closed outlines only
    Rect Bounds() const;

    std::span<const Step> Steps() const { return _steps; }

private:
    template <class F>
    Shape Mapped(F map) const;

    std::vector<Step> _steps;
};

Shape Box(Rect area, float radius = 0);
Shape Oval(Vec2 center, Vec2 radii);
inline Shape Circle(Vec2 center, float radius) {
    return Oval(center, {radius, radius});
}
// Straight edges, the corners rounded by `radius` pixels.
Shape Polygon(std::span<const Vec2> points, float radius = 0);
inline Shape Polygon(std::initializer_list<Vec2> points, float radius = 0) {
    return Polygon(std::span(points.begin(), points.size()), radius);
}
// One soft curve through all points. A point given twice is a corner.
Shape Smooth(std::span<const Vec2> points, bool closed = true);
inline Shape Smooth(std::initializer_list<Vec2> points, bool closed = true) {
    return Smooth(std::span(points.begin(), points.size()), closed);
}
Shape Star(Vec2 center, float outer, float inner, int tips, float radius = 0, float turn = 0);
Shape Heart(Vec2 center, float size);
Shape Drop(Vec2 center, float radius, float height);  // the tip is up
Shape LeafShape(Vec2 from, Vec2 to, float width);     // pointed at both ends
// A soft lump that is no exact circle; the seed picks which.
Shape Lump(Vec2 center, Vec2 radii, int seed, float wobble = 0.1f, int points = 9);

}  // namespace art

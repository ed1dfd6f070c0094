/*
 * Builds outlines as lists of steps. The drawing methods append a step and return the shape
 * itself, so that calls chain, while Moved, Scaled and Turned send a copy through Mapped. A step
 * holds only where it ends; Bounds and Reversed take its start from the step before. The free
 * functions below make ready outlines: some write their curves directly, Star goes through
 * Polygon, and Lump through Smooth.
 */
#include "content/builder/Shape.h"

#include <algorithm>
#include <cmath>

#include "content/builder/Noise.h"

namespace art {

namespace {

constexpr float Pi = 3.14159265f;
constexpr float CircleControl = 0.5522847f;  // how far a cubic's controls lie for a quarter circle

}  // namespace

Shape& Shape::Move(Vec2 to) {
    _steps.push_back({Step::Kind::Move, to});
    return *this;
}

Shape& Shape::Line(Vec2 to) {
    _steps.push_back({_steps.empty() ? Step::Kind::Move : Step::Kind::Line, to});
    return *this;
}

Shape& Shape::Curve(Vec2 control1, Vec2 control2, Vec2 to) {
    _steps.push_back({Step::Kind::Curve, to, control1, control2});
    return *this;
}

Shape& Shape::Close() {
    _steps.push_back({Step::Kind::Close});
    return *this;
}

Shape& Shape::operator+=(const Shape& other) {
    _steps.insert(_steps.end(), other._steps.begin(), other._steps.end());
    return *this;
}

template <class F>
Shape Shape::Mapped(F map) const {
    Shape result = *this;
    for (Step& step : result._steps) {
        // Moving, scaling and turning a curve's controls moves the whole curve along. Steps
        // without controls have theirs mapped too, but Bounds and Reversed read them for curves
        // only.
        step.To = map(step.To);
        step.Control1 = map(step.Control1);
        step.Control2 = map(step.Control2);
    }
    return result;
}

Shape Shape::Moved(Vec2 by) const {
    return Mapped([=](Vec2 p) { return p + by; });
}

Shape Shape::Scaled(Vec2 by, Vec2 about) const {
    // A negative factor on one axis mirrors the shape and also turns round the way it runs, which
    // matters for holes.
    return Mapped([=](Vec2 p) { return about + (p - about) * by; });
}

Shape Shape::Turned(float degrees, Vec2 about) const {
    const float c = std::cos(degrees * Pi / 180), s = std::sin(degrees * Pi / 180);
    return Mapped([=](Vec2 p) {
        const Vec2 d = p - about;
        // With y down, 90 degrees takes {1, 0} to {0, 1}, from right to below.
        return about + Vec2{d.X * c - d.Y * s, d.X * s + d.Y * c};
    });
}

Shape Shape::Reversed() const {
    Shape result;
    for (size_t begin = 0; begin < _steps.size();) {
        size_t end = begin;
        while (end < _steps.size() && _steps[end].What != Step::Kind::Close)
            end++;
        // Starts at the last point and walks back, so Move A, Line B, Curve C, Close becomes Move
        // C, Curve B, Line A, Close. Each outline needs a step before its Close.
        result.Move(_steps[end - 1].To);
        for (size_t i = end - 1; i > begin; i--) {
            const Step& step = _steps[i];
            if (step.What == Step::Kind::Curve)
                result.Curve(step.Control2, step.Control1, _steps[i - 1].To);
            else
                result.Line(_steps[i - 1].To);
        }
        result.Close();
        begin = end + 1;
    }
    return result;
}

Rect Shape::Bounds() const {
    // Starts inside out, so that the first point sets all four sides. Without points, width and
    // height come out negative.
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    const auto add = [&](Vec2 p) {
        low = {std::min(low.X, p.X), std::min(low.Y, p.Y)};
        high = {std::max(high.X, p.X), std::max(high.Y, p.Y)};
    };
    Vec2 at;
    for (const Step& step : _steps) {
        if (step.What == Step::Kind::Close) continue;
        if (step.What == Step::Kind::Curve) {
            // Controls usually lie off the curve and would make the area too large, so seven
            // points on the curve are taken instead. A bulge that peaks between two of them comes
            // out slightly short.
            for (int i = 1; i < 8; i++) {
                const float t = float(i) / 8, u = 1 - t;
                add(at * (u * u * u) + step.Control1 * (3 * u * u * t) + step.Control2 * (3 * u * t * t) +
                    step.To * (t * t * t));
            }
        }
        add(step.To);
        at = step.To;
    }
    return {low.X, low.Y, high.X - low.X, high.Y - low.Y};
}

Shape Box(Rect r, float radius) {
    // A box of 40 by 20 with radius 15 gets 10: its short sides become half circles, and the arcs
    // don't cross.
    radius = std::min({radius, r.Width / 2, r.Height / 2});
    if (radius <= 0)
        return Shape()
            .Move({r.X, r.Y})
            .Line({r.Right(), r.Y})
            .Line({r.Right(), r.Top()})
            .Line({r.X, r.Top()})
            .Close();
    // The controls' distance from the corner, not from the arc's end: about 4.5 for radius 10.
    const float k = radius * (1 - CircleControl);
    const float l = r.X, t = r.Y, e = r.Right(), b = r.Top();
    return Shape()
        .Move({l + radius, t})
        .Line({e - radius, t})
        .Curve({e - k, t}, {e, t + k}, {e, t + radius})
        .Line({e, b - radius})
        .Curve({e, b - k}, {e - k, b}, {e - radius, b})
        .Line({l + radius, b})
        .Curve({l + k, b}, {l, b - k}, {l, b - radius})
        .Line({l, t + radius})
        .Curve({l, t + k}, {l + k, t}, {l + radius, t})
        .Close();
}

// Runs from the right over the bottom, clockwise on the picture like Box. To cut a hole into a Box
// with it, reverse one of them.
Shape Oval(Vec2 c, Vec2 r) {
    const Vec2 k = r * CircleControl;
    return Shape()
        .Move({c.X + r.X, c.Y})
        .Curve({c.X + r.X, c.Y + k.Y}, {c.X + k.X, c.Y + r.Y}, {c.X, c.Y + r.Y})
        .Curve({c.X - k.X, c.Y + r.Y}, {c.X - r.X, c.Y + k.Y}, {c.X - r.X, c.Y})
        .Curve({c.X - r.X, c.Y - k.Y}, {c.X - k.X, c.Y - r.Y}, {c.X, c.Y - r.Y})
        .Curve({c.X + k.X, c.Y - r.Y}, {c.X + r.X, c.Y - k.Y}, {c.X + r.X, c.Y})
        .Close();
}

Shape Polygon(std::span<const Vec2> points, float radius) {
    Shape shape;
    const size_t count = points.size();
    for (size_t i = 0; i < count; i++) {
        const Vec2 corner = points[i];
        // The count is added first because a size_t can't go below 0.
        const Vec2 before = points[(i + count - 1) % count] - corner,
                   after = points[(i + 1) % count] - corner;
        // Takes at most half of each edge, so that neighbouring corners share it without crossing:
        // on an edge of 10, radius 8 becomes 5. Doubled points give 0, which also keeps the
        // divisions below from dividing by zero.
        const float cut = std::min({radius, before.Length() / 2, after.Length() / 2});
        const Vec2 in = cut > 0 ? corner + before * (cut / before.Length()) : corner;
        const Vec2 out = cut > 0 ? corner + after * (cut / after.Length()) : corner;
        // For the first corner the shape is still empty, so this becomes its Move.
        shape.Line(in);
        // 0.6 is a little more than a quarter circle's 0.55, so right-angled corners come out
        // slightly fuller than round.
        if (cut > 0) shape.Curve(Lerp(in, corner, 0.6f), Lerp(out, corner, 0.6f), out);
    }
    return shape.Close();
}

Shape Smooth(std::span<const Vec2> points, bool closed) {
    const int count = int(points.size());
    const auto at = [&](int i) {
        // A closed curve wraps round, so -1 is the last point. An open one repeats its end points,
        // which makes pull return nothing there. Both need at least one point.
        return closed ? points[size_t((i + count) % count)] : points[size_t(std::clamp(i, 0, count - 1))];
    };
    Shape shape;
    shape.Move(at(0));
    for (int i = 0; i < (closed ? count : count - 1); i++) {
        const Vec2 from = at(i), to = at(i + 1);
        if (from == to) continue;  // a corner: its neighbours see the doubled point and end straight
        // Shorter edges pull less, or tight places would overshoot.
        const float length = (to - from).Length();
        // The direction at a point is that from its previous to its next neighbour. Both edges
        // that meet there use the same one, so they join without a kink. The length is 0.36 of the
        // edge: 3.6 for an edge of 10.
        const auto pull = [&](Vec2 previous, Vec2 here, Vec2 next) {
            const Vec2 along = next - previous;
            const float size = along.Length();
            if (size == 0 || previous == here || here == next) return Vec2{};
            return along * (length * 0.36f / size);
        };
        const Vec2 start = pull(at(i - 1), from, to), end = pull(from, to, at(i + 2));
        shape.Curve(from + start, to - end, to);
    }
    if (closed) shape.Close();
    return shape;
}

Shape Star(Vec2 center, float outer, float inner, int tips, float radius, float turn) {
    std::vector<Vec2> points;
    for (int i = 0; i < tips * 2; i++) {
        // Five tips put the points 36 degrees apart, outer and inner in turn. Without a turn the
        // first is at -90 degrees, a tip that points up.
        const float angle = (float(i) / float(tips) - 0.5f) * Pi + turn * Pi / 180;
        points.push_back(center + Vec2{std::cos(angle), std::sin(angle)} * (i % 2 ? inner : outer));
    }
    return Polygon(points, radius);
}

// From the tip at the bottom up the left side, into the notch, and back down the right side as its
// mirror image.
Shape Heart(Vec2 c, float s) {
    return Shape()
        .Move({c.X, c.Y + s * 0.5f})
        .Curve({c.X - s * 0.2f, c.Y + s * 0.32f}, {c.X - s * 0.56f, c.Y + s * 0.08f},
               {c.X - s * 0.54f, c.Y - s * 0.18f})
        .Curve({c.X - s * 0.52f, c.Y - s * 0.5f}, {c.X - s * 0.1f, c.Y - s * 0.52f}, {c.X, c.Y - s * 0.22f})
        .Curve({c.X + s * 0.1f, c.Y - s * 0.52f}, {c.X + s * 0.52f, c.Y - s * 0.5f},
               {c.X + s * 0.54f, c.Y - s * 0.18f})
        .Curve({c.X + s * 0.56f, c.Y + s * 0.08f}, {c.X + s * 0.2f, c.Y + s * 0.32f}, {c.X, c.Y + s * 0.5f})
        .Close();
}

// The lower half is half a circle around c. The height counts from there to the tip, so radius 10
// and height 30 make a drop 40 high.
Shape Drop(Vec2 c, float r, float height) {
    const float k = r * CircleControl;
    return Shape()
        .Move({c.X, c.Y - height})
        .Curve({c.X + r * 0.25f, c.Y - height * 0.6f}, {c.X + r, c.Y - k * 1.3f}, {c.X + r, c.Y})
        .Curve({c.X + r, c.Y + k}, {c.X + k, c.Y + r}, {c.X, c.Y + r})
        .Curve({c.X - k, c.Y + r}, {c.X - r, c.Y + k}, {c.X - r, c.Y})
        .Curve({c.X - r, c.Y - k * 1.3f}, {c.X - r * 0.25f, c.Y - height * 0.6f}, {c.X, c.Y - height})
        .Close();
}

Shape LeafShape(Vec2 from, Vec2 to, float width) {
    const Vec2 along = to - from;
    // A curve reaches three quarters of the way to its controls: width 20 puts them 13.2 aside,
    // and each side bulges by 9.9. The lower limit avoids dividing by zero when both ends are the
    // same.
    const Vec2 side = Vec2{-along.Y, along.X} * (width * 0.66f / std::max(along.Length(), 0.01f));
    return Shape()
        .Move(from)
        .Curve(from + along * 0.2f + side, from + along * 0.7f + side, to)
        .Curve(from + along * 0.7f - side, from + along * 0.2f - side, from)
        .Close();
}

Shape Lump(Vec2 center, Vec2 radii, int seed, float wobble, int count) {
    Dice dice(seed);
    std::vector<Vec2> points;
    for (int i = 0; i < count; i++) {
        // With 9 points the step is 40 degrees and the shift at most 8, so the points keep their
        // order and the outline doesn't cross itself. The order of the dice calls is part of the
        // shape: another order gives other lumps for the same seeds.
        const float angle = (float(i) + dice.Between(-0.2f, 0.2f)) * 2 * Pi / float(count);
        points.push_back(center + Vec2{std::cos(angle), std::sin(angle)} * radii *
                                      dice.Between(1 - wobble, 1 + wobble));
    }
    return Smooth(points);
}

}  // namespace art

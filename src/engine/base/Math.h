/*
 * Small value types for vectors, rectangles, colors and placements in the plane, with arithmetic
 * that returns new values; only += and -= change their left side. Rect and Affine build on Vec2. A
 * placement made by From can be chained with others by a product, then takes points through Apply
 * and rectangles through Around, and Inverse leads back. Ranges are not checked, so negative sizes
 * and colors above 1 pass through.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace engine {

struct Vec2 {
    float X = 0, Y = 0;

    friend constexpr bool operator==(Vec2, Vec2) = default;
    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.X + b.X, a.Y + b.Y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.X - b.X, a.Y - b.Y}; }
    // Scales each axis by its own factor and is no dot product: (2, 3) * (4, 5) is (8, 15).
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.X * b.X, a.Y * b.Y}; }
    friend constexpr Vec2 operator*(Vec2 a, float k) { return {a.X * k, a.Y * k}; }
    friend constexpr Vec2 operator/(Vec2 a, float k) { return {a.X / k, a.Y / k}; }
    Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    float Length() const { return std::hypot(X, Y); }
};

struct Vec3 {
    float X = 0, Y = 0, Z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    // Not explicit, so a Vec2 can stand where a Vec3 is wanted; Z is then 0.
    constexpr Vec3(Vec2 v) : X(v.X), Y(v.Y) {}

    constexpr Vec2 XY() const { return {X, Y}; }
    friend constexpr bool operator==(Vec3, Vec3) = default;
    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
    friend constexpr Vec3 operator*(Vec3 a, float k) { return {a.X * k, a.Y * k, a.Z * k}; }
    float Length() const { return std::hypot(X, Y, Z); }
};

struct Vec2Int {
    int X = 0, Y = 0;
    // Compares X first and Y only when those are equal: (1, 9) comes before (2, 0).
    friend constexpr auto operator<=>(Vec2Int, Vec2Int) = default;
    friend constexpr Vec2Int operator+(Vec2Int a, Vec2Int b) { return {a.X + b.X, a.Y + b.Y}; }
    friend constexpr Vec2Int operator-(Vec2Int a, Vec2Int b) { return {a.X - b.X, a.Y - b.Y}; }
};

struct Vec3Int {
    int X = 0, Y = 0, Z = 0;

    constexpr Vec2Int XY() const { return {X, Y}; }
    friend constexpr auto operator<=>(Vec3Int, Vec3Int) = default;
    friend constexpr Vec3Int operator+(Vec3Int a, Vec3Int b) { return {a.X + b.X, a.Y + b.Y, a.Z + b.Z}; }
    friend constexpr Vec3Int operator-(Vec3Int a, Vec3Int b) { return {a.X - b.X, a.Y - b.Y, a.Z - b.Z}; }
};

// A rectangle by its lower left corner and size; y points up.
struct Rect {
    float X = 0, Y = 0, Width = 0, Height = 0;

    friend constexpr bool operator==(Rect, Rect) = default;
    constexpr float Right() const { return X + Width; }
    constexpr float Top() const { return Y + Height; }
    constexpr Vec2 Min() const { return {X, Y}; }
    constexpr Vec2 Size() const { return {Width, Height}; }
    constexpr Vec2 Center() const { return {X + Width / 2, Y + Height / 2}; }
    // The left and lower edges belong to the rectangle, the right and upper ones don't, so a point
    // on the border between two neighbours lies in just one.
    constexpr bool Contains(Vec2 p) const { return p.X >= X && p.X < Right() && p.Y >= Y && p.Y < Top(); }
    constexpr bool Overlaps(const Rect& r) const {
        return X < r.Right() && r.X < Right() && Y < r.Top() && r.Y < Top();
    }
    // The corners are not sorted: a max below min gives a negative size. Union and Intersection
    // therefore order them before they call this.
    static constexpr Rect Between(Vec2 min, Vec2 max) { return {min.X, min.Y, max.X - min.X, max.Y - min.Y}; }
    // The smallest rectangle around both.
    constexpr Rect Union(const Rect& r) const {
        // A rectangle without size still counts by its corner: an empty one at (0, 0) stretches
        // the result to the origin.
        return Between({std::min(X, r.X), std::min(Y, r.Y)},
                       {std::max(Right(), r.Right()), std::max(Top(), r.Top())});
    }
    // What both cover; its size is 0 when they do not overlap.
    constexpr Rect Intersection(const Rect& r) const {
        const Vec2 min{std::max(X, r.X), std::max(Y, r.Y)};
        // Each axis is held at min at the least, so a gap gives 0 and not a negative size: for X
        // from 0 to 2 and from 5 to 6, min is 5, the smaller right edge 2 is raised to 5, and the
        // width is 0.
        return Between(
            min, {std::max(min.X, std::min(Right(), r.Right())), std::max(min.Y, std::min(Top(), r.Top()))});
    }
};

struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    friend constexpr bool operator==(Color, Color) = default;
    friend constexpr Color operator*(Color a, Color b) {
        return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A};
    }
    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
};

// t is not clamped, so values outside 0 to 1 go past a or b.
inline float Lerp(float a, float b, float t) {
    return a + (b - a) * t;
}
inline Vec2 Lerp(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * t;
}
inline Vec3 Lerp(Vec3 a, Vec3 b, float t) {
    return a + (b - a) * t;
}
inline Color Lerp(Color a, Color b, float t) {
    return {Lerp(a.R, b.R, t), Lerp(a.G, b.G, t), Lerp(a.B, b.B, t), Lerp(a.A, b.A, t)};
}

// A placement in the plane: turn, scale, mirror and move. (X, Y) are where the unit axes go.
struct Affine {
    Vec2 X{1, 0}, Y{0, 1}, Origin;

    friend constexpr bool operator==(const Affine&, const Affine&) = default;
    static Affine From(Vec2 position, float degrees, Vec2 scale) {
        const float angle = degrees * 3.14159265f / 180;
        const float c = degrees == 0 ? 1 : std::cos(angle);
        const float s = degrees == 0 ? 0 : std::sin(angle);
        // The scale works along the object's own axes, before the turn. At 90 degrees with scale
        // (2, 1), the X axis goes to about (0, 2) and the Y axis to about (-1, 0).
        return {{c * scale.X, s * scale.X}, {-s * scale.Y, c * scale.Y}, position};
    }

    Vec2 Direction(Vec2 v) const { return X * v.X + Y * v.Y; }
    Vec2 Apply(Vec2 p) const { return Direction(p) + Origin; }
    // The right one is applied first: (a * b).Apply(p) is a.Apply(b.Apply(p)), up to rounding.
    // Swapping them gives another placement.
    friend Affine operator*(const Affine& a, const Affine& b) {
        return {a.Direction(b.X), a.Direction(b.Y), a.Apply(b.Origin)};
    }

    // The smallest upright rectangle around a placed one.
    Rect Around(const Rect& r) const {
        // The placed sides, as vectors. Their negative parts show how far the shape reaches left
        // of and below its placed corner. For a 2 by 1 rectangle at the origin, turned by 90
        // degrees, across is (0, 2) and up is (-1, 0): min is (-1, 0), the size 1 by 2.
        const Vec2 across = X * r.Width, up = Y * r.Height;
        const Vec2 min = Apply(r.Min()) + Vec2{std::min(across.X, 0.f) + std::min(up.X, 0.f),
                                               std::min(across.Y, 0.f) + std::min(up.Y, 0.f)};
        return {min.X, min.Y, std::abs(across.X) + std::abs(up.X), std::abs(across.Y) + std::abs(up.Y)};
    }

    // The factor by which areas grow; negative when the placement mirrors.
    float Determinant() const { return X.X * Y.Y - X.Y * Y.X; }
    // False when the scale is 0: nobody sees or touches what is flat.
    bool HasArea() const { return Determinant() != 0; }
    // A flat placement has no inverse; everything then maps to the origin.
    Affine Inverse() const {
        const float determinant = Determinant();
        if (determinant == 0) return {{}, {}, {}};
        Affine result{Vec2{Y.Y, -X.Y} / determinant, Vec2{-Y.X, X.X} / determinant, {}};
        // Origin must go back to (0, 0), so it is taken through the inverted axes and negated.
        // With scale 2 and Origin (4, 6), the result has scale 0.5 and Origin (-2, -3).
        result.Origin = result.Direction(Origin) * -1;
        return result;
    }
};

}  // namespace engine

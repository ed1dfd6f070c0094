/*
 * Draws sea animals as stacked layers, where later shapes cover earlier ones, so the order of the
 * calls matters throughout. Coordinates are fractions of one size around a given middle, with y
 * growing downwards, so that a drawing scales as a whole. The private helpers for eyes, smile and
 * shine are shared between the animals. DrawJellyfish is put together from DrawBell and DrawFace,
 * while the oyster, the sea horse and the crab place their eyes themselves. Nothing is kept
 * between calls except what lands on the canvas.
 */
#include "content/art/Creatures.h"

#include <cmath>

namespace art {

namespace {

void Eye(Canvas& c, Vec2 at, float r) {
    c.Fill(Oval(at, {r, r * 1.25f}), {Rgb(0x33284a), Rgb(0x5d4470)});
    c.Fill(Circle(at + Vec2{-0.32f, -0.45f} * r, r * 0.42f), palette::White);
    c.Fill(Circle(at + Vec2{0.3f, 0.5f} * r, r * 0.2f), Rgb(0xffffff, 0.7f));
}

void Smile(Canvas& c, Vec2 at, float r) {
    // Since y grows downwards, the middle point at 0.5 r lies below the corners at -0.2 r, which
    // bends the line into a smile.
    c.Stroke(Smooth({at + Vec2{-r, -r * 0.2f}, at + Vec2{0, r * 0.5f}, at + Vec2{r, -r * 0.2f}}, false),
             Rgb(0x33284a), r * 0.5f);
}

void Shine(Canvas& c, Vec2 at, float size) {
    c.Fill(Oval(at, {size, size * 0.5f}).Turned(-35, at), Rgb(0xffffff, 0.8f));
}

}  // namespace

void DrawFace(Canvas& c, Vec2 at, float s, float breadth, bool awake) {
    // Breadth moves the eyes together and narrows the cheeks, but eyes and smile keep their size:
    // at 0.7 the eyes sit 0.21 s from the middle instead of 0.3 s.
    for (const float x : {-0.3f * breadth, 0.3f * breadth}) {
        if (awake) {
            Eye(c, at + Vec2{x, -0.1f} * s, s * 0.11f);
        } else {
            const Vec2 eye = at + Vec2{x, -0.08f} * s;
            c.Stroke(
                Smooth({eye - Vec2{s * 0.1f, 0}, eye + Vec2{0, s * 0.05f}, eye + Vec2{s * 0.1f, 0}}, false),
                Rgb(0x33284a), s * 0.05f);
        }
        // x already holds the breadth, so it must not be applied to the position again. At full
        // breadth the cheeks lie 1.75 * 0.3 = 0.525 s out.
        c.Fill(Oval(at + Vec2{x * 1.75f, 0.04f} * s, {s * 0.1f * breadth, s * 0.06f}), Rgb(0xff7fa0, 0.6f));
    }
    Smile(c, at + Vec2{0, 0.02f} * s, s * 0.09f);
}

void DrawBell(Canvas& c, Vec2 at, float s, Color color) {
    c.Form(Smooth({at + Vec2{-s, s * 0.15f}, at + Vec2{-s * 0.8f, -s * 0.6f}, at + Vec2{0, -s * 0.86f},
                   at + Vec2{s * 0.8f, -s * 0.6f}, at + Vec2{s, s * 0.15f}, at + Vec2{s * 0.5f, s * 0.28f},
                   at + Vec2{0, s * 0.18f}, at + Vec2{-s * 0.5f, s * 0.28f}}),
           {Lighter(color, 0.5f), color}, {.Round = s * 0.2f, .Light = 0.9f, .Shade = 0.6f});
    Shine(c, at + Vec2{-0.42f, -0.5f} * s, s * 0.2f);
}

void DrawJellyfish(Canvas& c, Vec2 at, float s, Color color) {
    // The arms hang 1.1 s down while the bell rises 0.86 s, so everything is lifted to sit around
    // the middle: from 1.06 s above it to 0.9 s below.
    at = at - Vec2{0, s * 0.2f};
    for (int i = 0; i < 5; i++) {
        const float x = (float(i) - 2) * s * 0.36f;
        c.Stroke(Smooth({at + Vec2{x, 0}, at + Vec2{x - s * 0.12f, s * 0.5f},
                         at + Vec2{x + s * 0.1f, s * 0.82f}, at + Vec2{x, s * 1.1f}},
                        false),
                 i % 2 ? Lighter(color, 0.3f) : color, s * 0.17f);
    }
    // The bell comes after the arms to hide their upper ends, and the face after the bell, which
    // would cover it.
    DrawBell(c, at, s, color);
    DrawFace(c, at, s);
}

void DrawOyster(Canvas& c, Vec2 at, float s, Color color) {
    const auto fan = [&](Vec2 hinge, float up, float wide) {
        std::vector<Vec2> points{hinge + Vec2{-s * 0.3f, 0}};
        for (int i = 0; i <= 6; i++) {
            // The angle runs from pi to 0, so the seven points go from the left edge over the top
            // to the right. At i = 3 the point is 1.12 times `up` above the hinge.
            const float a = 3.1416f * (1 - float(i) / 6);
            points.push_back(hinge + Vec2{std::cos(a) * wide, -std::sin(a) * up - up * 0.12f});
        }
        points.push_back(hinge + Vec2{s * 0.3f, 0});
        return Smooth(points);
    };
    const Vec2 hinge = at + Vec2{0, s * 0.12f};
    c.Form(fan(hinge, s * 1.05f, s), {Lighter(color, 0.3f), Darker(color, 0.1f)},
           {.Round = s * 0.14f, .Shade = 0.7f});
    // The same fan, smaller, leaves a rim of the outer shell around it: 0.8 s wide inside 1 s.
    c.Fill(fan(hinge - Vec2{0, s * 0.04f}, s * 0.84f, s * 0.8f), {Rgb(0xfff4fa), Rgb(0xe6c3e0)});
    const Shape lower = Smooth({hinge + Vec2{-s, -s * 0.04f}, hinge + Vec2{-s * 0.5f, s * 0.06f},
                                hinge + Vec2{0, s * 0.02f}, hinge + Vec2{s * 0.5f, s * 0.06f},
                                hinge + Vec2{s, -s * 0.04f}, hinge + Vec2{s * 0.74f, s * 0.5f},
                                hinge + Vec2{0, s * 0.72f}, hinge + Vec2{-s * 0.74f, s * 0.5f}});
    // It reaches 0.11 s below the hinge, so it has to be drawn before the lower shell, which then
    // covers its foot.
    c.Form(Circle(hinge - Vec2{0, s * 0.16f}, s * 0.27f),
           {{{0, Rgb(0xffffff)}, {0.6f, Rgb(0xf6e3f0)}, {1, Rgb(0xb7b3dd)}}, {0.35f, 0.3f}, {1, 1}, true},
           {.Round = s * 0.06f});
    c.Form(lower, {Lighter(color, 0.25f), Darker(color, 0.2f)}, {.Round = s * 0.14f, .Shade = 0.7f});
    for (int i = -2; i < 3; i++)
        c.Stroke(Shape()
                     .Move(hinge + Vec2{float(i) * s * 0.34f, s * 0.12f})
                     .Line(hinge + Vec2{float(i) * s * 0.22f, s * 0.56f}),
                 Darker(color, 0.4f).WithAlpha(0.45f), s * 0.05f);
    for (const float x : {-0.3f, 0.3f})
        Eye(c, hinge + Vec2{x, 0.26f} * s, s * 0.1f);
    Smile(c, hinge + Vec2{0, 0.38f} * s, s * 0.08f);
}

void DrawSeaHorse(Canvas& c, Vec2 at, float s, Color color) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * s; };
    const Color fin = Mix(color, palette::Coral, 0.6f);
    c.Form(Smooth({p(0.3f, -0.1f), p(0.72f, -0.34f), p(0.8f, -0.02f), p(0.68f, 0.26f), p(0.34f, 0.2f)}),
           {Lighter(fin, 0.4f), fin}, {.Round = s * 0.06f});
    for (int i = 0; i < 3; i++)
        c.Stroke(Shape().Move(p(0.34f, 0.02f + float(i) * 0.06f)).Line(p(0.7f, -0.18f + float(i) * 0.17f)),
                 Darker(fin, 0.25f).WithAlpha(0.6f), s * 0.03f);
    // The crest behind the head.
    for (int i = 0; i < 4; i++) {
        // The four angles are -112, -76, -40 and -4 degrees. Negative sines point up, so the
        // leaves fan from just left of upright round to the right, away from the snout.
        const float a = (-112 + float(i) * 36) * 0.01745f;
        c.Form(LeafShape(p(-0.08f, -0.62f), p(-0.08f, -0.62f) + Vec2{std::cos(a), std::sin(a)} * s * 0.52f,
                         s * 0.24f),
               {Lighter(fin, 0.3f), fin}, {.Round = s * 0.05f});
    }
    // Neck, belly and curled tail are one row of rings.
    const Vec2 spine[] = {p(-0.06f, -0.5f), p(0.14f, -0.28f), p(0.18f, 0),     p(0.1f, 0.28f),
                          p(0.02f, 0.52f),  p(0.06f, 0.74f),  p(0.02f, 0.95f), p(-0.2f, 1),
                          p(-0.33f, 0.86f), p(-0.24f, 0.74f)};
    // One radius for each point of the spine. The loop below reads i + 1 in both arrays, so they
    // must stay equally long and its limit one less than their length.
    const float radii[] = {0.2f, 0.24f, 0.31f, 0.27f, 0.17f, 0.13f, 0.11f, 0.09f, 0.075f, 0.06f};
    c.Group({.Round = s * 0.1f, .Light = 0.8f, .Shade = 0.8f}, [&] {
        for (int i = 0; i < 9; i++)
            for (int k = 0; k < 8; k++) {
                const float t = float(k) / 8;
                // t stops at 7/8, because the next stretch begins with the circle at its own first
                // point.
                c.Fill(Circle(Lerp(spine[i], spine[i + 1], t), s * engine::Lerp(radii[i], radii[i + 1], t)),
                       Mix(Lighter(color, 0.12f), color, float(i) / 9));
            }
        c.Fill(Smooth({p(-0.12f, -0.2f), p(0.02f, -0.2f), p(0.06f, 0.04f), p(0, 0.3f), p(-0.1f, 0.16f)}),
               Lighter(color, 0.55f));
    });
    for (int i = 1; i < 8; i++) {
        // The way between both neighbours, turned by a quarter, gives the line across the body,
        // 0.75 of the radius long. Neighbours on the same spot would divide by zero. Only 0.4 of
        // it goes to the front, which keeps the pale belly free of lines.
        const Vec2 way = spine[i + 1] - spine[i - 1],
                   side = Vec2{-way.Y, way.X} * (radii[i] * s * 0.75f / way.Length());
        c.Stroke(Shape().Move(spine[i] - side).Line(spine[i] + side * 0.4f),
                 Darker(color, 0.4f).WithAlpha(0.5f), s * 0.035f);
    }
    // The snout comes before the head, whose oval covers its root.
    c.Form(Smooth({p(-0.3f, -0.6f), p(-0.62f, -0.54f), p(-0.8f, -0.57f), p(-0.82f, -0.36f), p(-0.6f, -0.38f),
                   p(-0.28f, -0.32f)}),
           {Lighter(color, 0.25f), Darker(color, 0.08f)}, {.Round = s * 0.07f});
    c.Form(Oval(p(-0.16f, -0.6f), {s * 0.34f, s * 0.31f}), {Lighter(color, 0.35f), color},
           {.Round = s * 0.1f, .Light = 0.8f});
    Eye(c, p(-0.24f, -0.64f), s * 0.1f);
    c.Fill(Oval(p(-0.1f, -0.46f), {s * 0.09f, s * 0.055f}), Rgb(0xff6f6f, 0.55f));
}

void DrawCrab(Canvas& c, Vec2 at, float s, Color color) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * s; };
    for (const float side : {-1.f, 1.f}) {
        for (int i = 0; i < 3; i++) {
            // Legs further in reach less far out but lower: the first ends at 1.12 and 0.55, the
            // third at 0.72 and 0.79.
            const float low = 0.55f + float(i) * 0.12f, far = 1.12f - float(i) * 0.2f;
            const Shape leg = Smooth(
                {p(side * 0.5f, 0.2f), p(side * far, 0.14f + float(i) * 0.1f), p(side * far, low)}, false);
            // The same path twice, dark and then thinner in colour, leaves a dark rim of 0.035 s
            // on both sides.
            c.Stroke(leg, Darker(color, 0.35f), s * 0.17f);
            c.Stroke(leg, color, s * 0.1f);
        }
        // The claws are up, in greeting.
        const Shape arm =
            Smooth({p(side * 0.66f, 0), p(side * 1.08f, -0.16f), p(side * 1.02f, -0.5f)}, false);
        c.Stroke(arm, Darker(color, 0.35f), s * 0.24f);
        c.Stroke(arm, color, s * 0.17f);
        // Measured from the wrist and mirrored by `side`, so one outline serves both claws. Points
        // given twice make sharp corners.
        const auto claw = [&](float x, float y) { return p(side * (0.98f + x), -0.74f + y); };
        c.Form(Smooth({claw(0, 0.34f), claw(-0.3f, 0.04f), claw(-0.17f, -0.32f), claw(-0.17f, -0.32f),
                       claw(0, 0), claw(0, 0), claw(0.12f, -0.34f), claw(0.12f, -0.34f), claw(0.3f, 0)}),
               {Lighter(color, 0.25f), color}, {.Round = s * 0.08f});
        // The stalk starts at -0.3, inside the body drawn after it, so its lower end is hidden.
        c.Stroke(Shape().Move(p(side * 0.24f, -0.3f)).Line(p(side * 0.28f, -0.66f)), color, s * 0.12f);
    }
    c.Form(Oval(p(0, 0.08f), {s * 0.84f, s * 0.54f}), {Lighter(color, 0.3f), Darker(color, 0.08f)},
           {.Round = s * 0.16f, .Light = 0.8f});
    for (const float x : {-0.28f, 0.28f}) {
        c.Fill(Circle(p(x, -0.7f), s * 0.17f), palette::White);
        Eye(c, p(x, -0.69f), s * 0.1f);
    }
    Smile(c, p(0, 0.14f), s * 0.14f);
}

}  // namespace art

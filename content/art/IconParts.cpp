#include "content/art/IconParts.h"

#include <cmath>

namespace art {

void Shine(Canvas& c, Vec2 at, float size, float turn) {
    c.Fill(Oval(at, {size, size * 0.45f}).Turned(turn, at), Rgb(0xffffff, 0.8f));
}

void Coin(Canvas& c, Vec2 at, float r) {
    c.Form(Circle(at + Vec2{0, r * 0.1f}, r), Rgb(0xc97a1c), {});
    c.Form(Circle(at, r), {Rgb(0xffe37a), Rgb(0xffb52b)}, Solid);
    c.Fill(Circle(at, r * 0.76f), {Rgb(0xe99a20), Rgb(0xffc53a)});
    c.Fill(Circle(at + Vec2{0, r * 0.04f}, r * 0.7f), {Rgb(0xffd24e), Rgb(0xffbe35)});
    // A little anchor.
    const Color mark = Rgb(0xc97a1c);
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * r; };
    c.Stroke(Shape().Move(p(0, -0.26f)).Line(p(0, 0.44f)).Move(p(-0.2f, -0.1f)).Line(p(0.2f, -0.1f)), mark,
             r * 0.12f);
    c.Stroke(Shape().Move(p(-0.38f, 0.12f)).Curve(p(-0.3f, 0.5f), p(0.3f, 0.5f), p(0.38f, 0.12f)), mark,
             r * 0.12f);
    c.Stroke(Circle(p(0, -0.36f), r * 0.1f), mark, r * 0.09f);
    Shine(c, p(-0.5f, -0.6f), r * 0.18f);
}

void Gem(Canvas& c, Vec2 at, float r, Color color) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * r; };
    const Vec2 a = p(-0.62f, -0.72f), b = p(0.62f, -0.72f), left = p(-1.02f, -0.2f), right = p(1.02f, -0.2f),
               tip = p(0, 0.98f);
    const Vec2 m = p(-0.42f, -0.2f), n = p(0.42f, -0.2f), top = p(0, -0.72f);
    c.Form(Polygon({a, b, right, tip, left}, r * 0.1f), color, {.Round = 5, .Light = 0.6f});
    c.Clip(Polygon({a, b, right, tip, left}, r * 0.1f), [&] {
        const auto facet = [&](std::initializer_list<Vec2> points, Color tint) {
            c.Fill(Polygon(points), {Lighter(tint, 0.12f), tint});
        };
        facet({a, left, m}, Lighter(color, 0.42f));
        facet({a, top, m}, Lighter(color, 0.72f));
        facet({top, m, n}, Lighter(color, 0.5f));
        facet({top, b, n}, Lighter(color, 0.28f));
        facet({b, right, n}, color);
        facet({left, m, tip}, Lighter(color, 0.2f));
        facet({m, n, tip}, color);
        facet({n, right, tip}, Darker(color, 0.42f));
    });
    Shine(c, p(-0.42f, -0.48f), r * 0.16f);
    c.Fill(Star(p(0.55f, -0.62f), r * 0.24f, r * 0.05f, 4), palette::White);
}

void Bolt(Canvas& c, Vec2 at, float s) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * s; };
    c.Form(Polygon({p(0.12f, -1), p(-0.62f, 0.14f), p(-0.1f, 0.14f), p(-0.28f, 1), p(0.62f, -0.24f),
                    p(0.08f, -0.24f), p(0.46f, -1)},
                   s * 0.1f),
           {Rgb(0xfff07a), Rgb(0xffa826)}, Solid);
}

void StarIcon(Canvas& c, Vec2 at, float r, Color color) {
    c.Form(Star(at, r, r * 0.54f, 5, r * 0.2f), {Lighter(color, 0.35f), Darker(color, 0.06f)}, Solid);
    Shine(c, at + Vec2{-0.24f, -0.36f} * r, r * 0.15f);
}

void Compass(Canvas& c, Vec2 at, float r) {
    c.Form(Box({at.X - r * 0.16f, at.Y - r * 1.16f, r * 0.32f, r * 0.3f}, 5), palette::Gold, Solid);
    c.Form(Circle(at, r), {Rgb(0xffd761), Rgb(0xe5952a)}, Solid);
    c.Fill(Circle(at, r * 0.76f), {Rgb(0xd7f6fb), Rgb(0xffffff)});
    for (int i = 0; i < 8; i++) {
        const Vec2 way{std::cos(float(i) * 0.7854f), std::sin(float(i) * 0.7854f)};
        c.Fill(Circle(at + way * r * 0.62f, i % 2 ? 2.5f : 4.5f), Rgb(0x5a86a8));
    }
    c.At(at, 1, 38, [&] {
        c.Fill(Polygon({{0, -r * 0.62f}, {r * 0.17f, 0}, {-r * 0.17f, 0}}, 2),
               {Rgb(0xff7a6a), Rgb(0xe5404a)});
        c.Fill(Polygon({{0, r * 0.62f}, {r * 0.17f, 0}, {-r * 0.17f, 0}}, 2), Rgb(0x35618f));
    });
    c.Fill(Circle(at, r * 0.1f), palette::Gold);
}

void GiftBox(Canvas& c, Color box, Color band, float s) {
    const auto p = [&](float x, float y) { return Vec2{96, 104} + Vec2{x, y} * s; };
    const auto area = [&](float x, float y, float w, float h) {
        return Rect{p(x, y).X, p(x, y).Y, w * s, h * s};
    };
    c.Form(Box(area(-56, -12, 112, 70), 9), {Lighter(box, 0.1f), Darker(box, 0.2f)}, Solid);
    c.Form(Box(area(-13, -12, 26, 70)), {band, Darker(band, 0.2f)}, {.Round = 3});
    c.Group({.Ink = 2}, [&] { c.Form(Box(area(-64, -36, 128, 30), 8), {Lighter(box, 0.3f), box}, Solid); });
    c.Form(Box(area(-13, -36, 26, 30)), {Lighter(band, 0.25f), band}, {.Round = 3});
    for (const float side : {-1.f, 1.f})
        c.Group({.Ink = 2}, [&] {
            c.Form(Smooth({p(0, -36), p(0, -36), p(side * 22, -76), p(side * 50, -72), p(side * 46, -46)}),
                   {Lighter(band, 0.35f), Darker(band, 0.05f)}, {.Round = 6});
        });
    c.Form(Circle(p(0, -42), 12 * s), {Lighter(band, 0.3f), band}, {.Round = 4});
}

void Chart(Canvas& c, const std::function<void()>& mark) {  // a piece of map with a mark
    c.Form(
        Polygon({{28, 52}, {74, 36}, {118, 52}, {164, 36}, {164, 140}, {118, 156}, {74, 140}, {28, 156}}, 4),
        {Rgb(0xfff0c8), Rgb(0xeac888)}, {.Round = 6});
    c.Fill(Polygon({{74, 36}, {118, 52}, {118, 156}, {74, 140}}), Rgb(0xc99a58, 0.25f));
    mark();
}

void Helmet(Canvas& c, Vec2 at, float r) {
    c.Form(Shape()
               .Move(at + Vec2{-r, r * 0.3f})
               .Curve(at + Vec2{-r, -r * 1.05f}, at + Vec2{r, -r * 1.05f}, at + Vec2{r, r * 0.3f})
               .Close(),
           {Rgb(0xffdc5a), Rgb(0xffa92a)}, Solid);
    c.Form(Box({at.X - r * 0.2f, at.Y - r * 0.84f, r * 0.4f, r * 1.1f}, r * 0.16f),
           {Rgb(0xffec9a), Rgb(0xffc040)}, {.Round = 5});
    c.Form(Box({at.X - r * 1.24f, at.Y + r * 0.14f, r * 2.48f, r * 0.34f}, r * 0.17f),
           {Rgb(0xffd04a), Rgb(0xf09322)}, {.Round = 5});
    Shine(c, at + Vec2{-0.6f, -0.3f} * r, r * 0.15f, -55);
}

}  // namespace art

/*
 * Paints houses in an isometric view, ruined, half built or finished, with the towers, roofs,
 * blocks and scaffolds around them. Nothing is sorted by depth: the painters run from back to
 * front, and whatever comes later covers what came before, so the order of calls carries the
 * picture. `Iso` turns tiles into points of the picture; inside its `Left`, `Right`, `Top` and
 * `Slope` callbacks one draws flat, 100 units to a tile, y downwards. The tiled roof and the bare
 * rafters share the lines from `LinesOf`, so a finished roof lies where its rafters were.
 */
#include "content/art/House.h"

#include <algorithm>
#include <cmath>

#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

constexpr float Eaves = 0.14f;  // how far the roof reaches beyond the walls
constexpr float Drop = 0.1f;    // and below their upper edge

// What time and rain make of a colour.
Color Weathered(Color color) {
    return Mix(Mix(color, Rgb(0xa79a8c), 0.5f), Rgb(0x6f7a5e), 0.12f);
}

void Foot(Canvas& canvas, float width, float height, Color color, int seed) {
    Masonry(canvas, {0, height - 16, width, 16}, color, seed, 16);
}

// A wall with its foot, its corner posts and the shade under the eaves.
void WallFace(const House& house, Canvas& canvas, Vec2 size, bool lit, bool ruined) {
    const Color color = ruined ? Weathered(house.Wall) : house.Wall;
    const Color shaded = lit ? Lighter(color, 0.08f) : Darker(color, 0.3f);
    // The texture starts 130 units above the wall so that it fills a gable as well; the caller's
    // clip cuts off the rest. That reaches as far as a `Roof` of 1.3, and the default of 0.95
    // needs 95 units. The shaded wall gets another seed so that the two faces don't repeat one
    // pattern.
    house.WallOf(canvas, {0, -130, size.X, size.Y + 130}, shaded, house.Seed + (lit ? 0 : 7));
    Foot(canvas, size.X, size.Y, lit ? palette::Stone : Darker(palette::Stone, 0.35f), house.Seed);
    const Color trim = lit ? house.Trim : Darker(house.Trim, 0.3f);
    // The posts end 12 units above the ground and the foot is 16 high, so they overlap it by 4 and
    // leave no gap. A ruin has lost them.
    if (!ruined)
        for (const float x : {0.f, size.X - 8})
            canvas.Fill(Box({x, 0, 8, size.Y - 12}), {Lighter(trim, 0.2f), trim});
    // Painted last, so that texture and posts darken together. It starts at the wall's upper edge,
    // so a gable above it stays unshaded.
    canvas.Fill(Box({0, 0, size.X, 26}), {Rgb(0x2b1c48, 0.42f), Rgb(0x2b1c48, 0)});
}

// The upper edge of a wall that fell: the outline of what still stands, on the wall.
Shape Broken(Vec2 size, int seed, float left, float right) {
    // `left` and `right` are the parts of the height that still stand at the two ends, 1 being all
    // of it. Only the points between them are thrown by the dice; the ends stay exact, so two
    // walls can meet in a corner at the same height.
    Dice dice(seed);
    std::vector<Vec2> points{{0, size.Y + 2}, {0, size.Y * (1 - left)}};
    // About one tooth to 22 units: a wall of 150 gives 6, and so 5 steps between the ends. The
    // lower limit keeps at least 3 steps on a narrow wall.
    const int teeth = std::max(4, int(size.X / 22));
    for (int i = 1; i < teeth; i++) {
        const float t = float(i) / float(teeth);
        // A straight line from end to end that sags by 0.3 in the middle. From 0.9 to 0.45 the
        // middle is 0.675 - 0.3 = 0.375, and the dice bring it to somewhere between 0.245 and
        // 0.505.
        const float height =
            left + (right - left) * t - std::sin(t * 3.14f) * 0.3f + dice.Between(-0.13f, 0.13f);
        // The clamp leaves a stub of 12 percent at the lowest and never goes above the whole wall.
        const float y = size.Y * (1 - std::clamp(height, 0.12f, 1.f));
        // Two points at one height, 14 units apart, make a flat step instead of a spike.
        points.push_back({size.X * t - 7, y});
        points.push_back({size.X * t + 7, y});
    }
    points.push_back({size.X, size.Y * (1 - right)});
    points.push_back({size.X, size.Y + 2});
    return Polygon(points, 2);
}

// The points are already projected onto the picture. `Slope` and `Length` are not: the projection
// shortens lines, and the roof's texture needs the true size of the surface to keep its tiles in
// scale.
struct RoofLines {
    Vec2 RidgeNear, RidgeFar;  // the ends of the ridge; the near one is over the gable that is seen
    Vec2 EaveNear, EaveFar;    // the eave that is seen
    Vec2 BackEave;             // the other one's near end
    float Slope, Length;       // in tiles
};

// The gable that is seen belongs to the left wall if the ridge runs along x, else to the right
// one. Both branches fill the fields in the order of their declaration, so a change to that order
// must be made in both.
RoofLines LinesOf(const Iso& iso, const House& h) {
    const float x0 = h.Body.X, y0 = h.Body.Y, x1 = h.Body.Right(), y1 = h.Body.Top();
    // For the default house the eave is at 0.85 - 0.1 = 0.75 and the ridge at 1.8. The slope is
    // then the long side over 0.75 + 0.14 = 0.89 and 0.95 + 0.1 = 1.05, about 1.38 tiles, and its
    // length is 1.5 + 0.28 = 1.78.
    const float low = h.Walls - Drop, high = h.Walls + h.Roof;
    if (h.RidgeToRight) {
        const float middle = (y0 + y1) / 2;
        return {iso.At(x0 - Eaves, middle, high),
                iso.At(x1 + Eaves, middle, high),
                iso.At(x0 - Eaves, y0 - Eaves, low),
                iso.At(x1 + Eaves, y0 - Eaves, low),
                iso.At(x0 - Eaves, y1 + Eaves, low),
                std::hypot(h.Body.Height / 2 + Eaves, h.Roof + Drop),
                h.Body.Width + 2 * Eaves};
    }
    const float middle = (x0 + x1) / 2;
    return {iso.At(middle, y0 - Eaves, high),
            iso.At(middle, y1 + Eaves, high),
            iso.At(x0 - Eaves, y0 - Eaves, low),
            iso.At(x0 - Eaves, y1 + Eaves, low),
            iso.At(x1 + Eaves, y0 - Eaves, low),
            std::hypot(h.Body.Width / 2 + Eaves, h.Roof + Drop),
            h.Body.Height + 2 * Eaves};
}

// Walls up to the ridge; on the gable's side they end in a point.
void Walls(const Iso& iso, const House& h, bool gables) {
    Canvas& canvas = iso.Picture();
    // The left wall runs along y, so its width is the body's `Height`; the right one runs along x
    // and takes `Width`.
    const Vec2 left{h.Body.Height * 100, h.Walls * 100}, right{h.Body.Width * 100, h.Walls * 100};
    const auto outline = [&](Vec2 size, bool gable) {
        // Without gables both walls end level, and the clip removes the texture that `WallFace`
        // paints above them.
        if (!gable || !gables) return Box({0, 0, size.X, size.Y});
        return Polygon({{0, size.Y}, {0, 0}, {size.X / 2, -h.Roof * 100}, {size.X, 0}, {size.X, size.Y}});
    };
    // A sign or window on the gable is in the middle of what the roof leaves to be seen.
    const Vec2 seen{Eaves * 100, 12};
    // Only one of the two walls can be the gable, so `OnGable` runs once at most. The callbacks
    // run after the clip has ended and may therefore reach beyond the wall; empty ones are
    // skipped.
    iso.Left(h.Body.X, h.Body.Y, h.Body.Height, h.Walls, [&] {
        canvas.Clip(outline(left, h.RidgeToRight), [&] { WallFace(h, canvas, left, true, false); });
        if (h.OnLeft) h.OnLeft(canvas, left);
        // The shift of 14 units leads away from the slope that is seen: to the left on this wall,
        // to the right on the other.
        if (h.OnGable && gables && h.RidgeToRight)
            canvas.At({left.X / 2 - seen.X, seen.Y}, 1, 0, [&] { h.OnGable(canvas); });
    });
    iso.Right(h.Body.X, h.Body.Y, h.Walls, [&] {
        canvas.Clip(outline(right, !h.RidgeToRight), [&] { WallFace(h, canvas, right, false, false); });
        if (h.OnRight) h.OnRight(canvas, right);
        if (h.OnGable && gables && !h.RidgeToRight)
            canvas.At({right.X / 2 + seen.X, seen.Y}, 1, 0, [&] { h.OnGable(canvas); });
    });
}

void RoofOver(const Iso& iso, const House& h) {
    Canvas& canvas = iso.Picture();
    const RoofLines r = LinesOf(iso, h);
    const Vec2 size{r.Length * 100, r.Slope * 100};
    // With the ridge along x the visible slope is on the side of the right wall, which lies in the
    // shade.
    const Color color = h.RidgeToRight ? Darker(h.RoofColor, 0.22f) : h.RoofColor;
    // `Slope` wants its corners as left and right, `LinesOf` gives them as near and far. The near
    // end is on the left if the ridge runs along x and on the right otherwise; without the swap
    // the surface would be mirrored.
    const Vec2 leftTop = h.RidgeToRight ? r.RidgeNear : r.RidgeFar,
               rightTop = h.RidgeToRight ? r.RidgeFar : r.RidgeNear;
    const Vec2 leftBottom = h.RidgeToRight ? r.EaveNear : r.EaveFar;

    // The far side shows only its edge: a board that follows the gable.
    const auto board = [&](Vec2 from, Vec2 to, Color tint) {
        const Vec2 thick{0, 11};
        canvas.Form(Polygon({from, to, to + thick, from + thick}, 1),
                    {Lighter(tint, 0.2f), Darker(tint, 0.12f)}, {.Round = 2});
    };
    // This board comes before the slope so that the tiles cover what lies behind them; the near
    // one comes after it, to lie over their edge.
    board(r.RidgeNear, r.BackEave, Darker(h.Trim, 0.12f));
    const Vec2 lip{0, 8};
    // The eave is parallel to the ridge and as long, so the fourth corner follows from the other
    // three.
    const Vec2 rightBottom = leftBottom + rightTop - leftTop;
    canvas.Fill(Polygon({leftBottom, rightBottom, rightBottom + lip, leftBottom + lip}),
                Darker(color, 0.85f));
    iso.Slope(leftTop, rightTop, leftBottom, size, [&] {
        h.RoofOf(canvas, {0, 0, size.X, size.Y}, color, h.Seed);
        canvas.Fill(Box({0, 0, size.X, size.Y}), {{{0, Rgb(0xfff6c8, 0.25f)},
                                                   {0.5f, Rgb(0xfff6c8, 0)},
                                                   {0.6f, Rgb(0x3a1f50, 0)},
                                                   {1, Rgb(0x3a1f50, 0.2f)}}});
    });
    board(r.RidgeNear, r.EaveNear, h.Trim);
    // Ridge tiles.
    const Vec2 along = r.RidgeFar - r.RidgeNear;
    // A ridge of 100 units gives a count of 5 and so 6 tiles, both ends included. They are laid
    // from the far end, each overlapping the one behind it.
    const int count = std::max(3, int(along.Length() / 18));
    for (int i = count; i >= 0; i--) {
        const Vec2 at = r.RidgeNear + along * (float(i) / float(count));
        canvas.Fill(Circle(at + Vec2{0, 2.5f}, 7), Darker(color, 0.7f));
        canvas.Fill(Circle(at, 6.5f), {Lighter(color, 0.4f), color});
    }
}

// What is seen of a house from above: the ground and the two far walls.
void Inside(const Iso& iso, const House& h) {
    Canvas& canvas = iso.Picture();
    const Rect& b = h.Body;
    canvas.Fill(iso.Ground(b), {Rgb(0xb08a5c), Rgb(0x8f6c48)});
    // The far walls are parallel to the front ones, so the same two calls serve, moved to the
    // opposite edges of the body. They have to be there before `Walls` paints the front.
    iso.Left(b.Right(), b.Y, b.Height, h.Walls, [&] {
        h.WallOf(canvas, {0, 0, b.Height * 100, h.Walls * 100}, Darker(h.Wall, 0.5f), h.Seed + 1);
    });
    iso.Right(b.X, b.Top(), h.Walls, [&] {
        h.WallOf(canvas, {0, 0, b.Width * 100, h.Walls * 100}, Darker(h.Wall, 0.9f), h.Seed + 2);
    });
}

void Rafters(const Iso& iso, const House& h) {
    Canvas& canvas = iso.Picture();
    const RoofLines r = LinesOf(iso, h);
    const Color wood = Rgb(0xd79f62);
    // `back` leads from the visible eave across to the hidden one, so `EaveNear + back` is
    // `BackEave`.
    const Vec2 along = r.RidgeFar - r.RidgeNear, back = r.BackEave - r.EaveNear;
    // Five pairs at quarters of the ridge, the farthest first; within a pair the rafter on the
    // hidden side comes first.
    for (int i = 4; i >= 0; i--) {
        const Vec2 by = along * (float(i) / 4);
        Beam(canvas, r.RidgeNear + by, r.EaveNear + back + by, 6, Darker(wood, 0.35f));
        Beam(canvas, r.EaveNear + by, r.RidgeNear + by, 7, wood);
    }
    // The ridge beam covers the upper ends of the rafters. The last beam ties them together
    // halfway up the visible slope.
    Beam(canvas, r.RidgeNear, r.RidgeFar, 8, wood);
    Beam(canvas, Lerp(r.EaveNear, r.RidgeNear, 0.5f), Lerp(r.EaveFar, r.RidgeFar, 0.5f), 5, wood);
}

void Ruin(const Iso& iso, const House& h) {
    Canvas& canvas = iso.Picture();
    // One row of throws serves the tufts and then the patches of bare stone, so an extra throw
    // moves everything after it. `Broken` has dice of its own.
    Dice dice(h.Seed * 31 + 5);
    const Rect& b = h.Body;
    const Vec2 left{b.Height * 100, h.Walls * 100}, right{b.Width * 100, h.Walls * 100};
    const Color inside = Darker(Weathered(h.Wall), 0.45f);
    // The floor and the two far walls, seen from within.
    canvas.Fill(iso.Ground(b), {Rgb(0x8a7a5c), Rgb(0x6f6a4c)});
    // The end heights agree where walls meet: both far walls are 0.9 at the back corner, both
    // front walls 0.55 at the near one. Change them in pairs, or the corner tears open.
    iso.Left(b.Right(), b.Y, b.Height, h.Walls, [&] {
        canvas.Clip(Broken(left, h.Seed + 1, 0.9f, 0.45f), [&] {
            Masonry(canvas, {0, 0, left.X, left.Y}, inside, 3, 18);
        });
    });
    iso.Right(b.X, b.Top(), h.Walls, [&] {
        canvas.Clip(Broken(right, h.Seed + 2, 0.5f, 0.9f), [&] {
            Masonry(canvas, {0, 0, right.X, right.Y}, Lighter(inside, 0.15f), 4, 18);
        });
    });
    // Takes parts of the body from 0 to 1, so the rubble keeps its place in a house of another
    // size; `z` stays in tiles.
    const auto inner = [&](float x, float y, float z = 0) {
        return iso.At(b.X + b.Width * x, b.Y + b.Height * y, z);
    };
    Boulder(canvas, inner(0.6f, 0.55f), {46, 34}, Rgb(0xb5a895), h.Seed);
    Boulder(canvas, inner(0.35f, 0.7f), {34, 26}, Rgb(0xa89c8c), h.Seed + 1);
    for (int i = 0; i < 4; i++)
        Tuft(canvas, inner(dice.Between(0.15f, 0.85f), dice.Between(0.2f, 0.85f)), 26, palette::Leaf, i);
    // The fallen beams lean from three quarters or more of the wall's height down to the floor.
    // The front walls, painted later, hide whatever is behind them.
    Beam(canvas, inner(0.25f, 0.95f, h.Walls * 0.75f), inner(0.75f, 0.15f), 9, Rgb(0x9a7a58));
    Beam(canvas, inner(0.95f, 0.9f, h.Walls * 0.8f), inner(0.5f, 0.25f, 0.1f), 9, Rgb(0xa98862));
    // What still stands in front, with the plaster gone.
    iso.Left(b.X, b.Y, b.Height, h.Walls, [&] {
        canvas.Clip(Broken(left, h.Seed + 3, 0.85f, 0.55f), [&] {
            WallFace(h, canvas, left, true, true);
            for (int i = 0; i < 4; i++) {
                const Vec2 at{dice.Between(0.1f, 0.9f) * left.X, dice.Between(0.45f, 0.9f) * left.Y};
                canvas.Clip(Lump(at, {24, 15}, i, 0.25f), [&] {
                    // The masonry reaches 40 by 30 units from the middle of the patch, well beyond
                    // the lump of 24 by 15, so that the hole is filled to its rim.
                    Masonry(canvas, {at.X - 40, at.Y - 30, 80, 60}, Rgb(0xb79a86), i, 11);
                });
            }
        });
    });
    iso.Right(b.X, b.Y, h.Walls, [&] {
        canvas.Clip(Broken(right, h.Seed + 4, 0.55f, 0.75f), [&] {
            WallFace(h, canvas, right, false, true);
            const Vec2 at{right.X * 0.6f, right.Y * 0.7f};
            canvas.Clip(Lump(at, {28, 15}, 9, 0.25f), [&] {
                Masonry(canvas, {at.X - 40, at.Y - 30, 80, 60}, Rgb(0x8d7468), 5, 11);
            });
        });
    });
    // Ivy, weeds and stones round it.
    for (int i = 0; i < 5; i++)
        Foliage(canvas, iso.At(b.X, b.Y + b.Height * (0.8f + float(i) * 0.05f), 0.12f + float(i) * 0.13f),
                {15 - float(i), 12 - float(i)}, Rgb(0x5fa544), i);
    // One tuft in the middle of each fifth of a wall, at 0.1, 0.3 and so on to 0.9, set 0.06 tiles
    // in front so that it hides the line where wall meets ground.
    for (int i = 0; i < 5; i++) {
        Tuft(canvas, iso.At(b.X - 0.06f, b.Y + b.Height * (float(i) + 0.5f) / 5), 22, palette::Leaf, i + 9);
        Tuft(canvas, iso.At(b.X + b.Width * (float(i) + 0.5f) / 5, b.Y - 0.06f), 22,
             Darker(palette::Leaf, 0.15f), i + 19);
    }
    Boulder(canvas, iso.At(b.X + 0.1f, b.Y - 0.08f), {34, 24}, Rgb(0xbcae9c), h.Seed + 5);
    Boulder(canvas, iso.At(b.X + b.Width * 0.6f, b.Y - 0.12f), {28, 20}, Rgb(0xa99c90), h.Seed + 6);
}

}  // namespace

// Equal sides count as wide. `WallFace` asks for 130 units more than the wall's height, so a wall
// of 150 by 85 arrives as 150 by 215 and gets upright boards.
void Boards(Canvas& canvas, const Rect& area, Color color, int seed) {
    Planks(canvas, area, color, seed, 15, area.Height > area.Width);
}

void Stones(Canvas& canvas, const Rect& area, Color color, int seed) {
    Masonry(canvas, area, color, seed, 17);
}

void Tiles(Canvas& canvas, const Rect& area, Color color, int seed) {
    RoofTiles(canvas, area, color, seed, 19);
}

void Beam(Canvas& canvas, Vec2 from, Vec2 to, float width, Color color) {
    canvas.Stroke(Shape().Move(from).Line(to), Darker(color, 0.9f), width + 3);
    canvas.Stroke(Shape().Move(from).Line(to), color, width);
    // The light strip moves up by part of the width, which would only slide it along an upright
    // beam; the step of 1 to the left sets it off there too.
    canvas.Stroke(Shape().Move(from + Vec2{-1, -width * 0.22f}).Line(to + Vec2{-1, -width * 0.22f}),
                  Lighter(color, 0.4f), width * 0.3f);
}

void Draw(Canvas& canvas, Vec2 foot, const Tower& t) {
    // `at`, `low` and `high` are heights: 0 is the foot of the tower, 1 its top.
    const auto radius = [&](float at) { return t.Radius + (t.TopRadius - t.Radius) * at; };
    const auto ring = [&](float low, float high) {
        const Vec2 bottom = foot - Vec2{0, t.Height * low}, top = foot - Vec2{0, t.Height * high};
        // A curve with both handles `k` times the radius below its ends sags by three quarters of
        // that, 0.495 of the radius. This matches the oval on top, which is half as high as it is
        // wide.
        const float rb = radius(low), rt = radius(high), k = 0.66f;
        return Shape()
            .Move(top - Vec2{rt, 0})
            .Curve(top + Vec2{-rt, rt * k}, top + Vec2{rt, rt * k}, top + Vec2{rt, 0})
            .Line(bottom + Vec2{rb, 0})
            .Curve(bottom + Vec2{rb, rb * k}, bottom + Vec2{-rb, rb * k}, bottom - Vec2{rb, 0})
            .Close();
    };
    const auto round = [](Color c) {
        return Paint({{0, Darker(c, 0.12f)}, {0.22f, Lighter(c, 0.4f)}, {0.5f, c}, {1, Darker(c, 0.65f)}},
                     {0, 0}, {1, 0});
    };
    // Each ring's upper edge is the lower edge of the next, so they join without a gap even when
    // the tower narrows.
    for (int i = 0; i < t.Rings; i++)
        canvas.Fill(ring(float(i) / float(t.Rings), float(i + 1) / float(t.Rings)),
                    round(i % 2 ? t.Second : t.First));
    // The lid takes the colour of the topmost ring: with an odd number that is `First`, with an
    // even one `Second`.
    canvas.Fill(Oval(foot - Vec2{0, t.Height}, {t.TopRadius, t.TopRadius / 2}),
                Lighter(t.Rings % 2 ? t.First : t.Second, 0.25f));
}

void Cone(Canvas& canvas, Vec2 foot, float r, float height, Color color, bool dome) {
    const Vec2 tip = foot - Vec2{0, height};
    // Scales the handles of both sides: near 0 they run almost straight to the tip, near 1 they
    // swell into a dome.
    const float bulge = dome ? 0.95f : 0.1f;
    const Shape shape =
        Shape()
            .Move(foot - Vec2{r, 0})
            .Curve(foot + Vec2{-r, r * 0.66f}, foot + Vec2{r, r * 0.66f}, foot + Vec2{r, 0})
            .Curve(foot + Vec2{r, -height * 0.55f * bulge}, tip + Vec2{r * 0.6f * bulge, 0}, tip)
            .Curve(tip - Vec2{r * 0.6f * bulge, 0}, foot + Vec2{-r, -height * 0.55f * bulge},
                   foot - Vec2{r, 0})
            .Close();
    canvas.Fill(
        shape,
        {{{0, Darker(color, 0.1f)}, {0.28f, Lighter(color, 0.35f)}, {0.55f, color}, {1, Darker(color, 0.6f)}},
         {0, 0},
         {1, 0}});
    canvas.Clip(shape, [&] {
        for (int i = 1; i < 5; i++) {
            // A cone narrows evenly, a dome by the square: at 0.4 of the height 0.6 of the radius
            // is left, or 0.84. The extra 6 percent pushes the ends of the lines past the outline,
            // where the clip trims them.
            const float at = float(i) / 5, rr = r * (1 - at * (dome ? at : 1)) * 1.06f;
            const Vec2 c = foot - Vec2{0, height * at};
            canvas.Stroke(Shape()
                              .Move(c - Vec2{rr, 0})
                              .Curve(c + Vec2{-rr, rr * 0.66f}, c + Vec2{rr, rr * 0.66f}, c + Vec2{rr, 0}),
                          Darker(color, 0.7f).WithAlpha(0.4f), 2);
        }
    });
}

void Block(const Iso& iso, engine::Vec3 at, engine::Vec3 size, Color color, Texture texture) {
    Canvas& canvas = iso.Picture();
    // A second `Iso` with its origin at the block's corner, so that the faces below can all start
    // at 0.
    const Iso o(canvas, iso.At(at.X, at.Y, at.Z));
    const auto side = [&](float width, Color tint, int seed) {
        const Rect area{0, 0, width * 100, size.Z * 100};
        if (texture)
            texture(canvas, area, tint, seed);
        else
            canvas.Fill(Box(area), {Lighter(tint, 0.08f), Darker(tint, 0.12f)});
    };
    // Callers pass no seed, so it is made from colour, width and place. It must not change between
    // calls, or a block would look different each time it is drawn.
    const int seed = int(color.R * 90 + size.X * 50 + at.Y * 70);
    o.Left(0, 0, size.Y, size.Z, [&] { side(size.Y, Lighter(color, 0.1f), seed); });
    o.Right(0, 0, size.Z, [&] { side(size.X, Darker(color, 0.35f), seed + 1); });
    o.Top(0, 0, size.Y, size.Z, [&] {
        const Rect area{0, 0, size.Y * 100, size.X * 100};
        if (texture)
            texture(canvas, area, Lighter(color, 0.32f), seed + 2);
        else
            canvas.Fill(Box(area), Lighter(color, 0.35f));
    });
}

void Chimney(Canvas& canvas, Vec2 at, Color color, int seed) {
    const Iso iso(canvas, at);
    const float w = 0.24f, height = 0.62f;
    iso.Left(0, 0, w, height, [&] {
        Masonry(canvas, {0, 0, w * 100, height * 100}, Lighter(color, 0.1f), seed, 12);
    });
    iso.Right(0, 0, height, [&] {
        Masonry(canvas, {0, 0, w * 100, height * 100}, Darker(color, 0.35f), seed, 12);
    });
    // The cap juts out by 0.03 on every side, so it is 0.24 + 0.06 = 0.3 wide. Its opening is set
    // in by 0.06 and measures 0.18.
    const Iso cap(canvas, iso.At(-0.03f, -0.03f, height));
    const float c = w + 0.06f;
    cap.Left(0, 0, c, 0.08f, [&] { canvas.Fill(Box({0, 0, c * 100, 8}), Lighter(palette::Stone, 0.3f)); });
    cap.Right(0, 0, 0.08f, [&] { canvas.Fill(Box({0, 0, c * 100, 8}), Darker(palette::Stone, 0.25f)); });
    canvas.Fill(cap.Ground({0, 0, c, c}, 0.08f), Lighter(palette::Stone, 0.5f));
    canvas.Fill(cap.Ground({0.06f, 0.06f, c - 0.12f, c - 0.12f}, 0.08f), Rgb(0x4a3a50));
}

void Scaffold(const Iso& iso, const Rect& a, float height) {
    Canvas& canvas = iso.Picture();
    const Color wood = Rgb(0xe0ad6c);
    const float out = 0.12f;
    const auto pole = [&](float x, float y) { Beam(canvas, iso.At(x, y), iso.At(x, y, height), 6, wood); };
    // The walkways come before the poles, which stand in front of them. For a house with walls of
    // 0.85 the height is 1, and they lie at 0.42 and 0.84.
    for (const float z : {height * 0.42f, height * 0.84f}) {
        const Vec2 corner = iso.At(a.X - out, a.Y - out, z), left = iso.At(a.X - out, a.Top(), z),
                   right = iso.At(a.Right(), a.Y - out, z);
        Beam(canvas, left, corner, 9, Rgb(0xd39a58));
        Beam(canvas, corner, right, 9, Rgb(0xb97f48));
    }
    pole(a.X - out, a.Top());
    pole(a.X - out, a.Y + a.Height / 2);
    pole(a.Right(), a.Y - out);
    pole(a.X + a.Width / 2, a.Y - out);
    // The corner pole is the nearest and so the last of the five.
    pole(a.X - out, a.Y - out);
    Beam(canvas, iso.At(a.X - out, a.Top(), 0.05f), iso.At(a.X - out, a.Y + a.Height / 2, height * 0.8f), 4,
         wood);
    Beam(canvas, iso.At(a.Right(), a.Y - out, 0.05f), iso.At(a.X + a.Width / 2, a.Y - out, height * 0.8f), 4,
         Darker(wood, 0.2f));
}

void Draw(const Iso& iso, const House& house, Repair repair) {
    if (repair == Repair::Ruin) return Ruin(iso, house);
    if (repair == Repair::Scaffold) Inside(iso, house);
    // Gables, and the sign on them, wait for the finished house; until then the walls end level
    // and the rafters stand free above them.
    Walls(iso, house, repair == Repair::Done);
    if (repair == Repair::Done) return RoofOver(iso, house);
    Rafters(iso, house);
    Scaffold(iso, house.Body, house.Walls + 0.15f);
}

}  // namespace art

// Places that are no plain houses: pools, camps, boards, wrecks.
#include <cmath>

#include "content/art/Creatures.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/IconParts.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// Before anything is built: stones, weeds and old boards over the whole place.
void Wasteland(const Iso& iso, Vec2 tiles, int seed) {
    Canvas& c = iso.Picture();
    // One seeded Dice makes all the choices, so a place looks the same each time, and a throw
    // added or taken away changes whatever is drawn after it.
    Dice dice(seed);
    const float w = tiles.X, h = tiles.Y;
    Block(iso, {0.2f, 0.2f, 0}, {w - 0.4f, 0.2f, 0.3f}, Rgb(0xc2b5a4), Stones);

    for (int i = 0; i < int(w * h * 4); i++) {
        // From behind to the front, or nearer things would be covered.
        const float t = 1 - float(i) / (w * h * 4);
        // `depth` is x + y inside a margin of 0.2 and falls from the far corner to the near one.
        // The limits for x keep both x and depth - x within the margins. On 3 by 3 tiles the first
        // depth is 5.2, which leaves only x = 2.6, the far corner; halfway, at 2.6, x may be 0 to
        // 2.6.
        const float depth = t * (w + h - 0.8f),
                    x = dice.Between(std::max(0.f, depth - h + 0.4f), std::min(depth, w - 0.4f));
        const Vec2 at = iso.At(0.2f + x, 0.2f + depth - x);
        switch (dice.Below(5)) {
            case 0:
                Boulder(c, at, {dice.Between(34, 62), dice.Between(26, 44)}, Rgb(0xbfb3a3), dice.Below(99));
                break;
            case 1:
                Beam(c, at + Vec2{-34, -8}, at + Vec2{30, dice.Between(-22, 4)}, 10, Rgb(0xa98a68));
                break;
            case 2:
                Foliage(c, at - Vec2{0, 12}, {24, 20}, Rgb(0x6a9f45), dice.Below(99));
                break;
            default:
                Tuft(c, at, dice.Between(22, 34), Rgb(0x86b54a), dice.Below(99));
        }
    }
}

// A cleared ground with posts. While something is built there, boards and stones lie ready.
void Site(const Iso& iso, Vec2 tiles, bool hasBegun) {
    Canvas& c = iso.Picture();
    const Rect ground{0.12f, 0.12f, tiles.X - 0.24f, tiles.Y - 0.24f};
    c.Fill(iso.Ground(ground), {Rgb(0xd9b27a), Rgb(0xc0935a)});
    // Speckle gets the bounding box, which is larger than the slanted ground, so the clip keeps
    // the dots off the rest of the picture.
    c.Clip(iso.Ground(ground),
           [&] { Speckle(c, iso.Ground(ground).Bounds(), Rgb(0x9a6f42, 0.6f), 3, 60, 3); });
    const auto post = [&](float x, float y) { Beam(c, iso.At(x, y), iso.At(x, y, 0.55f), 8, Rgb(0xe0ad6c)); };
    // Top() is the far edge in y. The posts go up from the far corner to the near one with the
    // stores in between, so that nearer things cover farther ones.
    const float x1 = ground.Right(), y1 = ground.Top();
    post(x1, y1);
    if (hasBegun) {
        // Boards are 0.9 long at most, and 0.6 on a place one tile wide. There the pile also moves
        // from 0.5 to 0.28, as it would otherwise stick out over the ground's edge at 0.88.
        const float length = std::min(0.9f, tiles.X * 0.6f);
        for (int i = 3; i >= 0; i--)
            Block(iso, {std::min(tiles.X * 0.5f, x1 - length), tiles.Y * 0.52f, float(3 - i) * 0.07f},
                  {length, 0.42f, 0.07f}, i % 2 ? Rgb(0xe3b070) : Rgb(0xd09a5a));
        // Three bricks below and two on top: i % 3 is the column and i / 3 the layer. The lower
        // layer goes first, and each layer runs from far to near.
        for (const int i : {2, 1, 0, 4, 3})
            Block(iso,
                  {tiles.X * 0.24f + float(i % 3) * 0.2f, tiles.Y * 0.22f + float(i / 3) * 0.04f,
                   float(i / 3) * 0.14f},
                  {0.18f, 0.3f, 0.13f}, Rgb(0xe8805c));
    }
    post(ground.X, y1);
    post(x1, ground.Y);
    // The rope follows the two near sides only, at 0.42 on posts of 0.55. The corner post comes
    // after it and covers the bend.
    c.Stroke(Shape()
                 .Move(iso.At(ground.X, y1, 0.42f))
                 .Line(iso.At(ground.X, ground.Y, 0.42f))
                 .Line(iso.At(x1, ground.Y, 0.42f)),
             Rgb(0xfff3d0), 4);
    post(ground.X, ground.Y);
    for (int i = 1; i < 4; i++) {
        const Vec2 at = Lerp(iso.At(ground.X, y1, 0.42f), iso.At(ground.X, ground.Y, 0.42f), float(i) / 4);
        c.Fill(Polygon({at + Vec2{-8, 0}, at + Vec2{8, 4}, at + Vec2{0, 20}}, 1),
               i % 2 ? palette::Coral : palette::Sun);
    }
}

// A basin with a stone rim; what lives in it is drawn by `inside`.
void Pool(const Iso& iso, const Rect& area, Color rim,
          const std::function<void(Canvas&, Vec2 middle)>& inside) {
    // Painting goes far walls, water, contents, near walls, so the near rim hides the lower part
    // of what lives there. The rim is 0.22 high, the water lies at 0.12, and `inside` gets the
    // middle at 0.14.
    Canvas& c = iso.Picture();
    const float t = 0.2f, high = 0.22f;
    const Rect in{area.X + t, area.Y + t, area.Width - 2 * t, area.Height - 2 * t};
    Block(iso, {area.X, area.Top() - t, 0}, {area.Width, t, high}, rim, Stones);
    Block(iso, {area.Right() - t, area.Y, 0}, {t, area.Height - t, high}, rim, Stones);
    c.Clip(iso.Ground(in, 0.12f), [&] {
        const Rect b = iso.Ground(in, 0.12f).Bounds();
        c.Fill(iso.Ground(in, 0.12f), {Rgb(0x1f9fc4), Rgb(0x63dbe0)});
        // i * 5 % 9 gives 0, 5, 1, 6, 2, 7, 3, 8, 4: each height once, with neighbours far apart,
        // so the waves look scattered without any dice.
        for (int i = 0; i < 9; i++) {
            const Vec2 at{b.X + b.Width * (0.2f + 0.07f * float(i)),
                          b.Y + b.Height * (0.25f + 0.5f * float(i * 5 % 9) / 9)};
            c.Stroke(Smooth({at, at + Vec2{14, -4}, at + Vec2{28, 0}, at + Vec2{42, -4}}, false),
                     Rgb(0xe6fffb, 0.7f), 3);
        }
    });
    inside(c, iso.At(area.Center().X, area.Center().Y, 0.14f));
    Block(iso, {area.X, area.Y + t, 0}, {t, area.Height - 2 * t, high}, rim, Stones);
    Block(iso, {area.X, area.Y, 0}, {area.Width - t, t, high}, rim, Stones);
    // The right wall was drawn before the water and already fills this corner. It is painted again
    // to lie over the contents, as the front wall stops short of it.
    Block(iso, {area.Right() - t, area.Y, 0}, {t, t, high}, rim, Stones);
}

// `height` reaches from the foot to the middle of the lamp. The pole stops 10 below that, inside
// the lamp's box, which goes down 14, so the two join. The glow is first and stays behind.
void Lantern(Canvas& c, Vec2 foot, float height) {
    c.Fill(Circle(foot - Vec2{0, height}, 34), Paint::Glow(Rgb(0xfff0a0), 0.6f));
    Beam(c, foot, foot - Vec2{0, height - 10}, 8, palette::Bark);
    c.Form(Box({foot.X - 11, foot.Y - height - 14, 22, 28}, 6), {Rgb(0xfffbd0), Rgb(0xffc94a)}, {.Round = 4});
    c.Form(Polygon({{foot.X - 16, foot.Y - height - 12},
                    {foot.X, foot.Y - height - 28},
                    {foot.X + 16, foot.Y - height - 12}},
                   3),
           Rgb(0x35618f), {.Round = 3});
}

// An order on the board's wall.
void OrderNote(Canvas& c, Vec2 at, int kind) {
    constexpr Color notes[] = {Rgb(0xfffdf0), Rgb(0xfff0b8), Rgb(0xd9f3f5), Rgb(0xffe0d6)};
    // Each kind has its own fixed turn between -5 and 5: kinds 0 to 5 get -5, 2, -2, 5, 1 and -3.
    // `kind` must not be negative, as it also picks the paper.
    c.At(at, 1, float(kind * 7 % 11) - 5, [&] {
        c.Fill(Box({-18, -15, 39, 35}, 2), Rgb(0x5a3020, 0.35f));
        c.Fill(Box({-20, -17, 39, 35}, 2), notes[kind % 4]);
        for (int k = 0; k < 3; k++)
            c.Fill(Box({-14, -6 + float(k) * 8, k == 2 ? 16.f : 27.f, 3}, 1), Rgb(0xb08a68));
        c.Fill(Circle({0, -14}, 4), kind % 2 ? palette::Coral : palette::Blue);
    });
}

// For the map the board is drawn without notes: the game adds those of the player's orders.
void OrderBoard(const Iso& iso, bool withNotes) {
    Canvas& c = iso.Picture();
    Beam(c, iso.At(0.3f, 1.75f), iso.At(0.3f, 1.75f, 1.42f), 13, palette::Wood);
    Beam(c, iso.At(0.3f, 0.25f), iso.At(0.3f, 0.25f, 1.42f), 13, palette::Wood);
    // On this face 100 units make one tile, so a width of 1.7 is 170, and y runs down from the top
    // edge at 1.35.
    iso.Left(0.3f, 0.15f, 1.7f, 1.35f, [&] {
        c.Fill(Box({-4, -4, 178, 108}, 7), Rgb(0x7d4a2c));
        Planks(c, {3, 3, 164, 94}, Rgb(0xe0aa6c), 4, 16);
        for (int i = 0; i < 6 && withNotes; i++)
            OrderNote(c, {32 + float(i % 3) * 52, 28 + float(i / 3) * 44}, i);
    });
    // Its own little roof.
    const Vec2 a = iso.At(0.3f, 2.05f, 1.72f), b = iso.At(0.3f, -0.05f, 1.72f),
               d = iso.At(0.02f, 2.05f, 1.38f);
    const Vec2 e = iso.At(0.58f, -0.05f, 1.38f);
    c.Form(Polygon({b, e, e + Vec2{0, 9}, b + Vec2{0, 9}}, 1), Rgb(0xe9d8b8), {.Round = 2});
    iso.Slope(a, b, d, {210, 50}, [&] { RoofTiles(c, {0, 0, 210, 50}, Rgb(0xff7a55), 3, 17); });
    Lantern(c, iso.At(0.5f, 0.06f), 66);
    for (int i = 0; i < 4; i++)
        Tuft(c, iso.At(0.22f, 0.3f + float(i) * 0.45f), 20, palette::Leaf, i);
}

// `at` is the middle of the hull and `s` about half its length; `p` turns parts of that into
// picture points. Line widths and roundings are fixed numbers, so they do not shrink or grow with
// `s`.
void Airship(Canvas& c, Vec2 at, float s) {
    const auto p = [&](float x, float y) { return at + Vec2{x, y} * s; };
    const Paint fin(Rgb(0xffd75a), Rgb(0xf09a2a));
    // Rudders above and below: a forked tail would make a fish of it.
    for (const float y : {-1.f, 1.f})
        c.Form(Polygon({p(0.56f, y * 0.3f), p(0.84f, y * 0.62f), p(1.12f, y * 0.62f), p(1.02f, y * 0.08f),
                        p(0.8f, 0)},
                       5),
               fin, {.Round = 5});
    for (const float x : {-0.4f, -0.12f, 0.16f, 0.42f})
        c.Stroke(Shape().Move(p(x * 1.3f, 0.3f)).Line(p(x, 0.68f)), Rgb(0x8a5a38), 3);
    const Shape hull = Smooth({p(-1, 0.02f), p(-0.88f, -0.25f), p(-0.45f, -0.46f), p(0.1f, -0.46f),
                               p(0.62f, -0.28f), p(0.98f, -0.02f), p(0.98f, 0.04f), p(0.62f, 0.27f),
                               p(0.1f, 0.44f), p(-0.45f, 0.45f), p(-0.88f, 0.26f)});
    c.Form(hull, {Rgb(0xfffaf0), Rgb(0xe8d9c0)}, {.Round = 16, .Light = 0.8f, .Shade = 0.7f});
    // The red stripe runs from -1.1 to 1.1 and the nose is an oval around -1.02, both past the
    // hull, so it is the clip that gives them the hull's outline.
    c.Clip(hull, [&] {
        c.Fill(Box({p(-1.1f, 0).X, p(0, -0.13f).Y, s * 2.2f, s * 0.25f}), {Rgb(0xf5716a), Rgb(0xd94450)});
        c.Fill(Oval(p(-1.02f, 0), {s * 0.24f, s * 0.5f}), {Rgb(0xf5716a), Rgb(0xd94450)});
        // The ribs under its skin.
        for (const float x : {-0.62f, -0.3f, 0.04f, 0.38f, 0.7f})
            c.Stroke(Smooth({p(x, -0.5f), p(x - 0.09f, 0), p(x, 0.5f)}, false), Rgb(0x8a5a58, 0.3f), 2.5f);
        c.Fill(Oval(p(-0.36f, -0.3f), {s * 0.3f, s * 0.07f}).Turned(-6, p(-0.36f, -0.3f)),
               Rgb(0xffffff, 0.8f));
    });
    c.Form(Polygon({p(0.66f, -0.05f), p(1.2f, -0.07f), p(1.2f, 0.09f), p(0.66f, 0.05f)}, 4), fin,
           {.Round = 4});
    // A cabin with windows, and the propeller that drives it.
    c.Form(Oval(p(0.6f, 0.74f), {s * 0.035f, s * 0.2f}), {Rgb(0xf0f5fa), Rgb(0x93a3bd)}, {.Round = 3});
    // The shaft starts at 0.44, under the cabin that is painted next and reaches 0.48, so it seems
    // to come out of the wall.
    c.Form(Box({p(0.44f, 0).X, p(0, 0.71f).Y, s * 0.17f, s * 0.07f}, 3), Rgb(0x5f6f92), {.Round = 2});
    c.Form(Smooth({p(-0.58f, 0.6f), p(-0.58f, 0.6f), p(0.48f, 0.6f), p(0.48f, 0.6f), p(0.4f, 0.9f),
                   p(0.4f, 0.9f), p(-0.36f, 0.9f)}),
           {Rgb(0xd9995a), Rgb(0x97592f)}, {.Round = 5});
    for (const float x : {-0.3f, -0.04f, 0.22f}) {
        c.Fill(Circle(p(x, 0.74f), s * 0.085f), Rgb(0x6d4028));
        c.Fill(Circle(p(x, 0.74f), s * 0.06f), {Rgb(0xd8f6ff), Rgb(0x6fc4e4)});
    }
    c.Fill(Box({p(-0.62f, 0).X, p(0, 0.56f).Y, s * 1.14f, s * 0.08f}, 3), Rgb(0xf3cf94));
}

// On the map the airship comes and goes.
void AirshipMast(const Iso& iso, bool withAirship) {
    Canvas& c = iso.Picture();
    Block(iso, {0.25f, 0.25f, 0}, {2.5f, 2.5f, 0.16f}, Rgb(0xdba768), Boards);
    for (const Vec2 at : {Vec2{2.6f, 2.6f}, {0.4f, 2.6f}})
        Lantern(c, iso.At(at.X, at.Y, 0.16f), 62);
    const Vec2 foot = iso.At(2.2f, 2, 0.16f);
    Beam(c, foot - Vec2{22, -6}, foot - Vec2{0, 180}, 8, palette::Wood);
    Beam(c, foot + Vec2{22, 6}, foot - Vec2{0, 180}, 8, Darker(palette::Wood, 0.2f));
    // The legs come in by 22 over a climb of 186, about 4.4 for each 37. The rungs shrink by that
    // on either side and so end on the legs: 17.6 from the middle at the first, 4.4 at the fourth.
    for (int i = 1; i < 5; i++)
        c.Stroke(Shape()
                     .Move(foot + Vec2{-22 + float(i) * 4.4f, 6 - float(i) * 37})
                     .Line(foot + Vec2{22 - float(i) * 4.4f, 6 - float(i) * 37}),
                 palette::Bark, 5);
    if (withAirship) Airship(c, iso.At(1.25f, 1.5f, 2.1f), 108);
    // i % 2 places the crates along x and i / 2 along y. Counting from 3 down to 0 paints the
    // farthest one first.
    for (int i = 3; i >= 0; i--)
        Block(iso, {0.45f + float(i % 2) * 0.52f, 0.4f + float(i / 2) * 0.5f, 0.16f}, {0.4f, 0.4f, 0.34f},
              i % 2 ? Rgb(0xe8b070) : Rgb(0xc98a4c), Boards);
    Lantern(c, iso.At(2.6f, 0.4f, 0.16f), 62);
}

// x and y are the near corner on the ground. The ridge runs along y above the middle of the width,
// from `near` over the entrance to `far`. Only the front and the slope towards low x are painted.
void Tent(const Iso& iso, float x, float y, Color color) {
    Canvas& c = iso.Picture();
    const float w = 1.15f, d = 1.25f, high = 0.95f;
    const Vec2 near = iso.At(x + w / 2, y, high), far = iso.At(x + w / 2, y + d, high), left = iso.At(x, y),
               leftFar = iso.At(x, y + d), right = iso.At(x + w, y);
    c.Fill(Polygon({near, left, right}), {Darker(color, 0.35f), Darker(color, 0.55f)});
    c.Fill(Polygon({near + Vec2{0, 22}, Lerp(left, right, 0.3f), Lerp(left, right, 0.68f)}),
           {Rgb(0x3d2b4c), Rgb(0x6b4a55)});
    // Six stripes of 20 fill the 120 units of the slope. Each is half a unit wider, so no line of
    // background shines through between them.
    iso.Slope(far, near, leftFar, {120, 100}, [&] {
        for (int i = 0; i < 6; i++)
            c.Fill(Box({float(i) * 20, 0, 20.5f, 101}),
                   i % 2 ? Paint(Rgb(0xfffaf0), Rgb(0xf0dfc4))
                         : Paint(Lighter(color, 0.2f), Darker(color, 0.08f)));
    });
    c.Stroke(Shape().Move(left).Line(near).Line(right), Rgb(0xfff3d8), 5);
    Beam(c, near, near - Vec2{0, 15}, 4, palette::Wood);
}

void Camp(const Iso& iso) {
    Canvas& c = iso.Picture();
    Tent(iso, 1.7f, 1.6f, Rgb(0x3fa9d8));
    Tent(iso, 0.25f, 1.65f, Rgb(0xff8a4a));
    const Vec2 fire = iso.At(1.1f, 0.75f);
    for (int i = 0; i < 9; i++) {
        const float a = float(i) / 9 * 6.2832f;
        // A positive sine is lower in the picture. Stones 0 and 5 to 8 pass here and lie behind
        // the fire. The loop after the flames has the opposite test and sets 1 to 4 before it, so
        // each stone is drawn once.
        if (std::sin(a) < 0.2f)
            Boulder(c, fire + Vec2{std::cos(a) * 30, std::sin(a) * 15 + 6}, {17, 13}, palette::Stone, i);
    }
    Beam(c, fire + Vec2{-20, 4}, fire + Vec2{18, -6}, 8, palette::Bark);
    Beam(c, fire + Vec2{20, 4}, fire + Vec2{-18, -6}, 8, palette::Bark);
    c.Fill(Circle(fire - Vec2{0, 22}, 52), Paint::Glow(Rgb(0xffc040), 0.55f));
    c.Form(Drop(fire - Vec2{0, 12}, 17, 42), {Rgb(0xffc02f), Rgb(0xf5532f)}, {.Round = 4});
    c.Fill(Drop(fire - Vec2{1, 8}, 9, 24), {Rgb(0xfff6b0), Rgb(0xffd23a)});
    for (int i = 0; i < 9; i++) {
        const float a = float(i) / 9 * 6.2832f;
        if (std::sin(a) >= 0.2f)
            Boulder(c, fire + Vec2{std::cos(a) * 30, std::sin(a) * 15 + 8}, {17, 13}, palette::Stone, i);
    }
    const Vec2 cut = iso.At(2.1f, 0.35f);  // the sawn end of a log to sit on
    Beam(c, iso.At(2.1f, 1), cut, 21, palette::Bark);
    c.Fill(Oval(cut, {9, 11}).Turned(-20, cut), Rgb(0xf5dab0));
    c.Stroke(Oval(cut, {4.5f, 6}).Turned(-20, cut), Rgb(0xb98a5c), 2);
    c.Emoji("🧭", iso.At(0.45f, 0.6f, 0.1f), 40);
}

// `state` goes from 0, the wreck, over 1, patched, to 2, restored and lit. Ropes and mast are
// painted before the hull so that it covers the mast's foot, and stones and weeds follow it to
// bury the keel.
void Galleon(const Iso& iso, int state) {
    Canvas& c = iso.Picture();
    const Vec2 m = iso.At(1.5f, 1.5f);
    const auto p = [&](float x, float y) { return m + Vec2{x, y}; };
    const Color wood = state == 2 ? Rgb(0xc98548) : Rgb(0xa8835e);
    // A mast with its ropes, then the hull that lies on its side in the sand. The yard of the wreck hangs
    // askew with a rag of sail, as a bare one makes a large cross.
    c.Stroke(Shape().Move(p(-158, -84)).Line(p(-9, -240)).Line(p(156, -104)), Rgb(0x9a7850), 3.5f);
    Beam(c, p(20, -40), p(-10, -250), 15, Rgb(0xb5814f));
    if (state == 0)
        c.Form(Polygon({p(-74, -176), p(60, -216), p(52, -150), p(34, -166), p(14, -118), p(-10, -142),
                        p(-34, -96), p(-48, -136), p(-66, -122)},
                       5),
               {Rgb(0xf4e8d0), Rgb(0xd2bc98)}, {.Round = 8, .Shade = 0.6f});
    // For the wreck the ends come to -178 and -218.6 instead of -196 and -206, so the yard slopes
    // by about 40 instead of 10.
    const float askew = state == 0 ? 18 : 0;
    Beam(c, p(-82, -196 + askew), p(66, -206 - askew * 0.7f), 9, Rgb(0xb5814f));
    if (state > 0)
        c.Form(Smooth({p(-74, -190), p(-74, -190), p(58, -199), p(58, -199), p(72, -140), p(62, -96),
                       p(62, -96), p(-4, -104), p(-66, -88), p(-66, -88), p(-62, -140)}),
               {Rgb(0xfffaf0), Rgb(0xecd9b8)}, {.Round = 12, .Shade = 0.6f});
    if (state == 2) c.Emoji("⚓", p(-2, -146), 58);
    const Shape hull = Smooth({p(-178, -92), p(-178, -92), p(-120, -62), p(0, -48), p(120, -66), p(176, -118),
                               p(176, -118), p(160, -20), p(100, 44), p(0, 62), p(-104, 42), p(-160, -10)});
    c.Form(hull, wood, {.Round = 12, .Shade = 0.8f});
    c.Clip(hull, [&] {
        Planks(c, {m.X - 190, m.Y - 130, 380, 200}, wood, 8, 20);
        c.Fill(Box({m.X - 190, m.Y - 130, 380, 200}),
               {{{0, Rgb(0xfff2c0, 0.2f)}, {0.5f, Rgb(0xfff2c0, 0)}, {1, Rgb(0x2a1838, 0.45f)}}});
        // The holes shrink with the repair, from 34 by 22 to 24 by 15, and are gone at state 2.
        if (state < 2)
            for (const Vec2 at : {Vec2{-60, 0}, {64, 12}})
                c.Fill(Lump(m + at, {34 - float(state) * 10, 22 - float(state) * 7}, int(at.X), 0.3f),
                       {Rgb(0x2f2238), Rgb(0x4d3444)});
        for (int i = 0; i < 4; i++) {
            const Vec2 at = p(-108 + float(i) * 72, -26 + std::abs(float(i) - 1.5f) * -6);
            c.Fill(Circle(at, 13), Rgb(0x7d4c2e));
            c.Fill(Circle(at, 9),
                   state == 2 ? Paint(Rgb(0xfff2a8), Rgb(0xffbf48)) : Paint(Rgb(0x3a2c44), Rgb(0x54405a)));
        }
    });
    // These are the points of the hull's upper edge once more; if the hull changes, they must
    // follow.
    c.Stroke(Smooth({p(-178, -92), p(-120, -62), p(0, -48), p(120, -66), p(176, -118)}, false),
             state == 2 ? Rgb(0xffcf4a) : Rgb(0xc7a06e), 12);
    for (int i = 0; i < 11; i++) {
        // The ground line is a parabola: 74 below the middle at i = 5 and 26.5 at both ends, so it
        // hugs the rounded keel.
        const Vec2 at = p(-150 + float(i) * 30, 74 - std::pow(float(i) - 5, 2.f) * 1.9f);
        if (i % 3 == 1)
            Boulder(c, at, {40, 28}, Rgb(0xcdbfa8), i);
        else
            Tuft(c, at, 30, state == 2 ? palette::Leaf : Rgb(0x6f9f6a), i);
    }
    if (state == 2)
        for (const Vec2 at : {Vec2{-40, 66}, {0, 74}, {34, 68}})
            c.Fill(Circle(m + at, 9), Paint::Ball(palette::Gold, 0.3f));
}

void Hatch(const Iso& iso, int state) {
    Canvas& c = iso.Picture();
    Block(iso, {0.15f, 0.15f, 0}, {1.7f, 1.7f, 0.16f}, Rgb(0xc4bccb), Stones);
    // What lies below ground is drawn with negative heights, and the clip to the opening keeps it
    // from spilling over the stone rim.
    c.Clip(iso.Ground({0.42f, 0.42f, 1.16f, 1.16f}, 0.16f), [&] {
        c.Fill(iso.Ground({0.42f, 0.42f, 1.16f, 1.16f}, 0.16f), {Rgb(0x2c2140), Rgb(0x503c66)});
        // Each step is 0.18 nearer, 0.13 lower and 0.2 darker than the one before, from -0.06 down
        // to -0.58.
        if (state > 0) {
            c.Fill(Oval(iso.At(1, 1), {90, 50}), Paint::Glow(Rgb(0x7af0e6), 0.85f));
            // Steps lead down, towards who looks.
            for (int i = 0; i < 5; i++)
                Block(iso, {0.42f, 1.4f - float(i) * 0.18f, -0.06f - float(i) * 0.13f}, {0.9f, 0.18f, 0.13f},
                      Darker(Rgb(0xd0c6de), float(i) * 0.2f));
        }
    });
    if (state == 0) {
        for (int i = 4; i >= 0; i--)
            Block(iso, {0.36f, 0.4f + float(i) * 0.25f, 0.16f}, {1.28f, 0.2f, 0.06f},
                  i % 2 ? Rgb(0xb08658) : Rgb(0x9c7448));
        Beam(c, iso.At(0.5f, 1.6f, 0.26f), iso.At(1.5f, 0.4f, 0.26f), 10, Rgb(0x8f6a44));
    } else {
        // The lid stands upright behind the opening and is as wide, 1.16. Its top is at 1.2 and it
        // is 104 units high, so it ends at 0.16, on the stone.
        iso.Left(1.62f, 0.42f, 1.16f, 1.2f, [&] {
            Planks(c, {0, 0, 116, 104}, Rgb(0xd9995a), 3, 16, true);
            for (const float y : {18.f, 78.f})
                c.Fill(Box({0, y, 116, 9}, 3), Rgb(0x5f6f92));
        });
        Lantern(c, iso.At(0.3f, 1.7f, 0.16f), 60);
        Lantern(c, iso.At(1.7f, 0.28f, 0.16f), 60);
    }
}

// On the map the player's animals live around the farm. Only its icon has some of its own.
void Farm(const Iso& iso, int kind, bool isIcon) {
    Canvas& c = iso.Picture();
    const Rect area{0.2f, 0.2f, 2.6f, 2.6f};
    constexpr Color rims[] = {Rgb(0xd3c6f0), Rgb(0xf0d9b4), Rgb(0xffcdb0)};
    // `kind` picks the rim and must be 0 to 2. Pool calls this function at once, between the water
    // and the near walls, so what it captures by reference still lives.
    Pool(iso, area, rims[kind], [&](Canvas& p, Vec2 m) {
        if (kind == 0) {
            for (const Vec2 at : {Vec2{-80, -9}, {-100, 1}, {-74, 12}, {84, -15}, {105, -4}, {-8, 50}}) {
                p.Fill(Oval(m + at + Vec2{3, 3}, {16, 8}), Rgb(0x0d4a6e, 0.3f));
                p.Form(Oval(m + at, {16, 8}), {Rgb(0x9bdc5c), Rgb(0x4a9f45)}, {.Round = 2});
            }
            for (const Vec2 at : {Vec2{-84, -3}, {92, -16}}) {
                p.Fill(Star(m + at, 13, 7, 7, 2), {Rgb(0xffffff), Rgb(0xff9fc4)});
                p.Fill(Circle(m + at, 3), palette::Sun);
            }
            if (isIcon) {
                DrawJellyfish(p, m + Vec2{-54, -30}, 26, Rgb(0xb48cf5));
                DrawJellyfish(p, m + Vec2{58, -20}, 22, Rgb(0xff9fc8));
                DrawJellyfish(p, m + Vec2{0, 12}, 28, Rgb(0x7fb8ff));
            }
        } else if (kind == 1) {
            for (const Vec2 at : {Vec2{-60, -12}, {8, -32}, {62, -2}, {-8, 22}}) {
                Boulder(p, m + at + Vec2{0, 16}, {62, 34}, Rgb(0xb9a9b8), int(at.X));
                if (isIcon) DrawOyster(p, m + at - Vec2{0, 12}, 19, Rgb(0xb9a3d8));
            }
        } else {
            if (isIcon) DrawSeaHorse(p, m + Vec2{-36, -20}, 34, Rgb(0xffa93a));
            for (const Vec2 at : {Vec2{-70, -8}, {-20, -34}, {70, -4}, {30, 24}})
                for (const float lean : {-20.f, 20.f, 0.f}) {
                    // The upright leaf is last and highest: its tip is 46 above the foot, while
                    // those leaning by 20 only reach 32.
                    const Vec2 foot = m + at + Vec2{9 + lean * 0.2f, 10};
                    p.Fill(LeafShape(foot, foot + Vec2{lean, std::abs(lean) * 0.7f - 46}, 14),
                           {Rgb(0x8fe08a), lean == 0 ? Rgb(0x3fae6c) : Rgb(0x2a8f62)});
                }
            if (isIcon) DrawSeaHorse(p, m + Vec2{38, 0}, 34, Rgb(0xff8fb0));
        }
    });
    // A sign tells who lives here.
    const Vec2 foot = iso.At(2.5f, 2.7f, 0.2f), sign = foot - Vec2{0, 102};
    Beam(c, foot, foot - Vec2{0, 96}, 9, palette::Wood);
    c.Form(Circle(sign, 45), {Rgb(0xd99a58), Rgb(0x9a6238)}, {.Round = 6});
    c.Fill(Circle(sign, 38), {Rgb(0xf4fdff), Rgb(0xa4e2f2)});
    c.Group({.Ink = 2}, [&] {
        if (kind == 0) DrawJellyfish(c, sign, 28, Rgb(0xa878f0));
        // Pearls takes no place or size, so the canvas is shifted and shrunk instead: its point
        // 96, 100 lands on the middle of the sign.
        if (kind == 1) c.At(sign - Vec2{96, 100} * 0.37f, 0.37f, 0, [&] { Pearls(c); });
        if (kind == 2) DrawSeaHorse(c, sign - Vec2{0, 5}, 32, Rgb(0xff9f2c));
    });
}

}  // namespace

std::vector<Picture> WorldSites() {
    std::vector<Picture> all;
    // A place with three steps of repair. `done` draws the last one, and the icon, which may show more.
    const auto addUsed = [&](std::string type, Vec2 tiles, float height, float shadow,
                             std::function<void(const Iso&, bool isIcon)> done) {
        // States 0 to 2 are the steps of repair, and 3 is the icon. The painter copies what it
        // needs and so does not depend on this call's variables. `type` is moved away here and
        // must not be used in it.
        Add(all, {std::move(type), tiles, height, 3,
                  [=](const Iso& iso, int state) {
                      // Only a finished place throws a shadow, and a `shadow` of 0 turns it off,
                      // as for the camp.
                      if (state >= 2 && shadow > 0)
                          iso.Shadow({0.25f, 0.25f, tiles.X - 0.5f, tiles.Y - 0.5f}, shadow);
                      if (state == 0)
                          iso.Picture().Soft(iso.Ground({0.2f, 0.2f, tiles.X - 0.4f, tiles.Y - 0.4f}),
                                             Rgb(0x6f7f3a, 0.75f), 9);
                      iso.Picture().Group(WorldInk, [&] {
                          // The seed comes from the height, 1.7 giving 17, so the three farms
                          // share one wasteland, and a new height scatters everything anew.
                          if (state == 0) return Wasteland(iso, tiles, int(height * 10));
                          if (state == 1) return Site(iso, tiles, true);
                          done(iso, state == 3);
                      });
                  },
                  3});
    };
    const auto add = [&](std::string type, Vec2 tiles, float height, float shadow,
                         std::function<void(const Iso&)> done) {
        addUsed(std::move(type), tiles, height, shadow, [done](const Iso& iso, bool) { done(iso); });
    };
    addUsed("Building_OrderBoard", {1, 2}, 1.6f, 0.5f, OrderBoard);
    for (int i = 0; i < 4; i++)
        all.push_back(
            {.Key = "World/OrderNote_" + std::to_string(i), .Size = {64, 80}, .Draw = [i](Canvas& c) {
                 Iso(c, {32, 70}).Left(0, -0.3f, 0.6f, 0.6f, [&] { OrderNote(c, {30, 30}, i); });
             }});
    addUsed("Building_DeliveryPlatform", {3, 3}, 2.2f, 0.3f, AirshipMast);
    all.push_back({.Key = "World/Airship",
                   .Size = {300, 240},
                   .Draw = [](Canvas& c) { c.Group(WorldInk, [&] {
                                               // The 140 comes back in the pivot's 140 / 300, so
                                               // the ship is held at the middle of its hull in
                                               // width. The size 108 is that of the ship at the
                                               // mast, and the two should stay equal.
                                               Airship(c, {140, 80}, 108);
                                           }); },
                   .Pivot = {140.f / 300, 160.f / 240}});
    add("Building_AdventureCamp", {3, 3}, 0.7f, 0, Camp);
    // Types count from 1 and `kind` from 0, so Building_Farm_1 is the jellyfish pool. Each painter
    // keeps its own copy of `kind`.
    for (int kind = 0; kind < 3; kind++)
        addUsed("Building_Farm_" + std::to_string(kind + 1), {3, 3}, 1.7f, 0.25f,
                [=](const Iso& iso, bool isIcon) { Farm(iso, kind, isIcon); });
    // The ship does not go through addUsed: Galleon has its own look for each of the three states,
    // so no Wasteland or Site is drawn, and the shadow is there from the start.
    Add(all, {"Building_Treasure_2001", {3, 3}, 1.8f, 3, [](const Iso& iso, int state) {
                  iso.Shadow({0.5f, 0.5f, 2, 2}, 0.8f);
                  iso.Picture().Group(WorldInk, [&] { Galleon(iso, state); });
              }});
    // Two states are enough here: 0 is boarded up, 1 is open.
    Add(all, {"Building_Portal_6001", {2, 2}, 1, 2, [](const Iso& iso, int state) {
                  iso.Shadow({0.15f, 0.15f, 1.7f, 1.7f}, 0.2f);
                  iso.Picture().Group(WorldInk, [&] { Hatch(iso, state); });
              }});
    // How buildings begin that are bought. Those that the story finds are ruins.
    for (const auto& [type, depth] :
         {std::pair{"Craft_1", 3.f}, {"Craft_2", 3.f}, {"Farm_2", 3.f}, {"Farm_3", 3.f}, {"Worker_1", 2.f}})
        all.push_back(Standing("Building_" + std::string(type) + "_State_Bought", {3, depth}, 0.6f,
                               [tiles = Vec2{3, depth}](const Iso& iso) {
                                   // With `hasBegun` false only the ground, posts, rope and
                                   // pennants appear, without boards or bricks. The place is 3 by
                                   // 3 tiles, or 3 by 2 for Worker_1.
                                   iso.Picture().Group(WorldInk, [&] { Site(iso, tiles, false); });
                               }));
    return all;
}

}  // namespace art

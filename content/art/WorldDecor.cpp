// What decorates the map: lamps and benches, fences, roads and bridges.
#include <algorithm>
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {
// Draws the decorations of the map and registers them as pictures in WorldDecor(). Small upright
// things are painted on the canvas around a foot point, while those with a depth in tiles take the
// Iso and place their parts by tile coordinates. There is no depth test: parts are drawn from far
// to near and from low to high, and x and y shrink towards the viewer, which is why many loops
// count down. Some things have a ruined look as state 0, and their painters branch on it.
void Lamp(Canvas& c, Vec2 m) {
    // The glow comes first and so stays behind the post and the glass. Its centre at 128 is near
    // the middle of the glass, which reaches from 108 to 144.
    c.Fill(Circle(m - Vec2{0, 128}, 52), Paint::Glow(Rgb(0xfff0a0), 0.6f));
    Draw(c, m + Vec2{0, 4}, {17, 12, 16, Rgb(0x35618f), Rgb(0x35618f), 1});
    Beam(c, m - Vec2{0, 10}, m - Vec2{0, 108}, 9, Rgb(0x3f6f9f));
    c.Form(Polygon({m + Vec2{-16, -144}, m + Vec2{16, -144}, m + Vec2{11, -108}, m + Vec2{-11, -108}}, 4),
           {Rgb(0xfffbd8), Rgb(0xffc84a)}, {.Round = 4});
    c.Form(Polygon({m + Vec2{-22, -142}, m + Vec2{0, -164}, m + Vec2{22, -142}}, 4),
           {Rgb(0x5f93c4), Rgb(0x2f5a88)}, {.Round = 4});
}

void Signpost(Canvas& c, Vec2 m) {
    Beam(c, m + Vec2{0, 8}, m - Vec2{0, 92}, 12, palette::Wood);
    c.Form(Polygon({m + Vec2{-52, -98}, m + Vec2{40, -98}, m + Vec2{60, -72}, m + Vec2{40, -46},
                    m + Vec2{-52, -46}},
                   6),
           {Rgb(0xf0bf7e), Rgb(0xb97a42)}, {.Round = 5});
    c.Emoji("🐚", m + Vec2{-4, -72}, 42);
    // Grass last, so that it hides where the post enters the ground.
    Tuft(c, m + Vec2{-12, 12}, 20, palette::Leaf, 1);
    Tuft(c, m + Vec2{14, 10}, 18, palette::Leaf, 2);
}

void Fountain(const Iso& iso, bool dry) {
    Canvas& c = iso.Picture();
    const Vec2 m = iso.At(1, 1);
    const Color stone = dry ? Rgb(0xb3aa9c) : Rgb(0xdcd3de);
    // Draws a basin that widens upwards and lays its surface on the rim, at the height given. The
    // dry one gets a murky filling and returns there, without the glints.
    const auto bowl = [&](Vec2 at, float r, float high) {
        Draw(c, at, {r * 0.92f, r, high, stone, stone, 1});
        if (dry)
            return c.Fill(Oval(at - Vec2{0, high}, {r * 0.86f, r * 0.42f}), {Rgb(0x6f6a4c), Rgb(0x948a62)});
        c.Fill(Oval(at - Vec2{0, high}, {r * 0.86f, r * 0.42f}), {Rgb(0x3fb4d2), Rgb(0x8feaec)});
        for (int i = 0; i < 5; i++)
            c.Fill(Oval(at - Vec2{std::cos(float(i) * 1.3f) * r * 0.5f,
                                  high + std::sin(float(i) * 1.3f) * r * 0.2f},
                        {r * 0.13f, r * 0.035f}),
                   Rgb(0xffffff, 0.7f));
    };
    bowl(m + Vec2{0, 6}, 104, 34);
    Draw(c, m - Vec2{0, 24}, {17, 13, 50, stone, stone, 1});
    // The upper basin, the jets and the ball are skipped by the return below, and two boulders lie
    // there instead. The tufts advance by 2.4 radians, close to the golden angle, so nine of them
    // spread around the basin without lining up.
    if (dry) {  // and overgrown, its upper bowl fallen
        for (int i = 0; i < 9; i++)
            Tuft(c, m + Vec2{std::cos(float(i) * 2.4f) * 70, std::sin(float(i) * 2.4f) * 24 - 22}, 24,
                 palette::Leaf, i);
        Boulder(c, m + Vec2{52, -14}, {54, 34}, stone, 3);
        Boulder(c, m + Vec2{-86, 44}, {44, 28}, stone, 6);
        return;
    }
    bowl(m - Vec2{0, 66}, 50, 14);
    // The jets rise from the top and end near the rim of the upper basin, at 44 against a water
    // radius of 43.
    for (const float x : {-1.f, 1.f, -0.5f, 0.5f})
        c.Stroke(Smooth({m + Vec2{0, -106}, m + Vec2{x * 26, -114}, m + Vec2{x * 44, -76}}, false),
                 Rgb(0xe6fcff, 0.9f), 5);
    // The overflow starts just outside that basin and ends at 72 to either side, well within the
    // lower water with its radius of about 89.
    for (const float x : {-1.f, 1.f})
        c.Stroke(Smooth({m + Vec2{x * 46, -76}, m + Vec2{x * 62, -64}, m + Vec2{x * 72, -26}}, false),
                 Rgb(0xd8f8ff, 0.9f), 6);
    Draw(c, m - Vec2{0, 78}, {9, 7, 20, stone, stone, 1});
    c.Fill(Circle(m - Vec2{0, 108}, 11), {Rgb(0xffffff), Rgb(0xaeeaf5)});
}

void Bench(const Iso& iso) {
    const Color wood = Rgb(0xe09a5a);
    // The back is farthest away and so comes first, then the legs, then the seat. The legs are
    // 0.22 high, which is the height at which the seat begins.
    Block(iso, {0.7f, 0.16f, 0}, {0.08f, 0.68f, 0.62f}, wood, Boards);
    for (const float y : {0.74f, 0.18f})
        Block(iso, {0.34f, y, 0}, {0.38f, 0.08f, 0.22f}, Rgb(0x5f7fa8));
    Block(iso, {0.3f, 0.14f, 0.22f}, {0.42f, 0.72f, 0.06f}, wood, Boards);
}

void Well(const Iso& iso) {
    Canvas& c = iso.Picture();
    const Vec2 m = iso.At(0.5f, 0.5f);
    Draw(c, m, {48, 46, 44, Rgb(0xcfc6d2), Rgb(0xb5acbf), 3});
    c.Fill(Oval(m - Vec2{0, 44}, {36, 17}), {Rgb(0x1d4f78), Rgb(0x3f9fc4)});
    // The posts stand on the rim, and the roof drawn at the end covers their tops: they reach 112,
    // while the roof begins at 108.
    for (const float x : {-40.f, 40.f})
        Beam(c, m + Vec2{x, -40}, m + Vec2{x, -112}, 9, palette::Wood);
    Beam(c, m + Vec2{-42, -94}, m + Vec2{42, -94}, 8, palette::Bark);
    c.Stroke(Shape().Move(m - Vec2{0, 92}).Line(m - Vec2{0, 62}), Rgb(0xf0dcb0), 3);
    c.Form(Box({m.X - 10, m.Y - 64, 20, 19}, 5), {Rgb(0xc98a50), Rgb(0x8f5a34)}, {.Round = 3});
    Cone(c, m - Vec2{0, 108}, 62, 48, Rgb(0xff7a55));
}

void Anchor(Canvas& c, Vec2 m) {
    const Color iron = Rgb(0x6f86b0);
    // Strokes a shape twice for a rounded look: a dark line and a thinner light one, moved up and
    // left. For a width of 17 these are 19 and 14, so an upright bar keeps a dark edge of 1 on the
    // left and 4 on the right.
    const auto line = [&](const Shape& shape, float w) {
        c.Stroke(shape, Darker(iron, 0.5f), w + 2);
        c.Stroke(shape.Moved({-1.5f, -1.5f}), Lighter(iron, 0.15f), w - 3);
    };
    Boulder(c, m + Vec2{0, 22}, {92, 36}, Rgb(0xd8cbb8), 4);
    c.At(m, 1, 9, [&] {
        line(Shape().Move({-46, -46}).Curve({-40, 8}, {40, 8}, {46, -46}), 17);
        line(Shape().Move({0, -4}).Line({0, -104}), 15);
        line(Shape().Move({-26, -84}).Line({26, -84}), 12);
        line(Circle({0, -118}, 13), 10);
        for (const float x : {-46.f, 46.f})
            c.Fill(Polygon({{x - 15, -42}, {x, -68}, {x + 15, -42}}, 3), Lighter(iron, 0.1f));
    });
}

void Umbrella(const Iso& iso) {
    Canvas& c = iso.Picture();
    Block(iso, {0.1f, 0.3f, 0}, {0.9f, 0.4f, 0.06f}, Rgb(0x5fc9e0));
    Block(iso, {0.78f, 0.3f, 0.06f}, {0.2f, 0.4f, 0.08f}, Rgb(0xfff3d8));
    // The pole stands behind the lounger at y 0.78 but is drawn after it, because the canopy hangs
    // over it.
    const Vec2 foot = iso.At(0.6f, 0.78f), top = foot + Vec2{0, -126};
    Beam(c, foot, top, 6, Rgb(0xf4e6cc));
    for (int i = 0; i < 6; i++) {
        // Six panels of 26 cover -78 to 78. The rim height depends on the distance from the pole
        // alone, 26 in the middle and about 15 at the ends, so neighbours meet in the same point.
        // The control points lie 12 lower and make the scallops.
        const float a = -78 + float(i) * 26, b = a + 26;
        c.Fill(
            Shape()
                .Move(top - Vec2{0, 12})
                .Line(top + Vec2{a, 26 - std::abs(a) * 0.14f})
                .Curve(top + Vec2{a + 8, 38 - std::abs(a) * 0.14f},
                       top + Vec2{b - 8, 38 - std::abs(b) * 0.14f}, top + Vec2{b, 26 - std::abs(b) * 0.14f})
                .Close(),
            i % 2 ? Paint(Rgb(0xffffff), Rgb(0xe9dcc8)) : Paint(Rgb(0xff9a7a), Rgb(0xf0565a)));
    }
    c.Fill(Circle(top - Vec2{0, 13}, 5), palette::Gold);
}

void Barrels(const Iso& iso) {
    Canvas& c = iso.Picture();
    // Two cones joined at their widest make the belly: from 22 to 24 over a height of 20, then
    // back to 22 over 28.
    const auto barrel = [&](Vec2 at) {
        Draw(c, at, {22, 24, 20, Rgb(0xc98a50), Rgb(0xc98a50), 1});
        Draw(c, at - Vec2{0, 20}, {24, 22, 28, Rgb(0xd9985a), Rgb(0xd9985a), 1});
        for (const float up : {9.f, 36.f})
            c.Stroke(Shape()
                         .Move(at + Vec2{-21, -up})
                         .Curve(at + Vec2{-20, 16 - up}, at + Vec2{20, 16 - up}, at + Vec2{21, -up}),
                     Rgb(0x5f7396), 5);
    };
    barrel(iso.At(0.7f, 0.7f));
    barrel(iso.At(0.72f, 0.22f));
    barrel(iso.At(0.25f, 0.45f));
}

void Pot(Canvas& c, Vec2 m) {
    // Leaves go behind the pot first, then come the pot and its soil, and a second tuft covers the
    // soil from the front.
    Foliage(c, m - Vec2{0, 62}, {36, 29}, Rgb(0x62b84a), 4);
    Draw(c, m + Vec2{0, 4}, {20, 29, 36, Rgb(0xe8835a), Rgb(0xe8835a), 1});
    c.Fill(Oval(m - Vec2{0, 32}, {25, 11}), Rgb(0x7d4a30));
    Foliage(c, m - Vec2{0, 44}, {27, 12}, Rgb(0x62b84a), 5);
    for (int i = 0; i < 8; i++)
        Flower(c, m + Vec2{std::cos(float(i) * 2.4f) * 24, -64 + std::sin(float(i) * 2.4f) * 18}, 10,
               i % 2 ? Rgb(0xff7fa8) : palette::White);
}

// Two hoops, deep enough to walk through: the legs of a single one would not seem equally long.
void Arch(const Iso& iso) {
    Canvas& c = iso.Picture();
    constexpr float near = 0.24f, far = 0.76f;
    // Maps t from 0 to 1 onto the hoop. Up to 0.25 it climbs the far leg at y 1.7 to a height of
    // 1.02, then half a turn leads over the crown at 1.54, and from 0.75 it comes down the near
    // leg at y 0.3. The clamp keeps the legs upright.
    const auto at = [&](float x, float t) {  // up one leg, half a turn, and down the other
        const float turn = std::clamp(t * 2 - 0.5f, 0.f, 1.f) * 3.1416f;
        return iso.At(x, 1 + std::cos(turn) * 0.7f,
                      std::min({t * 4, 4 - t * 4, 1.f}) * 1.02f + std::sin(turn) * 0.52f);
    };
    // The bases are 0.32 deep, so starting at 1.54 and 0.14 centres them on the legs at 1.7 and
    // 0.3. Moving a leg means moving these too.
    for (const float y : {1.54f, 0.14f}) {
        Block(iso, {0.06f, y, 0}, {0.88f, 0.32f, 0.18f}, Rgb(0xf4ece6));
        for (int i = 0; i < 4; i++)
            Foliage(c, iso.At(0.84f - float(i) * 0.21f, y + 0.16f, 0.24f), {16, 11}, Rgb(0x58ab46), i);
    }
    const auto hoop = [&](float x, Color leaves) {
        for (int i = 0; i < 19; i++)
            Foliage(c, at(x, 0.05f + float(i) * 0.9f / 18), {15, 14}, leaves, i);
    };
    // Both hoops have grown over the ends of the bars between them.
    for (int i = 1; i < 8; i++)
        Beam(c, at(far, float(i) / 8), at(near, float(i) / 8), 5, Rgb(0xf4ece6));
    hoop(far, Rgb(0x4d9a44));
    hoop(near, Rgb(0x68ba4c));
    Dice dice(3);
    for (int i = 0; i < 17; i++)
        Flower(c, at(near, 0.05f + float(i) * 0.9f / 16) + Vec2{dice.Between(-6, 6), dice.Between(-5, 5)}, 10,
               i % 2 ? Rgb(0xff7f9f) : palette::White);
}

// --- Fences, roads and bridges.

void Fence(const Iso& iso, bool alongX) {
    Canvas& c = iso.Picture();
    // Swaps the axes, so that one drawing serves for both directions.
    const auto at = [&](float along, float up) {
        return alongX ? iso.At(along, 0.5f, up) : iso.At(0.5f, along, up);
    };
    const Color white = alongX ? Rgb(0xe3dcea) : Rgb(0xffffff);
    for (const float up : {0.14f, 0.3f}) {
        // The rails run over the full tile from 0 to 1 and so join those of the next tile.
        c.Stroke(Shape().Move(at(0, up)).Line(at(1, up)), Darker(white, 0.35f), 8);
        c.Stroke(Shape().Move(at(0, up + 0.015f)).Line(at(1, up + 0.015f)), white, 5.5f);
    }
    for (int i = 4; i >= 0; i--) {
        // Posts at 0.1 to 0.9 keep their distance of 0.2 across the border of two tiles as well.
        const Vec2 foot = at(0.1f + float(i) * 0.2f, 0);
        c.Form(Polygon({foot + Vec2{-7, 2}, foot + Vec2{-7, -36}, foot + Vec2{0, -46}, foot + Vec2{7, -36},
                        foot + Vec2{7, 2}},
                       2),
               {white, Darker(white, 0.16f)}, {.Round = 2});
    }
}

void Wall(const Iso& iso, bool alongX) {
    // The offset of 0.36 and the thickness of 0.28 centre the wall on the tile, and the length of
    // 1 lets neighbours touch.
    Block(iso, alongX ? engine::Vec3{0, 0.36f, 0} : engine::Vec3{0.36f, 0, 0},
          alongX ? engine::Vec3{1, 0.28f, 0.4f} : engine::Vec3{0.28f, 1, 0.4f}, Rgb(0xcfc5d0), Stones);
}

void Hedge(const Iso& iso, bool alongX) {
    for (int i = 4; i >= 0; i--) {
        const float t = 0.1f + float(i) * 0.2f;
        Foliage(iso.Picture(), (alongX ? iso.At(t, 0.5f, 0.24f) : iso.At(0.5f, t, 0.24f)), {24, 25},
                Rgb(0x58ad45), i);
    }
}

void Road(const Iso& iso, int kind) {
    Canvas& c = iso.Picture();
    // Clipped to the outline of the tile, so that no stone or plank spills onto its neighbour.
    // Kinds other than 0 to 3 draw nothing.
    c.Clip(iso.Ground({0, 0, 1, 1}), [&] {
        iso.Top(0, 0, 1, 0, [&] {
            const Rect r{0, 0, 100, 100};
            if (kind == 0) Masonry(c, r, Rgb(0xe0d3be), 3, 25);
            if (kind == 1) Planks(c, r, Rgb(0xe0aa6c), 3, 20);
            if (kind == 2) Masonry(c, r, Rgb(0xe89a78), 5, 17);
            if (kind == 3) {
                c.Fill(Box(r), {Rgb(0xfbe3ae), Rgb(0xf0cd8c)});
                Speckle(c, r, Rgb(0xffffff, 0.9f), 4, 26, 3.5f);
                Speckle(c, r, Rgb(0xffab98, 0.9f), 5, 12, 3.5f);
            }
        });
    });
}

void Bridge(const Iso& iso, int state) {
    Canvas& c = iso.Picture();
    const float length = 4;
    const auto rail = [&](float y) {
        // Posts stand 0.97 apart from 0.05 to 3.93. The broken bridge lacks the middle one and, by
        // the return below, the ropes.
        for (int i = 4; i >= 0; i--) {
            if (state == 0 && i == 2) continue;
            Beam(c, iso.At(0.05f + float(i) * 0.97f, y, -0.1f), iso.At(0.05f + float(i) * 0.97f, y, 0.5f), 10,
                 palette::Wood);
        }
        if (state == 0) return;
        for (int i = 0; i < 4; i++)
            c.Stroke(Smooth({iso.At(0.05f + float(i) * 0.97f, y, 0.44f),
                             iso.At(0.53f + float(i) * 0.97f, y, 0.33f),
                             iso.At(1.02f + float(i) * 0.97f, y, 0.44f)},
                            false),
                     Rgb(0xf3dca8), 6);
    };
    rail(1.9f);
    for (int i = 19; i >= 0; i--) {
        // In the broken bridge the planks divisible by five are missing, as are 8 to 12, so 12 of
        // 20 remain. The pattern is computed and not random, and the sag of 0 to 0.06 likewise
        // depends on the number of the plank.
        if (state == 0 && (i * 7 % 5 == 0 || (i > 7 && i < 13))) continue;
        const float sag = state == 0 ? 0.02f * float(i * 3 % 4) : 0;
        Block(iso, {float(i) * length / 20, 0.1f, -sag}, {length / 20 - 0.02f, 1.8f, 0.08f},
              state == 0 ? Rgb(0xb39878)
              : i % 3    ? Rgb(0xa05a34)
                         : Rgb(0x84462c));
    }
    // The near railing comes after the planks and the far one before them, so that the deck lies
    // between the two.
    rail(0.1f);
}

}  // namespace

std::vector<Picture> WorldDecor() {
    std::vector<Picture> all;
    AddRound(all, "Decor_101", 1, 1.6f, 1, 0.5f, [](Canvas& c, Vec2 m, int) { Lamp(c, m); });
    AddRound(all, "Decor_8", 1, 1.2f, 1, 0.8f, [](Canvas& c, Vec2 m, int) { Anchor(c, m); });
    AddRound(all, "Decor_3", 1, 0.8f, 1, 0.6f, [](Canvas& c, Vec2 m, int) { Pot(c, m); });
    AddRound(all, "Decor_6", 1, 1, 1, 0.6f, [](Canvas& c, Vec2 m, int) { Signpost(c, m); });
    Add(all, {"Decor_1", {2, 2}, 0.9f, 2, [](const Iso& iso, int state) {
                  iso.Shadow({0.4f, 0.4f, 1.2f, 1.2f}, 0.4f);
                  iso.Picture().Group(WorldInk, [&] { Fountain(iso, state == 0); });
              }});
    AddBoxed(all, "Decor_2", {1, 1}, 0.6f, 0.3f, Bench);
    AddBoxed(all, "Decor_5", {1, 1}, 1.5f, 0.6f, Well);
    AddBoxed(all, "Decor_4", {1, 1}, 1.5f, 0.3f, Umbrella);
    AddBoxed(all, "Decor_7", {1, 1}, 0.6f, 0.3f, Barrels);
    // Two tiles deep along y, as the hoop reaches from 0.3 to 1.7.
    AddBoxed(all, "Decor_2001", {1, 2}, 1.6f, 0, Arch);

    // Fences and hedges run along x, and the map mirrors them for y. Walls are drawn for both.
    AddBoxed(all, "Decor_9", {1, 1}, 0.6f, 0, [](const Iso& iso) { Fence(iso, true); });
    AddBoxed(all, "Decor_10", {1, 1}, 0.6f, 0, [](const Iso& iso) { Hedge(iso, true); });
    AddBoxed(all, "DecorWall_6001", {1, 1}, 0.6f, 0, [](const Iso& iso) { Wall(iso, true); });
    AddBoxed(all, "DecorWall_6002", {1, 1}, 0.6f, 0, [](const Iso& iso) { Wall(iso, false); });
    for (int kind = 0; kind < 4; kind++)
        Add(all, {"DecorRoad_" + std::to_string(kind + 1), {1, 1}, 0, 1, [=](const Iso& iso, int) {
                      Road(iso, kind);
                  }});
    // The deck is 4 long and ends at y 1.9, which the footprint of 4 by 2 has to hold. State 0 is
    // the broken bridge and state 1 the whole one.
    Add(all, {.Type = "DecorBridge_2001",
              .Tiles = {4, 2},
              .Height = 0.6f,
              .States = 2,
              .Draw = [](const Iso& iso,
                         int state) { iso.Picture().Group(WorldInk, [&] { Bridge(iso, state); }); },
              .IsAfloat = true});
    return all;
}

}  // namespace art

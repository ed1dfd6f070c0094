// What lies about, what is found, and what decorates.
#include <cmath>

#include "content/art/Creatures.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// Fixes the plank width at 14 so the signature matches what Block takes as a painter for its
// sides. The last flag follows the shape of the face: it is set when the face is taller than wide
// and stays off for a square one.
void Boards(Canvas& c, const Rect& r, Color color, int seed) {
    Planks(c, r, color, seed, 14, r.Height > r.Width);
}
// The same adapter for masonry, passed to Block by Wall; the signature has to stay in step with
// Boards.
void Stones(Canvas& c, const Rect& r, Color color, int seed) {
    Masonry(c, r, color, seed, 15);
}

// --- Debris: the more states, the more strokes it takes.

void Rocks(Canvas& c, Vec2 m, float size, int state) {
    // Offsets are in picture units from the middle of the ground, and a negative Y goes up. Size
    // is the scale and also decides which stones exist at all.
    const Color stone = Rgb(0xb9c0cf), warm = Rgb(0xcbbba8);
    // Each later state leaves out the biggest stone still standing. At size 1.9 state 0 has the
    // tall boulder, state 1 loses it and lowers the warm one from 70 to 52 units before scaling,
    // and state 2 keeps the two small stones below. At size 1 neither condition holds, so one
    // state is enough.
    if (size > 1.5f && state == 0) Boulder(c, m + Vec2{6, 16}, {150 * size / 2, 165 * size / 2}, stone, 11);
    if (size > 1 && state < 2)
        Boulder(c, m + Vec2{-26 * size, 18}, {74 * size, (state ? 52 : 70) * size}, warm, 4);
    // The state goes into the seed, so the stones that remain get a different seed after each
    // strike.
    Boulder(c, m + Vec2{26 * size, 20}, {62 * size, 48 * size}, stone, 7 + state);
    Boulder(c, m + Vec2{-8 * size, 30}, {42 * size, 30 * size}, Lighter(warm, 0.15f), 9 + state);
    Tuft(c, m + Vec2{-46 * size, 30}, 22, palette::Leaf, 1);
    Tuft(c, m + Vec2{48 * size, 26}, 20, palette::Leaf, 2);
}

void BambooStalks(Canvas& c, Vec2 m, float size, int state) {
    // The seed depends on size alone, and each stalk takes two numbers in a fixed order. Stalk i
    // therefore gets the same depth and height in both states, though its place across changes
    // with the count.
    Dice dice(int(size * 10));
    // The number grows with the area: size 1 gives 5 stalks, size 1.6 gives int(12.8) = 12, and
    // state 1 takes away 3 to leave 9. The loop at the end lays down as many canes as were taken
    // here.
    const int count = int(5 * size * size) - state * 3;
    for (int i = 0; i < count; i++) {
        // Runs from 0 at the left to 1 at the right. A lone stalk gets 0.5, the middle, which also
        // avoids dividing by zero.
        const float t = count > 1 ? float(i) / float(count - 1) : 0.5f;
        const Vec2 foot = m + Vec2{(t - 0.5f) * 84 * size, dice.Between(-12, 20) * size};
        const float high = dice.Between(90, 135) * (0.7f + size * 0.3f), lean = (t - 0.5f) * 26;
        // Five segments make the cane, each ending 0.02 short of the next. The first runs from 0
        // to 0.18 of the height and the second starts at 0.2, which leaves the joints visible.
        // Every segment is stroked dark, then narrower in green, then with a thin light line moved
        // left.
        for (int k = 0; k < 5; k++) {
            const auto at = [&](float part) { return foot + Vec2{lean * part, -high * part}; };
            const Shape piece = Shape().Move(at(float(k) / 5)).Line(at(float(k + 1) / 5 - 0.02f));
            c.Stroke(piece, Rgb(0x4f8f36), 13);
            c.Stroke(piece, Rgb(0x8fce4a), 10);
            c.Stroke(piece.Moved({-2.5f, 0}), Rgb(0xd2f28e), 3);
        }
        for (int k = 0; k < 4; k++) {
            // Leaves sit at 0.55, 0.69, 0.83 and 0.97 of the stalk, the first to the left and then
            // on alternating sides.
            const Vec2 from = foot + Vec2{lean, -high} * (0.55f + float(k) * 0.14f);
            const float side = k % 2 ? 1.f : -1.f;
            c.Fill(LeafShape(from, from + Vec2{side * 34, -8 + float(k) * 5}, 12),
                   {Rgb(0xa5df5c), Rgb(0x539f3a)});
        }
    }
    // The cut canes lie in front, three per state, so state 0 has none.
    for (int i = 0; i < state * 3; i++)
        Beam(c, m + Vec2{-40.f + float(i) * 14, 10}, m + Vec2{float(i) * 14, 26}, 8, Rgb(0xa9d45c));
}

void CoralTree(Canvas& c, Vec2 foot, float s, Color color) {
    // Points and width are given as fractions of the tree's size s and measured from the foot. The
    // wide dark stroke has to come first, as the two narrower ones over it leave its edge showing
    // as an outline.
    const auto arm = [&](Vec2 a, Vec2 b, Vec2 d, float w) {
        const Shape line = Smooth({foot + a * s, foot + b * s, foot + d * s}, false);
        c.Stroke(line, Darker(color, 0.4f), w * s);
        c.Stroke(line.Moved({-1, -1.5f}), color, w * s * 0.78f);
        c.Stroke(line.Moved({-w * s * 0.16f, -2}), Lighter(color, 0.5f), w * s * 0.2f);
    };
    arm({0, 0}, {-0.3f, -0.5f}, {-0.7f, -0.85f}, 0.24f);
    // Starts at the middle point of the arm before it, so it reads as a side branch. Moving one of
    // the two means moving the other.
    arm({-0.3f, -0.5f}, {-0.26f, -0.8f}, {-0.34f, -1.1f}, 0.2f);
    arm({0, 0}, {0.32f, -0.45f}, {0.72f, -0.7f}, 0.24f);
    arm({0.34f, -0.45f}, {0.4f, -0.8f}, {0.3f, -1.06f}, 0.2f);
    arm({0, 0}, {0.02f, -0.6f}, {-0.02f, -1.35f}, 0.28f);
}

void Corals(Canvas& c, Vec2 m, float size, int state) {
    Boulder(c, m + Vec2{0, 24}, {88 * size, 34 * size}, Rgb(0xd8c3b8), 3);
    // The pink tree goes after the first strike. The orange one stays in both states, and the
    // violet one below depends on size rather than on state.
    if (state == 0) CoralTree(c, m + Vec2{-24 * size, 8}, 50 * size, Rgb(0xff7f8f));
    CoralTree(c, m + Vec2{26 * size, 10}, 42 * size, Rgb(0xffa85a));
    if (size > 1) CoralTree(c, m + Vec2{0, 20}, 34 * size, Rgb(0xb48cf0));
    for (const float x : {-40.f, 38.f})
        c.Fill(Circle(m + Vec2{x * size, 20}, 7), Paint::Ball(Rgb(0xffe0ea), 0.3f));
}

void Timber(Canvas& c, Vec2 m, float size, int state) {
    // A log is drawn lying flat around its own origin, then moved, scaled and turned as one piece.
    // Both ovals at x = 42 are the cut end with its ring, so they must follow the body.
    const auto log = [&](Vec2 at, float turn, float s) {
        c.At(m + at * size, size * s, turn, [&] {
            c.Form(Box({-50, -13, 96, 27}, 11), {Rgb(0xc99a72), Rgb(0x8f6648)}, {.Round = 5});
            c.Form(Oval({42, 0}, {9, 13}), Rgb(0xf5dab0), {.Round = 2});
            c.Stroke(Oval({42, 0}, {4.5f, 7}), Rgb(0xb98a5c), 2);
        });
    };
    // The top log is the one that disappears in state 1. It is drawn first, so the two lower logs
    // overlap it.
    if (state == 0) log({6, -20}, -14, 1);
    log({-8, 0}, 16, 1);
    log({4, 16}, -6, 0.9f);
    for (const float x : {-50.f, 46.f})
        Tuft(c, m + Vec2{x * size, 26}, 22, palette::Leaf, int(x));
}

void Thicket(Canvas& c, Vec2 m, float size, int state) {
    // The larger bush stands behind and is gone in state 1, leaving the front bush and the grass.
    if (state == 0) DrawBush(c, m + Vec2{8 * size, 2}, 104 * size, Rgb(0x7d9f45), 3);
    DrawBush(c, m + Vec2{-14 * size, 22}, 80 * size, Rgb(0x93b04c), 5);
    for (int i = 0; i < 5; i++)
        Tuft(c, m + Vec2{(float(i) - 2) * 24 * size, 30}, 26, Rgb(0xa9bd52), i);
}

void DeadPalm(Canvas& c, Vec2 m) {
    Beam(c, m + Vec2{0, 10}, m + Vec2{18, -104}, 18, Rgb(0xa58a74));
    // Six bark rings, each 17 units higher and 3 further right than the last, to follow the lean
    // of the trunk.
    for (int i = 0; i < 6; i++)
        c.Stroke(Shape()
                     .Move(m + Vec2{-7 + float(i) * 3, -4 - float(i) * 17})
                     .Line(m + Vec2{12 + float(i) * 3, -6 - float(i) * 17}),
                 Rgb(0x6d5848, 0.7f), 3);
    for (const float turn : {-160.f, -110.f, -60.f, -20.f, 190.f}) {
        // Degrees to radians.
        const float a = turn * 0.01745f;
        // The fixed 34 outweighs the 22 of the sine, so a tip ends between 12 and 56 units below
        // the crown and the fronds hang whatever their angle. For -110 degrees the drop is 34 -
        // 20.7, about 13.
        const Vec2 top = m + Vec2{18, -106}, tip = top + Vec2{std::cos(a) * 56, std::sin(a) * 22 + 34};
        c.Fill(LeafShape(top, tip, 15), {Rgb(0xd2b075), Rgb(0x9f7a4c)});
    }
}

// One row per kind of debris. Tiles is the side of its square ground. Size goes to Draw as the
// scale and also sets the width of the shadow. States is how many pictures are made, and Draw has
// to tell that many apart.
struct DebrisKind {
    const char* Type;
    float Tiles, Height, Size;
    int States;
    void (*Draw)(Canvas&, Vec2 middle, float size, int state);
};
// The drawing functions compare Size with thresholds such as 1 and 1.5, so changing a Size here
// can add or remove parts as well as scale them. The palm has one size and one state, so its
// lambda drops both arguments.
const DebrisKind Debris[] = {
    {"Debris_Stone_S_1", 1, 0.5f, 1, 1, Rocks},
    {"Debris_Stone_M_1", 1, 0.8f, 1.15f, 2, Rocks},
    {"Debris_Stone_XL_1", 2, 1.4f, 1.9f, 3, Rocks},
    {"Debris_Bamboo_S_1", 1, 1.6f, 1, 1, BambooStalks},
    {"Debris_Bamboo_M_1", 2, 1.4f, 1.6f, 2, BambooStalks},
    {"Debris_Coral_S_1", 1, 0.7f, 1, 1, Corals},
    {"Debris_Coral_M_1", 2, 0.9f, 1.7f, 2, Corals},
    {"Debris_Wood_S_1", 1, 0.5f, 1, 1, Timber},
    {"Debris_Wood_M_1", 2, 0.6f, 1.6f, 2, Timber},
    {"Debris_Bush_S_1", 1, 0.7f, 1, 1, Thicket},
    {"Debris_Bush_M_1", 2, 0.9f, 1.6f, 2, Thicket},
    {"Debris_PlantTree_1", 2, 1.1f, 1, 1, [](Canvas& c, Vec2 m, float, int) { DeadPalm(c, m); }},
};

// --- What holds rewards.

void Chest(Canvas& c, Vec2 foot, float s, Color wood, Color metal, bool open) {
    // Foot is the near bottom corner of the chest. The box is measured in tiles, while its faces
    // are painted in hundredths of a tile, hence the factors of 100 below.
    const Iso iso(c, foot);
    const float w = 0.78f * s, d = 0.52f * s, high = 0.36f * s;
    // Three straps 10 units wide: at the left edge, in the middle and at the right edge. On a face
    // 78 wide they start at 0, 34 and 68.
    const auto bands = [&](float width, float height, Color tint) {
        for (const float x : {0.f, width / 2 - 5, width - 10})
            c.Fill(Box({x, 0, 10, height}), {Lighter(tint, 0.25f), Darker(tint, 0.15f)});
    };
    // Has to come before the walls, which then cover the foot of the lid. At s = 1 the lid reaches
    // from 0.76 down to 0.32, a little below the rim at 0.36, so no gap opens between them.
    if (open) {
        // The lid stands up behind.
        iso.Right(0, d, high + 0.4f * s, [&] {
            Planks(c, {0, 0, w * 100, 44 * s}, Darker(wood, 0.35f), 3, 11);
            bands(w * 100, 44 * s, metal);
        });
    }
    iso.Left(0, 0, d, high, [&] {
        Planks(c, {0, 0, d * 100, high * 100}, Lighter(wood, 0.1f), 1, 12);
        bands(d * 100, high * 100, metal);
    });
    iso.Right(0, 0, high, [&] {
        Planks(c, {0, 0, w * 100, high * 100}, Darker(wood, 0.2f), 2, 12);
        bands(w * 100, high * 100, Darker(metal, 0.15f));
    });
    if (open) {
        // The clip keeps the dark inside 0.03 tile away from each edge, which leaves room for the
        // thickness of the walls.
        c.Clip(iso.Ground({0.03f, 0.03f, w - 0.06f, d - 0.06f}, high), [&] {
            c.Fill(iso.Ground({0, 0, w, d}, high), Rgb(0x4a2c30));
        });
        // The fixed seed repeats the same heap each time the chest is drawn.
        Dice dice(4);
        for (int i = 0; i < 26; i++) {
            const Vec2 at = iso.At(dice.Between(0.1f, w - 0.1f), dice.Between(0.1f, d - 0.1f),
                                   high + dice.Between(0, 0.14f));
            c.Fill(Oval(at + Vec2{0, 2}, {8 * s, 5.5f * s}), Rgb(0xb8701c));
            // Coins 0, 6, 12, 18 and 24 are green, the other 21 gold. The darker oval two units
            // lower gives each its edge.
            c.Fill(Oval(at, {8 * s, 5.5f * s}),
                   i % 6 == 0 ? Paint(Rgb(0x8ff0b8), Rgb(0x2fbf78)) : Paint(Rgb(0xfff0a0), Rgb(0xffb92e)));
        }
        const Vec2 light = iso.At(w / 2, d / 2, high + 0.2f);
        c.Fill(Circle(light, 60 * s), Paint::Glow(Rgb(0xfff2a0), 0.33f));
        // What follows builds the closed lid, so an open chest must leave here.
        return;
    }
    // The lid: an arch that runs along the long side.
    const float rise = 0.26f * s;
    const int steps = 7;
    // Seven flat strips make up the arch. They go from the back, where y is near d, to the front
    // at y = 0, so nearer strips cover farther ones.
    for (int i = steps - 1; i >= 0; i--) {
        // Gives depth and height of edge k on a half ellipse over the box. At s = 1 edge 0 is (0,
        // 0.36), edge 7 is (0.52, 0.36), and edges 3 and 4 are the highest at about 0.61.
        const auto rim = [&](int k) {
            const float a = 3.1416f * float(k) / float(steps);
            return std::pair{d / 2 - std::cos(a) * d / 2, high + std::sin(a) * rise};
        };
        const auto [y0, z0] = rim(i);
        const auto [y1, z1] = rim(i + 1);
        // Measured at the middle of the strip, so it peaks at 1 for i = 3, the top. Strips 0 to 2
        // face the front and get three quarters of it for the wood.
        const float sun = std::sin(3.1416f * (float(i) + 0.5f) / float(steps));
        const Color tint = Mix(Darker(wood, 0.25f), Lighter(wood, 0.3f), sun * (i > 2 ? 1.f : 0.75f));
        c.Fill(iso.Face({{0, y0, z0}, {w, y0, z0}, {w, y1, z1}, {0, y1, z1}}), tint);
        // The same three places as the straps on the walls, now in tiles: 0.1 tile is the 10 units
        // used there. Both must change together or the straps break at the rim.
        for (const float x : {0.f, w / 2 - 0.05f, w - 0.1f})
            c.Fill(iso.Face({{x, y0, z0}, {x + 0.1f, y0, z0}, {x + 0.1f, y1, z1}, {x, y1, z1}}),
                   Mix(Darker(metal, 0.25f), Lighter(metal, 0.35f), sun));
    }
    // The end of the arch, drawn last to cover the ends of the strips. The top of this face is y =
    // 0, so the arch lies at negative y. A cubic curve with both handles at one height rises to
    // three quarters of it, and 133 * 0.75 is about 100, which matches the rise of the strips.
    iso.Left(0, 0, d, high, [&] {
        c.Fill(Shape().Move({0, 0}).Curve({0, -rise * 133}, {d * 100, -rise * 133}, {d * 100, 0}).Close(),
               {Lighter(wood, 0.25f), wood});
        c.Stroke(Shape().Move({2, -2}).Curve({2, -rise * 130}, {d * 100 - 2, -rise * 130}, {d * 100 - 2, -2}),
                 metal, 7);
    });
    // The middle of the front top edge, where lid and box meet, so the lock spans both.
    const Vec2 lock = iso.At(w / 2, 0, high);
    c.Form(Box({lock.X - 9 * s, lock.Y - 7 * s, 18 * s, 22 * s}, 5), {Lighter(metal, 0.4f), metal},
           {.Round = 3});
    c.Fill(Circle(lock + Vec2{0, 3 * s}, 3.4f * s), palette::Ink);
}

void Clam(Canvas& c, Vec2 m, bool open) {
    DrawOyster(c, m - Vec2{0, 12}, 46, Rgb(0xff9fb8));
    // The oyster is the same in both states; the glow over it is what marks the open one.
    if (open) c.Fill(Circle(m - Vec2{0, 16}, 54), Paint::Glow(Rgb(0xffffff), 0.6f));
}

void Dynamite(Canvas& c, Vec2 m, bool large) {
    const float s = large ? 1.25f : 1;
    Draw(c, m + Vec2{0, 6}, {30 * s, 30 * s, 66 * s, Rgb(0xf04a48), Rgb(0xfff0c8), 3});
    c.Fill(Letters("TNT", "Cherry Bomb", 19 * s, m + Vec2{-2, -17 * s}), Rgb(0xc23a42));
    // The fuse starts near the top of the stick and ends at (22, -84 * s). The spark below is set
    // at (24, -85 * s), so the two must be moved together.
    c.Stroke(Smooth({m + Vec2{0, -58 * s}, m + Vec2{6, -80 * s}, m + Vec2{22, -84 * s}}, false),
             Rgb(0xf0dcb0), 5);
    c.Fill(Circle(m + Vec2{24, -85 * s}, 28), Paint::Glow(Rgb(0xffd23a), 0.9f));
    c.Fill(Star(m + Vec2{24, -85 * s}, 13, 6, 8, 1), Rgb(0xfffbd0));
}

void Blast(Canvas& c) {
    // Centred on the canvas, as this picture does not stand on tiles.
    const Vec2 m = c.Size() / 2;
    for (int i = 0; i < 11; i++) {
        // 0.5712 is a full turn divided by 11, so the puffs close the ring evenly.
        const float a = float(i) * 0.5712f;
        c.Form(Lump(m + Vec2{std::cos(a), std::sin(a)} * 124, {44, 40}, i), {Rgb(0xfff8ee), Rgb(0xe3cdbd)},
               {.Round = 12});
    }
    // The stars go from largest to smallest, since each covers the middle of the one before. The
    // first entry names its type, and the braced ones after it take that type.
    for (const auto& [r, color] : {std::pair{138.f, Rgb(0xff5a35)},
                                   {106.f, Rgb(0xff9a2c)},
                                   {74.f, Rgb(0xffd84a)},
                                   {42.f, Rgb(0xfffbe0)}})
        c.Form(Star(m, r, r * 0.66f, 12, r * 0.16f, r), Paint::Ball(color, 0.2f),
               {.Round = 10, .Light = 0.5f});
}

void Wheel(Canvas& c, Vec2 m) {
    Beam(c, m + Vec2{-52, 10}, m + Vec2{0, -112}, 13, palette::Wood);
    Beam(c, m + Vec2{52, 10}, m + Vec2{0, -112}, 13, palette::Wood);
    const Vec2 hub = m - Vec2{0, 112};
    c.Form(Circle(hub, 82), {Rgb(0xffdc6a), Rgb(0xe5952a)}, {.Round = 6});
    constexpr Color colors[] = {palette::Coral, palette::Sun, Rgb(0x5fc9e0), Rgb(0x8fd45a)};
    // Eight sectors of an eighth of a turn share four colours, so opposite sectors match.
    for (int i = 0; i < 8; i++) {
        const float a = float(i) * 0.7854f, b = a + 0.7854f, m2 = (a + b) / 2;
        const auto rim = [&](float angle, float r) {
            return hub + Vec2{std::cos(angle), std::sin(angle)} * r;
        };
        // One cubic curve stands for the outer arc. Its handles sit a third of the angle in, at
        // radius 72.5 instead of 70, which brings the middle of the curve to about 70.07 from the
        // hub.
        c.Fill(Shape()
                   .Move(hub)
                   .Line(rim(a, 70))
                   .Curve(rim(a + 0.26f, 72.5f), rim(b - 0.26f, 72.5f), rim(b, 70))
                   .Close(),
               {Lighter(colors[i % 4], 0.25f), colors[i % 4]});
        c.Fill(Circle(rim(m2, 48), 8), Rgb(0xffffff, 0.85f));
        // Radius 76 puts the studs on the golden ring, between the sectors that end at 70 and the
        // edge at 82.
        c.Fill(Circle(rim(a, 76), 4), Rgb(0xfffbe0));
    }
    c.Form(Circle(hub, 17), Paint::Ball(palette::Gold, 0.3f), {.Round = 4});
    // The pointer comes last because its tip, 66 above the hub, reaches over the ring and 4 units
    // into the sectors.
    c.Form(Polygon({hub + Vec2{-14, -98}, hub + Vec2{14, -98}, hub + Vec2{0, -66}}, 4),
           {Rgb(0xff7a6a), palette::Red}, {.Round = 3});
}

// Serves both the land expansion marker and the plain decoration, which differ in the emoji alone.
void Signpost(Canvas& c, Vec2 m, const char* emoji) {
    Beam(c, m + Vec2{0, 8}, m - Vec2{0, 92}, 12, palette::Wood);
    c.Form(Polygon({m + Vec2{-52, -98}, m + Vec2{40, -98}, m + Vec2{60, -72}, m + Vec2{40, -46},
                    m + Vec2{-52, -46}},
                   6),
           {Rgb(0xf0bf7e), Rgb(0xb97a42)}, {.Round = 5});
    c.Emoji(emoji, m + Vec2{-4, -72}, 42);
    Tuft(c, m + Vec2{-12, 12}, 20, palette::Leaf, 1);
    Tuft(c, m + Vec2{14, 10}, 18, palette::Leaf, 2);
}

void Stall(const Iso& iso) {  // of the wandering trader
    Canvas& c = iso.Picture();
    // The three posts that stand behind the goods. The near one at (0.25, 0.25) has to wait until
    // the counter and goods are drawn.
    for (const Vec2 at : {Vec2{1.75f, 1.75f}, {0.25f, 1.75f}, {1.75f, 0.25f}})
        Beam(c, iso.At(at.X, at.Y), iso.At(at.X, at.Y, 1.6f), 9, palette::Wood);
    Block(iso, {0.3f, 0.3f, 0}, {1.4f, 1.1f, 0.5f}, Rgb(0xe0a869), Boards);
    const char* goods[] = {"🏺", "🍯", "🧵", "🎣", "🍍", "📜"};
    // Counting down draws the back row, 5 to 3 at y = 1.08, before the front row at y = 0.58.
    for (int i = 5; i >= 0; i--)
        c.Emoji(goods[i], iso.At(0.5f + float(i % 3) * 0.46f, 0.58f + float(i / 3) * 0.5f, 0.68f), 44);
    Beam(c, iso.At(0.25f, 0.25f), iso.At(0.25f, 0.25f, 1.6f), 9, palette::Wood);
    // Paints one striped panel of 160 by 60 units onto a slope. The stripes are 20 apart but 20.5
    // wide, so no seam shows between them. The rounded ends run to 70, ten units past the panel,
    // and hang over the eave.
    const auto canopy = [&](Vec2 a, Vec2 b, Vec2 d, float dark) {
        iso.Slope(a, b, d, {160, 60}, [&] {
            for (int i = 0; i < 8; i++) {
                const Color tint = Darker(i % 2 ? Rgb(0xfff8e8) : Rgb(0x9a6bd8), dark);
                c.Fill(Box({float(i) * 20, 0, 20.5f, 60}), {Lighter(tint, 0.12f), tint});
                c.Fill(Box({float(i) * 20, 46, 20, 24}, 10), Darker(tint, 0.12f));
            }
        });
    };
    const Vec2 top = iso.At(1, 1, 2.1f), left = iso.At(0.05f, 1.95f, 1.5f),
               corner = iso.At(0.05f, 0.05f, 1.5f), right = iso.At(1.95f, 0.05f, 1.5f);
    // Each side of the roof is a triangle cut from a parallelogram. Its lower edge is the eave and
    // its upper edge runs parallel with its middle at the top: left and corner are both shifted by
    // top minus their midpoint. The clip cuts it down to the triangle and keeps 24 units below the
    // eave for the scallops.
    c.Clip(Polygon({top, left + Vec2{0, 8}, left + Vec2{0, 24}, corner + Vec2{0, 24}}),
           [&] { canopy(left + top - (left + corner) / 2, corner + top - (left + corner) / 2, left, 0); });
    // The other side is the same construction, darkened by 0.3 to lie in shade.
    c.Clip(Polygon({top, corner + Vec2{0, 24}, right + Vec2{0, 24}, right + Vec2{0, 8}}), [&] {
        canopy(corner + top - (corner + right) / 2, right + top - (corner + right) / 2, corner, 0.3f);
    });
    c.Form(Circle(top, 9), palette::Gold, {.Round = 3});
}

// --- Decoration.

void Lamp(Canvas& c, Vec2 m) {
    // The glow comes first so that the lamp stands in front of it.
    c.Fill(Circle(m - Vec2{0, 128}, 52), Paint::Glow(Rgb(0xfff0a0), 0.6f));
    Draw(c, m + Vec2{0, 4}, {17, 12, 16, Rgb(0x35618f), Rgb(0x35618f), 1});
    Beam(c, m - Vec2{0, 10}, m - Vec2{0, 108}, 9, Rgb(0x3f6f9f));
    c.Form(Polygon({m + Vec2{-16, -144}, m + Vec2{16, -144}, m + Vec2{11, -108}, m + Vec2{-11, -108}}, 4),
           {Rgb(0xfffbd8), Rgb(0xffc84a)}, {.Round = 4});
    c.Form(Polygon({m + Vec2{-22, -142}, m + Vec2{0, -164}, m + Vec2{22, -142}}, 4),
           {Rgb(0x5f93c4), Rgb(0x2f5a88)}, {.Round = 4});
}

void Fountain(const Iso& iso) {
    Canvas& c = iso.Picture();
    const Vec2 m = iso.At(1, 1);
    const Color stone = Rgb(0xdcd3de);
    // The water lies on the rim, so its oval is raised by the bowl's height, followed by five
    // glints spread around it.
    const auto bowl = [&](Vec2 at, float r, float high) {
        Draw(c, at, {r * 0.92f, r, high, stone, stone, 1});
        c.Fill(Oval(at - Vec2{0, high}, {r * 0.86f, r * 0.42f}), {Rgb(0x3fb4d2), Rgb(0x8feaec)});
        for (int i = 0; i < 5; i++)
            c.Fill(Oval(at - Vec2{std::cos(float(i) * 1.3f) * r * 0.5f,
                                  high + std::sin(float(i) * 1.3f) * r * 0.2f},
                        {r * 0.13f, r * 0.035f}),
                   Rgb(0xffffff, 0.7f));
    };
    // Built from the bottom up, each part covering the foot of the next would be wrong, so the
    // order matters: lower bowl, stem, upper bowl, then water and finial. The lower water lies at
    // -28 and the upper at -80, which the heights of the jets below depend on.
    bowl(m + Vec2{0, 6}, 104, 34);
    Draw(c, m - Vec2{0, 24}, {17, 13, 50, stone, stone, 1});
    bowl(m - Vec2{0, 66}, 50, 14);
    for (const float x : {-1.f, 1.f, -0.5f, 0.5f})
        c.Stroke(Smooth({m + Vec2{0, -106}, m + Vec2{x * 26, -114}, m + Vec2{x * 44, -76}}, false),
                 Rgb(0xe6fcff, 0.9f), 5);
    // These streams take over just outside the ends of the upper jets, at 46 against 44, and land
    // at 72, inside the lower water, whose half width is about 89.
    for (const float x : {-1.f, 1.f})
        c.Stroke(Smooth({m + Vec2{x * 46, -76}, m + Vec2{x * 62, -64}, m + Vec2{x * 72, -26}}, false),
                 Rgb(0xd8f8ff, 0.9f), 6);
    Draw(c, m - Vec2{0, 78}, {9, 7, 20, stone, stone, 1});
    c.Fill(Circle(m - Vec2{0, 108}, 11), {Rgb(0xffffff), Rgb(0xaeeaf5)});
}

void Bench(const Iso& iso) {
    const Color wood = Rgb(0xe09a5a);
    // Back rest, legs, then seat: from far to near and from low to high, because later blocks
    // paint over earlier ones. The seat starts at 0.22, the height of the legs.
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
    for (const float x : {-40.f, 40.f})
        Beam(c, m + Vec2{x, -40}, m + Vec2{x, -112}, 9, palette::Wood);
    Beam(c, m + Vec2{-42, -94}, m + Vec2{42, -94}, 8, palette::Bark);
    // The rope ends at 62 above the middle and the bucket starts at 64, so the bucket hides its
    // end.
    c.Stroke(Shape().Move(m - Vec2{0, 92}).Line(m - Vec2{0, 62}), Rgb(0xf0dcb0), 3);
    c.Form(Box({m.X - 10, m.Y - 64, 20, 19}, 5), {Rgb(0xc98a50), Rgb(0x8f5a34)}, {.Round = 3});
    Cone(c, m - Vec2{0, 108}, 62, 48, Rgb(0xff7a55));
}

void Anchor(Canvas& c, Vec2 m) {
    const Color iron = Rgb(0x6f86b0);
    // A dark stroke 2 wider and a light one 3 narrower, moved up and left, give the iron its edge
    // and its shine. A width must stay above 3 for the light stroke to exist.
    const auto line = [&](const Shape& shape, float w) {
        c.Stroke(shape, Darker(iron, 0.5f), w + 2);
        c.Stroke(shape.Moved({-1.5f, -1.5f}), Lighter(iron, 0.15f), w - 3);
    };
    Boulder(c, m + Vec2{0, 22}, {92, 36}, Rgb(0xd8cbb8), 4);
    // Inside, coordinates count from m and the whole anchor is tilted by 9. The stone is drawn
    // outside so it stays level.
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
    const Vec2 foot = iso.At(0.6f, 0.78f), top = foot + Vec2{0, -126};
    Beam(c, foot, top, 6, Rgb(0xf4e6cc));
    for (int i = 0; i < 6; i++) {
        // Six panels 26 wide cover -78 to 78, and the b of one is the a of the next, so they meet.
        // The hem rises toward the sides: it hangs 26 below the top at the middle and about 15 at
        // the ends.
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
    // Two stacked pieces make the bulge: the lower widens from 22 to 24 over 20 units, the upper
    // narrows back to 22 over 28. The hoops are curves that dip in the middle to follow the round
    // front.
    const auto barrel = [&](Vec2 at) {
        Draw(c, at, {22, 24, 20, Rgb(0xc98a50), Rgb(0xc98a50), 1});
        Draw(c, at - Vec2{0, 20}, {24, 22, 28, Rgb(0xd9985a), Rgb(0xd9985a), 1});
        for (const float up : {9.f, 36.f})
            c.Stroke(Shape()
                         .Move(at + Vec2{-24, -up})
                         .Curve(at + Vec2{-22, 16 - up}, at + Vec2{22, 16 - up}, at + Vec2{24, -up}),
                     Rgb(0x5f7396), 5);
    };
    // The far barrel comes first, so that the nearer ones overlap it.
    barrel(iso.At(0.7f, 0.7f));
    barrel(iso.At(0.72f, 0.22f));
    barrel(iso.At(0.25f, 0.45f));
}

void Pot(Canvas& c, Vec2 m) {
    Foliage(c, m - Vec2{0, 62}, {36, 29}, Rgb(0x62b84a), 4);
    // Steps of 2.4 radians, close to the golden angle, keep eight flowers spread around the oval
    // without lining up.
    for (int i = 0; i < 8; i++)
        Flower(c, m + Vec2{std::cos(float(i) * 2.4f) * 24, -64 + std::sin(float(i) * 2.4f) * 18}, 10,
               i % 2 ? Rgb(0xff7fa8) : palette::White);
    // The pot covers the lower edge of the leaves behind it. The soil then closes its mouth, and a
    // last low row of leaves hides most of the soil.
    Draw(c, m + Vec2{0, 4}, {20, 29, 36, Rgb(0xe8835a), Rgb(0xe8835a), 1});
    c.Fill(Oval(m - Vec2{0, 32}, {25, 11}), Rgb(0x7d4a30));
    Foliage(c, m - Vec2{0, 44}, {27, 12}, Rgb(0x62b84a), 5);
}

void Arch(const Iso& iso) {
    Canvas& c = iso.Picture();
    const Vec2 a = iso.At(0.5f, 1.85f), b = iso.At(0.5f, 0.15f);
    const Shape arch = Shape()
                           .Move(a)
                           .Line(a - Vec2{0, 90})
                           .Curve(a - Vec2{0, 180}, b - Vec2{0, 196}, b - Vec2{0, 90})
                           .Line(b);
    c.Stroke(arch, Rgb(0xcbb090), 15);
    c.Stroke(arch, Rgb(0xfffaf0), 10);
    Dice dice(3);
    for (int i = 0; i < 26; i++) {
        // The garland follows the stroke above by formula. The first quarter climbs post a, the
        // last comes down post b, and the middle half spans the arch with a sine. At t = 0.5 it is
        // 90 + 74 = 164 above the line between the feet, against 163.5 for the curve, so the
        // numbers of both belong together.
        const float t = float(i) / 25;
        const Vec2 at =
            t < 0.25f ? a - Vec2{0, t * 4 * 90}
            : t > 0.75f
                ? b - Vec2{0, (1 - t) * 4 * 90}
                : Vec2{engine::Lerp(a.X, b.X, (t - 0.25f) * 2),
                       engine::Lerp(a.Y, b.Y, (t - 0.25f) * 2) - 90 - std::sin((t - 0.25f) * 6.283f) * 74};
        Foliage(c, at, {15, 13}, Rgb(0x5fb047), i);
        // Odd tufts carry a flower, pink for 1, 5, 9 and white for 3, 7, 11.
        if (i % 2)
            Flower(c, at + Vec2{dice.Between(-7, 7), dice.Between(-6, 6)}, 9,
                   i % 4 == 1 ? Rgb(0xff7f9f) : palette::White);
    }
}

// --- Fences, roads and bridges.

void Fence(const Iso& iso, bool alongX) {
    Canvas& c = iso.Picture();
    // Takes a distance along the fence, so one body draws both directions. The other axis stays at
    // 0.5, the middle of the tile.
    const auto at = [&](float along, float up) {
        return alongX ? iso.At(along, 0.5f, up) : iso.At(0.5f, along, up);
    };
    const Color white = alongX ? Rgb(0xe3dcea) : Rgb(0xffffff);
    // The rails run from edge to edge, from 0 to 1, so that fences on neighbouring tiles join.
    for (const float up : {0.14f, 0.3f}) {
        c.Stroke(Shape().Move(at(0, up)).Line(at(1, up)), Darker(white, 0.35f), 8);
        c.Stroke(Shape().Move(at(0, up + 0.015f)).Line(at(1, up + 0.015f)), white, 5.5f);
    }
    // Pickets stand at 0.1, 0.3 and so on to 0.9. The 0.1 left at each end adds up to the same 0.2
    // across a tile border, so a row of fences keeps its rhythm.
    for (int i = 4; i >= 0; i--) {
        const Vec2 foot = at(0.1f + float(i) * 0.2f, 0);
        c.Form(Polygon({foot + Vec2{-7, 2}, foot + Vec2{-7, -36}, foot + Vec2{0, -46}, foot + Vec2{7, -36},
                        foot + Vec2{7, 2}},
                       2),
               {white, Darker(white, 0.16f)}, {.Round = 2});
    }
}

void Wall(const Iso& iso, bool alongX) {
    // 0.36 plus half of 0.28 is 0.5, which centres the wall on the tile in line with fences and
    // hedges.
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
    // Keeps the surface within its own tile, so stones or planks cannot spill onto the neighbours.
    c.Clip(iso.Ground({0, 0, 1, 1}), [&] {
        iso.Top(0, 0, 1, 0, [&] {
            // The top is painted in hundredths of a tile, so this is one whole tile. Kinds are 0
            // to 3; another number would draw nothing.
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
    // In tiles, and equal to the width registered for the bridge in WorldThings. The posts in rail
    // have their spacing written out, 0.05 to 3.93, and do not follow this value.
    const float length = 4;
    const auto rail = [&](float y) {
        for (int i = 4; i >= 0; i--) {
            // State 0 is the broken bridge: its middle post is missing, and the return below
            // leaves out the ropes.
            if (state == 0 && i == 2) continue;
            Beam(c, iso.At(0.05f + float(i) * 0.97f, y, -0.1f), iso.At(0.05f + float(i) * 0.97f, y, 0.5f), 10,
                 palette::Wood);
        }
        if (state == 0) return;
        // One rope per gap between posts, 0.44 up at the posts and 0.33 halfway.
        for (int i = 0; i < 4; i++)
            c.Stroke(Smooth({iso.At(0.05f + float(i) * 0.97f, y, 0.44f),
                             iso.At(0.53f + float(i) * 0.97f, y, 0.33f),
                             iso.At(1.02f + float(i) * 0.97f, y, 0.44f)},
                            false),
                     Rgb(0xf3dca8), 6);
    };
    // The far rail goes before the planks and the near one after them, so the deck lies between
    // the two.
    rail(1.9f);
    for (int i = 19; i >= 0; i--) {
        // The broken deck loses planks 0, 5, 10 and 15 and the gap from 8 to 12, which leaves 12
        // of 20. The rule is fixed, so the picture is the same each time.
        if (state == 0 && (i * 7 % 5 == 0 || (i > 7 && i < 13))) continue;
        // Lowers the remaining planks by 0 to 0.06 tile in an uneven pattern: plank 1 by 0.06,
        // plank 2 by 0.04, plank 3 by 0.02.
        const float sag = state == 0 ? 0.02f * float(i * 3 % 4) : 0;
        Block(iso, {float(i) * length / 20, 0.1f, -sag}, {length / 20 - 0.02f, 1.8f, 0.08f},
              state == 0 ? Rgb(0xb39878)
              : i % 3    ? Rgb(0xe3ad6e)
                         : Rgb(0xd69a5a));
    }
    rail(0.1f);
}

}  // namespace

// Collects the pictures without drawing them: each entry pairs a key, ground, height and number of
// states with a function that draws one state. Two helpers cover the common cases, small for
// things drawn from the middle of their ground and boxed for things built on the tile grid.
std::vector<Picture> WorldThings() {
    std::vector<Picture> all;
    // On so many tiles each way; drawn from the middle of its ground, with a round shadow.
    const auto small = [&](std::string type, float tiles, float height, int states, float shadow,
                           std::function<void(Canvas&, Vec2 middle, int state)> draw) {
        // The drawing function holds its values by copy, because the parameters of small end with
        // this call while the function is handed on.
        Add(all,
            {std::move(type),
             {tiles, tiles},
             height,
             states,
             [=](const Iso& iso, int state) {
                 Canvas& c = iso.Picture();
                 const Vec2 m = iso.At(tiles / 2, tiles / 2);
                 // The shadow is offset to the lower right and painted before the group, so it
                 // lies under the object and stays out of the ink.
                 c.Soft(Oval(m + Vec2{14 * shadow, 12}, {62 * shadow, 27 * shadow}), Rgb(0x1c2b4a, 0.32f), 4);
                 c.Group(WorldInk, [&] { draw(c, m, state); });
             },
             0});
    };
    const auto boxed = [&](std::string type, Vec2 tiles, float height, float shadow,
                           std::function<void(const Iso&)> draw) {
        Add(all, {std::move(type), tiles, height, 1, [=](const Iso& iso, int) {
                      // A shadow of 0 means none, as for borders and the flower arch. Otherwise it
                      // keeps 0.2 tile from each edge, so a single tile gets one of 0.6 by 0.6.
                      if (shadow > 0) iso.Shadow({0.2f, 0.2f, tiles.X - 0.4f, tiles.Y - 0.4f}, shadow);
                      iso.Picture().Group(WorldInk, [&] { draw(iso); });
                  }});
    };

    for (const DebrisKind& kind : Debris)
        small(kind.Type, kind.Tiles, kind.Height, kind.States, kind.Size,
              [&kind](Canvas& c, Vec2 m, int state) { kind.Draw(c, m, kind.Size, state); });

    struct ChestKind {
        const char* Type;
        float Size;
        Color Wood, Metal;
    };
    // Must stay static: the drawing functions below keep references to these rows after this
    // function has returned.
    static constexpr ChestKind chests[] = {{"Treasure_1", 1, Rgb(0xc9824a), Rgb(0xffc93c)},
                                           {"Treasure_DR_1", 1, Rgb(0x5fa8c8), Rgb(0xe6eef8)},
                                           {"Treasure_Super_3001", 1.35f, Rgb(0xb0446a), Rgb(0xffd24a)},
                                           {"TreasureTime_1", 1.1f, Rgb(0x7a5fc0), Rgb(0x8ff0e6)},
                                           {"TreasureLockField_1", 1.1f, Rgb(0x8f7f78), Rgb(0x7f93b5)}};
    for (const ChestKind& chest : chests)
        small(chest.Type, 1, 1.1f, 2, chest.Size, [&chest](Canvas& c, Vec2 m, int state) {
            // Chest wants its near corner, so the middle is shifted left and down in proportion to
            // the size. State 1 is the open chest.
            Chest(c, m + Vec2{-9, 26} * chest.Size, chest.Size, chest.Wood, chest.Metal, state == 1);
        });
    small("Treasure_1001", 1, 0.7f, 2, 0.9f, [](Canvas& c, Vec2 m, int state) { Clam(c, m, state == 1); });
    small("Dynamite_1", 1, 0.9f, 1, 0.7f, [](Canvas& c, Vec2 m, int) { Dynamite(c, m, false); });
    small("Dynamite_2", 1, 1.1f, 1, 0.8f, [](Canvas& c, Vec2 m, int) { Dynamite(c, m, true); });
    // Added directly with its own key and pixel size, since it has no tiles, height or states.
    all.push_back({.Key = "World/Blast", .Size = {360, 360}, .Draw = [](Canvas& c) {
                       c.Group(WorldInk, [&] { Blast(c); });
                   }});
    small("RescueWheel_5001", 2, 1.8f, 1, 1, [](Canvas& c, Vec2 m, int) { Wheel(c, m); });
    small("LandExpansion_1", 1, 1, 1, 0.6f, [](Canvas& c, Vec2 m, int) { Signpost(c, m, "🗺"); });
    boxed("Trader_1", {2, 2}, 1.7f, 0.5f, Stall);
    // Entry i colours Feed_(i + 1). The array is local, so each drawing function copies its
    // colour.
    constexpr Color feeds[] = {Rgb(0xb48cf5), Rgb(0x6fb8e0), Rgb(0xffa93a)};
    for (int i = 0; i < 3; i++)
        small("Feed_" + std::to_string(i + 1), 1, 0.4f, 2, 0.8f,
              [food = feeds[i]](Canvas& c, Vec2 m, int state) {
                  Draw(c, m + Vec2{0, 12}, {40, 48, 26, Rgb(0xe0a060), Rgb(0xe0a060), 1});
                  c.Fill(Oval(m - Vec2{0, 14}, {40, 18}), {Rgb(0x7d4c30), Rgb(0xa56c44)});
                  if (state == 1)
                      for (int k = 0; k < 24; k++) {
                          // The square root spreads the 24 grains evenly over the area instead of
                          // crowding the middle, and 2.4 radians per step makes a spiral. The last
                          // term heaps them: the first grain, at the centre, is raised by the full
                          // 8 units and the outer ones by little more than 1.
                          const float far = std::sqrt(float(k) / 24) * 0.85f, a = float(k) * 2.4f;
                          c.Fill(Circle(m + Vec2{std::cos(a) * far * 38,
                                                 -19 + std::sin(a) * far * 16 - (1 - far) * 8},
                                        6),
                                 Paint::Ball(food, 0.3f));
                      }
              });
    small("Animal_1", 1, 0.9f, 1, 0.6f, [](Canvas& c, Vec2 m, int) {
        DrawJellyfish(c, m - Vec2{0, 36}, 38, Rgb(0xb48cf5));
    });
    small("Animal_2", 1, 0.7f, 1, 0.7f, [](Canvas& c, Vec2 m, int) {
        DrawOyster(c, m - Vec2{0, 14}, 36, Rgb(0xb9a3d8));
    });
    small("Animal_3", 1, 1, 1, 0.5f, [](Canvas& c, Vec2 m, int) {
        DrawSeaHorse(c, m - Vec2{0, 44}, 50, Rgb(0xffa93a));
    });

    small("Lamp", 1, 1.6f, 1, 0.5f, [](Canvas& c, Vec2 m, int) { Lamp(c, m); });
    small("Anchor", 1, 1.2f, 1, 0.8f, [](Canvas& c, Vec2 m, int) { Anchor(c, m); });
    small("FlowerPot", 1, 0.8f, 1, 0.6f, [](Canvas& c, Vec2 m, int) { Pot(c, m); });
    small("Signpost", 1, 1, 1, 0.6f, [](Canvas& c, Vec2 m, int) { Signpost(c, m, "🐚"); });
    boxed("Fountain", {2, 2}, 0.9f, 0.5f, Fountain);
    boxed("Bench", {1, 1}, 0.6f, 0.3f, Bench);
    boxed("Well", {1, 1}, 1.5f, 0.6f, Well);
    boxed("Umbrella", {1, 1}, 1.5f, 0.3f, Umbrella);
    boxed("Barrels", {1, 1}, 0.6f, 0.3f, Barrels);
    boxed("FlowerArch", {1, 2}, 1.6f, 0, Arch);

    // Fences and their like run along x or along y.
    const std::pair<const char*, void (*)(const Iso&, bool)> borders[] = {
        {"Fence", Fence}, {"Wall", Wall}, {"Hedge", Hedge}};
    // Makes two pictures of each border, with keys such as FenceX and FenceY.
    for (const auto& [name, draw] : borders)
        for (const bool alongX : {true, false})
            boxed(name + std::string(alongX ? "X" : "Y"), {1, 1}, 0.6f, 0,
                  [draw = draw, alongX](const Iso& iso) { draw(iso, alongX); });
    for (int kind = 0; kind < 4; kind++)
        Add(all, {"DecorRoad_" + std::to_string(kind + 1), {1, 1}, 0, 1, [=](const Iso& iso, int) {
                      // Drawn without the WorldInk group that the other pictures here use, and
                      // with height 0, as a road lies flat.
                      Road(iso, kind);
                  }});
    Add(all, {"DecorBridge_2001", {4, 2}, 0.6f, 2, [](const Iso& iso, int state) {
                  // The ground of 4 by 2 tiles must match Bridge, whose deck is 4 long and whose
                  // rails stand at 0.1 and 1.9.
                  iso.Picture().Group(WorldInk, [&] { Bridge(iso, state); });
              }});
    return all;
}

}  // namespace art

// What lies about and is cleared away, what is found, and the animals.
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

// --- Debris. Clearing one state leaves the next.

void Rocks(Canvas& c, Vec2 m, float size, int state) {
    // Builds the heap from back to front and drops the back stones as the state rises. At size
    // 1.9, state 0 shows the tall boulder, the warm one and two small ones. State 1 loses the tall
    // one, and state 2 keeps the two small ones with their tufts, which is all that a heap of size
    // 1 has.
    const Color stone = Rgb(0xb9c0cf), warm = Rgb(0xcbbba8);
    if (size > 1.5f && state == 0) Boulder(c, m + Vec2{6, 16}, {150 * size / 2, 165 * size / 2}, stone, 11);
    // This stone shrinks before it goes: its height is 70 in state 0 and 52 in state 1, both times
    // the size.
    if (size > 1 && state < 2)
        Boulder(c, m + Vec2{-26 * size, 18}, {74 * size, (state ? 52 : 70) * size}, warm, 4);
    Boulder(c, m + Vec2{26 * size, 20}, {62 * size, 48 * size}, stone, 7 + state);
    Boulder(c, m + Vec2{-8 * size, 30}, {42 * size, 30 * size}, Lighter(warm, 0.15f), 9 + state);
    Tuft(c, m + Vec2{-46 * size, 30}, 22, palette::Leaf, 1);
    Tuft(c, m + Vec2{48 * size, 26}, 20, palette::Leaf, 2);
}

// Stalks stand side by side and lean outwards like a fan, each made of five pieces with six leaves
// near its tip. What a higher state takes away from the standing ones comes back as cut stalks on
// the ground.
void BambooStalks(Canvas& c, Vec2 m, float size, int state) {
    // The seed leaves out the state, so both states begin with the same run of numbers. The stalks
    // still shift between them, because their places depend on the count.
    Dice dice(int(size * 10));
    // Grows with the square of the size: 1.6 gives 5 * 2.56 = 12.8, cut to 12, and state 1 leaves
    // 9 of them.
    const int count = int(5 * size * size) - state * 3;
    for (int i = 0; i < count; i++) {
        // Runs from 0 at the left to 1 at the right. A single stalk stands in the middle, which
        // also avoids a division by zero.
        const float t = count > 1 ? float(i) / float(count - 1) : 0.5f;
        const Vec2 foot = m + Vec2{(t - 0.5f) * 84 * size, dice.Between(-12, 20) * size};
        const float high = dice.Between(90, 135) * (0.7f + size * 0.3f), lean = (t - 0.5f) * 44;
        for (int k = 0; k < 5; k++) {
            const auto at = [&](float part) { return foot + Vec2{lean * part, -high * part}; };
            // Each piece stops 0.02 of the height before the next begins, to mark the joints: the
            // first runs from 0 to 0.18, the second from 0.2 to 0.38. The three strokes on it go
            // from dark and wide to light and narrow, so their order matters.
            const Shape piece = Shape().Move(at(float(k) / 5)).Line(at(float(k + 1) / 5 - 0.02f));
            c.Stroke(piece, Rgb(0x4f8f36), 13);
            c.Stroke(piece, Rgb(0x8fce4a), 10);
            c.Stroke(piece.Moved({-2.5f, 0}), Rgb(0xd2f28e), 3);
        }
        // Up at the top and drooping below it. Level leaves would join up to a fence.
        for (int k = 5; k >= 0; k--) {
            // The integer division puts the leaves in pairs: 0 and 1 at the tip, 2 and 3 at 0.86
            // of the way up, 4 and 5 at 0.72. Counting down paints the topmost pair last, over the
            // others.
            const Vec2 from = foot + Vec2{lean, -high} * (1 - float(k / 2) * 0.14f);
            const Vec2 way{dice.Between(26, 42) * (k % 2 ? 1.f : -1.f),
                           k < 2 ? dice.Between(-26, -4) : dice.Between(6, 30)};
            c.Fill(LeafShape(from, from + way, 11), {Rgb(0x86cf58), Rgb(0x3f9240)});
        }
    }
    // The three stalks that state 1 took away, now lying cut at the foot. In state 0 the loop does
    // nothing.
    for (int i = 0; i < state * 3; i++)
        Beam(c, m + Vec2{-40.f + float(i) * 14, 10}, m + Vec2{float(i) * 14, 26}, 8, Rgb(0xa9d45c));
}

// A round one, grooved like a brain.
void BrainCoral(Canvas& c, Vec2 foot, float r, Color color) {
    // The outline is given as multiples of the radius around the foot, so the coral rises about
    // one radius above it and bulges a little below.
    const Shape dome =
        Smooth({foot + Vec2{-r, 0}, foot + Vec2{-r * 0.86f, -r * 0.66f}, foot + Vec2{0, -r * 1.05f},
                foot + Vec2{r * 0.86f, -r * 0.66f}, foot + Vec2{r, 0}, foot + Vec2{0, r * 0.28f}});
    c.Form(dome, Paint::Ball(color, 0.3f), {.Round = r * 0.2f});
    // Also in units of the radius, with the foot as origin and y pointing down. They are scaled
    // and moved when drawn, so one table serves corals of any radius.
    static const std::vector<Vec2> grooves[] = {
        {{-0.02f, -0.9f}, {0.1f, -0.66f}, {-0.1f, -0.44f}, {0.08f, -0.2f}, {-0.02f, 0.06f}},
        {{0.3f, -0.84f}, {0.34f, -0.6f}, {0.58f, -0.56f}, {0.6f, -0.34f}, {0.34f, -0.3f}, {0.3f, -0.02f}},
        {{0.84f, -0.4f}, {0.84f, -0.14f}, {0.56f, -0.08f}, {0.5f, 0.1f}},
        {{-0.3f, -0.84f}, {-0.56f, -0.66f}, {-0.34f, -0.5f}, {-0.36f, -0.24f}, {-0.24f, 0.04f}},
        {{-0.8f, -0.52f}, {-0.6f, -0.36f}, {-0.8f, -0.14f}, {-0.54f, 0.06f}},
    };
    for (const auto& groove : grooves) {
        std::vector<Vec2> line;
        for (const Vec2 at : groove)
            line.push_back(foot + at * r);
        const Shape way = Smooth(line, false);
        // The light line lies slightly down and to the right, and the darker one goes over it.
        // What still shows of the light one looks like the lit edge of a groove.
        c.Stroke(way.Moved({r * 0.05f, r * 0.05f}), Lighter(color, 0.5f), r * 0.13f);
        c.Stroke(way, Mix(color, Rgb(0xb8401c), 0.62f), r * 0.1f);
    }
}

void Corals(Canvas& c, Vec2 m, float size, int state) {
    Boulder(c, m + Vec2{0, 26}, {96 * size, 36 * size}, Rgb(0xd8c3b8), 3);
    // The tall coral on the left belongs to state 0. In state 1 a low round one takes nearly the
    // same spot, while the other two corals stay as they were.
    if (state == 0) Coral(c, m + Vec2{-23 * size, 12}, 52 * size, Rgb(0xff6f80));
    Coral(c, m + Vec2{31 * size, 6}, 38 * size, Rgb(0xb987f0));
    if (state == 1)
        c.Group({.Ink = 2}, [&] { BrainCoral(c, m + Vec2{-25 * size, 12}, 17 * size, Rgb(0xff8fa0)); });
    c.Group({.Ink = 2}, [&] { BrainCoral(c, m + Vec2{17 * size, 19}, 22 * size, Rgb(0xffb650)); });
}

// A leaf of the sea along a line: its edges are wavy, and a rib runs up its middle. A dry one
// is stiff, and narrows to a point.
void Blade(Canvas& c, const std::function<Vec2(float)>& at, float width, Color tip, Color root,
           bool isDry = false) {
    // Six straight pieces are a close enough measure of the curve, since the length just decides
    // how many waves the edge gets.
    float length = 0;
    for (int i = 0; i < 6; i++)
        length += (at(float(i + 1) / 6) - at(float(i) / 6)).Length();
    // About two steps for each width of length, so waves keep their proportion on long and short
    // leaves. A length of 90 and a width of 26 give 6 steps; a stubby leaf still gets 4.
    const int steps = std::max(4, int(length / width * 2));
    std::vector<Vec2> left, right, rib;
    for (int i = 0; i <= steps; i++) {
        const float t = float(i) / float(steps);
        // The direction comes from two points close to t. Both are held within 0 and 1, so at the
        // ends it is measured to one side. The curve must not stand still there, as the next line
        // divides by the distance.
        Vec2 way = at(std::min(t + 0.02f, 1.f)) - at(std::max(t - 0.02f, 0.f));
        way = Vec2{-way.Y, way.X} / way.Length();
        // Half the width starts at 0.35 of its full value at the root and stops growing at t =
        // 0.25. Towards the tip a dry leaf narrows evenly to 0.15, a wet one stays broad and then
        // rounds off to 0.2. The 1.04 keeps the root above zero at t = 1.
        const float half = width / 2 * std::min(0.35f + t * 2.6f, 1.f) *
                           (isDry ? 1.15f - t : std::sqrt(1.04f - t * t * t)),
                    wave = (isDry ? 0.1f : 0.225f) * (i % 2 ? 1.f : -1.f);
        // The wave is added on one side and taken off on the other, so the leaf snakes instead of
        // swelling. A wet one has 1.2 on one side and 0.75 on the other, then the reverse at the
        // next step.
        left.push_back(at(t) + way * half * (0.975f + wave));
        right.push_back(at(t) - way * half * (0.975f - wave));
        // Leaving out the last point ends the rib short of the tip.
        if (i < steps) rib.push_back(at(t));
    }
    // The curve is asked for a point beyond its end here, so a function given for a dry leaf must
    // also work for values above 1. The point goes in twice to hold the tip sharp, like the
    // corners of the flag further down.
    if (isDry) left.insert(left.end(), 2, at(1.08f));
    // The right edge is added backwards, so the outline runs up one side and down the other
    // without crossing itself.
    left.insert(left.end(), right.rbegin(), right.rend());
    const Shape leaf = Smooth(left);
    // A dark copy, shifted a little, goes beneath and sets overlapping leaves apart.
    c.Fill(leaf.Moved({1.5f, 2}), Darker(root, 0.75f));
    c.Form(leaf, {tip, root}, {.Round = 3, .Light = 0.8f});
    c.Stroke(Smooth(rib, false), Lighter(Mix(tip, root, 0.5f), 0.5f), width * 0.13f);
}

// They all root in one line, behind stones.
Vec2 KelpRoot(Vec2 m, float size, int i, int count) {
    // Each leaf gets the middle of its own share of the line. Five at size 1 stand at -32, -16, 0,
    // 16 and 32 from the middle. Odd ones root 5 higher, which puts them in the back row that both
    // kelps draw first.
    return m + Vec2{((float(i) + 0.5f) / float(count) - 0.5f) * 80 * size, i % 2 ? 20.f : 25.f};
}

// Has to be drawn after the leaves, since these stones hide where they root.
void KelpStones(Canvas& c, Vec2 m, float size) {
    // Size 1 gives 4 stones and 1.7 gives 6. The spacing divides by one less than the count, so
    // the size must be at least 0.5.
    const int count = int(4 * size);
    for (int i = 0; i < count; i++)
        Boulder(c, m + Vec2{(float(i) / float(count - 1) - 0.5f) * 84 * size, i % 2 ? 34.f : 31.f},
                {i % 2 ? 36.f : 30.f, i % 3 ? 18.f : 23.f}, Rgb(0xd0c3b4), i + 7);
}

// Draws upright, swaying leaves in two rows and then the stones over their roots. The vault in
// WorldFinds uses it as well, as overgrowth.
void Kelp(Canvas& c, Vec2 m, float size, int state) {
    Dice dice(int(size * 9) + state);
    // Size 1.7 gives 8 leaves, and 6 in state 1. The size must be large enough for the state, or
    // no leaf is left and just the stones are drawn.
    const int count = int(5 * size) - state * 2;
    // The odd leaves go first and darker, as the back row; the even ones then cover them.
    for (const int row : {1, 0})
        for (int i = row; i < count; i += 2) {
            const Vec2 foot = KelpRoot(m, size, i, count);
            // Dividing by the size makes the lean the same for small and large clumps: an outer
            // leaf 32 from the middle at size 1 leans by 12.8. The sway changes sides after every
            // two leaves, so neighbours within a row bend opposite ways.
            const float high = dice.Between(78, 104) * (0.6f + size * 0.4f),
                        lean = (foot.X - m.X) * 0.4f / size,
                        sway = dice.Between(5, 8) * (i % 4 < 2 ? 1.f : -1.f), shade = row ? 0.25f : 0;
            Blade(
                c,
                [&](float up) {
                    // The lean grows with the square of the height, so a leaf leaves its root
                    // upright and tilts further up. The sine makes nearly one full wave along it.
                    return foot + Vec2{std::sin(up * 6) * sway + lean * up * up, -high * up};
                },
                26, Darker(Rgb(0x86d49a), shade), Darker(Rgb(0x3a9a66), shade));
        }
    KelpStones(c, m, size);
}

// Kelp that has dried, and hangs down to both sides.
void WiltedKelp(Canvas& c, Vec2 m, float size, int state) {
    Dice dice(7 + state);
    // Size 1 gives 5 leaves. Size 1.7 gives 7, and 5 in state 1.
    const int count = int(2 + 3 * size) - state * 2;
    for (const int row : {1, 0})
        for (int i = row; i < count; i += 2) {
            const Vec2 foot = KelpRoot(m, size, i, count);
            // How far out the leaf roots, between -1 and 1 whatever the size. The middle one has 0
            // and falls to the right. Outer leaves stay lower and reach further, so the clump
            // forms a dome: the height factor is 1.3 in the middle and 0.9 at 0.8.
            const float aside = (foot.X - m.X) / size / 40, side = aside < 0 ? -1.f : 1.f,
                        high =
                            dice.Between(76, 86) * (0.75f + size * 0.25f) * (1.3f - std::abs(aside) * 0.5f),
                        out = side * (30 + std::abs(aside) * 14), shade = row ? 0.3f : 0;
            Blade(
                c,
                [&](float part) {
                    // The leaf follows an arc of 2.5 radians. It is highest at about 0.63 of its
                    // length, then bends down until the tip hangs at 0.6 of that height. Past the
                    // end it keeps falling, which gives Blade a sensible point for the tip.
                    const float a = part * 2.5f;
                    return foot + Vec2{out * (1 - std::cos(a)) * 0.62f, -std::sin(a) * high};
                },
                24 + size * 6, Darker(Rgb(0xe8cf92), shade), Darker(Rgb(0x968a4c), shade), true);
        }
    KelpStones(c, m, size);
}

void Timber(Canvas& c, Vec2 m, float size, int state) {
    const Color wood = Rgb(0xc9a07a);
    // Draws one log around its own origin, with its cut end at the right. The offset is multiplied
    // by the size of the heap, while s scales this log alone.
    const auto log = [&](Vec2 at, float turn, float s) {
        c.Group({.Ink = 2}, [&] {
            c.At(m + at * size, size * s, turn, [&] {
                // The stump of a branch comes before the trunk, which then covers its lower end.
                c.Form(Polygon({{-8, -8}, {-26, -30}, {-17, -33}, {8, -10}}, 3),
                       {Lighter(wood, 0.2f), Darker(wood, 0.2f)}, {.Round = 3});
                c.Form(Smooth({{-54, -4},
                               {-46, -12},
                               {-10, -14},
                               {42, -13},
                               {46, 0},
                               {42, 14},
                               {-8, 13},
                               {-44, 12}}),
                       {Lighter(wood, 0.25f), Darker(wood, 0.45f)}, {.Round = 5});
                for (const auto& [x, y, length] :
                     {std::tuple{-40.f, -3.f, 34.f}, {0.f, 5.f, 30.f}, {-26.f, 7.f, 16.f}})
                    c.Stroke(Shape().Move({x, y}).Line({x + length, y + 1}),
                             Darker(wood, 0.7f).WithAlpha(0.6f), 1.6f);
                c.Form(Oval({42, 0}, {9, 13.5f}), Rgb(0xf5dfba), {.Round = 2});
                c.Stroke(Oval({42, 0}, {4.5f, 7}), Rgb(0xb98a5c), 2);
                for (const auto& [x, low, r] : {std::tuple{-38.f, -6.f, 11.f},
                                                {-22.f, -10.f, 14.f},
                                                {10.f, -10.f, 13.f},
                                                {24.f, -5.f, 10.f}})
                    Foliage(c, {x, low}, {r, r * 0.7f}, Rgb(0x7cba3c), int(x));
            });
        });
    };
    // The log furthest back lies there in state 0 only, and is drawn first so that the other two
    // overlap it.
    if (state == 0) log({6, -20}, -14, 1);
    log({-8, 0}, 16, 1);
    log({4, 16}, -6, 0.9f);
    for (const float x : {-50.f, 56.f})
        Tuft(c, m + Vec2{x * size, 26}, 22, palette::Leaf, int(x));
}

// One row for each kind of debris. Size goes to the drawing function, which decides by it how many
// parts to show; States is how many pictures the kind gets, counted from 0. A drawing function has
// to cope with each state its rows allow.
struct DebrisKind {
    const char* Type;
    float Tiles, Height, Size;
    int States;
    void (*Draw)(Canvas&, Vec2 middle, float size, int state);
};
// WorldFinds hands out drawing functions that refer to these rows, so the table must live as long
// as the pictures do.
const DebrisKind Debris[] = {
    {"Debris_Stone_S_1", 1, 0.5f, 1, 1, Rocks},
    {"Debris_Stone_M_1", 1, 0.8f, 1.15f, 2, Rocks},
    {"Debris_Stone_XL_1", 2, 1.4f, 1.9f, 3, Rocks},
    {"Debris_Bamboo_S_1", 1, 1.6f, 1, 1, BambooStalks},
    {"Debris_Bamboo_M_1", 2, 1.4f, 1.6f, 2, BambooStalks},
    {"Debris_Coral_S_1", 1, 0.7f, 1, 1, Corals},
    {"Debris_Coral_M_1", 2, 0.9f, 1.7f, 2, Corals},
    {"Debris_GooSeaLog_M_1", 2, 0.6f, 1.6f, 2, Timber},
    {"Debris_Kelp_S_1", 1, 1.1f, 1, 1, Kelp},
    {"Debris_Kelp_M_1", 2, 1.1f, 1.7f, 2, Kelp},
    {"Debris_WiltKelp_S_1", 1, 1.1f, 1, 1, WiltedKelp},
    {"Debris_WiltKelp_M_1", 2, 1.1f, 1.7f, 2, WiltedKelp},
};

// --- What holds rewards.

void Chest(Canvas& c, Vec2 foot, float s, Color wood, Color metal, bool open) {
    // Width, depth and height are in tiles, and the faces are painted with 100 units to a tile.
    // Everything is painted from back to front: a raised lid comes before the walls, a closed one
    // after them.
    const Iso iso(c, foot);
    const float w = 0.78f * s, d = 0.52f * s, high = 0.36f * s;
    // Three strips of metal, 10 units wide, at both ends and in the middle. The closed lid repeats
    // them 0.1 tiles wide, so they carry on from the walls over the arch.
    const auto bands = [&](float width, float height, Color tint) {
        for (const float x : {0.f, width / 2 - 5, width - 10})
            c.Fill(Box({x, 0, 10, height}), {Lighter(tint, 0.25f), Darker(tint, 0.15f)});
    };
    if (open) {
        // The lid stands up behind.
        iso.Right(0, d, high + 0.4f * s, [&] {
            // The lid is 44 tall but starts 40 above the rim, so its lower edge is tucked behind
            // the chest and leaves no gap.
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
        // The dark inside is kept 0.03 away from the edges, which leaves the rim of the walls to
        // be seen.
        c.Clip(iso.Ground({0.03f, 0.03f, w - 0.06f, d - 0.06f}, high), [&] {
            c.Fill(iso.Ground({0, 0, w, d}, high), Rgb(0x4a2c30));
        });
        // A fixed seed gives the same heap of coins each time the picture is drawn.
        Dice dice(4);
        for (int i = 0; i < 26; i++) {
            const Vec2 at = iso.At(dice.Between(0.1f, w - 0.1f), dice.Between(0.1f, d - 0.1f),
                                   high + dice.Between(0, 0.14f));
            c.Fill(Oval(at + Vec2{0, 2}, {8 * s, 5.5f * s}), Rgb(0xb8701c));
            // Every sixth piece is a green gem, 5 of the 26. The darker oval 2 below each one
            // gives it thickness.
            c.Fill(Oval(at, {8 * s, 5.5f * s}),
                   i % 6 == 0 ? Paint(Rgb(0x8ff0b8), Rgb(0x2fbf78)) : Paint(Rgb(0xfff0a0), Rgb(0xffb92e)));
        }
        const Vec2 light = iso.At(w / 2, d / 2, high + 0.2f);
        c.Fill(Circle(light, 60 * s), Paint::Glow(Rgb(0xfff2a0), 0.33f));
        // The rest draws the closed lid and its lock, which an open chest must not get.
        return;
    }
    // The lid: an arch that runs along the long side.
    const float rise = 0.26f * s;
    const int steps = 7;
    // Seven strips from the back to the front, so the nearer ones cover the edges of those behind.
    for (int i = steps - 1; i >= 0; i--) {
        const auto rim = [&](int k) {
            // Half a turn over the depth: k = 0 is the front edge, k = 7 the back edge, both at
            // the height of the walls, and the arch is highest in between.
            const float a = 3.1416f * float(k) / float(steps);
            return std::pair{d / 2 - std::cos(a) * d / 2, high + std::sin(a) * rise};
        };
        const auto [y0, z0] = rim(i);
        const auto [y1, z1] = rim(i + 1);
        // Brightness follows the arch: 1 on the middle strip and about 0.22 on the first and last.
        // The three front strips get less of it, as they face away from the light.
        const float sun = std::sin(3.1416f * (float(i) + 0.5f) / float(steps));
        const Color tint = Mix(Darker(wood, 0.25f), Lighter(wood, 0.3f), sun * (i > 2 ? 1.f : 0.75f));
        c.Fill(iso.Face({{0, y0, z0}, {w, y0, z0}, {w, y1, z1}, {0, y1, z1}}), tint);
        for (const float x : {0.f, w / 2 - 0.05f, w - 0.1f})
            c.Fill(iso.Face({{x, y0, z0}, {x + 0.1f, y0, z0}, {x + 0.1f, y1, z1}, {x, y1, z1}}),
                   Mix(Darker(metal, 0.25f), Lighter(metal, 0.35f), sun));
    }
    iso.Left(0, 0, d, high, [&] {
        // A curve with both handles at one height reaches three quarters of it. So 133 brings the
        // top to 100 times the rise, level with the strips of the lid.
        c.Fill(Shape().Move({0, 0}).Curve({0, -rise * 133}, {d * 100, -rise * 133}, {d * 100, 0}).Close(),
               {Lighter(wood, 0.25f), wood});
        c.Stroke(Shape().Move({2, -2}).Curve({2, -rise * 130}, {d * 100 - 2, -rise * 130}, {d * 100 - 2, -2}),
                 metal, 7);
    });
    const Vec2 lock = iso.At(w / 2, 0, high);
    c.Form(Box({lock.X - 9 * s, lock.Y - 7 * s, 18 * s, 22 * s}, 5), {Lighter(metal, 0.4f), metal},
           {.Round = 3});
    c.Fill(Circle(lock + Vec2{0, 3 * s}, 3.4f * s), palette::Ink);
}

// The shell is drawn alike both ways; being open just adds a white glow over it.
void Clam(Canvas& c, Vec2 m, bool open) {
    DrawOyster(c, m - Vec2{0, 12}, 46, Rgb(0xff9fb8));
    if (open) c.Fill(Circle(m - Vec2{0, 16}, 54), Paint::Glow(Rgb(0xffffff), 0.6f));
}

// The ground that a blast presses flat, and its light.
void Shockwave(Canvas& c) {
    // Nine ovals, half as high as they are wide to lie flat on the ground. The outermost is the
    // strongest at 0.68, and they fade inwards to 0.12. They are about 6 apart at the sides and 7
    // thick, so they merge into one band.
    const Vec2 m = c.Size() / 2;
    for (int i = 0; i < 9; i++) {
        const float far = 1 - float(i) * 0.035f;
        c.Stroke(Oval(m, {170 * far, 85 * far}), Rgb(0xfff3d0, 0.12f + float(8 - i) * 0.07f), 7);
    }
}

void Blast(Canvas& c) {
    const Vec2 m = c.Size() / 2;
    // Degrees to a direction. As y points down, negative angles point upwards.
    const auto way = [](float degrees) {
        return Vec2{std::cos(degrees * 0.01745f), std::sin(degrees * 0.01745f)};
    };
    // Smoke, above all upwards.
    for (const auto& [degrees, far, r] : {std::tuple{-150.f, 96.f, 46.f},
                                          {-118.f, 112.f, 52.f},
                                          {-82.f, 118.f, 56.f},
                                          {-48.f, 108.f, 50.f},
                                          {-16.f, 96.f, 42.f},
                                          {24.f, 98.f, 36.f},
                                          {156.f, 98.f, 38.f}})
        c.Form(Lump(m + way(degrees) * far, {r, r * 0.94f}, int(r)), {Rgb(0xb4a7ac), Rgb(0x6b5f70)},
               {.Round = 14, .Light = 0.8f});
    // No two flames are as long.
    const auto burst = [&](float size, float turn, const Paint& paint) {
        // One length for each of the eleven points. They stand 32.7 degrees apart, which closes
        // the circle, so the angle, the loop and this table have to change together. The longest,
        // 1.04 * 166 = 173, still fits the half width of 180 that the picture has.
        constexpr float reach[] = {1, 0.72f, 0.94f, 0.66f, 1.04f, 0.8f, 0.7f, 0.98f, 0.74f, 0.9f, 0.68f};
        std::vector<Vec2> points;
        for (int i = 0; i < 11; i++) {
            points.push_back(m + way(float(i) * 32.7f + turn) * size * reach[i]);
            // The notch between two flames lies half a step further on, at half the size.
            points.push_back(m + way(float(i) * 32.7f + turn + 16) * size * 0.5f);
        }
        c.Form(Polygon(points, 3), paint, {.Round = 9, .Light = 0.5f});
    };
    // From large and red to small and white, each covering the middle of the last. The turns
    // differ, so the points of the layers don't line up.
    burst(166, -96, {Rgb(0xff8a3a), Rgb(0xe8342c)});
    burst(124, -84, {Rgb(0xffcf3f), Rgb(0xff9326)});
    burst(78, -100, {Rgb(0xffffff), Rgb(0xfff08a)});
    for (const auto& [degrees, far, r] : {std::tuple{-164.f, 150.f, 13.f},
                                          {-62.f, 152.f, 15.f},
                                          {8.f, 156.f, 12.f},
                                          {52.f, 140.f, 15.f},
                                          {126.f, 146.f, 14.f}})
        Boulder(c, m + way(degrees) * far + Vec2{0, r}, {r * 2, r * 1.7f}, Rgb(0x8f8798), int(r + degrees));
}

// Shared by the stand and by the separate turning disc, so that the two match in size and colours.
void WheelDisc(Canvas& c, Vec2 hub) {
    c.Form(Circle(hub, 82), {Rgb(0xffdc6a), Rgb(0xe5952a)}, {.Round = 6});
    constexpr Color colors[] = {palette::Coral, palette::Sun, Rgb(0x5fc9e0), Rgb(0x8fd45a)};
    for (int i = 0; i < 8; i++) {
        // An eighth of a turn for each field. The four colours go round twice, so opposite fields
        // look alike.
        const float a = float(i) * 0.7854f, b = a + 0.7854f, m2 = (a + b) / 2;
        const auto rim = [&](float angle, float r) {
            return hub + Vec2{std::cos(angle), std::sin(angle)} * r;
        };
        // The two handles, 0.26 inwards from the corners and at 72.5, bend the outer edge into a
        // very close copy of a circle of radius 70.
        c.Fill(Shape()
                   .Move(hub)
                   .Line(rim(a, 70))
                   .Curve(rim(a + 0.26f, 72.5f), rim(b - 0.26f, 72.5f), rim(b, 70))
                   .Close(),
               {Lighter(colors[i % 4], 0.25f), colors[i % 4]});
        c.Fill(Circle(rim(m2, 48), 8), Rgb(0xffffff, 0.85f));
        // The pegs sit where two fields meet, on the gold ring between 70 and 82.
        c.Fill(Circle(rim(a, 76), 4), Rgb(0xfffbe0));
    }
    c.Form(Circle(hub, 17), Paint::Ball(palette::Gold, 0.3f), {.Round = 4});
}

// The disc is drawn at rest. On the map another one lies over it, which can turn.
void WheelStand(Canvas& c, Vec2 m) {
    // The legs and the post end at the hub, so the disc is painted after them and hides the joint.
    // The pointer comes last: its tip is 80 from the hub and just overlaps the rim at 82.
    const Vec2 hub = m - Vec2{0, 112};
    Beam(c, m + Vec2{-52, 10}, hub, 13, palette::Wood);
    Beam(c, m + Vec2{52, 10}, hub, 13, palette::Wood);
    Beam(c, hub, hub - Vec2{0, 92}, 9, palette::Wood);
    WheelDisc(c, hub);
    c.Form(Polygon({hub + Vec2{-16, -112}, hub + Vec2{16, -112}, hub + Vec2{0, -80}}, 4),
           {Rgb(0xff7a6a), palette::Red}, {.Round = 3});
}

void Stall(const Iso& iso) {  // of the wandering trader
    Canvas& c = iso.Picture();
    // Three posts stand behind or beside the counter. The fourth, at the near corner, has to wait
    // until the counter and the goods are drawn.
    for (const Vec2 at : {Vec2{1.75f, 1.75f}, {0.25f, 1.75f}, {1.75f, 0.25f}})
        Beam(c, iso.At(at.X, at.Y), iso.At(at.X, at.Y, 1.6f), 9, palette::Wood);
    Block(iso, {0.3f, 0.3f, 0}, {1.4f, 1.1f, 0.5f}, Rgb(0xe0a869), Boards);
    const char* goods[] = {"🏺", "🍯", "🧵", "🎣", "🍍", "📜"};
    // Counts down so that the far row, 3 to 5, is painted before the near one.
    for (int i = 5; i >= 0; i--)
        c.Emoji(goods[i], iso.At(0.5f + float(i % 3) * 0.46f, 0.58f + float(i / 3) * 0.5f, 0.68f), 44);
    Beam(c, iso.At(0.25f, 0.25f), iso.At(0.25f, 0.25f, 1.6f), 9, palette::Wood);
    // Paints one side of the roof as eight stripes on a sheet of 160 by 60. The stripes are half a
    // unit too wide so that no seam shows, and the rounded ends hang 10 below the sheet.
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
    // The sheet is as wide at the top as at the eaves, with the middle of its upper edge on the
    // peak. The clip cuts it to a triangle and leaves 24 below the eaves for the rounded ends.
    c.Clip(Polygon({top, left + Vec2{0, 8}, left + Vec2{0, 24}, corner + Vec2{0, 24}}),
           [&] { canopy(left + top - (left + corner) / 2, corner + top - (left + corner) / 2, left, 0); });
    c.Clip(Polygon({top, corner + Vec2{0, 24}, right + Vec2{0, 24}, right + Vec2{0, 8}}), [&] {
        canopy(corner + top - (corner + right) / 2, right + top - (corner + right) / 2, corner, 0.3f);
    });
    c.Form(Circle(top, 9), palette::Gold, {.Round = 3});
}

// How a chest looks while it gives what was in it.
void AddOpen(std::vector<Picture>& all, const std::string& type, float height,
             std::function<void(Canvas&, Vec2 middle, bool isOpen)> draw) {
    // The picture outlives this call, so the drawing function is moved into it. The suffix on the
    // key sets it apart from the closed one.
    all.push_back(Standing(type + "_State_Open", {1, 1}, height, [draw = std::move(draw)](const Iso& iso) {
        iso.Picture().Group(WorldInk, [&] { draw(iso.Picture(), iso.At(0.5f, 0.5f), true); });
    }));
}

}  // namespace

// The position is the foot of the barrel. The fuse starts near its lid, so a greater height lifts
// the fuse and spark along with it.
void DrawDynamite(Canvas& c, Vec2 m, float radius, float height) {
    Draw(c, m + Vec2{0, 6}, {radius, radius, height, Rgb(0xf04a48), Rgb(0xfff0c8), 3});
    c.Fill(Letters("TNT", "Cherry Bomb", radius * 0.7f, m + Vec2{-1, 4 + (radius - height) / 2}),
           Rgb(0xc23a42));
    const Vec2 top = m + Vec2{0, 8 - height}, spark = top + Vec2{23, -26};
    c.Stroke(Smooth({top, top + Vec2{5, -21}, spark}, false), Rgb(0xf0dcb0), 5);
    c.Fill(Circle(spark, 28), Paint::Glow(Rgb(0xffd23a), 0.9f));
    c.Fill(Star(spark, 13, 6, 8, 1), Rgb(0xfffbd0));
}

// Collects the pictures without drawing them yet. The drawing functions may run after this
// returns, so they may refer to tables that last, and must copy anything local.
std::vector<Picture> WorldFinds() {
    std::vector<Picture> all;
    for (const DebrisKind& kind : Debris)
        AddRound(all, kind.Type, kind.Tiles, kind.Height, kind.States, kind.Size,
                 [&kind](Canvas& c, Vec2 m, int state) { kind.Draw(c, m, kind.Size, state); });

    struct ChestKind {
        const char* Type;
        float Size;
        Color Wood, Metal;
    };
    // Static for the same reason: the drawing functions below keep a reference to their row.
    static constexpr ChestKind chests[] = {{"Treasure_1", 1, Rgb(0xc9824a), Rgb(0xffc93c)},
                                           {"Treasure_DR_1", 1, Rgb(0x5fa8c8), Rgb(0xe6eef8)},
                                           {"Treasure_Super_3001", 1.35f, Rgb(0xb0446a), Rgb(0xffd24a)},
                                           {"TreasureTime_1", 1.1f, Rgb(0x7a5fc0), Rgb(0x8ff0e6)},
                                           {"TreasureLock_1", 1.1f, Rgb(0x8f7f78), Rgb(0x7f93b5)},
                                           {"TreasureLockField_1", 1.1f, Rgb(0x8f7f78), Rgb(0x7f93b5)}};
    for (const ChestKind& chest : chests) {
        const auto draw = [&chest](Canvas& c, Vec2 m, bool isOpen) {
            Chest(c, m + Vec2{-9, 26} * chest.Size, chest.Size, chest.Wood, chest.Metal, isOpen);
        };
        // The vault is a ruin at first, so it has one state more.
        const bool isRuin = std::string_view(chest.Type).starts_with("Treasure_Super");
        // Small chests still get 1.1 of height; the vault needs its full 1.35.
        const float height = std::max(1.1f, chest.Size);
        AddRound(all, chest.Type, 1, height, isRuin ? 2 : 1, chest.Size, [=](Canvas& c, Vec2 m, int state) {
            if (isRuin && state == 0) {
                // In its first state the vault is tilted, with kelp and a boulder in front. Kelp
                // at size 0.9 and state 1 comes to int(4.5) - 2 = 2 leaves, few enough to leave
                // the chest in view.
                c.At(m, 1, -7, [&] { draw(c, {0, 6}, false); });
                Kelp(c, m + Vec2{0, 20}, 0.9f, 1);
                Boulder(c, m + Vec2{44, 30}, {44, 30}, Rgb(0xb9c0cf), 5);
            } else {
                draw(c, m, false);
            }
        });
        AddOpen(all, chest.Type, height, draw);
    }
    const auto clam = [](Canvas& c, Vec2 m, bool isOpen) { Clam(c, m, isOpen); };
    AddRound(all, "Treasure_1001", 1, 0.7f, 1, 0.9f, [=](Canvas& c, Vec2 m, int) { clam(c, m, false); });
    AddOpen(all, "Treasure_1001", 0.7f, clam);
    AddRound(all, "Dynamite_1", 1, 0.9f, 1, 0.7f, [](Canvas& c, Vec2 m, int) { DrawDynamite(c, m, 30, 66); });
    AddRound(all, "Dynamite_2", 1, 1.1f, 1, 0.8f, [](Canvas& c, Vec2 m, int) { DrawDynamite(c, m, 37, 82); });
    all.push_back({.Key = "World/Blast", .Size = {360, 360}, .Draw = [](Canvas& c) {
                       c.Group(WorldFlat, [&] { Blast(c); });
                   }});
    all.push_back({.Key = "World/Shockwave", .Size = {360, 200}, .Draw = Shockwave});
    AddRound(all, "RescueWheel_5001", 2, 1.9f, 1, 1, [](Canvas& c, Vec2 m, int) { WheelStand(c, m); });
    all.push_back({.Key = "World/WheelDisc", .Size = {184, 184}, .Draw = [](Canvas& c) {
                       c.Group(WorldFlat, [&] { WheelDisc(c, c.Size() / 2); });
                   }});
    AddRound(all, "LandExpansion_1", 1, 1.3f, 1, 0.6f, [](Canvas& c, Vec2 m, int) {
        // A flag, so that nobody takes this for a signpost.
        Beam(c, m + Vec2{0, 8}, m - Vec2{0, 122}, 11, palette::Wood);
        // The four outer corners are listed twice to keep them sharp, while the single points
        // between them, the notch at the free end included, are rounded.
        c.Form(Smooth({{-4, -122},
                       {-4, -122},
                       {-36, -112},
                       {-68, -116},
                       {-102, -108},
                       {-102, -108},
                       {-86, -78},
                       {-102, -44},
                       {-102, -44},
                       {-68, -52},
                       {-36, -48},
                       {-4, -58},
                       {-4, -58}})
                   .Moved(m),
               {Rgb(0xffe07a), Rgb(0xf2a132)}, {.Round = 6});
        c.Form(Circle(m - Vec2{47, 83}, 26), {Rgb(0xc4f2ff), Rgb(0x4fb4ea)}, {.Round = 3});
        c.Emoji("🏝", m - Vec2{47, 85}, 48);
        Tuft(c, m + Vec2{-12, 12}, 20, palette::Leaf, 1);
        Tuft(c, m + Vec2{14, 10}, 18, palette::Leaf, 2);
    });
    AddBoxed(all, "Trader_1", {2, 2}, 1.7f, 0.5f, Stall);
    constexpr Color feeds[] = {Rgb(0xb48cf5), Rgb(0x6fb8e0), Rgb(0xffa93a)};
    for (int i = 0; i < 3; i++)
        AddRound(all, "Feed_" + std::to_string(i + 1), 1, 0.4f, 3, 0.8f,
                 [food = feeds[i]](Canvas& c, Vec2 m, int state) {
                     Draw(c, m + Vec2{0, 12}, {40, 48, 26, Rgb(0xe0a060), Rgb(0xe0a060), 1});
                     c.Fill(Oval(m - Vec2{0, 14}, {40, 18}), {Rgb(0x7d4c30), Rgb(0xa56c44)});
                     // States 0, 1 and 2 leave 24, 16 and 8 grains in the trough.
                     const int portions = 3 - state;
                     for (int k = 0; k < 8 * portions; k++) {
                         // The grains follow a spiral. Its turn of 2.4 is close to the golden
                         // angle, and the square root spreads them evenly. Dividing by 24 in every
                         // state lets the heap shrink towards the middle: the last of 24 lies at
                         // 0.83, the last of 8 at 0.46.
                         const float far = std::sqrt(float(k) / 24) * 0.85f, a = float(k) * 2.4f;
                         // The closer a grain is to the middle, the higher it lies, by up to 5,
                         // which makes a mound of the flat spiral.
                         c.Fill(Circle(m + Vec2{std::cos(a) * far * 38,
                                                -13 + std::sin(a) * far * 13 - (1 - far) * 5},
                                       6),
                                Paint::Ball(food, 0.3f));
                     }
                 });
    // The animals are drawn around their middle, so each is lifted above the ground point by an
    // amount that suits its size.
    AddRound(all, "Animal_1", 1, 0.9f, 1, 0.6f, [](Canvas& c, Vec2 m, int) {
        DrawJellyfish(c, m - Vec2{0, 36}, 38, Rgb(0xb48cf5));
    });
    AddRound(all, "Animal_2", 1, 0.7f, 1, 0.7f, [](Canvas& c, Vec2 m, int) {
        DrawOyster(c, m - Vec2{0, 14}, 36, Rgb(0xb9a3d8));
    });
    AddRound(all, "Animal_3", 1, 1, 1, 0.5f, [](Canvas& c, Vec2 m, int) {
        DrawSeaHorse(c, m - Vec2{0, 44}, 50, Rgb(0xffa93a));
    });
    AddRound(all, "DecorWander_7001", 1, 0.5f, 1, 0.6f, [](Canvas& c, Vec2 m, int) {
        DrawCrab(c, m - Vec2{0, 12}, 34, Rgb(0xff7a5c));
    });
    return all;
}

}  // namespace art

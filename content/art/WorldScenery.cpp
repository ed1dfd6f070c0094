// What makes a location a landscape: things on the water, in the woods, on the moor, at the wharf and in its
// cellars.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// The water's light ring round what stands in it.
void Ripples(Canvas& c, Vec2 m, Vec2 radii) {
    // Has to be drawn before whatever stands in the water, since the dark oval would cover it. The
    // second ring is 1.22 times as wide and fainter, so the waves seem to run out.
    c.Fill(Oval(m + Vec2{6, 5}, radii * 1.02f), Rgb(0x0d4a6e, 0.3f));
    c.Stroke(Oval(m, radii), Rgb(0xf2fffb, 0.75f), 3);
    c.Stroke(Oval(m + Vec2{3, 3}, radii * 1.22f), Rgb(0xf2fffb, 0.3f), 2);
}

void RowingBoat(Canvas& c, Vec2 m) {
    const Color hull = Rgb(0x3f8fcf), wood = palette::Driftwood;
    // `along` and `across` run from -1 to 1 on the boat and are laid out slantwise in the picture.
    // The lift grows with the square, so it is 7 at the bow, nothing in the middle and about 6 at
    // the stern.
    const auto at = [&](float along, float across) {  // from the stern to the bow, which rises
        return m + Vec2{78, 19} * along + Vec2{-12, 21} * across - Vec2{0, along * along * 7};
    };
    // Shrinks the whole rim towards the middle of the boat: the same outline serves for the hull's
    // slices, the rim itself at 1.02 and the inside at 0.87.
    const auto outline = [&](float part) {
        const auto p = [&](float along, float across) { return at(along * part, across * part); };
        return Smooth({p(-0.94f, -0.55f), p(-0.94f, -0.55f), p(-0.4f, -1), p(0.35f, -0.88f), p(1, 0), p(1, 0),
                       p(0.35f, 0.88f), p(-0.4f, 1), p(-0.94f, 0.55f), p(-0.94f, 0.55f)});
    };
    // The hull is stacked from 34 slices, the lowest first, so that each covers all but the edge
    // of the one below. Every unit down takes one percent off the outline: the lowest is moved by
    // 17 and has 0.83 of the size. The slices less than 5 down form the light band under the rim.
    for (float low = 17; low > 0; low -= 0.5f)
        c.Fill(outline(1 - low * 0.01f).Moved({0, low}),
               low < 5 ? Rgb(0xf6f1e4) : Darker(hull, low * 0.025f));
    c.Form(outline(1.02f), {Lighter(hull, 0.5f), hull}, {.Round = 3});
    const Shape inside = outline(0.87f);
    c.Fill(inside, {Darker(wood, 0.6f), Darker(wood, 0.1f)});
    // The benches are drawn from side to side at full width, and the clip trims them to the
    // inside.
    c.Clip(inside, [&] {
        for (const float x : {-0.5f, 0.02f, 0.52f})
            Beam(c, at(x, -1), at(x, 1), 11, Lighter(wood, 0.15f));
    });
    // The oars lie over the rim, one to each side.
    for (const auto& [grip, lock, blade] : {std::tuple{at(-0.3f, -0.2f), at(0.1f, -0.94f), at(0.42f, -1.55f)},
                                            {at(-0.62f, 0.2f), at(-0.36f, 0.95f), at(-0.16f, 1.5f)}}) {
        // The direction from the lock to the blade at length 1, so that the 8 back and 26 forward
        // below are real distances. It needs the two points to differ.
        const Vec2 way = (blade - lock) / (blade - lock).Length();
        c.Group({.Ink = 1.5f}, [&] {
            Beam(c, grip, blade, 5, Rgb(0xe0a05c));
            c.Form(LeafShape(blade - way * 8, blade + way * 26, 19), {Rgb(0xffffff), Rgb(0xe8d8c0)},
                   {.Round = 3});
        });
        c.Fill(Circle(lock, 4), Rgb(0x35558a));
    }
}

void Lilies(Canvas& c, Vec2 m, int seed) {
    Dice dice(seed);
    const auto place = [&](int i) {
        // Each leaf turns by 2.4 radians and lies 6 further out than the last, from 12 to 48, so
        // they spiral outwards. The blossoms below ask for the same places again and so sit on
        // leaves 0, 3 and 6.
        const float angle = float(i) * 2.4f, far = 12 + float(i) * 6;
        return m + Vec2{std::cos(angle) * far * 1.25f, std::sin(angle) * far * 0.62f};
    };
    for (int i = 0; i < 7; i++) {
        const Vec2 at = place(i);
        const float size = dice.Between(12, 19);
        c.Fill(Oval(at + Vec2{3, 3}, {size, size * 0.5f}), Rgb(0x0d4a6e, 0.3f));
        c.Form(Oval(at, {size, size * 0.5f}), {Rgb(0x9bdc5c), Rgb(0x4a9f45)}, {.Round = 2});
        c.Stroke(Shape().Move(at).Line(at + Vec2{size * 0.8f, -size * 0.2f}), Rgb(0x3f8f44), 2.5f);
    }
    // A loop of its own, after all the leaves, or a later leaf could cover a blossom.
    for (const int i : {0, 3, 6}) {
        const Vec2 at = place(i) - Vec2{0, 6};
        c.Fill(Star(at, 12, 6, 7, 2), {Rgb(0xffffff), Rgb(0xff9fc4)});
        c.Fill(Circle(at, 3), palette::Sun);
    }
}

void Mushrooms(Canvas& c, Vec2 m, Color cap) {
    // All measures are taken from the foot and multiplied by `s`, so one drawing serves three
    // sizes. The cap follows the stem and hides its upper end.
    const auto one = [&](Vec2 foot, float s) {
        c.Form(Smooth({foot + Vec2{-7, 0} * s, foot + Vec2{-5, -26} * s, foot + Vec2{5, -26} * s,
                       foot + Vec2{7, 0} * s, foot + Vec2{0, 4} * s}),
               {palette::Cream, Rgb(0xd8c3a0)}, {.Round = 3});
        c.Form(Smooth({foot + Vec2{-22, -22} * s, foot + Vec2{-22, -22} * s, foot + Vec2{-14, -42} * s,
                       foot + Vec2{0, -49} * s, foot + Vec2{14, -42} * s, foot + Vec2{22, -22} * s,
                       foot + Vec2{22, -22} * s, foot + Vec2{0, -17} * s}),
               {Lighter(cap, 0.2f), cap}, {.Round = 6});
        for (const Vec2 dot : {Vec2{-8, -32}, Vec2{4, -40}, Vec2{11, -28}})
            c.Fill(Oval(foot + dot * s, Vec2{3.6f, 2.8f} * s), palette::White);
    };
    one(m + Vec2{20, 2}, 0.8f);
    one(m + Vec2{-8, 10}, 1.25f);
    one(m + Vec2{28, 18}, 0.6f);
    Tuft(c, m + Vec2{-32, 16}, 20, palette::Leaf, 3);
}

void Fern(Canvas& c, Vec2 m) {
    for (int i = 0; i < 9; i++) {
        // Nine fronds fan out from -170 to -10 degrees in steps of 20; the fifth, at -90, stands
        // upright. The further a frond is from it, the lower its tip is set, by up to 20.
        const float angle = (-170 + float(i) * 20) * 0.01745f;
        const Vec2 tip =
            m + Vec2{std::cos(angle) * 50, std::sin(angle) * 46 - 8 + std::abs(float(i) - 4) * 5};
        const Vec2 bow = (m + tip) / 2 - Vec2{0, 14};
        c.Stroke(Smooth({m, bow, tip}, false), Rgb(0x3d8a45), 3);
        for (int k = 1; k < 7; k++) {
            const float t = float(k) / 7;
            // Point t of the quadratic curve from m by way of `bow` to the tip, found by mixing
            // twice. The leaflets shrink along it, from 13.5 at the first to 6 at the last.
            const Vec2 at = (m * (1 - t) + bow * t) * (1 - t) + (bow * (1 - t) + tip * t) * t;
            const float size = 15 * (1 - t * 0.7f);
            c.Fill(LeafShape(at, at + Vec2{-size * 0.5f, size * 0.75f}, 6) +
                       LeafShape(at, at + Vec2{size * 0.9f, -size * 0.35f}, 6),
                   {Rgb(0x8fd35a), Rgb(0x4da04c)});
        }
    }
}

void Stump(Canvas& c, Vec2 m) {
    const Color bark = palette::Bark;
    c.Form(Smooth({m + Vec2{-44, 14}, m + Vec2{-30, -8}, m + Vec2{-27, -34}, m + Vec2{27, -34},
                   m + Vec2{30, -8}, m + Vec2{46, 12}, m + Vec2{16, 14}, m + Vec2{2, 22}, m + Vec2{-18, 14}}),
           {Lighter(bark, 0.2f), Darker(bark, 0.25f)}, {.Round = 6});
    // The cut surface is one unit above the body's upper edge and a little wider, so it closes the
    // outline. The rings are shares of the same oval and must move with it.
    c.Form(Oval(m + Vec2{0, -35}, {28, 13}), {Rgb(0xf0cf98), Rgb(0xd2a467)}, {.Round = 2});
    for (const float r : {0.7f, 0.42f, 0.16f})
        c.Stroke(Oval(m + Vec2{0, -35}, Vec2{28, 13} * r), Rgb(0xb07f48), 1.8f);
    Tuft(c, m + Vec2{-38, 18}, 20, palette::Leaf, 2);
    Tuft(c, m + Vec2{36, 18}, 24, palette::Leaf, 5);
}

void Crates(const Iso& iso) {
    const auto box = [&](float x, float y, float z, float size, int seed) {
        Block(iso, {x, y, z}, {size, size, size * 0.8f}, seed % 2 ? palette::Wood : palette::Driftwood,
              [](Canvas& canvas, const Rect& r, Color color, int s) { Planks(canvas, r, color, s, 14); });
    };
    // The farthest crate comes first and the nearer ones cover it. The last stands on the first: a
    // crate is 0.8 of its size high, and 0.46 * 0.8 gives the 0.37 it is raised by. Odd seeds also
    // choose the warmer wood.
    box(0.48f, 0.48f, 0, 0.46f, 1);
    box(0.05f, 0.42f, 0, 0.4f, 2);
    box(0.5f, 0.06f, 0, 0.36f, 4);
    box(0.5f, 0.5f, 0.37f, 0.34f, 3);
}

void Crystals(Canvas& c, Vec2 m, Color color) {
    c.Soft(Oval(m - Vec2{0, 20}, {70, 56}), Paint::Glow(color, 0.45f), 2);
    // Two faces share the edge that runs down from the tip, the left one light and the right one
    // dark, which makes the crystal look solid. `s` scales the height, but `lean` is added as it
    // is.
    const auto one = [&](Vec2 foot, float lean, float s) {
        const Vec2 top = foot + Vec2{lean, -84 * s};
        c.Fill(Polygon({foot + Vec2{-12, 0} * s, top + Vec2{-13, 22} * s, top, top + Vec2{2, 28} * s,
                        foot + Vec2{3, 6} * s}),
               {Lighter(color, 0.75f), color});
        c.Fill(Polygon({foot + Vec2{3, 6} * s, top + Vec2{2, 28} * s, top, top + Vec2{13, 20} * s,
                        foot + Vec2{13, 0} * s}),
               {Lighter(color, 0.15f), Darker(color, 0.5f)});
    };
    one(m + Vec2{4, -4}, 4, 1.15f);
    one(m + Vec2{-22, 4}, -22, 0.75f);
    one(m + Vec2{28, 6}, 24, 0.7f);
    one(m + Vec2{8, 14}, 8, 0.5f);
}

void Column(Canvas& c, Vec2 m) {
    const Color stone = Rgb(0xa9aec4);
    Masonry(c, {m.X - 30, m.Y - 8, 60, 20}, Darker(stone, 0.1f), 3, 20);
    // The shaft reaches 4 down into the base and 4 up behind the capital, which is drawn later, so
    // no gap shows at either joint.
    c.Form(Box({m.X - 22, m.Y - 150, 44, 146}, 4),
           {{{0, Lighter(stone, 0.2f)}, {0.4f, stone}, {1, Darker(stone, 0.55f)}}, {0, 0}, {1, 0}},
           {.Round = 4});
    for (const float x : {-10.f, 2.f, 13.f})
        c.Stroke(Shape().Move(m + Vec2{x, -140}).Line(m + Vec2{x, -12}), Darker(stone, 0.5f).WithAlpha(0.5f),
                 3);
    c.Form(Box({m.X - 31, m.Y - 168, 62, 22}, 5), {Lighter(stone, 0.3f), stone}, {.Round = 4});
    Tuft(c, m + Vec2{-24, 12}, 26, palette::Pine, 4);
}

}  // namespace

void DrawReeds(Canvas& c, Vec2 m, int seed) {
    Dice dice(seed);
    Tuft(c, m + Vec2{-20, 6}, 54, Rgb(0x6aa544), seed);
    Tuft(c, m + Vec2{18, 10}, 60, Rgb(0x7fb54c), seed + 1);
    for (int i = 0; i < 7; i++) {
        const Vec2 foot = m + Vec2{float(i) * 11 - 34, dice.Between(-6, 12)};
        const Vec2 top = foot + Vec2{dice.Between(-10, 10), -dice.Between(62, 96)};
        c.Stroke(Shape().Move(foot).Line(top), Rgb(0x6b9a3f), 3.4f);
        // Only the odd stalks carry a head, three of the seven. It hangs 8 below the tip, so that
        // the stalk sticks out above it.
        if (i % 2) c.Form(Oval(top + Vec2{0, 8}, {5, 14}), {Rgb(0xa8683a), Rgb(0x6f4026)}, {.Round = 3});
    }
}

void DrawDeadTree(Canvas& c, Vec2 foot, int seed) {
    const Color bark = Rgb(0x8a7466);
    const float side = seed % 2 ? 1.f : -1.f;
    // Thick where it begins, and pointed.
    const auto limb = [&](Vec2 from, Vec2 bow, Vec2 tip, float width) {
        // Points are given relative to the foot for a tree that faces right; an even seed turns
        // the sign of x and mirrors the whole tree.
        const auto at = [&](Vec2 p) { return foot + Vec2{p.X * side, p.Y}; };
        const Vec2 half{width / 2, 0};
        c.Form(Smooth({at(from - half), at(from - half), at(bow - half * 0.62f), at(tip), at(tip),
                       at(bow + half * 0.62f), at(from + half), at(from + half)}),
               {Lighter(bark, 0.25f), Darker(bark, 0.3f)}, {.Round = 4});
    };
    limb({3, -58}, {32, -92}, {46, -140}, 15);
    // Starts almost exactly at the bow of the limb before it, where that one is still thick enough
    // to hide the joint. The next pair on the left works the same way.
    limb({31, -92}, {52, -102}, {74, -124}, 9);
    limb({-2, -84}, {-26, -112}, {-34, -160}, 13);
    limb({-26, -112}, {-44, -122}, {-64, -142}, 8);
    limb({6, -4}, {26, 4}, {46, 14}, 14);
    limb({-6, -4}, {-26, 4}, {-44, 16}, 14);
    // The trunk comes last and covers the beginnings of all the boughs and roots.
    limb({0, 6}, {6, -70}, {-6, -184}, 30);
}

// Everything here takes one tile and has one look. `add` sets things on land with a cast shadow,
// `afloat` sets them in the water with ripples instead, and the crates draw themselves in tile
// coordinates because they are built from blocks.
std::vector<Picture> WorldScenery() {
    std::vector<Picture> all;
    const auto add = [&](const std::string& name, float height, float shadow,
                         std::function<void(Canvas&, Vec2 foot)> draw) {
        all.push_back(Standing(name, {1, 1}, height, [=](const Iso& iso) {
            const Vec2 foot = iso.At(0.5f, 0.5f);
            Canvas& c = iso.Picture();
            // A shadow of 0 means none at all, as for the crystals, which glow. Otherwise the
            // number scales both the offset and the size.
            if (shadow > 0) c.CastShadow(Oval(foot + Vec2{14, 10} * shadow, Vec2{52, 22} * shadow));
            c.Group(WorldInk, [&] { draw(c, foot); });
        }));
    };
    const auto afloat = [&](const std::string& name, float height, Vec2 ring,
                            std::function<void(Canvas&, Vec2 foot)> draw) {
        all.push_back(Standing(name, {1, 1}, height, [=](const Iso& iso) {
            const Vec2 middle = iso.At(0.5f, 0.5f) + Vec2{0, 22};  // the water lies lower than the land
            // An empty ring leaves the ripples out, as for the lilies and the reeds.
            if (ring.X > 0) Ripples(iso.Picture(), middle, ring);
            iso.Picture().Group(WorldInk, [&] { draw(iso.Picture(), middle); });
        }));
        // Marks the picture just added, so it must stay directly behind the push_back.
        all.back().IsAfloat = true;
    };

    afloat("Boat_1", 1.9f, {78, 24}, [](Canvas& c, Vec2 m) {
        DrawBoat(c, m - Vec2{4, 14}, 140, Rgb(0xe5505a));
    });
    afloat("Boat_2", 0.6f, {84, 28}, [](Canvas& c, Vec2 m) { RowingBoat(c, m - Vec2{0, 12}); });
    afloat("Buoy", 0.95f, {38, 16}, [](Canvas& c, Vec2 m) {
        // A broad float, and on it a cage with the light.
        const Vec2 deck = m - Vec2{0, 19}, top = m - Vec2{0, 66};
        Draw(c, m + Vec2{0, 2}, {27, 26, 21, Rgb(0xe8434a), Rgb(0xfff6ea), 3});
        c.Fill(Oval(deck, {23, 10.5f}), Rgb(0xfff6ea));
        c.Fill(Polygon({deck + Vec2{-15, -1}, top - Vec2{6, 0}, top + Vec2{6, 0}, deck + Vec2{15, -1},
                        deck + Vec2{0, 5}}),
               Rgb(0x7a2438));
        // The middle bar comes last and starts 6 lower than the others, at the front edge of the
        // deck, so it stands before them.
        for (const float x : {-15.f, 15.f, 0.f})
            c.Stroke(Shape().Move(deck + Vec2{x, x == 0 ? 5.f : -1.f}).Line(top + Vec2{x * 0.4f, 0}),
                     Rgb(0xe8434a), 5.5f);
        c.Stroke(Shape().Move(deck + Vec2{-11, -23}).Line(deck + Vec2{11, -23}), Rgb(0xfff6ea), 6);
        c.Form(Oval(top, {12, 5}), Rgb(0xb5303c), {.Round = 2});
        c.Form(Circle(top - Vec2{0, 10}, 9), Paint::Ball(palette::Sun), {.Round = 3});
    });
    for (const int i : {1, 2})
        afloat("SeaRock_" + std::to_string(i), 0.7f, i == 1 ? Vec2{62, 26} : Vec2{44, 19},
               [=](Canvas& c, Vec2 m) {
                   const Color stone = Rgb(0x9fa6b4);
                   // The first rock has its large boulder behind the small one, the second a small
                   // one in front, so a single boulder in the middle serves both.
                   if (i == 1) Boulder(c, m + Vec2{16, 6}, {78, 74}, stone, 5);
                   Boulder(c, m + Vec2{-16, 12}, {56, 42}, Darker(stone, 0.1f), 8);
                   if (i == 2) Boulder(c, m + Vec2{20, 10}, {36, 24}, stone, 3);
               });
    afloat("Lilies", 0.3f, {}, [](Canvas& c, Vec2 m) { Lilies(c, m - Vec2{0, 10}, 4); });
    afloat("Reeds", 1, {}, [](Canvas& c, Vec2 m) { DrawReeds(c, m, 3); });

    add("Mushrooms_1", 0.5f, 0.6f, [](Canvas& c, Vec2 m) { Mushrooms(c, m, Rgb(0xe5484a)); });
    add("Mushrooms_2", 0.5f, 0.6f, [](Canvas& c, Vec2 m) { Mushrooms(c, m, Rgb(0x58b8e8)); });
    add("Fern", 0.6f, 0.8f, [](Canvas& c, Vec2 m) { Fern(c, m + Vec2{0, 12}); });
    add("Stump", 0.5f, 0.8f, [](Canvas& c, Vec2 m) { Stump(c, m); });
    // The number is also the seed: 1 leans its first bough to the right, and 2 is its mirror
    // image.
    for (const int i : {1, 2})
        add("DeadTree_" + std::to_string(i), 2, 0.7f, [=](Canvas& c, Vec2 m) { DrawDeadTree(c, m, i); });
    add("Crystals_1", 1, 0, [](Canvas& c, Vec2 m) { Crystals(c, m, Rgb(0x58d6f0)); });
    add("Crystals_2", 1, 0, [](Canvas& c, Vec2 m) { Crystals(c, m, Rgb(0xb78bf5)); });
    add("Column", 1.9f, 0.7f, [](Canvas& c, Vec2 m) { Column(c, m); });
    all.push_back(Standing("Crates", {1, 1}, 0.8f, [](const Iso& iso) {
        iso.Shadow({0.1f, 0.1f, 0.8f, 0.8f}, 0.4f);
        iso.Picture().Group(WorldInk, [&] { Crates(iso); });
    }));
    return all;
}

}  // namespace art

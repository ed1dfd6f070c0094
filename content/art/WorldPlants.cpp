// Trees, bushes, fields and what grows in them, stage by stage.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// Reaches the pictures through the `leaves` array in WorldPlants, where it colours Tree_1 and
// Bush_1. The coconut palm and its sprout spell out the same value themselves, so a change here
// does not carry over to them.
constexpr Color Green = Rgb(0x62b83f);

// Builds one closed outline, up the left side and down the right. Picture y grows downwards, so
// height is subtracted from the foot. The half width w is stretched to 1.9 w at the ground and
// shrinks to 0.7 w at the top: a width of 18 gives 17.1 to each side below and 6.3 above. The last
// point bulges 7 below the foot, so the trunk does not end in a straight cut.
void Trunk(Canvas& c, Vec2 foot, float width, float height, Color color = palette::Bark) {
    const float w = width / 2;
    const Shape shape = Smooth({foot + Vec2{-w * 1.9f, 3}, foot + Vec2{-w * 1.9f, 3},
                                foot + Vec2{-w * 0.9f, -height * 0.25f}, foot + Vec2{-w * 0.7f, -height},
                                foot + Vec2{-w * 0.7f, -height}, foot + Vec2{w * 0.7f, -height},
                                foot + Vec2{w * 0.7f, -height}, foot + Vec2{w * 0.9f, -height * 0.25f},
                                foot + Vec2{w * 1.9f, 3}, foot + Vec2{w * 1.9f, 3}, foot + Vec2{0, 7}});
    c.Fill(shape, {{{0, Lighter(color, 0.12f)}, {0.35f, Lighter(color, 0.2f)}, {1, Darker(color, 0.6f)}},
                   {0.1f, 0},
                   {0.9f, 0}});
    // The marks start up to w from the middle, but the trunk is only 0.7 w wide at its top, so
    // without the clip some would lie outside it.
    c.Clip(shape, [&] {
        // Seeded by the height, so trunks of one height share their bark and a resized tree gets
        // other marks. A tree of size 190 is 85.5 high here and uses seed 85.
        Dice dice{int(height)};
        for (int i = 0; i < 6; i++) {
            const Vec2 at = foot + Vec2{dice.Between(-w, w), -dice.Between(0, height)};
            c.Stroke(Shape().Move(at).Line(at + Vec2{dice.Between(-2, 2), dice.Between(6, 16)}),
                     Darker(color, 0.6f).WithAlpha(0.6f), 1.8f);
        }
    });
}

// Fruit or blossoms on a crown.
void Deck(Vec2 center, Vec2 radii, int count, int seed, const std::function<void(Vec2)>& draw) {
    // The seed changes only the angles; how far out each piece lies depends on its index and the
    // count alone. Changing the count therefore moves every piece, not just the added ones. A
    // count of zero draws nothing and never reaches the division, which WorldPlants relies on for
    // a tree in blossom.
    Dice dice(seed);
    for (int i = 0; i < count; i++) {
        // Turning by about 137.5 degrees, the golden angle, each time keeps neighbours apart, and
        // the square root spreads them evenly over the area instead of crowding the middle. With
        // four pieces the distance runs from sqrt(0.125) * 0.78 = 0.28 to sqrt(0.875) * 0.78 =
        // 0.73 of the radii, so every centre stays well within the crown.
        const float far = std::sqrt((float(i) + 0.5f) / float(count)) * 0.78f,
                    angle = float(i) * 2.39996f + dice.Between(-0.3f, 0.3f);
        draw(center + Vec2{std::cos(angle), std::sin(angle)} * far * radii);
    }
}

// The darker disc is one unit larger and shifted down to the right, so it shows as a rim that is
// heavier on the shaded side. It has to come first, and the leaf last, because each fill covers
// what lies below.
void Fruit(Canvas& c, Vec2 at, float size, Color color) {
    c.Fill(Circle(at + Vec2{1, 1.5f}, size + 1), Darker(color, 0.95f));
    c.Fill(Circle(at, size), Paint::Ball(color, 0.4f));
    c.Fill(LeafShape(at + Vec2{0, -size * 0.8f}, at + Vec2{size * 0.9f, -size * 1.5f}, size * 0.6f),
           palette::Grass);
}

// A long thin oval joined to a round one leaves a nub at both ends, 14 against 10 from the middle.
// Turning about `at` tilts the fruit without moving it from the place Deck chose.
void Lemon(Canvas& c, Vec2 at, Color color) {
    const Shape shape = (Oval(at, {8, 10}) + Oval(at, {3.5f, 14})).Turned(25, at);
    c.Fill(shape.Moved({1, 1.5f}), Darker(color, 0.95f));
    c.Fill(shape, Paint::Ball(color, 0.4f));
}

// A pair on its stalks.
void Cherries(Canvas& c, Vec2 at, Color color) {
    const Vec2 left = at + Vec2{-8, 4}, right = at + Vec2{7, 6}, top = at + Vec2{2, -13};
    // One path runs from cherry to cherry over the shared top. It is drawn first so that the fruit
    // hides both of its ends.
    c.Stroke(Shape().Move(left).Line(top).Line(right), Darker(palette::Leaf, 0.9f), 2.5f);
    for (const Vec2 one : {left, right}) {
        c.Fill(Circle(one + Vec2{1, 1.5f}, 8), Darker(color, 0.95f));
        c.Fill(Circle(one, 7), Paint::Ball(color, 0.4f));
    }
}

// The boards form a block 0.09 high, and the soil is laid at 0.07 within a margin of 0.08, so a
// low rim stands above the earth. `planted` changes nothing but how dark the furrows are.
// Positions are in tiles and go through iso.At, while the stroke widths are in picture units and
// do not follow the size of the area.
void BedOfSoil(const Iso& iso, const Rect& area, int seed, bool planted) {
    Canvas& c = iso.Picture();
    const Color soil = Rgb(0x9a6238);
    Block(iso, {area.X, area.Y, 0}, {area.Width, area.Height, 0.09f}, Rgb(0xd9a566),
          [](Canvas& canvas, const Rect& r, Color color, int s) { Planks(canvas, r, color, s, 12); });
    const Rect bed{area.X + 0.08f, area.Y + 0.08f, area.Width - 0.16f, area.Height - 0.16f};
    // The furrow strokes are 13 wide and run to the very edge of the bed; the clip keeps them and
    // the crumbs off the boards.
    c.Clip(iso.Ground(bed, 0.07f), [&] {
        c.Fill(iso.Ground(bed, 0.07f), {Lighter(soil, 0.1f), Darker(soil, 0.15f)});
        // About three furrows to a tile. For the field in WorldPlants the bed is 1.88 - 0.16 =
        // 1.72 wide, which gives round(5.16) = 5 rows at x = 0.31, 0.66, 1.0, 1.34 and 1.69. The
        // crops are set at 0.3 + 0.35 per row, so the two must be changed together or the plants
        // leave their furrows.
        const int rows = int(std::round(bed.Width * 3));
        for (int i = 0; i < rows; i++) {
            const float x = bed.X + bed.Width * (float(i) + 0.5f) / float(rows);
            c.Stroke(Shape().Move(iso.At(x, bed.Y, 0.07f)).Line(iso.At(x, bed.Top(), 0.07f)),
                     Darker(soil, planted ? 0.6f : 0.5f), 13);
            // The ridge is narrower than the furrow below it, a little higher and moved by 0.03,
            // so that a dark strip of the first stroke remains visible beside it.
            c.Stroke(Shape().Move(iso.At(x + 0.03f, bed.Y, 0.09f)).Line(iso.At(x + 0.03f, bed.Top(), 0.09f)),
                     Lighter(soil, 0.16f), 8);
        }
        Dice dice(seed);
        for (int i = 0; i < 60; i++) {
            const Vec2 at =
                iso.At(bed.X + dice.Between(0, bed.Width), bed.Y + dice.Between(0, bed.Height), 0.08f);
            c.Fill(Oval(at, {dice.Between(1.5f, 3.4f), dice.Between(1, 2.2f)}),
                   dice.OneIn(2) ? Lighter(soil, 0.3f) : Darker(soil, 0.5f));
        }
    });
}

// How a crop looks from a green shoot to the harvest; `age` runs from 0 to 1.
struct Crop {
    const char* Name;
    // A plain function pointer, so the lambdas in the table can capture nothing and must get
    // everything through their arguments. WorldPlants passes the ages 0, 0.5 and 1, and the index
    // of the place, 0 to 24, as the seed, so that the plants of one field differ.
    void (*Plant)(Canvas&, Vec2 foot, float age, int seed);
};

// The common first stage of the crops that look alike when they come up. They call it below an age
// of 0.3, which in practice means age 0 and a tuft of size 13.
void Shoot(Canvas& c, Vec2 foot, float age, int seed) {
    Tuft(c, foot, 13 + age * 17, Rgb(0x7fce45), seed);
}

const Crop Crops[] = {
    {"Plant_2",
     [](Canvas& c, Vec2 foot, float age, int seed) {  // corn
         if (age < 0.3f) return Shoot(c, foot, age, seed);
         const float high = 20 + age * 38;
         c.Stroke(Shape().Move(foot).Line(foot - Vec2{0, high}), Rgb(0x5aa83c), 5);
         // The leaves alternate, the first to the left, and sit at 0.15, 0.33, 0.51 and 0.69 of
         // the stalk, so they climb with it as `high` grows from 39 at half age to 58 when ripe.
         for (int i = 0; i < 4; i++) {
             const float side = i % 2 ? 1.f : -1.f;
             const Vec2 from = foot - Vec2{0, high * (0.15f + float(i) * 0.18f)};
             c.Fill(LeafShape(from, from + Vec2{side * 20, -12 - age * 6}, 9),
                    {Rgb(0x9bdc57), Rgb(0x4f9f3a)});
         }
         if (age > 0.8f)
             for (const float side : {-1.f, 1.f}) {
                 // The left cob hangs at 0.72 of the height and the right one at 0.5, which puts
                 // them about 42 and 29 above the foot of a ripe plant. The husk starts below the
                 // cob and is drawn over it, so the cob seems to stick out of it.
                 const Vec2 cob = foot + Vec2{side * 6, -high * (side > 0 ? 0.5f : 0.72f)};
                 c.Fill(Oval(cob, {5.5f, 11}), {Rgb(0xffe25a), Rgb(0xf5a928)});
                 c.Fill(LeafShape(cob + Vec2{0, 12}, cob + Vec2{side * 8, -6}, 8), Rgb(0x7fc84a));
             }
         c.Stroke(Shape()
                      .Move(foot - Vec2{0, high})
                      .Line(foot - Vec2{5, high + 8})
                      .Move(foot - Vec2{0, high})
                      .Line(foot + Vec2{5, -high - 8}),
                  Rgb(0xf0cf6a), 3);
     }},
    {"Plant_6",
     [](Canvas& c, Vec2 foot, float age, int seed) {  // pumpkin
         Foliage(c, foot + Vec2{-4, -5 - age * 2}, {8 + age * 10, 6 + age * 5}, Rgb(0x4fa844), seed);
         // The flower belongs to the middle stage alone; it has to be gone when the fruit is
         // there, hence the upper limit that matches the one below.
         if (age > 0.4f && age < 0.8f) Flower(c, foot + Vec2{3, -10}, 8, palette::Sun);
         // Three overlapping ovals make one ribbed fruit. The middle one comes last in the list so
         // that it covers the inner edges of both sides.
         if (age > 0.8f)
             for (const float x : {-8.f, 8.f, 0.f})
                 c.Fill(
                     Oval(foot + Vec2{x + 2, -8}, {8, 10}),
                     {{{0, Rgb(0xffbf5a)}, {0.5f, Rgb(0xff9a2c)}, {1, Rgb(0xc95f1c)}}, {0.2f, 0}, {0.8f, 1}});
     }},
    {"Plant_1",
     [](Canvas& c, Vec2 foot, float age, int seed) {  // wheat
         Dice dice(seed);
         // The age itself is the share of gold, so the half-grown field stands halfway between
         // green and ripe. All the other tones of the plant are derived from this one colour.
         const Color stalk = Mix(Rgb(0x86c948), Rgb(0xf0b93c), age);
         if (age < 0.3f) {
             // Five blades fan out from a narrow foot: the outermost starts 4 from the middle and
             // ends about 10 from it, give or take 2.
             for (int i = -2; i <= 2; i++)
                 c.Stroke(Shape()
                              .Move(foot + Vec2{float(i) * 2, 0})
                              .Line(foot + Vec2{float(i) * 5 + dice.Between(-2, 2),
                                                -14 * dice.Between(0.85f, 1.1f)}),
                          Darker(stalk, 0.25f), 2.6f);
             return;
         }
         // Every ear by itself: together they would make a bag of it.
         for (const float x : {-11.f, 11.f, 0.f}) {
             // The neck is where stalk and ear meet. A ripe one stands 23 * 0.85 to 23 * 1.1 above
             // the foot, about 20 to 25, and the middle ear gets 6 more. Being last in the list,
             // the middle ear also lies in front of the other two.
             const Vec2 neck =
                 foot + Vec2{x * 0.9f, -(3 + age * 20) * dice.Between(0.85f, 1.1f) - (x == 0 ? 6.f : 0)};
             const float lean = x * 0.045f + dice.Between(-0.08f, 0.08f), size = 0.7f + age * 0.3f;
             // Converts a place on the ear into the picture: `far` is the way up from the neck,
             // `side` the way across. The lean pushes a point sideways in proportion to `far`, so
             // the whole ear tilts as one. With a lean of 0.5 and a size of 1, up(31, 0) lies 15.5
             // to the right of the neck and 31 above it.
             const auto up = [&](float far, float side) {
                 return neck + Vec2{side + far * lean, -far + std::abs(side) * 0.1f} * size;
             };
             c.Stroke(Smooth({foot + Vec2{x * 0.45f, 0}, foot + Vec2{x * 0.6f, -9}, neck}, false),
                      Darker(stalk, 0.3f), 2.8f);
             // The two awns run from 16 to 34, past the ear's tip at 31. Drawn before the ear,
             // they show only where they stick out of it.
             for (const float side : {-4.f, 4.f})
                 c.Fill(LeafShape(up(16, side * 0.6f), up(34, side), 2.5f), Lighter(stalk, 0.2f));
             // This dark leaf lies under all the grains and remains visible between them, which
             // keeps the pairs apart. It starts 3 below the neck and so hides the end of the
             // stalk.
             c.Fill(LeafShape(up(-3, 0), up(31, 0), 10 * size), Darker(stalk, 0.6f));
             // Four pairs of grains, each 5.6 further up than the last. As a grain is 9 long,
             // every pair covers the tips of the one below.
             for (int k = 0; k < 4; k++)
                 for (const float side : {-1.f, 1.f})
                     c.Fill(LeafShape(up(float(k) * 5.6f - 1, side), up(float(k) * 5.6f + 8, side * 6),
                                      5.2f * size),
                            {Lighter(stalk, 0.6f), stalk});
             c.Fill(LeafShape(up(20, 0), up(31, 0), 5 * size), Lighter(stalk, 0.35f));
         }
     }},
    {"Plant_3",
     [](Canvas& c, Vec2 foot, float age, int seed) {
         // Before the harvest only the green shows. Once the orange body is out of the ground, the
         // tuft below is raised by 9, so that it grows from the body's top and not from the soil.
         if (age > 0.8f) {
             c.Fill(Smooth({foot + Vec2{-9, -7}, foot + Vec2{0, -12}, foot + Vec2{9, -7}, foot + Vec2{6, 4},
                            foot + Vec2{-6, 4}}),
                    {Rgb(0xffa548), Rgb(0xf0702a)});
             c.Stroke(Shape().Move(foot + Vec2{-6, -4}).Line(foot + Vec2{1, -3}), Rgb(0xc9521f), 1.6f);
         }
         Tuft(c, foot + Vec2{0, age > 0.8f ? -9.f : 0.f}, 14 + age * 14, Rgb(0x58b83c), seed);
     }},
    {"Plant_4",
     [](Canvas& c, Vec2 foot, float age, int seed) {  // tomatoes
         if (age < 0.3f) return Shoot(c, foot, age, seed);
         const bool isRipe = age > 0.8f;
         c.Stroke(Shape().Move(foot + Vec2{2, 0}).Line(foot + Vec2{2, -22 - age * 22}), Rgb(0xd9a566), 3);
         // The leaves widen and climb with the stake, which is 33 high at half age and 44 at the
         // end; it is drawn first and so stands behind them.
         Foliage(c, foot + Vec2{0, -10 - age * 10}, {8 + age * 7, 10 + age * 10}, Rgb(0x55a83f), seed);
         // Unripe plants carry three small green fruits, ripe ones four larger red ones. The other
         // count gives Deck another spread, so the fruits do not ripen in exactly the same places.
         if (isRipe)
             Deck(foot + Vec2{0, -20}, {13, 17}, 4, seed, [&](Vec2 at) { Fruit(c, at, 5, Rgb(0xf5443c)); });
         else
             Deck(foot + Vec2{0, -13}, {14, 17}, 3, seed,
                  [&](Vec2 at) { Fruit(c, at, 3.8f, Rgb(0xc0ec70)); });
     }},
    {"Plant_7",
     [](Canvas& c, Vec2 foot, float age, int seed) {
         const float r = 5 + age * 12;
         if (age < 0.8f) {
             for (int i = 0; i < 6; i++) {
                 // Six leaves 60 degrees apart. The remainder turns the rosette by 0, 1 or 2
                 // radians, so that neighbours in the field do not look stamped.
                 const float angle = float(i) * 1.047f + float(seed % 3);
                 const Vec2 at =
                     foot + Vec2{0, -r * 0.6f} + Vec2{std::cos(angle), std::sin(angle) * 0.6f} * r * 0.75f;
                 c.Fill(Circle(at, r * 0.55f), {Rgb(0x9fe06a), Rgb(0x4ea348)});
             }
             return;
         }
         // Loose leaves around the head, which two more are wrapped round.
         const Vec2 head = foot - Vec2{0, 12};
         // Listed from the back to the front, because each leaf covers part of the one before it.
         // The dark oval under each is 1.2 larger on every side and serves as its edge.
         for (const Vec2 at : {Vec2{0, -9}, {-11, -3}, {11, -3}, {-9, 6}, {9, 6}, {0, 9}}) {
             c.Fill(Oval(head + at, {10, 8}), Rgb(0x1f6a3c));
             c.Fill(Oval(head + at - Vec2{0, 0.8f}, {8.8f, 6.8f}), {Rgb(0x7cc95c), Rgb(0x3f9a4a)});
         }
         c.Fill(Circle(head, 12.5f), Rgb(0x1f6a3c));
         const Shape ball = Circle(head, 11.3f);
         c.Fill(ball, Paint::Ball(Rgb(0xc4ee90), 0.3f));
         c.Clip(ball, [&] {
             // Each circle has a radius of 12 and its middle 10 to the side, so it reaches 2 past
             // the centre of the head: the second leaf laps over the first, and the ball stays
             // visible above them. The clip cuts off what would stick out to the sides.
             for (const float x : {-1.f, 1.f}) {
                 const Shape leaf = Circle(head + Vec2{x * 10, 5}, 12);
                 c.Fill(leaf, {Rgb(0xb4e67e), Rgb(0x7cc455)});
                 c.Stroke(leaf, Rgb(0xeaffcc), 1.6f);
             }
         });
     }},
    {"Plant_5",
     [](Canvas& c, Vec2 foot, float age, int seed) {
         Foliage(c, foot + Vec2{0, -6 - age * 2}, {7 + age * 9, 6 + age * 6}, Rgb(0x4fa844), seed);
         if (age > 0.4f && age < 0.8f)
             Deck(foot + Vec2{0, -9}, {13, 8}, 3, seed, [&](Vec2 at) { Flower(c, at, 6, palette::White); });
         if (age > 0.8f)
             Deck(foot + Vec2{0, -7}, {15, 10}, 4, seed, [&](Vec2 at) {
                 // Turned about its own place so that Deck's position still holds. The green cap
                 // is laid across it afterwards, 4 above the middle.
                 c.Fill(Drop(at, 4.6f, 6).Turned(180, at), {Rgb(0xff6a6a), Rgb(0xd92644)});
                 c.Fill(Oval(at - Vec2{0, 4}, {4, 1.8f}), palette::Grass);
             });
     }},
    {"Plant_8",
     [](Canvas& c, Vec2 foot, float age, int seed) {
         if (age < 0.3f) return Shoot(c, foot, age, seed);
         // The head rises from 31 above the foot at half age to 46 at the harvest. Stalk, bud and
         // blossom all hang on this one point.
         const Vec2 head = foot - Vec2{0, 16 + age * 30};
         c.Stroke(Shape().Move(foot).Line(head), Rgb(0x58a83c), 4);
         c.Fill(LeafShape(foot - Vec2{0, 10}, foot - Vec2{15, 20}, 7) +
                    LeafShape(foot - Vec2{0, 16}, foot + Vec2{15, -26}, 7),
                Rgb(0x6cc644));
         if (age < 0.8f) return c.Fill(Circle(head, 6), palette::Leaf);
         c.Fill(Star(head, 15, 9, 12, 2), {Rgb(0xffdf4a), Rgb(0xffab27)});
         c.Fill(Circle(head, 7), Paint::Ball(Rgb(0x9a5a30), 0.3f));
     }},
};

// A tree without `Bear` is taken for a palm: WorldPlants then chooses the sprouting nut, DrawPalm
// and Coconuts, and tests for null before it would call the pointer. Any new tree with a crown
// must therefore bring its own function, which draws one fruit, or one pair, at the place it is
// given.
struct FruitTree {
    const char* Name;
    Color Leaves, Blossom, Fruit;
    void (*Bear)(Canvas&, Vec2 at, Color) = nullptr;  // a palm has its own way
};
constexpr FruitTree FruitTrees[] = {
    {"PlantTree_1", Rgb(0x62b83f), Rgb(0xfff3b8), Rgb(0xa0683c)},            // coconut
    {"PlantTree_2", Rgb(0x4fae4c), Rgb(0xfffbe8), Rgb(0xffe03a), Lemon},     // lemon
    {"PlantTree_3", Rgb(0x6abf45), Rgb(0xffc9dd), Rgb(0xe5304a), Cherries},  // cherry
};

// The shadow falls to the right of the foot, by 20 at size 1, where it is 56 by 24 in radii.
// Callers cast it before they open the group with the plant, so it lies underneath.
void Shade(Canvas& c, Vec2 foot, float size) {
    c.CastShadow(Oval(foot + Vec2{size * 20, 5}, {size * 56, size * 24}));
}

void Sapling(Canvas& c, Vec2 foot, Color leaves) {
    // Few leaves, each of which is seen: a round crown would make a ball on a stick of it.
    const Vec2 fork = foot - Vec2{-1, 34};
    // The trunk is 35 high and the fork lies at 34, so the twigs begin inside its top and no gap
    // opens between them.
    Trunk(c, foot, 7, 35);
    for (const Vec2 way : {Vec2{-19, -18}, {20, -13}, {1, -35}}) {
        const Vec2 tip = fork + way;
        c.Stroke(Smooth({fork, fork + Vec2{way.X * 0.3f, way.Y * 0.6f}, tip}, false), palette::Bark, 4.5f);
        // A twig's leaves lean the way the twig goes. An angle of zero points straight up: the
        // twig 20 to the right gives 0.7 radians, its side leaves stand 1.2 to either side of
        // that, and the longer middle leaf comes last to lie on top.
        const float lean = way.X * 0.035f;
        for (const float turn : {-1.2f, 1.2f, 0.f}) {
            const float a = lean + turn;
            const Vec2 end = tip + Vec2{std::sin(a), -std::cos(a)} * (turn == 0 ? 31.f : 26.f);
            c.Fill(LeafShape(tip, end, 20), Darker(leaves, 0.75f));
            c.Fill(LeafShape(tip, end, 16), {Lighter(leaves, 0.4f), leaves});
            c.Stroke(Shape().Move(tip).Line(Lerp(tip, end, 0.75f)), Darker(leaves, 0.3f), 1.6f);
        }
    }
}

void SproutingCoconut(Canvas& c, Vec2 foot) {
    // The bud lies within the outline of the nut. Since the leaves are drawn first, the shell
    // covers the place where they meet.
    const Vec2 nut = foot - Vec2{0, 14}, bud = nut + Vec2{6, -16};
    const Color green = Rgb(0x62b83f), husk = Rgb(0x94613a);
    for (const auto& [x, y] : {std::pair{-40.f, -40.f}, {40.f, -34.f}, {-14.f, -66.f}, {22.f, -62.f}}) {
        // The bow has most of the height but less than half of the reach, so a leaf first rises
        // and then arches outwards. For the first one the tip lies at -40, -40 from the bud and
        // the bow at -16, -36.
        const Vec2 tip = bud + Vec2{x, y}, bow = bud + Vec2{x * 0.4f, y * 0.8f - 4};
        // Roughly the leaf's direction turned by a right angle and shortened to 0.11, so the leaf
        // is widest at the bow, and longer leaves are broader.
        const Vec2 wide{y * -0.11f, x * 0.11f + 3};
        c.Form(Smooth({bud, bud, bow - wide, tip, tip, bow + wide}),
               {Lighter(green, 0.4f), Darker(green, 0.15f)}, {.Round = 3});
        c.Stroke(Smooth({bud, bow, Lerp(bow, tip, 0.7f)}, false), Lighter(green, 0.5f), 1.8f);
    }
    const Shape shell = Lump(nut, {30, 24}, 4, 0.05f);
    c.Form(shell, Paint::Ball(husk, 0.35f), {.Round = 6});
    c.Clip(shell, [&] {  // its hair
        Dice dice(5);
        for (int i = 0; i < 26; i++) {
            // The hairs run 6 to 11 to the right from where they start, which is why the range
            // reaches further to the left.
            const Vec2 at = nut + Vec2{dice.Between(-28, 24), dice.Between(-20, 20)};
            c.Stroke(Shape().Move(at).Line(at + Vec2{dice.Between(6, 11), dice.Between(-2, 3)}),
                     i % 2 ? Lighter(husk, 0.35f) : Darker(husk, 0.6f), 1.6f);
        }
    });
    for (const Vec2 eye : {Vec2{-13, -1}, {-3, -5}, {-6, 6}})
        c.Fill(Circle(nut + eye, 3.4f), Rgb(0x3c2318));
}

// Coconuts hang on their stalks below the fronds. Only a full bunch has green ones.
void Coconuts(Canvas& c, Vec2 top, int count, Color color) {
    // The order counts: a young palm takes the first three, which hang close together, and a full
    // one all seven. `count` must not exceed the length of this list, because std::span::first has
    // no defined result beyond it.
    constexpr Vec2 places[] = {{-13, 3}, {13, 2}, {0, 13}, {-25, 16}, {26, 15}, {-12, 28}, {14, 28}};
    const std::span<const Vec2> taken = std::span(places).first(size_t(count));
    // All stalks are drawn before the first nut, so that none of them crosses a nut of the same
    // bunch.
    for (const Vec2 by : taken)
        c.Stroke(Smooth({top - Vec2{0, 4}, top + Vec2{by.X * 0.8f, by.Y * 0.3f - 4}, top + by}, false),
                 Rgb(0x8fc455), 4);
    for (const Vec2 by : taken) {
        // Of the seven places only the first two lie less than 10 below the top, so a full bunch
        // has two green nuts and five in the given colour.
        const Color tint = count > 3 && by.Y < 10 ? Rgb(0xa9c250) : color;
        c.Group({.Ink = 2}, [&] { c.Fill(Oval(top + by, {10, 11.5f}), Paint::Ball(tint, 0.45f)); });
    }
}

// Its last leaves hang on bare branches, the others lie below.
void WitheredTree(Canvas& c, Vec2 foot) {
    const Color bark = Rgb(0x8a6a54);
    Trunk(c, foot, 18, 62, bark);
    // The fork is 46 up a trunk of 62, so the branches grow out of the wood and not from its cut
    // end.
    const Vec2 fork = foot - Vec2{0, 46};
    const auto branch = [&](Vec2 from, Vec2 to, float width) {
        // Starts 12 percent behind the given point, so that the narrow beginning of the shape
        // disappears in the wood it grows from.
        c.Fill(LeafShape(from - (to - from) * 0.12f, to, width), {Lighter(bark, 0.25f), Darker(bark, 0.3f)});
    };
    const auto leaf = [&](Vec2 at, float lean, int i) {
        const Vec2 tip = at + Vec2{lean, 17};
        c.Fill(LeafShape(at, tip, 14), Rgb(0x8a4a26));
        c.Fill(LeafShape(at, tip, 11),
               {i % 2 ? Rgb(0xf7b24a) : Rgb(0xf08a3c), i % 2 ? Rgb(0xd98a34) : Rgb(0xc65f2c)});
    };
    int i = 0;
    for (const Vec2 way : {Vec2{-58, -44}, {56, -42}, {-22, -84}, {26, -80}}) {
        // `side` is the branch turned by a right angle and shortened to 0.42. The two twigs add
        // and subtract it and so leave the branch on opposite sides, at 0.5 and 0.62 of its
        // length.
        const Vec2 tip = fork + way, side{-way.Y * 0.42f, way.X * 0.42f};
        branch(fork, tip, 12);
        branch(fork + way * 0.5f, fork + way * 0.8f + side, 7);
        branch(fork + way * 0.62f, fork + way * 0.92f - side * 0.8f, 6);
        // Each leaf hangs from the very point where its branch or twig ends, so these offsets must
        // follow the calls above. Three leaves to a branch is an odd number, so the two colours
        // start the other way round on the next branch.
        leaf(tip - Vec2{0, 2}, -4, i++);
        leaf(fork + way * 0.8f + side, 5, i++);
        leaf(fork + way * 0.92f - side * 0.8f, -5, i++);
    }
    for (const Vec2 at : {Vec2{-38, 8}, {34, 12}, {52, -2}, {-20, 18}})
        c.Fill(LeafShape(foot + at, foot + at + Vec2{15, at.X * 0.1f}, 9),
               at.Y > 10 ? Rgb(0xf0a040) : Rgb(0xd9763a));
}

}  // namespace

// Everything is a share of `size`, which is close to the full height: the main crown has its
// middle at 0.69 and a radius of 0.28. Its lower edge, at about 0.41, hides the trunk's top at
// 0.45. The side crowns come first and are darker, the right one more so. The tree uses up three
// seeds, from `seed` to `seed` + 2.
void DrawTree(Canvas& c, Vec2 foot, float size, Color leaves, int seed) {
    Trunk(c, foot, size * 0.13f, size * 0.45f);
    const Vec2 crown = foot - Vec2{0, size * 0.62f};
    Foliage(c, crown + Vec2{-size * 0.2f, size * 0.1f}, {size * 0.22f, size * 0.19f}, Darker(leaves, 0.08f),
            seed + 1);
    Foliage(c, crown + Vec2{size * 0.21f, size * 0.09f}, {size * 0.22f, size * 0.19f}, Darker(leaves, 0.18f),
            seed + 2);
    Foliage(c, crown - Vec2{0, size * 0.07f}, {size * 0.29f, size * 0.28f}, leaves, seed);
}

void DrawPine(Canvas& c, Vec2 foot, float size, int seed) {
    Trunk(c, foot, size * 0.1f, size * 0.25f);
    const Color green = Rgb(0x3aa06a);
    Dice dice(seed);
    // The tiers go from the ground up, each overlapping the one before. They narrow from 0.33 to
    // 0.13 of the size, and the last begins at 0.71 and rises by 0.36, so a pine of 200 is about
    // 214 high.
    for (int tier = 0; tier < 4; tier++) {
        const float low = size * (0.14f + float(tier) * 0.19f), width = size * (0.33f - float(tier) * 0.066f),
                    rise = size * 0.36f;
        const Vec2 base = foot - Vec2{0, low}, tip = base - Vec2{0, rise};
        std::vector<Vec2> points{tip, tip};
        for (int i = 0; i <= 6; i++) {
            // t runs from 1 at the right end of the hem to -1 at the left, and 1 - t * t lets the
            // hem sag towards the middle, which makes the tier look round.
            const float t = 1 - float(i) / 3;
            const Vec2 at = base + Vec2{t * width, (1 - t * t) * width * 0.34f};
            // Two points close together, a few units down, form the tip of a bough. The steps
            // between boughs are width / 3, so the point at -width / 6 sets a notch halfway to the
            // next; after the last bough there is none.
            points.push_back(at + Vec2{0, dice.Between(3, 7)});
            points.push_back(at + Vec2{0, dice.Between(3, 7)});
            if (i < 6) points.push_back(at + Vec2{-width / 6, -2});
        }
        const Shape shape = Smooth(points);
        // A dark copy 6 lower falls on the tier below and separates two greens that would
        // otherwise run together.
        c.Fill(shape.Moved({1, 6}), Darker(green, 0.95f).WithAlpha(0.7f));
        c.Form(shape,
               {{{0, Lighter(green, 0.35f)}, {0.5f, green}, {1, Darker(green, 0.6f)}},
                {0.15f, 0.1f},
                {0.95f, 0.9f}},
               {.Round = 5, .Light = 0.5f});
    }
}

void DrawPalm(Canvas& c, Vec2 foot, float size, int seed) {
    Dice dice(seed);
    // Odd seeds lean to the right and even ones to the left. Callers count on this: they shift the
    // foot the other way to keep the crown over the tile.
    const float lean = seed % 2 ? 0.17f : -0.17f;
    // The height grows evenly with t but the lean with its square, so the trunk leaves the ground
    // upright and bends more towards the top. The fruit tree in WorldPlants repeats the end point,
    // 0.17 and 0.72 of the size, to hang its nuts; change both together.
    const auto at = [&](float t) { return foot + Vec2{lean * size * t * t, -size * 0.72f * t}; };
    for (int i = 0; i < 14; i++) {
        const float t = float(i) / 14, w = size * (0.05f - t * 0.018f);
        // The pieces are 0.075 of the size high but only 0.72 / 14 = 0.051 apart, so each overlaps
        // the one below and leaves a ring.
        c.Fill(Box({at(t).X - w, at(t).Y - size * 0.065f, w * 2, size * 0.075f}, 4),
               {{{0, Lighter(palette::Wood, 0.35f)}, {0.5f, palette::Wood}, {1, Darker(palette::Wood, 0.6f)}},
                {0, 0},
                {1, 0.2f}});
    }
    const Vec2 top = at(1);
    // Fronds hang in a star round the top, the far ones first.
    for (const float angle : {-90.f, -40.f, -140.f, 5.f, 185.f, 40.f, 140.f, 88.f}) {
        const float a = (angle + dice.Between(-7, 7)) * 0.01745f, reach = size * 0.46f;
        // The vertical part is flattened to 0.55, so the star of fronds looks like a circle seen
        // at a slant. With y downwards, -90 degrees is the frond at the back and 88 the one in
        // front.
        const Vec2 way{std::cos(a), std::sin(a) * 0.55f};
        const Vec2 tip = top + way * reach + Vec2{0, reach * (0.3f + std::abs(way.X) * 0.2f)},
                   bend = top + way * reach * 0.6f - Vec2{0, reach * 0.22f};
        const Color body = Mix(Lighter(Rgb(0x74cc4a), 0.25f), Darker(Rgb(0x4fb04a), 0.4f),
                               std::clamp(0.45f + way.X * 0.35f + way.Y * 0.5f, 0.f, 1.f));
        // The two control points lie about two thirds of the way to `bend`, which makes this cubic
        // curve nearly the quadratic one through top, bend and tip that is worked out below. That
        // is why the leaflets sit on the rib.
        const Shape rib = Shape().Move(top).Curve(Lerp(top, bend, 0.66f), Lerp(tip, bend, 0.66f), tip);
        c.Stroke(rib.Moved({0, size * 0.025f}), Darker(body, 0.1f), size * 0.06f);  // closes the gaps
        for (int side : {-1, 1})
            for (int i = 2; i <= 11; i++) {
                const float t = float(i) / 11, u = 1 - t;
                const Vec2 on = top * (u * u) + bend * (2 * u * t) + tip * (t * t);
                const Vec2 out =
                    Vec2{way.X * 0.7f + float(side) * -way.Y * 0.9f, 0.6f + float(side) * 0.25f * way.X} *
                    size * 0.15f * (0.5f + std::sin(t * 3) * 0.6f);
                c.Fill(LeafShape(on, on + out, size * 0.035f), {Lighter(body, 0.1f), Darker(body, 0.2f)});
            }
        c.Stroke(rib, Lighter(body, 0.3f), 2.5f);
    }
    for (const Vec2 by : {Vec2{-9, 5}, Vec2{9, 4}, Vec2{0, 11}})
        c.Fill(Circle(top + by * (size / 200), size * 0.042f), Paint::Ball(Rgb(0xa0683c), 0.4f));
}

// Like the crown of DrawTree without a trunk: two darker clumps behind and the main one over them,
// with three seeds in a row. The lowest parts reach just past the foot, so a bush sits on the
// ground.
void DrawBush(Canvas& c, Vec2 foot, float size, Color leaves, int seed) {
    Foliage(c, foot + Vec2{-size * 0.22f, -size * 0.2f}, {size * 0.28f, size * 0.23f}, Darker(leaves, 0.06f),
            seed + 1);
    Foliage(c, foot + Vec2{size * 0.22f, -size * 0.2f}, {size * 0.28f, size * 0.23f}, Darker(leaves, 0.16f),
            seed + 2);
    Foliage(c, foot + Vec2{0, -size * 0.3f}, {size * 0.32f, size * 0.29f}, leaves, seed);
}

// Collects the pictures in three ways: `add` for plants with a single look, Standing directly for
// the glowing lavender, and Add for those with states, whose draw function is handed the state. In
// the latter four states run from 0, just planted, to 3.
std::vector<Picture> WorldPlants() {
    std::vector<Picture> all;
    const auto add = [&](const std::string& name, Vec2 tiles, float height, float shadow,
                         std::function<void(Canvas&, Vec2 foot)> draw) {
        // Captures by copy, because `tiles`, `shadow` and `draw` end with this call while the
        // picture keeps the function. The shadow stays outside the group so that it gets no ink.
        all.push_back(Standing(name, tiles, height, [=](const Iso& iso) {
            const Vec2 foot = iso.At(tiles.X / 2, tiles.Y / 2);
            Canvas& c = iso.Picture();
            Shade(c, foot, shadow);
            c.Group(WorldInk, [&] { draw(c, foot); });
        }));
    };
    const Color leaves[] = {Green, Rgb(0x8cc63e), Rgb(0x3f9f58)};
    for (int i = 0; i < 3; i++)
        add("Tree_" + std::to_string(i + 1), {1, 1}, 1.75f, 1,
            [=](Canvas& c, Vec2 foot) { DrawTree(c, foot, 190, leaves[i], i * 7 + 1); });
    add("TreeBlossom", {1, 1}, 1.75f, 1,
        [](Canvas& c, Vec2 foot) { DrawTree(c, foot, 185, Rgb(0xff9fc4), 5); });
    add("TreeAutumn", {1, 1}, 1.75f, 1,
        [](Canvas& c, Vec2 foot) { DrawTree(c, foot, 185, Rgb(0xf79a3a), 6); });
    for (int i = 0; i < 2; i++)
        add("Pine_" + std::to_string(i + 1), {1, 1}, 2, 0.9f,
            [=](Canvas& c, Vec2 foot) { DrawPine(c, foot, 200 - float(i) * 35, i + 1); });
    for (int i = 0; i < 2; i++)
        add("Palm_" + std::to_string(i + 1), {1, 1}, 2.1f, 0.8f, [=](Canvas& c, Vec2 foot) {
            // Seed 2 leans to the left and seed 3 to the right, each by 0.17 * 185 = 31. Moving
            // the foot by 16 or -12 against it leaves the crown 15 or 19 from the middle of the
            // tile.
            DrawPalm(c, foot + Vec2{i ? -12.f : 16.f, 0}, 185, i + 2);
        });
    for (int i = 0; i < 3; i++)
        add("Bush_" + std::to_string(i + 1), {1, 1}, 0.5f, 0.8f, [=](Canvas& c, Vec2 foot) {
            DrawBush(c, foot + Vec2{0, 12}, 96, leaves[i], i + 3);
        });
    const auto drawFlowers = [](Canvas& c, Vec2 foot, const std::function<void(Vec2)>& draw) {
        DrawBush(c, foot + Vec2{0, 12}, 88, Rgb(0x5fb04a), 9);
        // Bush and seed are fixed, so all the flower beds have the same fifteen places and differ
        // only in what `draw` puts there.
        Deck(foot - Vec2{0, 12}, {46, 26}, 15, 4, draw);
    };
    const std::pair<const char*, Color> flowers[] = {{"Roses", Rgb(0xf5506a)},
                                                     {"Daisies", palette::White},
                                                     {"Tulips", palette::Sun},
                                                     {"Lavender", Rgb(0xa97bea)}};
    for (const auto& [name, petals] : flowers) {
        // `petals` refers into an array that ends with this function; the copy gives the picture's
        // lambda a value of its own to keep.
        const Color tint = petals;
        add(name, {1, 1}, 0.4f, 0.75f,
            [=](Canvas& c, Vec2 foot) { drawFlowers(c, foot, [&](Vec2 at) { Flower(c, at, 10, tint); }); });
    }

    // Lavender shines where a shard of sea glass lies.
    all.push_back(Standing("LavenderGlow", {1, 1}, 0.6f, [=](const Iso& iso) {
        const Color light = Rgb(0xc0fff4);
        const Vec2 foot = iso.At(0.5f, 0.5f), glass = foot + Vec2{36, 10};
        Canvas& c = iso.Picture();
        Shade(c, foot, 0.75f);
        // The light lies beneath the plants and outside their group, so it shines out from behind
        // the bush and takes no ink.
        c.Soft(Oval(foot - Vec2{0, 4}, {62, 36}), light, 22);
        c.Group(WorldInk, [&] {
            drawFlowers(c, foot, [&](Vec2 at) {
                Flower(c, at, 11, Rgb(0xcf9cff));
                c.Fill(Circle(at, 8), Paint::Glow(palette::White));
            });
        });
        c.Fill(Circle(glass, 22), Paint::Glow(light, 0.7f));
        c.Group({.Ink = 2}, [&] {
            c.Form(Polygon({{-12, 2}, {0, -9}, {13, -4}, {7, 8}}, 2).Moved(glass),
                   {palette::White, Rgb(0x62e0d0)}, {.Round = 2, .Light = 1});
        });
        const std::pair<Vec2, float> sparks[] = {
            {{-46, -46}, 3}, {{-14, -58}, 2}, {{18, -68}, 4}, {{50, -48}, 2.5f}};
        for (const auto& [at, size] : sparks) {
            // A halo of four times the radius comes first, then the bright core on top of it.
            c.Fill(Circle(foot + at, size * 4), Paint::Glow(light));
            c.Fill(Circle(foot + at, size), palette::White);
        }
    }));

    // Fields lie under their crops: both have the same tiles and pivot.
    Add(all,
        {"Field_1", {2, 2}, 0.1f, 1, [](const Iso& iso, int) {
             // The margin of 0.06 on each side and the 1.88 between them fill the two tiles
             // exactly.
             iso.Picture().Group(WorldFlat, [&] { BedOfSoil(iso, {0.06f, 0.06f, 1.88f, 1.88f}, 4, true); });
         }});
    Add(all, {"FieldTree_1", {2, 2}, 0.1f, 1, [](const Iso& iso, int) {
                  iso.Picture().Group(WorldFlat, [&] {
                      Canvas& c = iso.Picture();
                      const Vec2 middle = iso.At(1, 1);
                      for (int i = 0; i < 16; i++) {
                          const float angle = float(i) / 16 * 6.2832f;
                          // The stones ring the middle on an ellipse twice as wide as it is deep.
                          // The soil is filled after them and covers their inner edges, so they
                          // seem to hold it in.
                          Boulder(c, middle + Vec2{std::cos(angle) * 66, std::sin(angle) * 33 + 8}, {30, 20},
                                  Rgb(0xd6cbbb), i);
                      }
                      c.Fill(Oval(middle, {60, 28}), {Rgb(0x8a5632), Rgb(0xab7145)});
                      Speckle(c, {middle.X - 40, middle.Y - 14, 80, 30}, Rgb(0x6d4126, 0.7f), 2, 30, 2);
                  });
              }});
    for (const Crop& crop : Crops) {
        // The picture keeps a reference into the table, which works because `Crops` lives as long
        // as the program. A local table would leave it dangling. The same goes for `FruitTrees`
        // below.
        Add(all, {crop.Name, {2, 2}, 0.6f, 4, [&crop](const Iso& iso, int state) {
                      // Row by row from behind, at the furrows of the field.
                      const auto each = [&](const std::function<void(Vec2, int)>& draw) {
                          for (int i = 24; i >= 0; i--)
                              draw(iso.At(0.3f + float(i / 5) * 0.35f, 0.3f + float(i % 5) * 0.35f, 0.1f), i);
                      };
                      Canvas& c = iso.Picture();
                      // States 1, 2 and 3 become the ages 0, 0.5 and 1. State 0 would give -0.5,
                      // but it returns below with seeds in the soil before the age is used.
                      const float age = (float(state) - 1) / 2;
                      if (state == 0)
                          return each([&](Vec2 foot, int) {
                              c.Fill(Oval(foot + Vec2{1, 2}, {11, 5.5f}), Rgb(0x6d4126));
                              c.Fill(Oval(foot, {9, 4.5f}), {Rgb(0xc58a58), Rgb(0x9a6238)});
                              c.Fill(Oval(foot - Vec2{0, 2}, {2.6f, 1.8f}), Rgb(0xffe8b0));
                          });
                      // The shadows get a round of their own before any plant is drawn; in a
                      // single round they would fall across the plants behind.
                      each([&](Vec2 foot, int) {
                          c.Fill(Oval(foot + Vec2{5, 1}, {12 + age * 5, 5}), Rgb(0x3a2038, 0.35f));
                      });
                      c.Group({.Ink = 2},
                              [&] { each([&](Vec2 foot, int i) { crop.Plant(c, foot, age, i); }); });
                  }});
    }
    for (const FruitTree& tree : FruitTrees) {
        Add(all, {tree.Name, {2, 2}, 1.5f, 4, [&tree](const Iso& iso, int state) {
                      Canvas& c = iso.Picture();
                      const Vec2 foot = iso.At(1, 1);
                      const bool isPalm = !tree.Bear && state > 0;  // it leans over its shadow
                      // The grown palm is drawn 12 to the left of the middle, so its shadow moves
                      // along by nearly as much. What has just been planted casts a small one.
                      Shade(c, foot - Vec2{isPalm ? 11.f : 0.f, 0}, state == 0 ? 0.4f : 0.95f);
                      c.Group(WorldInk, [&] {
                          if (state == 0 && !tree.Bear) return SproutingCoconut(c, foot);
                          if (state == 0) return Sapling(c, foot, tree.Leaves);
                          // The tree bears fruit when it is young, blossoms, and bears again.
                          const float size = state == 1 ? 140 : 180;
                          // Four fruits in state 1, none in state 2, when the tree blossoms, and
                          // twelve in state 3.
                          const int fruits = state == 2 ? 0 : 4 * state;
                          if (!tree.Bear) {
                              DrawPalm(c, foot - Vec2{12, 0}, size, 3);
                              // Repeats where DrawPalm ends its trunk for the odd seed 3, which
                              // leans to the right. At size 180 that is 18.6 to the right of the
                              // foot and 129.6 above it. Another seed or another bend there would
                              // leave the nuts hanging in the air.
                              const Vec2 top = foot + Vec2{size * 0.17f - 12, -size * 0.72f};
                              if (state != 2) return Coconuts(c, top, state == 1 ? 3 : 7, tree.Fruit);
                              return Deck(top + Vec2{0, 8}, {40, 22}, 9, 3, [&](Vec2 at) {
                                  c.Group({.Ink = 1.5f}, [&] { Flower(c, at, 10, tree.Blossom); });
                              });
                          }
                          DrawTree(c, foot, size, tree.Leaves, state);
                          // The ellipse lies over all three clumps of DrawTree. Deck goes no
                          // further than 0.78 of it, so blossoms and fruit keep off the ragged
                          // edge.
                          const Vec2 crown = foot - Vec2{0, size * 0.64f}, radii{size * 0.39f, size * 0.32f};
                          if (state == 2)
                              Deck(crown, radii, 22, 3, [&](Vec2 at) { Flower(c, at, 9, tree.Blossom); });
                          Deck(crown, radii, fruits, 3, [&](Vec2 at) { tree.Bear(c, at, tree.Fruit); });
                      });
                  }});
    }
    AddRound(all, "Debris_PlantTree_1", 2, 1.1f, 1, 1, [](Canvas& c, Vec2 m, int) { WitheredTree(c, m); });
    return all;
}

}  // namespace art

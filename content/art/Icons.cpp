// Currencies, counters, goods and everything else that is shown beside a number.
#include <algorithm>
#include <cmath>
#include <span>

#include "content/art/Creatures.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/IconParts.h"
#include "content/art/Ui.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"
#include "content/builder/Picture.h"

namespace art {

namespace {

// The stick is drawn at a fixed size and scaled to fit: a size of 50 gives it unscaled, 62 makes
// it 1.24 times as large and 34 shrinks it to 0.68.
void Dynamite(Canvas& c, Vec2 at, float size) {
    c.At(at, size / 50, 14, [&] { DrawDynamite(c, {0, 28}, 23, 76); });
}

// The places are offsets from Middle, and the helmets are drawn in the order of the list, so one
// that stands later covers the earlier ones. List them from the back to the front. Each has a
// group of its own, which gives it an outline where it overlaps its neighbour; one group round all
// would outline only the heap.
void Helmets(Canvas& c, std::initializer_list<Vec2> places, float radius) {
    for (const Vec2 at : places)
        c.Group({.Ink = 3}, [&] { Helmet(c, Middle + at, radius); });
}

void LevelStar(Canvas& c) {
    // The blue star reaches 82 and the gold one 54, so the blue one has to come first and remains
    // as a broad rim.
    c.Form(Star(Middle, 82, 62, 10, 12), {Rgb(0x5cc4f6), Rgb(0x1f7fd0)}, Solid);
    StarIcon(c, Middle, 54, palette::Gold);
}

// Nearly all measures are fractions of s, while the widths of the lines are plain pixels. That is
// why s isn't handed to At as a scale: two logs of different size keep lines of the same width.
// The origin isn't the middle of the log; the body runs from -s to 0.8 s.
void Log(Canvas& c, Vec2 at, float s, float turn) {
    c.At(at, 1, turn, [&] {
        c.Form(Box({-s, -s * 0.3f, s * 1.8f, s * 0.6f}, s * 0.26f), {Rgb(0xd8b08a), Rgb(0x9a7358)}, Solid);
        for (const float y : {-0.1f, 0.08f})
            c.Stroke(Shape().Move({-s * 0.7f, y * s}).Line({s * 0.4f, y * s + 2}), Rgb(0x7d5a44, 0.6f), 3);
        // The sawn end covers the right end of the body. With s = 74 the body stops at 59 and this
        // oval is centred at 53 and reaches to 68, so the body's own corners there are hidden.
        c.Form(Oval({s * 0.72f, 0}, {s * 0.2f, s * 0.3f}), Rgb(0xf3d8ae), {.Round = 3});
        c.Stroke(Oval({s * 0.72f, 0}, {s * 0.1f, s * 0.16f}), Rgb(0xb98a5c), 3);
    });
}

void Bamboo(Canvas& c) {
    // A cane leans by its distance from the middle, so that the three spread like a fan: -30 gives
    // -9 degrees, 4 gives 1.2 and 36 gives 10.8.
    for (const float x : {-30.f, 4.f, 36.f})
        c.At(Middle + Vec2{x, 4}, 1, x * 0.3f, [&] {
            // Four pieces of 39 pixels fill the cane from -78 to 78 without a gap. Each is a group
            // with its own thin outline, and where two outlines meet, one sees the joint.
            for (int i = 0; i < 4; i++)
                c.Group({.Ink = 1.5f}, [&] {
                    c.Form(Box({-13, -78 + float(i) * 39, 26, 39}, 7),
                           {{{0, Rgb(0xc8ef7a)}, {0.4f, Rgb(0x8fce4a)}, {1, Rgb(0x4f9a3c)}}, {0, 0}, {1, 0}},
                           {.Round = 4});
                });
        });
    // The sign mirrors one leaf to the other side. They come after the canes and so lie in front
    // of them.
    for (const float s : {-1.f, 1.f})
        c.Form(LeafShape(Middle + Vec2{s * 20, -30}, Middle + Vec2{s * 78, -62}, 24),
               {Rgb(0xa2de5a), Rgb(0x53a83f)}, {.Round = 5});
}

void Nails(Canvas& c) {
    // Draws one nail with its head at the top. The value of bent moves only the lower part of the
    // shaft sideways, and the tip by 1.6 times as much, so the shaft curves instead of leaning: 0
    // leaves it straight, -14 puts the tip at -22.4.
    const auto nail = [&](Vec2 at, float turn, float bent) {
        c.At(Middle + at, 1, turn, [&] {
            c.Group({.Ink = 2.5f}, [&] {
                // Points that stand twice in the list are the corners of the outline: the two
                // under the head and the tip. The shape is kept because the rust is filled into
                // the same outline as the metal.
                const Shape shaft = Smooth({{-7, -56},
                                            {-7, -56},
                                            {-7, 8},
                                            {bent - 6, 50},
                                            {bent * 1.6f, 74},
                                            {bent * 1.6f, 74},
                                            {bent + 7, 48},
                                            {7, 8},
                                            {7, -56},
                                            {7, -56}});
                c.Form(shaft,
                       {{{0, Rgb(0xf4f8fc)}, {0.5f, Rgb(0xa9b8cc)}, {1, Rgb(0x5d6c88)}}, {0, 0}, {1, 0}},
                       {.Round = 3});
                // Rust creeps down from the head.
                c.Fill(shaft,
                       {{{0, Rgb(0xb04f28, 0.9f)}, {0.3f, Rgb(0xd87a40, 0.7f)}, {0.55f, Rgb(0xe08a50, 0)}}});
                // The head comes after the shaft and the rust. It spans -70 to -50, the shaft
                // begins at -56, and so the flat upper end of the shaft is hidden.
                c.Form(Oval({0, -60}, {25, 10}), {Rgb(0xf0a874), Rgb(0xa85430)}, {.Round = 4});
            });
        });
    };
    nail({-42, -6}, -17, 0);
    nail({42, -6}, 19, 0);
    // The bent nail comes last, as it lies across the two straight ones.
    nail({0, 12}, 2, -14);
}

// One of the three large pieces of the lighthouse's lens.
void Splinter(Canvas& c) {
    c.Fill(Circle({96, 96}, 92), Paint::Glow(Rgb(0xc8fff4), 0.9f));
    c.Form(Smooth({{58, 150},
                   {58, 150},
                   {44, 84},
                   {92, 20},
                   {92, 20},
                   {128, 58},
                   {150, 112},
                   {150, 112},
                   {104, 134},
                   {96, 172},
                   {96, 172}}),
           {{{0, Rgb(0xf2fffc)}, {0.5f, Rgb(0x8ff0e2)}, {1, Rgb(0x36b9c4)}}}, {.Round = 12, .Light = 1});
    // The rings of the lens.
    for (const float r : {46.f, 74.f, 102.f})
        c.Clip(Smooth({{62, 146}, {50, 86}, {92, 30}, {122, 62}, {142, 110}, {98, 130}, {92, 162}}), [&] {
            // The three circles share a centre at the lower left of the piece and their radii grow
            // by 28, so that only arcs of them cross it. The clip is a slightly smaller copy of
            // the outline above: the arcs end before the edge. Whoever changes one outline has to
            // change the other.
            c.Stroke(Circle({40, 170}, r), Rgb(0xffffff, 0.55f), 5);
        });
    c.Fill(Smooth({{66, 100}, {70, 74}, {90, 44}, {84, 76}, {74, 108}}), Rgb(0xffffff, 0.8f));
}

// The hut in the moor where Old Cucumber reads by the light of a splinter. It stands in a round view of the
// evening, as the scene plays elsewhere.
void MoorHut(Canvas& c) {
    // The circle is used twice, as the sky and as the clip for all that stands before it. The
    // hills and the ground reach far beyond the circle, the ground even beyond the icon, and would
    // spill out without the clip.
    const Shape view = Circle(Middle, 86);
    c.Form(view, {{{0, Rgb(0x4646a8)}, {0.35f, Rgb(0x8d62bc)}, {0.65f, Rgb(0xffa78a)}}}, Solid);
    c.Clip(view, [&] {
        for (const Vec2 star : {Vec2{56, 40}, {96, 24}, {122, 44}})
            c.Fill(Star(star, 5, 2, 4), Rgb(0xfff6d8));
        c.Fill(Oval({30, 136}, {70, 22}) + Oval({150, 132}, {64, 24}), Rgb(0x7a6a9e));
        c.At({152, 142}, 0.5f, 0, [&] { DrawDeadTree(c, {0, 0}, 1); });
        c.Fill(Oval({96, 178}, {128, 54}), {Rgb(0xa3bd5e), Rgb(0x4c7350)});
        c.Form(Oval({104, 166}, {64, 15}), {Rgb(0x59a9b4), Rgb(0x2c5f80)}, {.Round = 2});
        // The group gives the emoji the light, shade and outline that the painted things get from
        // their finish.
        c.Group({.Light = 0.3f, .Shade = 0.3f, .Ink = 2}, [&] { c.Emoji("🛖", {86, 100}, 106); });
        const Color light = Rgb(0xd4fff6);
        // The bright opening is laid over the emoji by fixed coordinates. Whoever moves or scales
        // the hut must move this box too, as well as the glow, whose centre {86, 136} is the
        // middle of the box.
        c.Fill(Box({76, 122, 20, 28}), {palette::White, Rgb(0x8ff0e2)});
        // The glow follows the hut so that it spills over the walls round the opening. The next,
        // flat one lies on the water as a reflection.
        c.Fill(Circle({86, 136}, 38), Paint::Glow(light, 0.9f));
        c.Fill(Oval({88, 163}, {30, 6}), Paint::Glow(light));
        c.At({36, 166}, 0.5f, 0, [&] { DrawReeds(c, {0, 0}, 3); });
    });
}

void Boards(Canvas& c) {
    // From the lowest board to the highest, each lying over the one before. The turn eases from
    // -21 degrees through -14 to -7 on the way up, so that they look dropped and not stacked by a
    // machine.
    for (int i = 0; i < 3; i++)
        c.At(Middle + Vec2{0, 34 - float(i) * 30}, 1, float(i - 1) * 7 - 14, [&] {
            c.Group({.Ink = 2}, [&] {
                c.Form(Box({-74, -13, 148, 30}, 5), {Rgb(0xf0bf7e), Rgb(0xc08648)}, {.Round = 4});
                c.Fill(Box({-66, -4, 90, 3}, 1) + Box({-20, 5, 76, 3}, 1), Rgb(0x9a6433, 0.6f));
            });
        });
}

void Bricks(Canvas& c) {
    // Each brick has its own Iso with a shifted origin, and so the offsets are pixels of the icon,
    // not steps on the isometric ground.
    const auto brick = [&](float x, float y) {
        const Iso iso(c, Middle + Vec2{x, y});
        c.Group({.Ink = 2}, [&] { Block(iso, {0, 0, 0}, {0.66f, 0.34f, 0.26f}, Rgb(0xf07a55)); });
    };
    brick(10, 30);
    brick(-36, 48);
    brick(20, 62);
    // The brick with the smallest y is the top of the heap. It has to be drawn last to lie over
    // the others.
    brick(-10, 12);
}

// A rope along a line of points, turn by turn.
void Twist(Canvas& c, std::span<const Vec2> line, float width) {
    // The strands are all placed first and drawn afterwards. A line of fewer than two points has
    // no segment and yields no strand.
    std::vector<std::pair<Vec2, float>> strands;
    float far = 0;
    for (size_t i = 1; i < line.size(); i++) {
        const Vec2 way = line[i] - line[i - 1];
        const float length = way.Length();
        // Here far is the distance from the start of this segment to the next strand. Strands are
        // 0.46 of the width apart: for a rope of 28 that is 12.88, so a first segment of 36.7 gets
        // them at 0, 12.88 and 25.76. If a point is repeated, the length is 0, the loop isn't
        // entered and nothing is divided by it.
        for (; far < length; far += width * 0.46f)
            strands.push_back({line[i - 1] + way * (far / length), std::atan2(way.Y, way.X) * 57.3f});
        // What is left over carries into the next segment, 1.9 in the example above. That keeps
        // the spacing even across the points. The coils below have segments under 5 pixels, most
        // of which get no strand at all; starting each at 0 would crowd one into every segment.
        far -= length;
    }
    // The width serves as the scale, so the ovals are measured in widths of the rope. Turning each
    // by 58 degrees against the line makes the slant of a twisted rope. Strands overlap the one
    // before, hence the order along the line matters.
    for (const auto& [at, angle] : strands)
        c.At(at, width, angle - 58, [&] {
            // The dark oval is larger than the light one on top of it, and its rim parts the
            // strand from its neighbours.
            c.Fill(Oval({0, 0}, {0.62f, 0.31f}), Rgb(0x7a4a24));
            c.Fill(Oval({-0.02f, -0.02f}, {0.55f, 0.23f}),
                   {{{0, Rgb(0xffe6ae)}, {0.5f, Rgb(0xe6b268)}, {1, Rgb(0xb5793c)}}, {0, 0}, {1, 0}});
        });
}

void Rope(Canvas& c) {
    // As it lies on a deck, turn upon turn, with its end beside it.
    const auto cord = [&](const std::vector<Vec2>& line) {
        // One group holds the whole cord. The outline runs round the rope, not round each strand.
        c.Group({.Ink = 2.5f}, [&] { Twist(c, line, 28); });
    };
    // The loose end comes first, so that the coils cover the place where it goes under them.
    cord({{32, 116}, {50, 148}, {94, 164}, {132, 156}, {164, 163}});
    // The dark hollow within the coil. The turns are drawn over its edge.
    c.Fill(Oval({88, 84}, {54, 36}), Rgb(0x5a3220));
    // The lower turn first, then the upper one, 28 pixels higher, which is the width of the cord.
    for (const Vec2 middle : {Vec2{89, 92}, {88, 64}}) {
        std::vector<Vec2> turn;
        // The angle runs over 6.4 radians, a little more than the 6.28 of a full circle, so the
        // two ends of the turn overlap and leave no gap. It starts at -1.9, which is on the far
        // side of the coil, where the seam draws the least attention.
        for (float a = -1.9f; a < 4.5f; a += 0.08f)
            turn.push_back(middle + Vec2{std::cos(a) * 62, std::sin(a) * 38});
        cord(turn);
    }
}

void Sail(Canvas& c) {
    // The mast comes before the cloth, which overlaps it by a pixel, and before the ties, which
    // are seen to reach round it.
    c.Form(Box({38, 14, 13, 162}, 6), {{{0, Rgb(0xe9b67a)}, {1, Rgb(0x9a6238)}}, {0, 0}, {1, 0}},
           {.Round = 4});
    const Shape cloth = Smooth(
        {{50, 20}, {50, 20}, {110, 64}, {166, 140}, {166, 140}, {112, 154}, {50, 152}, {50, 152}, {52, 80}});
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(cloth, {{{0, Rgb(0xffffff)}, {0.6f, Rgb(0xfaecd0)}, {1, Rgb(0xd9bf98)}}, {0.1f, 0.2f}, {1, 1}},
               {.Round = 13, .Light = 0.8f, .Shade = 0.8f});
        // The stripes run past the cloth on the left and are cut to its outline. Being inside the
        // group, they lie within the outline of the sail and get none of their own.
        c.Clip(cloth, [&] {
            c.Stroke(Smooth({{40, 74}, {90, 84}, {140, 82}}, false), Rgb(0x5aa0dc), 13);
            c.Stroke(Smooth({{40, 112}, {100, 124}, {170, 116}}, false), Rgb(0x5aa0dc), 13);
        });
    });
    for (const Vec2 at : {Vec2{66, 44}, {68, 88}, {65, 128}}) {  // tied to the mast
        // The cord ends at x = 42, which lies on the mast between 38 and 51. If the mast moves,
        // this number has to follow.
        c.Stroke(Shape().Move(at).Line({42, at.Y - 4}), Rgb(0xc08a50), 6);
        c.Fill(Circle(at, 6), Rgb(0xc98a2c));
        c.Fill(Circle(at, 3), Rgb(0x6d4a2c));
    }
    c.Form(Box({32, 152, 140, 13}, 6), {Rgb(0xe9b67a), Rgb(0x9a6238)}, {.Round = 4});
}

void Silk(Canvas& c) {  // on a spool
    // The order goes from the foot of the spool to its top: lower disc, thread, upper disc, hole.
    // Both discs overlap the thread's ends or touch them, so no background shows between.
    c.At(Middle + Vec2{0, 2}, 0.92f, 12, [&] {
        const Paint wood({{0, Rgb(0xf2c68c)}, {1, Rgb(0xa9703f)}}, {0, 0}, {1, 0});
        c.Form(Box({-56, 52, 112, 26}, 10), wood, Solid);
        const Shape thread = Smooth({{-40, -52},
                                     {-40, -52},
                                     {40, -52},
                                     {40, -52},
                                     {50, 0},
                                     {40, 52},
                                     {40, 52},
                                     {-40, 52},
                                     {-40, 52},
                                     {-50, 0}});
        c.Group({.Ink = 2.5f}, [&] {
            c.Form(thread,
                   {{{0, Rgb(0x2aa7a4)}, {0.3f, Rgb(0xaef7ea)}, {0.5f, Rgb(0x4fd2c8)}, {1, Rgb(0x157f88)}},
                    {0, 0},
                    {1, 0}},
                   {.Round = 6});
            c.Clip(thread, [&] {
                // Nine slanting lines, 12 apart and each falling by 10 from left to right, look
                // like thread that is wound round. They reach to 56 on both sides, past the
                // thread, and the clip trims them.
                for (int i = 0; i < 9; i++)
                    c.Stroke(Shape().Move({-56, float(i) * 12 - 52}).Line({56, float(i) * 12 - 42}),
                             Rgb(0x0f6a74, 0.5f), 2.5f);
            });
        });
        c.Group({.Ink = 2.5f}, [&] {
            c.Form(Box({-56, -76, 112, 26}, 10), wood, Solid);
            c.Form(Oval({0, -74}, {56, 12}), Rgb(0xf8d8a4), {.Round = 3});
        });
        c.Fill(Oval({0, -74}, {13, 4.5f}), Rgb(0x6d4426));
    });
    // The loose end is drawn outside the At above, in coordinates of the icon. It doesn't turn or
    // scale with the spool and has to be moved by hand when the spool is.
    c.Group({.Ink = 2.5f}, [&] {
        c.Stroke(Smooth({{124, 104}, {150, 112}, {160, 134}, {146, 152}, {164, 170}}, false), Rgb(0x4fd2c8),
                 5);
    });
    c.Fill(Star({70, 74}, 18, 4, 4), palette::White);
}

void Bottle(Canvas& c) {  // with a message
    c.At(Middle, 1, 32, [&] {
        // The cork goes first. It reaches down to -66 and the glass begins at -72, so the neck
        // covers its lower end.
        c.Form(Box({-11, -92, 22, 26}, 6), {Rgb(0xe0b07a), Rgb(0xa8713f)}, {.Round = 4});
        const Shape glass = Smooth({{-15, -72},
                                    {-15, -72},
                                    {15, -72},
                                    {15, -72},
                                    {16, -42},
                                    {38, -16},
                                    {38, 66},
                                    {38, 66},
                                    {26, 78},
                                    {-26, 78},
                                    {-38, 66},
                                    {-38, 66},
                                    {-38, -16},
                                    {-16, -42}});
        c.Form(glass, {Rgb(0x9ff0d8), Rgb(0x35b39a)}, Solid);
        c.Group({.Ink = 2}, [&] {
            c.Form(Box({-17, -22, 34, 82}, 8), {Rgb(0xfff6d8), Rgb(0xe9c88e)}, {.Round = 4});
        });
        c.Form(Box({-19, 8, 38, 12}, 5), palette::Coral, {.Round = 3});
        // The glass is laid over the letter once more, at 0.3 of its strength. This tint is what
        // puts the paper inside the bottle; without it the letter would seem glued to the front.
        // The gleam comes after it and stays bright.
        c.Fill(glass, Rgb(0x6fe0c4, 0.3f));
        c.Fill(Box({-30, -8, 9, 58}, 4.5f), Rgb(0xffffff, 0.75f));
    });
}

void CaptainsHat(Canvas& c) {
    c.Form(Smooth({{20, 74}, {50, 40}, {96, 30}, {142, 40}, {172, 74}, {146, 100}, {46, 100}}),
           {Rgb(0xffffff), Rgb(0xd9e0ee)}, Solid);
    c.Form(Smooth({{38, 88},
                   {38, 88},
                   {96, 100},
                   {154, 88},
                   {154, 88},
                   {156, 122},
                   {156, 122},
                   {96, 134},
                   {36, 122},
                   {36, 122}}),
           {Rgb(0x3f62a0), Rgb(0x243a70)}, {.Round = 5});
    // The peak follows the band, as its upper edge overlaps the band's lower one. The star has to
    // come after both.
    c.Form(
        Smooth({{38, 120}, {38, 120}, {96, 132}, {154, 120}, {154, 120}, {132, 148}, {96, 157}, {60, 148}}),
        {Rgb(0x45557c), Rgb(0x1f2a4c)}, Solid);
    c.Form(Star({96, 108}, 24, 12, 5, 4), palette::Gold, {.Round = 4});
}

void Foam(Canvas& c) {
    for (const auto& [x, y, r] : {std::tuple{-40.f, 24.f, 36.f},
                                  {40.f, 26.f, 34.f},
                                  {0.f, 30.f, 42.f},
                                  {-20.f, -18.f, 34.f},
                                  {24.f, -14.f, 32.f},
                                  {2.f, -46.f, 24.f}}) {
        // The lower bubbles are listed first and the upper ones lie over them. All that follows is
        // measured in r, so a bubble can be changed by its one entry in the list.
        const Vec2 at = Middle + Vec2{x, y};
        c.Group({.Ink = 2}, [&] {
            c.Fill(Circle(at, r), {{{0, Rgb(0x8fd6ee)}, {0.75f, Rgb(0xc9eefa)}, {0.93f, Rgb(0xffffff)}},
                                   {0.5f, 0.5f},
                                   {1, 0.5f},
                                   true});
        });
        // For the bubble of radius 36 the gleam sits 15 pixels left of and above the centre and
        // has a size of 9.4. The small dot opposite it lies as far to the lower right, nearly.
        Shine(c, at + Vec2{-r, -r} * 0.42f, r * 0.26f);
        c.Fill(Circle(at + Vec2{r, r} * 0.45f, r * 0.1f), Rgb(0xffffff, 0.8f));
    }
}

void Shovel(Canvas& c) {
    c.At(Middle, 1, 42, [&] {
        c.Form(Box({-7, -64, 14, 90}, 6), {{{0, Rgb(0xe9b67a)}, {1, Rgb(0xa56a3c)}}, {0, 0}, {1, 0}},
               {.Round = 4});
        // The reversed box runs against the direction of the outer one, which cuts it out of the
        // grip as the opening for the hand.
        c.Form(Box({-26, -84, 52, 22}, 11) + Box({-13, -77, 26, 8}, 4).Reversed(),
               {Rgb(0xff8a6a), Rgb(0xd9484a)}, {.Round = 4});
        c.Form(Smooth({{-30, 18}, {-30, 18}, {30, 18}, {30, 18}, {30, 56}, {0, 88}, {-30, 56}}),
               {{{0, Rgb(0xf2f6fb)}, {1, Rgb(0x8b9ab5)}}, {0, 0}, {1, 0.4f}}, Solid);
    });
}

// An icon waiting to be made. Drawing happens later, after the function that listed it has
// returned, so Draw must hold its values itself and not refer to locals of that function.
struct Icon {
    std::string Name;
    std::function<void(Canvas&)> Draw;
};

// Draws a heap of like pieces about the middle of the icon. The size must be from 1 to 8, the
// number of places: with 0 there is no first place to read, and more than 8 can't be taken from
// the list. The canvas is passed on to the piece, so callers need no capture for it.
void Pile(Canvas& c, int size, const std::function<void(Canvas&, Vec2)>& piece) {
    constexpr Vec2 places[] = {{0, -34},  {-34, -12}, {34, -12}, {0, 4},
                               {-48, 18}, {48, 18},   {-18, 30}, {20, 32}};
    // The places run from the top of the heap to the bottom, so taking the last ones gives a small
    // pile its front row, and drawing them in order lets the lower pieces cover the upper.
    const std::span<const Vec2> taken = std::span(places).last(size_t(size));
    Vec2 low = taken.front(), high = low;
    // The box round the chosen places is what gets centred. For two pieces, at {-18, 30} and {20,
    // 32}, its middle is {1, 31}, and they end up at {-19, -1} and {19, 1} from Middle. Without
    // this, small piles would hang low in the icon.
    for (const Vec2 at : taken) {
        low = {std::min(low.X, at.X), std::min(low.Y, at.Y)};
        high = {std::max(high.X, at.X), std::max(high.Y, at.Y)};
    }
    for (const Vec2 at : taken)
        c.Group({.Ink = 2.5f}, [&] { piece(c, Middle + at - (low + high) / 2); });
}

void Lemonade(Canvas& c) {  // in a tumbler, as a glass with a stem holds a cocktail
    // The straw comes before the glass. Its lower end, from y = 50 to 64, is hidden behind the
    // glass.
    c.Stroke(Shape().Move({82, 64}).Line({72, 24}).Line({44, 30}), Rgb(0xff6f7f), 10);
    const Shape glass = Polygon({{46, 50}, {136, 50}, {126, 172}, {56, 172}}, 10);
    c.Form(glass, {Rgb(0xf4fcff), Rgb(0xc4e4ee)}, Solid);
    // The clip is the glass drawn a little smaller, so that a wall remains round the drink. The
    // box of the drink is wider than the glass and gets its slanted sides from here; its top at 72
    // leaves the glass empty above.
    c.Clip(Polygon({{53, 50}, {129, 50}, {120, 165}, {62, 165}}, 7), [&] {
        c.Fill(Box({40, 72, 110, 100}), {Rgb(0xfff08a), Rgb(0xff9aa0)});
        c.Fill(Oval({91, 72}, {42, 6}), Rgb(0xfff9c8));
        // Ice cubes, each turned about its own centre.
        for (const auto& [at, turn] : {std::pair{Vec2{76, 92}, 14.f}, {{104, 112}, -20.f}})
            c.Fill(Box({at.X - 13, at.Y - 13, 26, 26}, 6).Turned(turn, at), Rgb(0xffffff, 0.5f));
    });
    Shine(c, {66, 128}, 16, 86);
    // A slice of lemon on the rim.
    constexpr Vec2 slice{136, 56};
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Circle(slice, 33), {Rgb(0xffdc3c), Rgb(0xf2b01e)}, {.Round = 4});
        c.Fill(Circle(slice, 26), Rgb(0xfffbe0));
        // Eight wedges, 45 degrees apart, with their tips 4 pixels from the centre. They end at
        // 21, within the pale disc of 26, and what shows between and around them is the white of
        // the peel.
        for (int i = 0; i < 8; i++)
            c.At(slice, 1, float(i) * 45 + 10, [&] {
                c.Fill(Polygon({{0, -4}, {8, -21}, {-8, -21}}, 3), Rgb(0xffe45c));
            });
    });
}

// More energy is a larger vessel, never more bolts: two of them side by side were runes that nobody wants.
void EnergyCup(Canvas& c) {
    // The bolt stands in the cup because of the order: glow, handle, dark opening, bolt, and last
    // the front wall. The wall hides what reaches below the rim, and also the ends of the handle.
    c.Fill(Circle({90, 64}, 62), Paint::Glow(Rgb(0xffe46a), 0.8f));
    c.Stroke(Smooth({{130, 108}, {160, 104}, {164, 134}, {126, 146}}, false), Rgb(0x2f86b8), 13);
    c.Form(Oval({88, 98}, {50, 13}), {Rgb(0x1c5f88), Rgb(0x2f86b8)}, {.Round = 3});
    c.Group({.Ink = 2.5f}, [&] { Bolt(c, {90, 70}, 56); });
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Smooth({{38, 98},
                       {38, 98},
                       {60, 109},
                       {88, 112},
                       {116, 109},
                       {138, 98},
                       {138, 98},
                       {132, 152},
                       {118, 168},
                       {58, 168},
                       {44, 152}}),
               {Rgb(0x7fd8f2), Rgb(0x2b8fc0)}, Solid);
    });
    Shine(c, {56, 130}, 12, -80);
}

void EnergyBarrel(Canvas& c) {
    c.Fill(Circle({96, 66}, 62), Paint::Glow(Rgb(0xffe46a), 0.9f));
    // As with the cup, the opening and the bolt come before the staves, whose curved upper edge is
    // the front of the rim.
    c.Form(Oval({96, 98}, {48, 13}), {Rgb(0x5a3424), Rgb(0x8a5636)}, {.Round = 3});
    c.Group({.Ink = 2.5f}, [&] { Bolt(c, {97, 72}, 57); });
    const Shape staves = Smooth({{48, 98},
                                 {48, 98},
                                 {70, 108},
                                 {96, 111},
                                 {122, 108},
                                 {144, 98},
                                 {144, 98},
                                 {154, 136},
                                 {144, 172},
                                 {144, 172},
                                 {96, 180},
                                 {48, 172},
                                 {48, 172},
                                 {38, 136}});
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(staves, {{{0, Rgb(0xf0b878)}, {0.5f, Rgb(0xd28f50)}, {1, Rgb(0x9a5c34)}}, {0, 0}, {1, 0}},
               Solid);
        c.Clip(staves, [&] {
            // The seams bulge with the barrel: the outer ones stand 31 from the middle at the ends
            // and 37 halfway down.
            for (const float x : {-31.f, -11.f, 11.f, 31.f})
                c.Stroke(Smooth({{96 + x, 100}, {96 + x * 1.2f, 138}, {96 + x, 178}}, false),
                         Rgb(0x8a5230, 0.7f), 3);
            // The hoops follow the seams and so lie over them. Their middle is lower than their
            // ends, which makes the barrel look round. The lighter line is the same curve, 2.5
            // higher, as the upper edge of the iron. The clip cuts both to the staves.
            for (const float y : {120.f, 160.f}) {
                const Shape hoop = Smooth({{30, y - 7}, {96, y + 5}, {162, y - 7}}, false);
                c.Stroke(hoop, Rgb(0x4a7fa4), 11);
                c.Stroke(hoop.Moved({0, -2.5f}), Rgb(0x8fc0d8), 3);
            }
        });
    });
}

// Lists the icons painted by code: first those with a fixed entry, then the gift boxes and the
// offers, whose names and values are put together in loops. Nothing is painted here. Names aren't
// compared, so one that stands twice would yield two pictures.
std::vector<Icon> Drawn() {
    std::vector<Icon> all = {
        {"Soft", [](Canvas& c) { Coin(c, Middle, 74); }},
        {"Hard",
         [](Canvas& c) {
             Gem(c, Middle + Vec2{0, -4}, 78, Rgb(0x35d07f));
         }},
        {"Energy", [](Canvas& c) { Bolt(c, Middle, 80); }},
        {"EnergyMax",
         [](Canvas& c) {
             c.Form(Box({42, 40, 108, 124}, 20), {Rgb(0x5fd0f0), Rgb(0x1f8fc4)}, Solid);
             c.Form(Box({72, 22, 48, 22}, 8), {Rgb(0xe9f4f8), Rgb(0xa8bccc)}, {.Round = 4});
             c.Fill(Box({54, 54, 84, 98}, 10), {Rgb(0x16597f), Rgb(0x1f739c)});
             Bolt(c, {96, 102}, 46);
         }},
        {"XP",
         [](Canvas& c) {
             StarIcon(c, Middle + Vec2{0, 4}, 84, Rgb(0x4fb4ff));
         }},
        {"ExplorationPoints",
         [](Canvas& c) {
             Compass(c, Middle + Vec2{0, 8}, 70);
         }},
        {"Level", LevelStar},
        {"Workers",
         [](Canvas& c) {
             Helmet(c, Middle + Vec2{0, 8}, 64);
         }},
        {"WorkersTotal",
         [](Canvas& c) {
             // These two differ in size, for which Helmets has no means with its one radius.
             Helmet(c, Middle + Vec2{26, -14}, 46);
             c.Group({.Ink = 3}, [&] { Helmet(c, Middle + Vec2{-20, 26}, 54); });
         }},
        // Packs of hired workers, from one helmet to a heap.
        {"Workers_S",
         [](Canvas& c) {
             Helmets(c, {{0, 8}}, 60);
         }},
        {"Workers_M",
         [](Canvas& c) {
             Helmets(c, {{22, -18}, {-22, 26}}, 50);
         }},
        {"Workers_L",
         [](Canvas& c) {
             Helmets(c, {{0, -30}, {36, 24}, {-36, 30}}, 42);
         }},
        {"Workers_XL",
         [](Canvas& c) {
             Helmets(c, {{-28, -40}, {28, -36}, {42, 16}, {-42, 14}, {0, 38}}, 36);
         }},
        {"Dynamite",
         [](Canvas& c) {
             Dynamite(c, Middle + Vec2{-8, 18}, 62);
         }},
        {"ResourceDrop", [](Canvas& c) { Sack(c, Rgb(0xe0b070), [&] {
                                             c.Emoji("🐾", {96, 114}, 50);
                                         }); }},
        {"Resource_3007", Lemonade},
        {"RemoveDebris",
         [](Canvas& c) {
             c.At(Middle, 1, -38, [&] {
                 c.Form(Box({-7, -84, 14, 104}, 6), {Rgb(0xe9b67a), Rgb(0xb0743f)}, {.Round = 4});
                 c.Form(Smooth({{-16, 18},
                                {-16, 18},
                                {16, 18},
                                {16, 18},
                                {42, 84},
                                {42, 84},
                                {0, 76},
                                {-42, 84},
                                {-42, 84}}),
                        {Rgb(0xffe08a), Rgb(0xe0a03a)}, Solid);
                 for (const float x : {-22.f, -8.f, 8.f, 22.f})
                     c.Stroke(Shape().Move({x * 0.5f, 34}).Line({x * 1.2f, 72}), Rgb(0xb57a2a, 0.7f), 4);
                 // The band comes last to hide the joint: the handle ends at 20, the bristles
                 // begin at 18, and the band covers 14 to 27.
                 c.Form(Box({-20, 14, 40, 13}, 6), palette::Coral, {.Round = 3});
             });
         }},
        {"Land",
         [](Canvas& c) {
             // The block, the grass and the pole are given in units of this Iso, the flag in
             // pixels. Another origin moves the first three and leaves the flag behind.
             const Iso iso(c, {96, 168});
             Block(iso, {0, 0, 0}, {0.92f, 0.92f, 0.28f}, Rgb(0xb97a48));
             // The grass is laid a hundredth above the block's top of 0.28. The pole stands at
             // 0.46, half of the side of 0.92.
             c.Fill(iso.Ground({0, 0, 0.92f, 0.92f}, 0.29f), {Rgb(0xa9dd57), Rgb(0x74bd41)});
             Beam(c, iso.At(0.46f, 0.46f, 0.28f), iso.At(0.46f, 0.46f, 1.18f), 8, palette::Wood);
             c.Form(Smooth({{100, 28},
                            {100, 28},
                            {124, 34},
                            {156, 28},
                            {156, 28},
                            {150, 46},
                            {156, 66},
                            {156, 66},
                            {124, 72},
                            {100, 66},
                            {100, 66}}),
                    {Rgb(0xff8a6a), Rgb(0xe5404a)}, {.Round = 6});
         }},
        {"ResourceUnique",  // a purse
         [](Canvas& c) { Sack(c, Rgb(0xa277e8), [&] {
                             Coin(c, {96, 114}, 27);
                         }); }},

        {"Resource_1001",
         [](Canvas& c) {
             Log(c, Middle + Vec2{6, 30}, 74, 6);
             c.Group({.Ink = 2}, [&] { Log(c, Middle + Vec2{0, -18}, 66, -16); });
         }},
        {"Resource_1002",
         [](Canvas& c) {
             Boulder(c, {112, 150}, {104, 84}, Rgb(0xb9c0cf), 3);
             c.Group({.Ink = 2}, [&] { Boulder(c, {66, 162}, {76, 58}, Rgb(0xcbb9a8), 5); });
         }},
        {"Resource_1003", Bamboo},
        {"Resource_1004",
         [](Canvas& c) {
             Boulder(c, {96, 176}, {88, 40}, Rgb(0xd8c3b8), 3);
             Coral(c, {94, 160}, 92, Rgb(0xff6a72));
         }},
        {"Resource_1005", Nails},
        {"Resource_1006", SeaGlass},
        {"Splinter", Splinter},
        {"MoorHut", MoorHut},
        {"Resource_2006",
         [](Canvas& c) {
             Pumpkin(c, Middle + Vec2{0, 14}, 70);
         }},
        {"Resource_2031",
         [](Canvas& c) {
             c.Fill(Circle(Middle, 92), Paint::Glow(Rgb(0xb0fff0), 0.8f));
             Flask(c, Rgb(0x45e0c8));
         }},
        {"Resource_2032", Pearls},
        {"Resource_2033", Foam},
        {"Resource_2051", Silk},
        {"Resource_3001", Boards},
        {"Resource_3002", Bricks},
        {"Resource_3003", Rope},
        {"Resource_3004", Sail},
        {"Resource_3010",
         [](Canvas& c) { Sack(c, Rgb(0x8f7bf0), [&] {
                             DrawJellyfish(c, {96, 114}, 24, Rgb(0xb48cf5));
                         }); }},
        {"Resource_3011",
         [](Canvas& c) { Sack(c, Rgb(0x4aa8d8), [&] {
                             DrawOyster(c, {96, 116}, 22, Rgb(0xb9a3d8));
                         }); }},
        {"Resource_3012",
         [](Canvas& c) { Sack(c, Rgb(0xff9a3a), [&] {
                             DrawSeaHorse(c, {97, 112}, 27, Rgb(0xffa93a));
                         }); }},
        {"Resource_4001",
         [](Canvas& c) {  // a biscuit like a bone: the emoji has chocolate, which is bad for animals
             // Makes the bone smaller by the given width all round: the bar loses it above and
             // below and the four knobs lose it from their radius. The bar keeps its length, as
             // the knobs cover its ends. So bone(8) laid over bone(0) leaves an even crust of 8
             // pixels.
             const auto bone = [](float thin) {
                 Shape shape = Box({-60, -27 + thin, 120, 54 - 2 * thin}, 8);
                 for (const Vec2 end : {Vec2{-52, -25}, {-52, 25}, {52, -25}, {52, 25}})
                     shape += Circle(end, 31 - thin);
                 return shape;
             };
             c.At(Middle, 0.94f, -32, [&] {
                 c.Form(bone(0), {Rgb(0xcf823a), Rgb(0x9c5626)}, Solid);
                 c.Fill(bone(8), {Rgb(0xffd58e), Rgb(0xe8a656)});
                 for (const float x : {-34.f, 0.f, 34.f})
                     c.Fill(Circle({x, 0}, 6), Rgb(0x8f5026));
             });
         }},
        {"Resource_4003", [](Canvas& c) { Sack(c, Rgb(0x5fb83f), [&] {
                                              c.Emoji("🌱", {96, 114}, 48);
                                          }); }},
        {"Resource_4004", [](Canvas& c) { Flask(c, Rgb(0x9a6bf0)); }},
        {"Resource_4011",
         [](Canvas& c) {
             c.At(Middle, 1, -12, [&] {
                 // A ticket: the points at -62 and 62 pull the short sides in by 16 as notches,
                 // and the dots below, from -30 to 30, are the line to tear along.
                 c.Form(Polygon({{-78, -44},
                                 {78, -44},
                                 {78, -18},
                                 {62, 0},
                                 {78, 18},
                                 {78, 44},
                                 {-78, 44},
                                 {-78, 18},
                                 {-62, 0},
                                 {-78, -18}},
                                8),
                        {Rgb(0xfff0c0), Rgb(0xffc85a)}, Solid);
                 c.Emoji("🎈", {0, 0}, 62);
                 for (int i = -2; i < 3; i++)
                     c.Fill(Circle({46, float(i) * 15}, 3), Rgb(0xc98a3a));
             });
         }},
        {"Resource_4161", Shovel},
        {"Resource_4103",
         [](Canvas& c) {  // a hermit crab with its shell on its back
             const Vec2 middle{104, 76};
             c.Form(Circle(middle, 64), {Rgb(0xd9c4ff), Rgb(0x8d6bd6)}, Solid);
             std::vector<Vec2> spiral;
             // Each point is 0.89 times as far out as the one before and 0.6 radians further
             // round. From 61 down to just above 5 that makes 22 points and about two turns. The
             // number of points so far serves as the index, so the turn has to be worked out
             // before the new one is added. The centre creeps up as r shrinks, by 0.6 at the first
             // point and 11 at the last.
             for (float r = 61; r > 5; r *= 0.89f) {
                 const float turn = 0.6f * float(spiral.size()) + 0.2f;
                 spiral.push_back(middle + Vec2{0, -12} * (1 - r / 64) +
                                  Vec2{std::cos(turn), std::sin(turn)} * r);
             }
             c.Stroke(Smooth(spiral, false), Rgb(0x5f419c), 7);
             c.Fill(Oval({92, 116}, {50, 36}), {Rgb(0x3a2560), Rgb(0x5f419c)});  // the opening
             c.Group({.Ink = 2}, [&] { DrawCrab(c, {90, 132}, 50, Rgb(0xff6a34)); });
         }},

        {"Resource_4105",
         [](Canvas& c) {  // a chart of these waters, with a nibbled corner
             // The bitten corner goes down, right and up again, against the direction of the box
             // to which it is added below. The sum is the whole icon without that corner, so the
             // clip leaves everything else as it is.
             const Shape bites = Shape()
                                     .Move({130, 20})
                                     .Curve({124, 44}, {134, 58}, {142, 58})
                                     .Curve({140, 74}, {156, 84}, {178, 80})
                                     .Line({178, 20})
                                     .Close();
             c.Clip(Box({0, 0, 192, 192}) + bites, [&] {
                 // The chart gets no mark of its own, since the sea laid over it next would hide
                 // one. The sea's edge bends at x = 74 and 118, where the paper is folded.
                 Chart(c, [] {});
                 c.Fill(Polygon({{37, 61},
                                 {74, 48},
                                 {118, 64},
                                 {155, 51},
                                 {155, 133},
                                 {118, 144},
                                 {74, 128},
                                 {37, 145}}),
                        {Rgb(0x64c2ec), Rgb(0x2c80c6)});
                 // The sand is a line of 12 pixels along the shore. The land is filled after it
                 // and covers the inner half, so that a beach of 6 remains outside.
                 const auto island = [&](std::vector<Vec2> shore) {
                     const Shape land = Smooth(std::move(shore));
                     c.Stroke(land, Rgb(0xffe6a0), 12);
                     c.Fill(land, {Rgb(0xc0ea68), Rgb(0xa0da58)});
                 };
                 island({{92, 84},
                         {108, 76},
                         {126, 88},
                         {144, 92},
                         {142, 118},
                         {122, 128},
                         {114, 112},
                         {96, 106}});
                 island({{45, 121}, {54, 112}, {68, 109}, {72, 118}, {62, 127}, {48, 131}});
                 for (const Vec2 at : {Vec2{56, 97}, {59, 82}, {70, 71}, {85, 68}, {99, 74}}) {
                     c.Fill(Circle(at, 6.5f), Rgb(0xffe6a0));
                     c.Fill(Circle(at, 4.5f), Rgb(0xba162c));
                 }
                 // The two signs give the two strokes of the cross, one from {133, 87} to {107,
                 // 113} and its mirror image. They meet at {120, 100}, on the larger island.
                 for (const float side : {-13.f, 13.f})
                     c.Stroke(Smooth({Vec2{120 - side, 87}, Vec2{120 + side, 113}}, false), Rgb(0xba162c),
                              10);
                 // The shade of the middle panel comes last, so that sea, islands, route and cross
                 // all darken with the fold.
                 c.Fill(Polygon({{74, 36}, {118, 52}, {118, 156}, {74, 140}}), Rgb(0x4a5a90, 0.16f));
             });
         }},

        {"Collection_3", Bottle},
        {"Collection_4", SeaGlass},
        {"Collection_6", CaptainsHat},
        {"Collection_7", Pearls},
        {"Collection_8",
         [](Canvas& c) {
             Chart(c, [&] {
                 // The line picks the stars by index: it goes through the first four, returns to
                 // the third and branches off to the fifth. Another order of the points changes
                 // the figure. The stars are drawn after it to cover its ends and bends.
                 const Vec2 stars[] = {{52, 78}, {84, 62}, {106, 96}, {140, 74}, {132, 124}};
                 c.Stroke(
                     Shape().Move(stars[0]).Line(stars[1]).Line(stars[2]).Line(stars[3]).Move(stars[2]).Line(
                         stars[4]),
                     Rgb(0x5a7fc0), 4);
                 for (const Vec2 at : stars)
                     c.Fill(Star(at, 15, 7, 5, 2), Rgb(0x3f62b0));
             });
         }},

        {"Tooltip_Build",
         [](Canvas& c) {
             c.At(Middle, 1, 40, [&] {
                 c.Form(Box({-9, -46, 18, 128}, 7),
                        {{{0, Rgb(0xf0bd80)}, {1, Rgb(0xb0743f)}}, {0, 0}, {1, 0}}, {.Round = 5});
                 c.Form(Box({-48, -78, 96, 44}, 12), {Rgb(0xeef3fa), Rgb(0x8f9db8)}, Solid);
             });
         }},
        {"Tooltip_CheckMark",
         [](Canvas& c) {
             c.Form(Tick(Middle, 70), {Rgb(0x9be85a), Rgb(0x4fb92f)}, Solid);
         }},
        {"Tooltip_Ready",
         [](Canvas& c) {
             StarIcon(c, Middle + Vec2{0, 4}, 82, palette::Gold);
         }},
        {"OrderBoardTask",
         [](Canvas& c) {
             c.Form(Box({36, 30, 120, 136}, 14), {Rgb(0xd9995a), Rgb(0xa5663a)}, Solid);
             c.Fill(Box({50, 48, 92, 106}, 5), {Rgb(0xfffaec), Rgb(0xf8e4b8)});
             c.Form(Box({70, 22, 52, 24}, 9), {Rgb(0xeaf0f7), Rgb(0x96a5bf)}, {.Round = 4});
             // Three rows, 28 pixels apart. The first two have a green dot and the third a pale
             // one, like a list with one thing still to do.
             for (int i = 0; i < 3; i++) {
                 const float y = 72 + float(i) * 28;
                 c.Fill(Circle({66, y}, 8), i < 2 ? Rgb(0x62c23c) : Rgb(0xd9b98a));
                 c.Fill(Box({82, y - 4, 48, 8}, 4), Rgb(0xc9a070));
             }
         }},
        {"Land_Map",
         [](Canvas& c) {
             Chart(c, [&] {
                 c.Stroke(Smooth({{48, 128}, {70, 96}, {96, 110}, {120, 84}}, false), Rgb(0xc9764a), 5);
                 c.Stroke(Shape().Move({120, 62}).Line({144, 86}).Move({144, 62}).Line({120, 86}),
                          palette::Red, 10);
             });
         }},
    };
    // The end of the name, the colour of the box, that of the band, and the scale. The first entry
    // becomes Resource_GB_6001.
    constexpr std::tuple<const char*, Color, Color, float> gifts[] = {
        {"1", Rgb(0x4fb4e8), palette::Sun, 0.82f},
        {"2", Rgb(0xf0525a), palette::Sun, 1},
        {"3", Rgb(0x35559a), palette::Gold, 1},
        {"6", Rgb(0x9a6be0), Rgb(0xff8fb8), 1}};
    // The function captures the entry by value. The table is a local that is gone by the time the
    // box is drawn.
    for (const auto& gift : gifts)
        all.push_back({std::string("Resource_GB_600") + std::get<0>(gift), [=](Canvas& c) {
                           GiftBox(c, std::get<1>(gift), std::get<2>(gift), std::get<3>(gift));
                       }});
    // What the shops sell, by the numbers of the offers. Those don't follow what one gets, but the piles do:
    // whoever gets more sees more.
    constexpr int coins[] = {4, 2, 3, 5, 6, 7, 8}, gems[] = {3, 6, 2, 4, 5, 7, 8};
    // The offers are numbered from 1, so BankSoft_1 shows the first count, 4 coins, and BankHard_1
    // shows 3 gems. The loop counts by the coins, and the gems need as many entries. The counts
    // must stay within the 1 to 8 that Pile can place.
    for (size_t i = 0; i < std::size(coins); i++) {
        const std::string number = std::to_string(i + 1);
        // The count is copied into the function, because the loop and both tables have ended when
        // it runs.
        all.push_back({"BankSoft_" + number, [count = coins[i]](Canvas& c) {
                           Pile(c, count, [](Canvas& p, Vec2 at) { Coin(p, at, 38); });
                       }});
        all.push_back({"BankHard_" + number, [count = gems[i]](Canvas& c) {
                           Pile(c, count, [](Canvas& p, Vec2 at) { Gem(p, at, 38, Rgb(0x35d07f)); });
                       }});
    }
    all.push_back({"BankEnergy_1", [](Canvas& c) { Bolt(c, Middle, 64); }});
    all.push_back({"BankEnergy_2", EnergyCup});
    all.push_back({"BankEnergy_3", EnergyBarrel});
    all.push_back({"BankDynamite_1", [](Canvas& c) { Dynamite(c, Middle + Vec2{-4, 14}, 52); }});
    all.push_back(
        {"BankDynamite_2", [](Canvas& c) { Pile(c, 5, [](Canvas& p, Vec2 at) { Dynamite(p, at, 34); }); }});
    return all;
}

// clang-format off
constexpr std::pair<const char*, const char*> Emojis[] = {
    {"Resource_2001", "🌾"},
    {"Resource_2002", "🌽"},
    {"Resource_2003", "🥕"},
    {"Resource_2004", "🍅"},
    {"Resource_2005", "🍓"},
    {"Resource_2021", "🥥"},
    {"Resource_2022", "🍋"},
    {"Resource_2023", "🍒"},
    {"Resource_3005", "🍞"},
    {"Resource_3006", "🍿"},
    {"Resource_3008", "🍲"},
    {"Resource_2007", "🥬"},
    {"Resource_2008", "🌻"},
    {"Resource_3053", "🥘"},
    {"Resource_3054", "🌯"},
    {"Resource_3072", "🚩"},
    {"Resource_3081", "🧁"},
    {"Resource_3082", "🍰"},
    {"Resource_3083", "🥧"},
    {"Resource_3103", "🧼"},
    {"Resource_4002", "🧊"},
    {"Resource_4162", "🪚"},
    {"Resource_4163", "⛏"},
    {"Resource_4164", "🧰"},
    {"News", "📰"},
    {"Collection_1", "🐚"},
    {"Collection_2", "🗝"},
    {"Collection_5", "🔔"},
    {"Resource_4101", "🐚"},
    {"Resource_4102", "🦪"},
    {"Resource_4104", "📔"},
    {"Resource_4106", "🔭"},
    {"Resource_Skin_Worker_1_102_1", "🏮"},
};
// clang-format on

}  // namespace

// Turns both lists into pictures, the painted icons first and then those from the emoji font, in
// the order in which they are listed. An icon therefore belongs in exactly one of the two lists.
std::vector<Picture> Icons() {
    std::vector<Picture> all;
    // The list that Drawn returns lives until the loop ends and is used nowhere else, so each
    // drawing function can be moved out of it instead of copied.
    for (Icon& icon : Drawn())
        all.push_back(IconOf(icon.Name, std::move(icon.Draw)));
    for (const auto& [name, character] : Emojis)
        all.push_back(EmojiIcon(name, character));
    return all;
}

}  // namespace art

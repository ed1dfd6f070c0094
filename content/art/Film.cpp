// What only the opening film shows: the boat in the storm, the island as it is seen from the sea, and light.
// The players' game has the film, not these.
#include <functional>

#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// The jib, the near side of the boat and the pennant all mix their lighter and darker tones from
// this one colour, so a change here recolours them together.
const Color Hull = Rgb(0xff6f59);  // as the boat of the launch screen

// The upper edge of the boat's side, from stern to bow; (0, 0) is on the water, under the mast.
constexpr Vec2 Edge[] = {{-236, -74}, {-150, -58}, {-30, -48}, {90, -56}, {190, -82}, {262, -122}};

// Y grows downwards, so a positive rise lowers the line: Side(30) starts at (-236, -44). The line
// is left open, since BoatBefore carries Side(0) on into the closed hull and strokes the other
// copies as stripes.
Shape Side(float rise) {
    std::vector<Vec2> points;
    for (const Vec2 at : Edge)
        points.push_back(at + Vec2{0, rise});
    return Smooth(points, false);
}

// The part of the boat that is drawn behind the sailor: its inside, mast and rudder.
void BoatBehind(Canvas& c) {
    // Moves the origin to the point on the water under the mast. Film() names the same (300, 470)
    // as the foot of this picture, so the two must change together.
    c.At({300, 470}, 1, 0, [&] {
        c.Group({.Ink = 5}, [&] {
            // The rudder, and the tiller that turns it.
            c.Form(Smooth({{-250, -84}, {-226, -84}, {-222, 30}, {-262, 34}, {-256, -30}}),
                   {palette::Wood, palette::Bark}, {.Round = 6});
            Beam(c, {-250, -82}, {-130, -94}, 12, palette::Wood);
            // The far side, seen from within.
            c.Form(Smooth({{-236, -74},
                           {-236, -74},
                           {-150, -82},
                           {-30, -78},
                           {90, -84},
                           {190, -104},
                           {262, -122},
                           {262, -122},
                           {190, -60},
                           {60, -30},
                           {-120, -34}}),
                   {Rgb(0xb98450), Rgb(0x6b4230)}, {.Round = 5});
        });
        // The mast stands in front of the far side, and its foot at -30 lies below the near edge,
        // which is at about -50 there. BoatBefore hides the foot when it is laid over this picture
        // with the origins matching.
        Beam(c, {20, -30}, {20, -424}, 13, palette::Bark);
        // This line and the next run from near the masthead to the last and the first point of
        // Edge. The numbers are written out again here, so they have to follow if Edge changes.
        c.Stroke(Shape().Move({20, -420}).Line({262, -122}), Rgb(0x6a5040), 3);
        c.Stroke(Shape().Move({20, -420}).Line({-236, -74}), Rgb(0x6a5040, 0.8f), 2.5f);
        c.Stroke(Shape().Move({-176, -206}).Line({-214, -80}), Rgb(0x6a5040), 3);
        // The lantern hangs on it.
        c.Group({.Ink = 3}, [&] { Beam(c, {20, -166}, {-12, -162}, 7, palette::Iron); });
    });
}

void Lantern(Canvas& c) {
    // The origin is the top of the handle, which is also the foot given in Film(), so the lantern
    // turns about the point it hangs from. The handle comes first because the cap, from 13 to 22,
    // then covers its ends at 16.
    c.At({24, 6}, 1, 0, [&] {
        c.Stroke(Smooth({{-9, 16}, {-7, 4}, {0, 0}, {7, 4}, {9, 16}}, false), palette::Iron, 3);
        c.Group({.Ink = 3}, [&] {
            c.Form(Box({-12, 20, 24, 32}, 6), {Rgb(0xfff6c8), Rgb(0xffc44a)}, {.Round = 4});
            c.Form(Box({-16, 13, 32, 9}, 4), palette::Iron, {.Round = 3});
            c.Form(Box({-16, 50, 32, 8}, 3), palette::Iron, {.Round = 3});
        });
    });
}

// The storm sail: small, patched and full of wind.
void MainSail(Canvas& c) {
    c.Group({.Ink = 5}, [&] {
        // The points given twice are the three corners of the sail; the single ones shape the
        // curved edges between them.
        const Shape sail = Smooth({{200, 12},
                                   {200, 12},
                                   {116, 62},
                                   {44, 136},
                                   {12, 206},
                                   {12, 206},
                                   {100, 234},
                                   {200, 238},
                                   {200, 238},
                                   {172, 130}});
        // The white in the middle of the gradient, with darker cloth at both ends, is what makes
        // the sail look bulged.
        c.Form(sail, {{{0, Rgb(0xeed9b6)}, {0.5f, Rgb(0xffffff)}, {1, Rgb(0xdcc7a4)}}, {0, 0.6f}, {1, 0.4f}},
               {.Round = 18, .Shade = 0.6f});
        // The seams run from 0 to 210, wider than the sail at their height, and the clip cuts them
        // off at its edge. The patch is turned about its own middle, (115, 158), and the four
        // stitches are placed by hand for that tilt.
        c.Clip(sail, [&] {
            for (const float y : {70.f, 122.f, 174.f})
                c.Stroke(Smooth({{0, y + 2}, {100, y + 20}, {210, y}}, false), Rgb(0xc9ae88, 0.7f), 3);
            c.Form(Box({96, 142, 38, 32}, 4).Turned(-10, {115, 158}), Rgb(0x8fc7d8), {.Round = 3});
            for (const Vec2 at : {Vec2{100, 150}, {128, 146}, {102, 172}, {132, 167}})
                c.Fill(Circle(at, 2), Rgb(0x4f7f96));
        });
    });
}

void Jib(Canvas& c) {
    c.Group({.Ink = 5}, [&] {
        c.Form(Smooth({{12, 12},
                       {12, 12},
                       {136, 150},
                       {240, 268},
                       {240, 268},
                       {140, 262},
                       {42, 278},
                       {42, 278},
                       {56, 160}}),
               {{{0, Lighter(Hull, 0.22f)}, {0.6f, Hull}, {1, Darker(Hull, 0.25f)}}, {0, 0}, {1, 1}},
               {.Round = 16});
    });
}

// The part of the boat that is drawn before the sailor: the side that is turned to us.
void BoatBefore(Canvas& c) {
    c.At({300, 150}, 1, 0, [&] {
        c.Group({.Ink = 5}, [&] {
            // Starts with the open upper edge from stern to bow, goes down and back under the
            // waterline at 0, and ends on the first point of Edge so that the outline closes
            // without a step.
            Shape side = Side(0);
            side.Curve({250, -40}, {216, 26}, {150, 52})
                .Curve({60, 70}, {-120, 70}, {-206, 44})
                .Curve({-232, 10}, {-238, -40}, {-236, -74})
                .Close();
            c.Form(side, {{{0, Lighter(Hull, 0.12f)}, {0.5f, Hull}, {1, Darker(Hull, 0.4f)}}},
                   {.Round = 12, .Shade = 0.7f});
            // The stripes are lowered copies of the whole upper edge, while the hull narrows
            // downwards. Without the clip their ends would stick out at bow and stern.
            c.Clip(side, [&] {
                c.Stroke(Side(30), Rgb(0xfff4dc), 17);
                // Each dark line gets a pale one 3 lower, 56 with 59 for example, so that it reads
                // as a groove between planks with light on its lower lip.
                for (const float down : {56.f, 80.f, 104.f})
                    c.Stroke(Side(down), Darker(Hull, 0.55f).WithAlpha(0.7f), 3);
                for (const float down : {59.f, 83.f, 107.f})
                    c.Stroke(Side(down), Lighter(Hull, 0.35f).WithAlpha(0.45f), 2);
            });
            // The rail is stroked outside the clip because it has to reach above the edge. The
            // dark stroke covers about -5.5 to 9.5 and the light one -5 to 3, which leaves a
            // shaded band below.
            c.Stroke(Side(2), Rgb(0x8a5630), 15);
            c.Stroke(Side(-1), Rgb(0xd9a066), 8);
        });
    });
}

void Pennant(Canvas& c) {
    c.Group({.Ink = 3}, [&] {
        c.Form(Smooth({{8, 12},
                       {8, 12},
                       {40, 10},
                       {70, 20},
                       {104, 18},
                       {104, 18},
                       {68, 34},
                       {38, 34},
                       {8, 40},
                       {8, 40}}),
               {Lighter(Hull), Hull}, {.Round = 3});
    });
}

// Home, from the sea: the lighthouse on its rock, roofs between trees.
void Island(Canvas& c) {
    // With the height of 470 from Film() this is 436, the height of the island's foot there.
    // Everything below is measured from it, so the land is kept near the lower edge of the canvas.
    const float ground = c.Size().Y - 34;
    // Draws on a canvas of its own and lays that down scaled, so that the point "at" of the small
    // canvas lands on "foot". For the lighthouse, foot (122, 406), scale 0.62 and at (170, 430)
    // put the upper left corner at about (16.6, 139.4).
    const auto stand = [&](Vec2 foot, float scale, Vec2 size, Vec2 at,
                           const std::function<void(Canvas&)>& draw) {
        Canvas drawing(size, 2);
        drawing.LeaveOutShadows();
        drawing.Group({.Ink = 3}, [&] { draw(drawing); });
        c.Draw(drawing, {foot.X - at.X * scale, foot.Y - at.Y * scale, size.X * scale, size.Y * scale});
    };
    // The remainder of kind by 3 chooses the plant: 0 is a palm, 1 a tree in the lighter green, 2
    // one in the darker. The whole number is also handed on to the drawing function.
    const auto tree = [&](float x, float y, float size, int kind) {
        stand({x, y}, 1, {300, 320}, {150, 300}, [&](Canvas& p) {
            if (kind % 3 == 0)
                DrawPalm(p, {150, 300}, size * 1.15f, kind);
            else
                DrawTree(p, {150, 300}, size, kind % 3 == 1 ? Rgb(0x4f9f48) : Rgb(0x3f8f58), kind);
        });
    };
    // The game's own cottages are seen from above, and would seem to fall over here.
    const auto cottage = [&](Vec2 foot, Color roof) {
        // The origin is the middle of the wall's foot. The chimney is drawn first so that the roof
        // covers its lower end.
        c.At(foot, 1, 0, [&] {
            c.Group({.Ink = 3}, [&] {
                c.Form(Box({18, -86, 12, 30}, 2), Rgb(0xb56a52), {.Round = 3});
                c.Form(Box({-38, -40, 76, 44}, 2), {Rgb(0xfff4e0), Rgb(0xd9c6b4)}, {.Round = 4});
                c.Form(Smooth({{-50, -34},
                               {-50, -34},
                               {-34, -74},
                               {-34, -74},
                               {34, -74},
                               {34, -74},
                               {50, -34},
                               {50, -34}}),
                       {Lighter(roof, 0.12f), Darker(roof, 0.12f)}, {.Round = 5});
            });
            // x is the left edge of a window 14 wide, so -25 and 11 leave both windows equally far
            // from the middle.
            for (const float x : {-25.f, 11.f})
                c.Form(Box({x, -26, 14, 14}, 2), Rgb(0xffe08a), {.Round = 2});
        });
    };
    // The hill behind.
    const Shape hill = Smooth({{150, ground + 20},
                               {210, ground - 44},
                               {330, ground - 92},
                               {450, ground - 100},
                               {580, ground - 62},
                               {680, ground - 14},
                               {700, ground + 20}});
    // From here on the order of drawing is the depth: hill, its trees, cottages, shore, front
    // trees, lighthouse. The shore also covers the flat lower edge of the hill.
    c.Form(hill, {Rgb(0x76a862), Rgb(0x4a7f5c)}, {.Round = 16});
    // Nine trees from x 230 to 614 follow the hilltop: the half sine lifts them by 0 at the ends
    // and by 34 in the middle. The 8 is the last index and must change with the count. Remainders
    // vary the sizes without dice.
    for (int i = 0; i < 9; i++)
        tree(230 + float(i) * 48, ground - 60 - 34 * std::sin(float(i) / 8 * 3.14f), 84 + float(i * 7 % 20),
             i * 2 + 1);
    cottage({322, ground - 56}, Rgb(0x4f8fd0));
    cottage({462, ground - 70}, Rgb(0xf0764f));
    cottage({586, ground - 44}, Rgb(0x3fa58f));
    // The shore, with the rock on which the lighthouse stands.
    const Shape shore = Smooth({{30, ground + 30},
                                {44, ground - 26},
                                {96, ground - 46},
                                {168, ground - 40},
                                {216, ground - 8},
                                {360, ground - 14},
                                {520, ground - 8},
                                {660, ground - 4},
                                {736, ground + 16},
                                {740, ground + 30}});
    c.Form(shore, {{{0, Rgb(0x8d93a8)}, {0.5f, Rgb(0x7c7f92)}, {1, Rgb(0x55607a)}}}, {.Round = 10});
    // Steps of 5 in kind lead through palm, darker and lighter tree in turn, and every second tree
    // stands 6 lower, so that the row does not look planted.
    for (int i = 0; i < 7; i++)
        tree(240 + float(i) * 66, ground - 2 + float(i % 2) * 6, 62 + float(i * 13 % 30), i * 5 + 3);
    stand({122, ground - 30}, 0.62f, {340, 520}, {170, 430}, [&](Canvas& p) {
        DrawLighthouse(Iso(p, {170, 500}));
    });
}

// Lightning takes the way of least resistance, and changes its mind.
void Bolt(Canvas& c, Vec2 from, Vec2 to, float width, Dice& dice) {
    // The whole way is rolled before anything is drawn, so the side branches do not alter the main
    // line. The start is exact, but the last point is shaken too and only comes near "to".
    std::vector<Vec2> way{from};
    constexpr int Steps = 11;
    for (int i = 1; i <= Steps; i++)
        way.push_back(Lerp(from, to, float(i) / Steps) + Vec2{dice.Between(-13, 13), dice.Between(-6, 6)});
    for (int i = 0; i < Steps; i++) {
        // The bolt gets thinner towards its end: from a width of 5 the first piece has 5 and the
        // eleventh about 1.8.
        const float thick = width * (1 - 0.7f * float(i) / Steps);
        const Shape piece = Shape().Move(way[size_t(i)]).Line(way[size_t(i) + 1]);
        c.Stroke(piece, Rgb(0xf2f4ff), thick);
        // Branches leave at pieces 2, 6 and 10. The halved width also ends the recursion: 5 gives
        // branches of 2.5, which are too thin to branch again.
        if (width > 3 && i % 4 == 2)
            Bolt(c, way[size_t(i)], way[size_t(i)] + Vec2{dice.Between(-80, 80), 90}, width * 0.5f, dice);
    }
}

// The mist of the morning: long, thin and without an edge.
void Mist(Canvas& c) {
    c.Pixelwise({0, 0, c.Size().X, c.Size().Y}, [size = c.Size()](Vec2 p) {
        // Both axes run from -1 to 1, so "inside" is 1 in the middle and falls to 0 on an ellipse
        // that touches the borders. That keeps the picture's rectangle from showing.
        const Vec2 off{p.X / size.X * 2 - 1, p.Y / size.Y * 2 - 1};
        const float inside = std::max(0.f, 1 - off.X * off.X - off.Y * off.Y);
        // Dividing x by more than y stretches the clouds to about two and a half times their
        // height.
        const float thick = Clouds({p.X / 240, p.Y / 95}, 43, 4);
        // Noise below about 0.14 leaves a clear gap. In the middle of the picture a value of 0.5
        // gives an opacity of 0.8, and from about 0.6 on the mist is solid.
        return Mix(Rgb(0xc9d6ee), Rgb(0xffffff), thick)
            .WithAlpha(std::clamp(inside * (thick * 2.2f - 0.3f), 0.f, 1.f));
    });
}

}  // namespace

std::vector<Picture> Film() {
    std::vector<Picture> all;
    // Takes the foot in pixels from the upper left and turns it into fractions counted from the
    // lower left: (300, 470) in 600 by 520 becomes (0.5, about 0.096). The drawing function is
    // only stored here, not run.
    const auto add = [&](std::string name, Vec2 size, Vec2 foot, std::function<void(Canvas&)> draw) {
        all.push_back({.Key = "Film/" + name,
                       .Size = size,
                       .Draw = std::move(draw),
                       .Pivot = {foot.X / size.X, 1 - foot.Y / size.Y}});
    };
    add("BoatBehind", {600, 520}, {300, 470}, BoatBehind);
    add("Lantern", {48, 68}, {24, 6}, Lantern);
    add("MainSail", {212, 252}, {200, 130}, MainSail);
    add("Jib", {252, 290}, {12, 12}, Jib);
    add("Bolt", {240, 330}, {120, 330}, [](Canvas& c) {
        // The dice are made inside the drawing function, so each run starts from the same state
        // and does not depend on what was drawn before.
        Dice dice(5);
        Bolt(c, {130, 0}, {112, 330}, 5, dice);
    });
    add("Mist", {1000, 360}, {500, 180}, Mist);
    // The foot is again the boat's origin, as in BoatBehind. Pictures of different height
    // therefore fit together when both are placed at the same point.
    add("BoatBefore", {600, 230}, {300, 150}, BoatBefore);
    add("Pennant", {112, 50}, {8, 25}, Pennant);
    add("Island", {780, 470}, {122, 436}, Island);
    add("Glow", {400, 400}, {200, 200}, [](Canvas& c) {
        c.Fill(Circle({200, 200}, 200), Paint::Glow(palette::White));
    });
    // The beam of the lighthouse; the lamp is at its left end.
    add("Beam", {900, 220}, {0, 110}, [](Canvas& c) {
        c.Pixelwise({0, 0, 900, 220}, [](Vec2 p) {
            // "width" is half the height of the beam: 5 at the lamp and 105 at the far end, just
            // within the 110 available. The light fades towards the edges and with distance, to
            // 0.35 on the middle line at x 450, and the last factor softens the first 8 pixels.
            const float far = p.X / 900, width = 5 + 100 * far, off = (p.Y - 110) / width;
            return Rgb(0xffffff, std::max(0.f, 1 - off * off) * std::max(0.f, 1 - off * off) * (1 - far) *
                                     (1 - 0.6f * far) * std::min(1.f, p.X / 8));
        });
    });
    add("Drop", {10, 160}, {5, 80}, [](Canvas& c) {
        c.Pixelwise({0, 0, 10, 160}, [](Vec2 p) {
            // The streak is 8 wide within the 10 pixels. It brightens with the square of the way
            // down, then fades out over the last ninth, from about y 142, so that the lower end is
            // not cut off hard.
            const float off = (p.X - 5) / 4, along = p.Y / 160;
            return Rgb(0xffffff,
                       std::max(0.f, 1 - off * off) * along * along * std::min(1.f, (1 - along) * 9));
        });
    });
    return all;
}

}  // namespace art

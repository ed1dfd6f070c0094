// The places where pets look for things, as small views. They are called after what is found there.
#include <cmath>
#include <tuple>

#include "content/art/Groups.h"
#include "content/art/IconParts.h"
#include "content/builder/Materials.h"

namespace art {
namespace {

// Makes a framed landscape, 352 by 224, for each row of a table that ties a key to two background
// colours and a painter. IconsAdventures turns the rows into pictures whose Draw runs later: it
// clips to a rounded frame, fills the background, calls the row's painter and strokes the border
// on top. The painters keep no state and work in the picture's own units, with y growing
// downwards. Later shapes cover earlier ones, so the order of calls inside a painter is its order
// of depth.
constexpr Vec2 Size{352, 224};

// Sky and Land are the two ends of the background fill, which a painter then draws over; under
// water they are just two blues. Draw is a plain function pointer, so a painter cannot carry data
// of its own and the table can be constexpr.
struct Place {
    const char* Found;
    Color Sky, Land;
    void (*Draw)(Canvas& canvas);
};

// The point is the middle of a whole oval, not its top. Callers put it near or below the lower
// edge so that just the cap shows: {70, 232} with radii {130, 66} gives a crest at y 166.
void Hill(Canvas& c, Vec2 at, Vec2 radii, Color color) {
    c.Form(Oval(at, radii), {Lighter(color, 0.25f), Darker(color, 0.1f)}, {.Round = 10, .Light = 0.5f});
}

void Reef(Canvas& c) {  // under water
    // Each beam slants to the left and widens from 46 at the top to 76 at the bottom: for x 60 it
    // runs from 60..106 down to -10..66, and the clip cuts what leaves the frame.
    for (const float x : {60.f, 150.f, 290.f})
        c.Fill(Polygon({{x, 0}, {x + 46, 0}, {x + 6, 224}, {x - 70, 224}}), Rgb(0xffffff, 0.14f));
    Hill(c, {70, 232}, {130, 66}, Rgb(0xe8cf98));
    Hill(c, {280, 236}, {150, 60}, Rgb(0xdcbf86));
    Coral(c, {86, 186}, 74, Rgb(0xff7d86));
    Coral(c, {270, 194}, 92, Rgb(0xff9a4a));
    Coral(c, {190, 208}, 50, Rgb(0xd68af0));
    c.Emoji("🐠", {176, 84}, 64);
    c.Emoji("🐡", {60, 66}, 40);
    for (const Vec2 bubble : {Vec2{228, 58}, {238, 36}, {222, 20}})
        c.Stroke(Circle(bubble, 7), Rgb(0xffffff, 0.8f), 3);
}

void Wreck(Canvas& c) {  // on the beach
    Hill(c, {176, 250}, {280, 92}, Rgb(0xf1d596));
    // Inside, coordinates are relative to {172, 150} and the whole ship is tilted as one, so hull,
    // mast and sail stay fitted to each other when it is moved or turned.
    c.At({172, 150}, 1, -14, [&] {
        c.Group({.Ink = 4}, [&] {
            // The ends of the deck are listed twice, which holds the smooth curve to corners
            // there, while the keel points given once stay round.
            c.Form(Smooth({{-120, -34}, {-120, -34}, {110, -34}, {110, -34}, {78, 44}, {-78, 44}}),
                   {Rgb(0xb97a48), Rgb(0x75482f)}, {.Round = 9});
            // The lines shorten with the hull: the first runs from -108 to 100 at y -10, the
            // second from -94 to 88 at y 16.
            for (int i = 0; i < 2; i++)
                c.Stroke(Shape()
                             .Move({-108 + float(i) * 14, -10 + float(i) * 26})
                             .Line({100 - float(i) * 12, -10 + float(i) * 26}),
                         Rgb(0x5a3424), 4);
            c.Form(Box({-8, -130, 14, 100}, 5), {Rgb(0xc88a54), Rgb(0x84543a)}, {.Round = 4});
            c.Form(Polygon({{10, -124}, {86, -98}, {10, -58}}, 4), {Rgb(0xfff4dc), Rgb(0xd9c3a0)},
                   {.Round = 5});
            c.Form(Oval({34, 6}, {21, 16}), Rgb(0x3c2430), {.Round = 4});
        });
    });
    c.Emoji("⚓", {292, 176}, 62, 18);
    c.Emoji("🦀", {58, 190}, 48);
}

void GlassBeach(Canvas& c) {  // at night
    c.Form(Circle({282, 52}, 27), {Rgb(0xfffbe0), Rgb(0xffe9a0)}, {.Round = 5});
    for (const Vec2 star : {Vec2{50, 40}, {110, 22}, {168, 56}, {214, 26}, {330, 98}})
        c.Fill(Star(star, 7, 3, 4), Rgb(0xffffff, 0.9f));
    c.Fill(Box({0, 104, 352, 60}), {Rgb(0x2f8fb8), Rgb(0x4fc3d4)});
    // The moon's reflection on the water shares its x of 282; move both together.
    c.Fill(Oval({282, 128}, {44, 9}), Rgb(0xfff3c0, 0.6f));
    Hill(c, {176, 262}, {290, 118}, Rgb(0xc9b48e));
    // SeaGlass is drawn in units of 192, scaled to size and centred on the given point. A side of
    // -1 mirrors it by running the x axis backwards from the right edge: for {288, 166} at 78 the
    // origin is {327, 127} and the far side lands at x 249, so the middle stays at 288.
    const auto heap = [&](Vec2 at, float size, float side) {
        c.Fill(Circle(at, size * 0.6f), Paint::Glow(Rgb(0xb0fff0), 0.7f));
        const float scale = size / 192;
        c.On(at - Vec2{side, 1} * size / 2, {scale * side, 0}, {0, scale}, [&] { SeaGlass(c); });
    };
    heap({64, 164}, 72, 1);
    heap({288, 166}, 78, -1);
    heap({178, 172}, 94, 1);
}

void PawPrints(Canvas& c) {  // into the woods
    Hill(c, {60, 214}, {170, 92}, Rgb(0x6fb84f));
    Hill(c, {292, 220}, {170, 98}, Rgb(0x86c85a));
    c.Form(Smooth({{112, 240},
                   {146, 202},
                   {196, 186},
                   {206, 173},
                   {176, 150},
                   {181, 146},
                   {224, 168},
                   {222, 190},
                   {204, 206},
                   {216, 240}}),
           {Rgb(0xf6dfa8), Rgb(0xdcb878)}, {.Round = 2});
    // The first tuple's f suffixes fix the element type as float for the whole list; the later
    // rows can then use bare integers.
    for (const auto& [x, y, size] :
         {std::tuple{46.f, 92.f, 104.f}, {112, 96, 78}, {306, 92, 112}, {248, 98, 70}})
        c.Emoji("🌲", {x, y}, size);
    // The prints shrink from 30 to 12 as they climb the path, which gives the distance. They must
    // follow the path's bends if its points change.
    for (const auto& [x, y, size] : {std::tuple{176.f, 208.f, 30.f}, {211, 182, 20}, {206, 164, 12}})
        c.Emoji("🐾", {x, y}, size, 12);
}

void Driftwood(Canvas& c) {  // where the tide leaves it
    c.Fill(Box({0, 92, 352, 60}), {Rgb(0x4fb6d8), Rgb(0x8fe0e6)});
    Hill(c, {176, 256}, {290, 112}, Rgb(0xf1d596));
    const Color wood = Rgb(0xc9a07a);
    // The shadow is drawn outside At, so it stays level while the log turns, and therefore has to
    // multiply by size itself. At size 0.72 its offset {6, 24} becomes {4.32, 17.28}.
    const auto log = [&](Vec2 at, float turn, float size) {
        c.Fill(Oval(at + Vec2{6, 24} * size, Vec2{88, 14} * size), Rgb(0x8a6238, 0.35f));
        c.Group({.Ink = 3}, [&] {
            c.At(at, size, turn, [&] {
                // The broken branch comes before the trunk, which hides its foot.
                c.Form(Polygon({{-20, -10}, {-42, -46}, {-28, -50}, {6, -12}}, 5),
                       {Lighter(wood, 0.25f), wood}, {.Round = 4});
                c.Form(Smooth({{-92, -4},
                               {-70, -19},
                               {-10, -21},
                               {74, -20},
                               {80, 0},
                               {74, 22},
                               {-8, 20},
                               {-72, 17}}),
                       {Lighter(wood, 0.3f), Darker(wood, 0.4f)}, {.Round = 8});
                for (const auto& [x, y] : {std::pair{-60.f, -5.f}, {-6.f, 7.f}})
                    c.Stroke(Shape().Move({x, y}).Line({x + 50, y + 1}), Darker(wood, 0.7f).WithAlpha(0.6f),
                             3);
                c.Form(Oval({74, 0}, {13, 21}), Rgb(0xf5dfba), {.Round = 3});
                c.Stroke(Oval({74, 0}, {6, 11}), Rgb(0xb98a5c), 3);
            });
        });
    };
    // The smaller log lies farther up the beach and goes first, so the larger one would cover it
    // where they meet.
    log({250, 154}, -9, 0.72f);
    log({124, 180}, 7, 0.95f);
    c.Emoji("🐚", {276, 194}, 34);
}

void Quarry(Canvas& c) {  // below the cliff
    // Each cliff is one outline stretched by its width, with the peak left of the middle. For
    // {176, 78, 170} the foot spans 91 to 261 and the peak is at {148.8, 78}. The middle cliff is
    // last and stands before its neighbours.
    for (const auto& [x, top, wide] :
         {std::tuple{60.f, 46.f, 170.f}, {300.f, 30.f, 190.f}, {176.f, 78.f, 170.f}})
        c.Form(Polygon({{x - wide / 2, 224},
                        {x - wide * 0.38f, top + 30},
                        {x - wide * 0.16f, top},
                        {x + wide * 0.22f, top + 10},
                        {x + wide * 0.4f, top + 46},
                        {x + wide / 2, 224}},
                       8),
               {Rgb(0xd0ab8e), Rgb(0x96705f)}, {.Round = 12, .Light = 0.7f});
    // The ground's crest at y 172 hides the cliffs' flat feet at 224.
    Hill(c, {176, 268}, {290, 96}, Rgb(0xe4cc9a));
    Boulder(c, {96, 206}, {104, 76}, palette::Stone, 3);
    Boulder(c, {262, 210}, {120, 92}, palette::Stone, 5);
    Boulder(c, {178, 214}, {74, 50}, Rgb(0xcbb9a8), 7);
    Tuft(c, {32, 206}, 30, palette::Leaf, 2);
    Tuft(c, {330, 210}, 26, palette::Leaf, 4);
}

void BambooGrove(Canvas& c) {
    Hill(c, {60, 220}, {190, 84}, Rgb(0x6fb84f));
    Hill(c, {292, 224}, {190, 90}, Rgb(0x86c85a));
    for (int i = 0; i < 9; i++) {
        // The remainder scatters the heights without random numbers, so each drawing is the same:
        // the tops for i 0, 1, 2 and 3 are 18, 55, 42 and 29.
        const float x = 34 + float(i) * 36, top = 18 + float(i * 37 % 50);
        // Segments are 36 high but 34 apart, so they overlap by 2 and leave no gap at the joints.
        // The last one starts above 186, and its foot ends between 188 and 222 on the hills drawn
        // before.
        for (float y = top; y < 186; y += 34)
            c.Form(Box({x, y, 15, 36}, 4), {Rgb(0xb4e06a), Rgb(0x6fa83c)}, {.Round = 4});
        // Both leaves grow from the first joint, at top + 34. The side term also lifts the left
        // tip to top + 12 and drops the right one to top + 24, so the pair is not a plain mirror
        // image.
        for (const float side : {-1.f, 1.f})
            c.Form(LeafShape({x + 7 + side * 6, top + 34}, {x + 7 + side * 32, top + 18 + side * 6}, 12),
                   {Rgb(0x8fd45a), Rgb(0x5f9c38)}, {.Round = 3});
    }
}

// Found becomes the end of the picture's key, so a changed string here changes the key under which
// the picture is found.
constexpr Place Places[] = {{"Resource_1001", Rgb(0xbfeaff), Rgb(0xf6e6b8), Driftwood},
                            {"Resource_1002", Rgb(0xffe2b0), Rgb(0xf4c99a), Quarry},
                            {"Resource_1003", Rgb(0xd8f4ff), Rgb(0xe4f6c0), BambooGrove},
                            {"Resource_1004", Rgb(0x4fc8e8), Rgb(0x1f7fb8), Reef},
                            {"Resource_1005", Rgb(0xa9e4fa), Rgb(0x4fc3d4), Wreck},
                            {"Resource_1006", Rgb(0x2c3a80), Rgb(0x6a5cb8), GlassBeach},
                            {"Resource_5002", Rgb(0xbfeaff), Rgb(0xeaf8d8), PawPrints}};

}  // namespace

// Returns the pictures in table order. Each Draw holds its own copy of the row, and nothing is
// painted until it is called.
std::vector<Picture> IconsAdventures() {
    std::vector<Picture> all;
    for (const Place& place : Places) {
        all.push_back({.Key = std::string("UIIcon/QV_UI_Icon_Building_AdventureCamp_") + place.Found,
                       .Size = Size,
                       .Draw = [place](Canvas& c) {
                           const Rect frame{6, 6, Size.X - 12, Size.Y - 12};
                           // The painters overrun the frame on purpose of shape, with ovals wider
                           // than the picture, so they must stay inside this clip. It also rounds
                           // the corners of the plain background box.
                           c.Clip(Box(frame, 26), [&] {
                               c.Fill(Box(frame), {place.Sky, place.Land});
                               place.Draw(c);
                           });
                           // Stroked after the clip has ended, so the border is not cut by it and
                           // covers the edge of the scene.
                           c.Stroke(Box(frame, 26), Rgb(0xfffaec), 8);
                       }});
    }
    return all;
}

}  // namespace art

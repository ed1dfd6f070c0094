// White signs for buttons.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/Ui.h"

namespace art {

namespace {

// Turns the radians of atan2 into the degrees that Turned takes.
constexpr float Pi = 3.14159265f;

// A line as a shape of its own, so that it can have holes and unions.
Shape Bar(Vec2 from, Vec2 to, float width) {
    const Vec2 along = to - from;
    const float length = along.Length();
    // atan2 copes with upright lines, where along.X is 0, and gives 0 for a line without length,
    // which then becomes a round dot as wide as the line.
    const float turn = std::atan2(along.Y, along.X) * 180 / Pi;
    // The box is laid flat to the right of `from` and then turned about that point. It is longer
    // than the line by half a width at both ends, and the corner radius makes these ends round.
    // Bar({0, -22}, {0, 22}, 15) is a box 59 long, turned by 90 degrees, that reaches from y =
    // -29.5 to 29.5.
    return Box({from.X - width / 2, from.Y - width / 2, length + width, width}, width / 2).Turned(turn, from);
}

Shape Ring(Vec2 at, float outer, float inner) {
    // The inner circle runs the other way round, which makes it a hole instead of a second disc.
    // Other symbols cut their holes with Reversed in the same way, so `inner` has to be smaller
    // than `outer`.
    return Circle(at, outer) + Circle(at, inner).Reversed();
}

// One row of the table below. Draw is a plain function pointer, so the lambdas there can't capture
// anything.
struct Symbol {
    const char* Name;
    void (*Draw)(Canvas&);  // in white, round (0, 0), about 30 to each side
};

constexpr Color White = Rgb(0xffffff);

// The order here is the order of the pictures that UiSymbols returns. Those pictures keep
// references to the rows, so the table has to live as long as they do, which it does at namespace
// scope.
const Symbol Symbols[] = {
    {"Plus",
     [](Canvas& c) {
         c.Fill(Bar({-22, 0}, {22, 0}, 15), White);
         c.Fill(Bar({0, -22}, {0, 22}, 15), White);
     }},
    {"Minus",
     [](Canvas& c) {
         c.Fill(Bar({-22, 0}, {22, 0}, 15), White);
     }},
    {"Info",
     [](Canvas& c) {
         // y grows downwards, so the dot at -24 is on top. With its round end the bar starts at
         // -11 and the dot ends at -15.5, which leaves a gap of 4.5. Exclamation has the same
         // measures upside down.
         c.Fill(Bar({0, -4}, {0, 24}, 14), White);
         c.Fill(Circle({0, -24}, 8.5f), White);
     }},
    {"Question",
     [](Canvas& c) {
         c.Fill(Letters("?", "Cherry Bomb", 74, {0, 0}), White);
     }},
    {"Exclamation",
     [](Canvas& c) {
         c.Fill(Bar({0, -24}, {0, 4}, 14), White);
         c.Fill(Circle({0, 24}, 8.5f), White);
     }},
    {"Gear",
     [](Canvas& c) {
         Shape gear;
         // Eight teeth, 45 degrees apart, make the full circle. A tooth reaches from 32 down to 16
         // from the middle: deep enough to join the ring, whose outer radius is 24, but clear of
         // its hole of 10.
         for (int i = 0; i < 8; i++)
             gear += Box({-6.5f, -32, 13, 16}, 4).Turned(float(i) * 45);
         c.Fill(gear, White);
         c.Fill(Ring({}, 24, 10), White);
     }},
    {"Mail",
     [](Canvas& c) {
         c.Fill(Box({-30, -21, 60, 42}, 8), White);
         // The flap lies on the white envelope, so it needs a color of its own to be seen.
         c.Stroke(Shape().Move({-25, -14}).Line({0, 6}).Line({25, -14}), Rgb(0x4a6a92), 4.5f);
     }},
    {"Music",
     [](Canvas& c) {
         // The second argument of Turned is the point to turn about: each head tilts round its own
         // middle and stays in place.
         c.Fill(
             Oval({-15, 19}, {11, 9}).Turned(-15, {-15, 19}) + Oval({19, 12}, {11, 9}).Turned(-15, {19, 12}),
             White);
         c.Fill(Polygon({{-10, -22}, {29, -30}, {29, -16}, {-10, -8}}, 3), White);
         c.Fill(Bar({-7.5f, -16}, {-7.5f, 18}, 6), White);
         c.Fill(Bar({26.5f, -24}, {26.5f, 11}, 6), White);
     }},
    {"Sound",
     [](Canvas& c) {
         c.Fill(Polygon({{-30, -11}, {-17, -11}, {0, -27}, {0, 27}, {-17, 11}, {-30, 11}}, 4), White);
         for (const float r : {13.f, 25.f}) {
             Shape arc;
             for (int i = 0; i <= 8; i++) {
                 // Runs from -0.85 to 0.85 radians, about 49 degrees to both sides of straight
                 // right. The arcs share the middle (5, 0), so the larger one ends at x = 30
                 // before the width of its stroke.
                 const float a = (float(i) / 8 - 0.5f) * 1.7f;
                 arc.Line({5 + std::cos(a) * r, std::sin(a) * r});
             }
             c.Stroke(arc, White, 6);
         }
     }},
    {"SoundOff",
     [](Canvas& c) {
         // The same loudspeaker as in Sound; change both together. The cross takes the place of
         // the waves.
         c.Fill(Polygon({{-30, -11}, {-17, -11}, {0, -27}, {0, 27}, {-17, 11}, {-30, 11}}, 4), White);
         c.Stroke(Shape().Move({12, -10}).Line({30, 10}).Move({30, -10}).Line({12, 10}), White, 6.5f);
     }},
    {"Home",
     [](Canvas& c) {
         c.Fill(Polygon({{0, -32}, {34, 0}, {-34, 0}}, 6), White);
         // The door is a hole that ends at y = 28, just where the wall does, so it is open at the
         // bottom.
         c.Fill(Box({-22, -6, 44, 34}, 5) + Box({-7, 8, 14, 20}).Reversed(), White);
         // The chimney ends at y = -9, below the slope of the roof at this place, so no gap shows
         // between them.
         c.Fill(Box({12, -27, 9, 18}, 2), White);
     }},
    {"PutAway",
     [](Canvas& c) {
         c.Fill(Bar({0, -27}, {0, -6}, 13) + Polygon({{-17, -9}, {17, -9}, {0, 10}}, 3), White);
         c.Stroke(Shape().Move({-27, 3}).Line({-27, 26}).Line({27, 26}).Line({27, 3}), White, 9);
     }},
    {"Map",
     [](Canvas& c) {
         // The folds are the gaps of 3 between the sheets, from x = -11 to -8 and from 9 to 12.
         c.Fill(Polygon({{-32, -20}, {-11, -27}, {-11, 22}, {-32, 28}}, 3) +
                    Polygon({{-8, -27}, {9, -20}, {9, 28}, {-8, 22}}, 3) +
                    Polygon({{12, -20}, {32, -27}, {32, 21}, {12, 28}}, 3),
                White);
     }},
    {"Lock",
     [](Canvas& c) {
         c.Stroke(
             Shape().Move({-14, 0}).Line({-14, -12}).Curve({-14, -32}, {14, -32}, {14, -12}).Line({14, 0}),
             White, 8);
         // Drawn after the shackle, whose legs end at y = 0: the body starts at -4 and covers
         // these ends.
         c.Fill(Box({-25, -4, 50, 36}, 8), White);
         c.Fill(Circle({0, 10}, 6) + Box({-2.8f, 11, 5.6f, 13}, 2.8f), Rgb(0x4a6a92));
     }},
    {"Clock",
     [](Canvas& c) {
         c.Fill(Ring({}, 30, 21.5f), White);
         c.Stroke(Shape().Move({0, -13}).Line({0, 1}).Line({10, 8}), White, 6);
     }},
    {"Brush",
     [](Canvas& c) {
         c.Fill(Bar({26, -26}, {2, -2}, 11), White);
         c.Fill(Smooth({{-6, -8}, {8, 6}, {4, 22}, {-14, 28}, {-32, 26}, {-22, 14}, {-18, -2}}), White);
     }},
    {"Pencil",
     [](Canvas& c) {
         // Drawn upright and turned as a whole by 45 degrees, which keeps the numbers simple. Gaps
         // of 3 set the end, the shaft and the tip apart.
         c.At({0, 0}, 1, 45, [&] {
             c.Fill(Box({-9, -34, 18, 11}, 4) + Box({-9, -20, 18, 34}) +
                        Polygon({{-9, 17}, {9, 17}, {0, 36}}, 2),
                    White);
         });
     }},
    {"Turn",
     [](Canvas& c) {  // round arrow
         Shape arc;
         for (int i = 0; i <= 20; i++) {
             // Goes from -0.6 to 4.3 radians, about 281 degrees, in 20 steps. The rest of the
             // circle stays open for the arrowhead, which sits at the start of the arc.
             const float a = -0.6f + float(i) / 20 * 4.9f;
             arc.Line({std::cos(a) * 22, std::sin(a) * 22});
         }
         c.Stroke(arc, White, 8.5f);
         c.Fill(Polygon({{34, -26}, {33, 4}, {5, -8}}, 4), White);
     }},
    {"Search",
     [](Canvas& c) {
         c.Fill(Ring({-6, -6}, 24, 15.5f), White);
         // The handle starts within the band of the ring, so that it joins the ring without
         // reaching into the glass.
         c.Fill(Bar({13, 13}, {26, 26}, 12), White);
     }},
    {"Heart",
     [](Canvas& c) {
         c.Fill(Heart({0, 0}, 60), White);
     }},
    {"Star",
     [](Canvas& c) {
         c.Fill(Star({0, 2}, 34, 17, 5, 6), White);
     }},
    {"Check",
     [](Canvas& c) {
         c.Stroke(Shape().Move({-22, 2}).Line({-6, 18}).Line({23, -16}), White, 14);
     }},
    {"Cross",
     [](Canvas& c) {
         c.Stroke(Shape().Move({-18, -18}).Line({18, 18}).Move({18, -18}).Line({-18, 18}), White, 14);
     }},
    {"Send",
     [](Canvas& c) {  // a paper plane
         c.Fill(Polygon({{-28, -27}, {33, 0}, {-28, 27}, {-20, 4}, {6, 0}, {-20, -4}}, 3), White);
     }},
    {"Picture",
     [](Canvas& c) {
         // A frame 7 wide on each side. The sun and the hills below have to stay within its hole,
         // from (-25, -18) to (25, 18).
         c.Fill(Box({-32, -25, 64, 50}, 9) + Box({-25, -18, 50, 36}, 4).Reversed(), White);
         c.Fill(Circle({-11, -7}, 5.5f), White);
         c.Fill(Polygon({{-23, 16}, {-9, 1}, {-1, 8}, {10, -6}, {23, 10}, {23, 16}}, 2), White);
     }},
    {"Play",
     [](Canvas& c) {
         c.Fill(Polygon({{-18, -28}, {30, 0}, {-18, 28}}, 9), White);
     }},
    {"Next",
     [](Canvas& c) {
         // Back, Down and Up are this same angle, mirrored or turned; keep their numbers alike.
         c.Stroke(Shape().Move({-9, -21}).Line({12, 0}).Line({-9, 21}), White, 13);
     }},
    {"Back",
     [](Canvas& c) {
         c.Stroke(Shape().Move({9, -21}).Line({-12, 0}).Line({9, 21}), White, 13);
     }},
    {"Down",
     [](Canvas& c) {
         c.Stroke(Shape().Move({-21, -9}).Line({0, 12}).Line({21, -9}), White, 13);
     }},
    {"Up",
     [](Canvas& c) {
         c.Stroke(Shape().Move({-21, 9}).Line({0, -12}).Line({21, 9}), White, 13);
     }},
    {"Menu",
     [](Canvas& c) {
         for (const float y : {-18.f, 0.f, 18.f})
             c.Fill(Bar({-21, y}, {21, y}, 11), White);
     }},
    {"Globe",
     [](Canvas& c) {
         c.Fill(Ring({}, 30, 25), White);
         c.Fill(Oval({}, {14, 28}) + Oval({}, {9.5f, 26}).Reversed(), White);
         // The bars end at x = -26 and 26, which at this height lies within the band of the ring,
         // so they neither fall short nor stick out.
         for (const float y : {-11.f, 11.f})
             c.Fill(Box({-26, y - 2.2f, 52, 4.4f}), White);
     }},
    {"Bell",
     [](Canvas& c) {
         c.Fill(Smooth({{0, -28},
                        {17, -18},
                        {20, 4},
                        {28, 17},
                        {28, 17},
                        {-28, 17},
                        {-28, 17},
                        {-20, 4},
                        {-17, -18}}),
                White);
         c.Fill(Oval({0, 24}, {9, 7}) + Circle({0, -28}, 5), White);
     }},
    {"People",
     [](Canvas& c) {
         c.Fill(Circle({-13, -14}, 11) +
                    Smooth({{-33, 24}, {-30, 4}, {-13, 0}, {3, 4}, {6, 24}, {6, 24}, {-33, 24}}),
                White);
         c.Fill(Circle({17, -9}, 8.5f) + Smooth({{12, 24}, {10, 7}, {18, 3}, {30, 7}, {32, 24}, {32, 24}}),
                White);
     }},
    {"Person",
     [](Canvas& c) {
         c.Fill(Circle({0, -14}, 14) +
                    Smooth({{-27, 28}, {-24, 8}, {0, 2}, {24, 8}, {27, 28}, {27, 28}, {-27, 28}}),
                White);
     }},
    {"Copy",
     [](Canvas& c) {
         c.Fill(Box({-26, -28, 38, 44}, 7) + Box({-20, -22, 26, 32}, 3).Reversed(), White);
         c.Fill(Box({-10, -12, 38, 42}, 7), White);
     }},
    {"Eye",
     [](Canvas& c) {
         // The hole of 14 and the pupil of 8 leave an open ring 6 wide between them.
         c.Fill(Smooth({{-33, 0}, {-33, 0}, {0, -21}, {33, 0}, {33, 0}, {0, 21}}) + Circle({}, 14).Reversed(),
                White);
         c.Fill(Circle({}, 8), White);
     }},
    {"Gift",
     [](Canvas& c) {
         // The ribbon is what the four boxes leave open: 6 wide upright, and 4 high between lid
         // and box.
         c.Fill(Box({-29, -14, 26, 13}, 3) + Box({3, -14, 26, 13}, 3) + Box({-25, 3, 22, 27}, 4) +
                    Box({3, 3, 22, 27}, 4),
                White);
         c.Stroke(
             Smooth({{0, -16}, {-16, -18}, {-17, -30}, {-4, -28}, {0, -16}, {4, -28}, {17, -30}, {16, -18}}),
             White, 5.5f);
     }},
    {"Trophy",
     [](Canvas& c) {
         // `false` leaves the handles open. The cup comes after them, since their ends run into
         // it.
         c.Stroke(Smooth({{-18, -22}, {-32, -20}, {-28, -2}, {-12, 2}}, false) +
                      Smooth({{18, -22}, {32, -20}, {28, -2}, {12, 2}}, false),
                  White, 5);
         c.Fill(Smooth({{-20, -29}, {-20, -29}, {20, -29}, {20, -29}, {15, 2}, {0, 11}, {-15, 2}}), White);
         c.Fill(Box({-4.5f, 6, 9, 14}) + Box({-17, 18, 34, 11}, 4), White);
     }},
    {"Bin",
     [](Canvas& c) {
         c.Fill(Box({-27, -22, 54, 9}, 4) + Box({-9, -30, 18, 8}, 3) +
                    Polygon({{-22, -9}, {22, -9}, {18, 31}, {-18, 31}}, 5),
                White);
         for (const float x : {-8.f, 0.f, 8.f})
             c.Fill(Box({x - 1.8f, -1, 3.6f, 24}, 1.8f), Rgb(0x4a6a92));
     }},
    {"Share",
     [](Canvas& c) {
         c.Stroke(Shape().Move({20, -20}).Line({-18, 0}).Line({20, 20}), White, 6);
         c.Fill(Circle({20, -20}, 10) + Circle({-19, 0}, 10) + Circle({20, 20}, 10), White);
     }},
    {"Link",
     [](Canvas& c) {
         c.Stroke(Shape().Move({-8, -22}).Line({-24, -22}).Line({-24, 24}).Line({22, 24}).Line({22, 8}),
                  White, 8);
         c.Fill(Polygon({{4, -30}, {31, -30}, {31, -3}}, 3) + Bar({-2, 4}, {19, -18}, 8), White);
     }},
    {"Download",
     [](Canvas& c) {
         c.Fill(Box({-6, -30, 12, 28}, 3) + Polygon({{-20, -8}, {20, -8}, {0, 14}}, 4), White);
         c.Stroke(Shape().Move({-26, 12}).Line({-26, 26}).Line({26, 26}).Line({26, 12}), White, 8);
     }},
    {"Film",
     [](Canvas& c) {
         c.Fill(Box({-31, -23, 62, 46}, 8), White);
         c.Fill(Polygon({{-8, -13}, {14, 0}, {-8, 13}}, 3), Rgb(0x4a6a92));
     }},
    {"Flip",
     [](Canvas& c) {
         c.Fill(Polygon({{-7, -22}, {-7, 22}, {-33, 22}}, 4) + Polygon({{7, -22}, {7, 22}, {33, 22}}, 4),
                White);
         // Dashes 8 long, one every 14, leave gaps of 6 along the mirror line.
         for (const float y : {-28.f, -14.f, 0.f, 14.f, 28.f})
             c.Fill(Box({-1.8f, y - 4, 3.6f, 8}, 1.8f), White);
     }},
};

}  // namespace

std::vector<Picture> UiSymbols() {
    std::vector<Picture> all;
    for (const Symbol& symbol : Symbols) {
        all.push_back(
            {.Key = std::string("UI/Symbol") + symbol.Name, .Size = {88, 88}, .Draw = [&symbol](Canvas& c) {
                 c.Group({.Ink = 3.5f, .InkColor = Rgb(0x2b3f63, 0.85f)}, [&] {
                     // Puts the symbol's (0, 0) one above the middle of the 88. A symbol that
                     // reaches 30 to each side keeps at least 13 free for the ink.
                     c.At({44, 43}, 1, 0, [&] { symbol.Draw(c); });
                 });
             }});
    }
    return all;
}

}  // namespace art

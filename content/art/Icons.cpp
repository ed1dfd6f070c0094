// Currencies, counters, goods and everything else that is shown beside a number.
#include <algorithm>
#include <cmath>
#include <span>

#include "content/art/Creatures.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/IconParts.h"
#include "content/art/Ui.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"
#include "content/builder/Picture.h"

namespace art {

namespace {

void Dynamite(Canvas& c, Vec2 at, float s) {
    c.Stroke(Smooth({at + Vec2{0, -0.6f} * s, at + Vec2{0.08f, -0.95f} * s, at + Vec2{0.45f, -1} * s}, false),
             Rgb(0xe9cfa0), s * 0.09f);
    c.At(at, 1, 9, [&] {
        for (const float x : {-0.36f, 0.36f, 0.f}) {
            const Rect stick{(x - 0.2f) * s, -0.62f * s + (x == 0 ? 4 : 0), 0.4f * s, 1.45f * s};
            c.Group({.Ink = 2}, [&] {
                c.Form(Box(stick, s * 0.1f),
                       {{{0, Rgb(0xff8a72)}, {0.4f, Rgb(0xf04a48)}, {1, Rgb(0xb52843)}}, {0, 0}, {1, 0}},
                       {.Round = 4});
            });
        }
        c.Form(Box({-0.62f * s, -0.12f * s, 1.24f * s, 0.4f * s}, 5), {Rgb(0xfff2cf), Rgb(0xe8c68c)},
               {.Round = 4});
        c.Fill(Letters("TNT", "Cherry Bomb", 0.36f * s, {0, 0.08f * s}), Rgb(0xc93a42));
    });
    c.Fill(Circle(at + Vec2{0.47f, -1} * s, s * 0.36f), Paint::Glow(Rgb(0xffe25a), 0.9f));
    c.Fill(Star(at + Vec2{0.47f, -1} * s, s * 0.24f, s * 0.1f, 8, 1), Rgb(0xfff6b8));
}

void Helmets(Canvas& c, std::initializer_list<Vec2> places, float radius) {
    for (const Vec2 at : places)
        c.Group({.Ink = 3}, [&] { Helmet(c, Middle + at, radius); });
}

void LevelStar(Canvas& c) {
    c.Form(Star(Middle, 82, 62, 10, 12), {Rgb(0x5cc4f6), Rgb(0x1f7fd0)}, Solid);
    StarIcon(c, Middle, 54, palette::Gold);
}

void Log(Canvas& c, Vec2 at, float s, float turn) {
    c.At(at, 1, turn, [&] {
        c.Form(Box({-s, -s * 0.3f, s * 1.8f, s * 0.6f}, s * 0.26f), {Rgb(0xd8b08a), Rgb(0x9a7358)}, Solid);
        for (const float y : {-0.1f, 0.08f})
            c.Stroke(Shape().Move({-s * 0.7f, y * s}).Line({s * 0.4f, y * s + 2}), Rgb(0x7d5a44, 0.6f), 3);
        c.Form(Oval({s * 0.72f, 0}, {s * 0.2f, s * 0.3f}), Rgb(0xf3d8ae), {.Round = 3});
        c.Stroke(Oval({s * 0.72f, 0}, {s * 0.1f, s * 0.16f}), Rgb(0xb98a5c), 3);
    });
}

void Bamboo(Canvas& c) {
    for (const float x : {-30.f, 4.f, 36.f})
        c.At(Middle + Vec2{x, 4}, 1, x * 0.3f, [&] {
            for (int i = 0; i < 4; i++)
                c.Group({.Ink = 1.5f}, [&] {
                    c.Form(Box({-13, -78 + float(i) * 39, 26, 39}, 7),
                           {{{0, Rgb(0xc8ef7a)}, {0.4f, Rgb(0x8fce4a)}, {1, Rgb(0x4f9a3c)}}, {0, 0}, {1, 0}},
                           {.Round = 4});
                });
        });
    for (const float s : {-1.f, 1.f})
        c.Form(LeafShape(Middle + Vec2{s * 20, -30}, Middle + Vec2{s * 78, -62}, 24),
               {Rgb(0xa2de5a), Rgb(0x53a83f)}, {.Round = 5});
}

void Nails(Canvas& c) {
    for (const float turn : {-38.f, 8.f, 48.f})
        c.At(Middle + Vec2{turn * 0.5f, 6}, 1, turn, [&] {
            c.Form(Polygon({{-8, -56}, {8, -56}, {7, 48}, {0, 72}, {-7, 48}}, 2),
                   {{{0, Rgb(0xe0a98c)}, {1, Rgb(0x8a5048)}}, {0, 0}, {1, 0}}, {.Round = 4});
            c.Form(Oval({0, -58}, {22, 10}), {Rgb(0xe8b49a), Rgb(0xa3624f)}, {.Round = 4});
        });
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
            c.Stroke(Circle({40, 170}, r), Rgb(0xffffff, 0.55f), 5);
        });
    c.Fill(Smooth({{66, 100}, {70, 74}, {90, 44}, {84, 76}, {74, 108}}), Rgb(0xffffff, 0.8f));
}

void SeaGlass(Canvas& c) {
    const auto piece = [&](Vec2 at, float turn, Color color) {
        c.At(Middle + at, 1.05f, turn, [&] {
            c.Group({.Ink = 2}, [&] {
                c.Form(Polygon({{-46, 24}, {-18, -36}, {22, -24}, {40, 26}}, 14),
                       {Lighter(color, 0.6f), color}, {.Round = 12, .Light = 0.9f, .Shade = 0.5f});
            });
            c.Fill(Polygon({{-26, 13}, {-10, -20}, {13, -13}, {22, 14}}, 8), Rgb(0xffffff, 0.3f));
            c.Stroke(Shape().Move({-27, 8}).Line({-14, -18}), Rgb(0xffffff, 0.9f), 6);
        });
    };
    piece({36, 28}, 64, Rgb(0x5aa8ec));
    piece({-32, 26}, -8, Rgb(0x4fc7a8));
    piece({6, -26}, 24, Rgb(0xb7e86a));
}

void Boards(Canvas& c) {
    for (int i = 0; i < 3; i++)
        c.At(Middle + Vec2{0, 34 - float(i) * 30}, 1, float(i - 1) * 7 - 14, [&] {
            c.Group({.Ink = 2}, [&] {
                c.Form(Box({-74, -13, 148, 30}, 5), {Rgb(0xf0bf7e), Rgb(0xc08648)}, {.Round = 4});
                c.Fill(Box({-66, -4, 90, 3}, 1) + Box({-20, 5, 76, 3}, 1), Rgb(0x9a6433, 0.6f));
            });
        });
}

void Bricks(Canvas& c) {
    const auto brick = [&](float x, float y) {
        const Iso iso(c, Middle + Vec2{x, y});
        c.Group({.Ink = 2}, [&] { Block(iso, {0, 0, 0}, {0.66f, 0.34f, 0.26f}, Rgb(0xf07a55)); });
    };
    brick(10, 30);
    brick(-36, 48);
    brick(20, 62);
    brick(-10, 12);
}

void Rope(Canvas& c) {
    constexpr Color strand = Rgb(0x6a3a20, 0.6f);
    constexpr Vec2 top{88, 60};
    for (int i = 2; i >= 0; i--) {
        const Vec2 at = top + Vec2{0, float(i) * 17};
        c.Form(Oval(at, {66, 40}), {Rgb(0xf0b060), Rgb(0x9a5a2c)}, {.Round = 7});
        for (float a = 0; a < 6.2f; a += 0.26f)
            c.Stroke(Shape()
                         .Move(at + Vec2{std::cos(a), std::sin(a)} * Vec2{60, 35})
                         .Line(at + Vec2{std::cos(a + 0.3f), std::sin(a + 0.3f)} * Vec2{42, 21}),
                     strand, 4);
    }
    // One end hangs out of the coil, over its edge, and is twisted along its way.
    Shape end, twist;
    for (int i = 0; i <= 12; i++) {
        const float t = float(i) / 12;
        const Vec2 at = top + Vec2{11 + 70 * t * t, 8 + 93 * std::sin(t * 1.75f)};
        const float slant = std::atan2(163 * std::cos(t * 1.75f), 140 * t) + 0.9f;
        const Vec2 across = Vec2{std::cos(slant), std::sin(slant)} * 7;
        end.Line(at);
        twist += Shape().Move(at - across).Line(at + across);
    }
    c.Group({.Round = 6, .Ink = 2.5f}, [&] { c.Stroke(end, Rgb(0xe0a052), 19); });
    c.Stroke(twist, strand, 4);
    c.Form(Oval(top, {34, 16}), {Rgb(0x3a2018), Rgb(0x6a3f26)}, {.Round = 2});
}

void Cloth(Canvas& c, Color color, Color stripes) {  // a roll whose end hangs down
    const auto sheet = [&](const Shape& shape, const Paint& paint) {
        c.Form(shape, paint, Solid);
        c.Clip(shape, [&] {
            for (const float x : {-52.f, -14.f, 24.f})
                c.Stroke(Smooth({{x, -74}, {x - 6, -45}, {x, -18}, {x, 28}, {x + 3, 78}}, false), stripes, 9);
        });
    };
    c.At(Middle, 0.94f, -8, [&] {
        sheet(Smooth({{-66, -30},
                      {-66, -30},
                      {46, -30},
                      {46, -30},
                      {50, 24},
                      {46, 72},
                      {46, 72},
                      {-8, 62},
                      {-62, 74},
                      {-62, 74},
                      {-68, 20}}),
              {{{0, Lighter(color, 0.3f)}, {0.5f, color}, {1, Darker(color, 0.25f)}}, {0, 0}, {1, 1}});
        c.Group({.Ink = 2.5f}, [&] {
            sheet(Box({-80, -72, 154, 54}, 26), {Lighter(color, 0.5f), Darker(color, 0.15f)});
            c.Form(Oval({58, -45}, {17, 27}), Lighter(color, 0.5f), {.Round = 3});
        });
        Shape layers;
        for (int i = 0; i <= 30; i++) {
            const float a = float(i) / 30 * 12.6f, r = 1 - float(i) / 34;
            layers.Line({58 + std::cos(a) * 13 * r, -45 + std::sin(a) * 22 * r});
        }
        c.Stroke(layers, Darker(color, 0.35f), 3.5f);
    });
}

void Pearls(Canvas& c) {
    c.Group({.Ink = 3}, [&] { Pearl(c, Middle + Vec2{-32, 26}, 38); });
    c.Group({.Ink = 3}, [&] { Pearl(c, Middle + Vec2{36, 30}, 34); });
    c.Group({.Ink = 3}, [&] { Pearl(c, Middle + Vec2{4, -30}, 40); });
}

void Bottle(Canvas& c) {  // with a message
    c.At(Middle, 1, 32, [&] {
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
        const Vec2 at = Middle + Vec2{x, y};
        c.Group({.Ink = 2}, [&] {
            c.Fill(Circle(at, r), {{{0, Rgb(0x8fd6ee)}, {0.75f, Rgb(0xc9eefa)}, {0.93f, Rgb(0xffffff)}},
                                   {0.5f, 0.5f},
                                   {1, 0.5f},
                                   true});
        });
        Shine(c, at + Vec2{-r, -r} * 0.42f, r * 0.26f);
        c.Fill(Circle(at + Vec2{r, r} * 0.45f, r * 0.1f), Rgb(0xffffff, 0.8f));
    }
}

void Pumpkin(Canvas& c, Vec2 at, float r) {
    c.Stroke(Smooth({at + Vec2{0, -r * 0.6f}, at + Vec2{2, -r}, at + Vec2{r * 0.26f, -r * 1.16f}}, false),
             Rgb(0x5f9a3c), r * 0.2f);
    for (const float x : {-0.62f, 0.62f, -0.34f, 0.34f, 0.f})
        c.Form(Oval(at + Vec2{x * r, 0}, {r * 0.5f, r * (0.84f - std::abs(x) * 0.16f)}),
               {{{0, Rgb(0xffbf5a)}, {0.5f, Rgb(0xff9a2c)}, {1, Rgb(0xd96a1c)}}, {0.2f, 0}, {0.8f, 1}},
               {.Round = 8, .Light = 0.6f, .Shade = 0.8f});
    Shine(c, at + Vec2{-0.5f, -0.45f} * r, r * 0.14f);
}

void Token(Canvas& c, const char* emoji, Color color) {
    c.Form(Circle(Middle, 74), {Lighter(color, 0.3f), Darker(color, 0.1f)}, Solid);
    c.Fill(Circle(Middle, 58), {Lighter(color, 0.65f), Lighter(color, 0.4f)});
    c.Emoji(emoji, Middle, 84);
}

void Shovel(Canvas& c) {
    c.At(Middle, 1, 42, [&] {
        c.Form(Box({-7, -64, 14, 90}, 6), {{{0, Rgb(0xe9b67a)}, {1, Rgb(0xa56a3c)}}, {0, 0}, {1, 0}},
               {.Round = 4});
        c.Form(Box({-26, -84, 52, 22}, 11) + Box({-13, -77, 26, 8}, 4).Reversed(),
               {Rgb(0xff8a6a), Rgb(0xd9484a)}, {.Round = 4});
        c.Form(Smooth({{-30, 18}, {-30, 18}, {30, 18}, {30, 18}, {30, 56}, {0, 88}, {-30, 56}}),
               {{{0, Rgb(0xf2f6fb)}, {1, Rgb(0x8b9ab5)}}, {0, 0}, {1, 0.4f}}, Solid);
    });
}

struct Icon {
    std::string Name;
    std::function<void(Canvas&)> Draw;
};

void Pile(Canvas& c, int size, const std::function<void(Canvas&, Vec2)>& piece) {
    constexpr Vec2 places[] = {{0, -34},  {-34, -12}, {34, -12}, {0, 4},
                               {-48, 18}, {48, 18},   {-18, 30}, {20, 32}};
    const std::span<const Vec2> taken = std::span(places).last(size_t(size));
    Vec2 low = taken.front(), high = low;
    for (const Vec2 at : taken) {
        low = {std::min(low.X, at.X), std::min(low.Y, at.Y)};
        high = {std::max(high.X, at.X), std::max(high.Y, at.Y)};
    }
    for (const Vec2 at : taken)
        c.Group({.Ink = 2.5f}, [&] { piece(c, Middle + at - (low + high) / 2); });
}

void Lemonade(Canvas& c) {  // in a tumbler, as a glass with a stem holds a cocktail
    c.Stroke(Shape().Move({82, 64}).Line({72, 24}).Line({44, 30}), Rgb(0xff6f7f), 10);
    const Shape glass = Polygon({{46, 50}, {136, 50}, {126, 172}, {56, 172}}, 10);
    c.Form(glass, {Rgb(0xf4fcff), Rgb(0xc4e4ee)}, Solid);
    c.Clip(Polygon({{53, 50}, {129, 50}, {120, 165}, {62, 165}}, 7), [&] {
        c.Fill(Box({40, 72, 110, 100}), {Rgb(0xfff08a), Rgb(0xff9aa0)});
        c.Fill(Oval({91, 72}, {42, 6}), Rgb(0xfff9c8));
        for (const auto& [at, turn] : {std::pair{Vec2{76, 92}, 14.f}, {{104, 112}, -20.f}})
            c.Fill(Box({at.X - 13, at.Y - 13, 26, 26}, 6).Turned(turn, at), Rgb(0xffffff, 0.5f));
    });
    Shine(c, {66, 128}, 16, 86);
    // A slice of lemon on the rim.
    constexpr Vec2 slice{136, 56};
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Circle(slice, 33), {Rgb(0xffdc3c), Rgb(0xf2b01e)}, {.Round = 4});
        c.Fill(Circle(slice, 26), Rgb(0xfffbe0));
        for (int i = 0; i < 8; i++)
            c.At(slice, 1, float(i) * 45 + 10, [&] {
                c.Fill(Polygon({{0, -4}, {8, -21}, {-8, -21}}, 3), Rgb(0xffe45c));
            });
    });
}

// More energy is a larger vessel, never more bolts: two of them side by side were runes that nobody wants.
void EnergyCup(Canvas& c) {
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
            for (const float x : {-31.f, -11.f, 11.f, 31.f})
                c.Stroke(Smooth({{96 + x, 100}, {96 + x * 1.2f, 138}, {96 + x, 178}}, false),
                         Rgb(0x8a5230, 0.7f), 3);
            for (const float y : {120.f, 160.f}) {
                const Shape hoop = Smooth({{30, y - 7}, {96, y + 5}, {162, y - 7}}, false);
                c.Stroke(hoop, Rgb(0x4a7fa4), 11);
                c.Stroke(hoop.Moved({0, -2.5f}), Rgb(0x8fc0d8), 3);
            }
        });
    });
}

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
             Dynamite(c, Middle + Vec2{-4, 14}, 68);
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
                 c.Form(Box({-20, 14, 40, 13}, 6), palette::Coral, {.Round = 3});
             });
         }},
        {"Land",
         [](Canvas& c) {
             const Iso iso(c, {96, 168});
             Block(iso, {0, 0, 0}, {0.92f, 0.92f, 0.28f}, Rgb(0xb97a48));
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
             Coral(c, {96, 166}, 92, Rgb(0xff6f7a));
         }},
        {"Resource_1005", Nails},
        {"Resource_1006", SeaGlass},
        {"Splinter", Splinter},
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
        {"Resource_2051", [](Canvas& c) { Cloth(c, Rgb(0x52c9c0), Rgb(0xffffff, 0.5f)); }},
        {"Resource_3001", Boards},
        {"Resource_3002", Bricks},
        {"Resource_3003", Rope},
        {"Resource_3004", [](Canvas& c) { Cloth(c, Rgb(0xf7e6c4), Rgb(0x6aa6d8)); }},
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
        {"Resource_4003", [](Canvas& c) { Sack(c, Rgb(0x5fb83f), [&] {
                                              c.Emoji("🌱", {96, 114}, 48);
                                          }); }},
        {"Resource_4004", [](Canvas& c) { Flask(c, Rgb(0x9a6bf0)); }},
        {"Resource_4011",
         [](Canvas& c) {
             c.At(Middle, 1, -12, [&] {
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

        {"Collection_3", Bottle},
        {"Collection_4", SeaGlass},
        {"Collection_6", CaptainsHat},
        {"Collection_7", Pearls},
        {"Collection_8",
         [](Canvas& c) {
             Chart(c, [&] {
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
    constexpr std::pair<const char*, Color> pets[] = {
        {"🐶", Rgb(0x62c96a)}, {"🐻", Rgb(0x4fb4ff)}, {"🐥", Rgb(0xff7f9c)}};
    for (int i = 0; i < 3; i++)
        all.push_back({"Resource_500" + std::to_string(i + 1),
                       [pet = pets[i]](Canvas& c) { Token(c, pet.first, pet.second); }});
    constexpr std::tuple<const char*, Color, Color, float> gifts[] = {
        {"1", Rgb(0x4fb4e8), palette::Sun, 0.82f},
        {"2", Rgb(0xf0525a), palette::Sun, 1},
        {"3", Rgb(0x35559a), palette::Gold, 1},
        {"6", Rgb(0x9a6be0), Rgb(0xff8fb8), 1}};
    for (const auto& gift : gifts)
        all.push_back({std::string("Resource_GB_600") + std::get<0>(gift), [=](Canvas& c) {
                           GiftBox(c, std::get<1>(gift), std::get<2>(gift), std::get<3>(gift));
                       }});
    // What the shops sell, from a handful to a hoard.
    for (int i = 1; i <= 6; i++) {
        all.push_back({"BankSoft_" + std::to_string(i),
                       [=](Canvas& c) { Pile(c, i + 2, [](Canvas& p, Vec2 at) { Coin(p, at, 38); }); }});
        all.push_back({"BankHard_" + std::to_string(i), [=](Canvas& c) {
                           Pile(c, i + 2, [](Canvas& p, Vec2 at) { Gem(p, at, 38, Rgb(0x35d07f)); });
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
    {"Resource_3061", "🥛"},
    {"Resource_3072", "🚩"},
    {"Resource_3081", "🧁"},
    {"Resource_3082", "🍰"},
    {"Resource_3083", "🥧"},
    {"Resource_3103", "🧼"},
    {"Resource_4001", "🍪"},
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
    {"Resource_4103", "🦀"},
    {"Resource_4104", "📔"},
    {"Resource_4105", "🗺"},
    {"Resource_4106", "🔭"},
    {"Resource_Skin_Worker_1_101_1", "🎏"},
    {"Resource_Skin_Worker_1_102_1", "🏮"},
};

}  // namespace

std::vector<Picture> Icons() {
    std::vector<Picture> all;
    for (Icon& icon : Drawn())
        all.push_back(IconOf(icon.Name, std::move(icon.Draw)));
    for (const auto& [name, character] : Emojis)
        all.push_back(EmojiIcon(name, character));
    return all;
}

}  // namespace art

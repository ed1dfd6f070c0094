// The goods that workshops make of other goods.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/IconParts.h"
#include "content/builder/Materials.h"
#include "content/builder/Picture.h"

namespace art {
namespace {

void Hammock(Canvas& c) {
    for (const float side : {-1.f, 1.f})
        c.Form(Box({Middle.X + side * 78 - 8, 24, 16, 142}, 7), {Rgb(0xd9995a), Rgb(0x9a6238)}, {.Round = 4});
    c.Form(Smooth({{26, 56},
                   {26, 56},
                   {60, 112},
                   {96, 126},
                   {132, 112},
                   {166, 56},
                   {166, 56},
                   {140, 134},
                   {96, 152},
                   {52, 134}}),
           {Rgb(0xff9a7a), Rgb(0xe0505a)}, Solid);
    // Its border lights up, and a pillow lies in it.
    c.Stroke(Smooth({{30, 62}, {60, 110}, {96, 123}, {132, 110}, {162, 62}}, false), Rgb(0xfff0d8), 7);
    c.Form(Oval({76, 98}, {24, 14}), {Rgb(0xffffff), Rgb(0xcfe6f5)}, {.Round = 5});
}

// The glass of a lamp: open at its ends, or lit between brass caps.
void LampGlass(Canvas& c, Color glass, bool isLit) {
    if (isLit) c.Fill(Circle(Middle, 94), Paint::Glow(Lighter(glass, 0.3f), 0.9f));
    c.Form(Smooth({{70, 44}, {46, 92}, {62, 146}, {130, 146}, {146, 92}, {122, 44}}),
           {Lighter(glass, 0.75f), glass}, Solid);
    if (!isLit) {
        c.Stroke(Smooth({{68, 70}, {60, 94}, {66, 118}}, false), Rgb(0xffffff), 9);
        c.Form(Oval({96, 42}, {34, 12}), {Lighter(glass, 0.8f), Lighter(glass, 0.5f)}, {.Round = 4});
        c.Fill(Oval({96, 43}, {24, 6}), Darker(glass, 0.35f));
        return c.Form(Box({60, 144, 72, 14}, 7), {Lighter(glass, 0.8f), glass}, {.Round = 4});
    }
    c.Fill(Drop({96, 100}, 22, 36), {Rgb(0xffffff), Lighter(glass, 0.6f)});
    c.Form(Box({62, 138, 68, 24}, 8), {Rgb(0xffdc78), Rgb(0xc98a2c)}, {.Round = 4});
    c.Form(Box({66, 28, 60, 20}, 8), {Rgb(0xffdc78), Rgb(0xc98a2c)}, {.Round = 4});
    c.Stroke(Smooth({{72, 30}, {78, 16}, {96, 11}, {114, 16}, {120, 30}}, false), Rgb(0xc98a2c), 7);
}

void Necklace(Canvas& c) {
    c.Form(Box({84, 14, 24, 18}, 8), {Rgb(0xffdc78), Rgb(0xc98a2c)}, {.Round = 4});
    // Both sides go up from the largest pearl.
    for (float r = 19, a = 0; a < 2.9f; a += r / 30, r -= 1.2f)
        for (const float side : {-1.f, 1.f})
            c.Group({.Ink = 2}, [&] {
                Pearl(c, Vec2{96 + side * std::sin(a) * (68 - 7 * a), 92 + std::cos(a) * 66}, r);
            });
}

// What is pressed of a fruit, in a bottle that shows it.
void Pressed(Canvas& c, Color liquid, const char* fruit) {
    c.Form(Smooth({{78, 44},
                   {78, 44},
                   {78, 66},
                   {50, 96},
                   {50, 150},
                   {60, 164},
                   {132, 164},
                   {142, 150},
                   {142, 96},
                   {114, 66},
                   {114, 44},
                   {114, 44}}),
           {Lighter(liquid, 0.3f), Darker(liquid, 0.15f)}, Solid);
    c.Form(Box({74, 20, 44, 28}, 7), {Rgb(0xd9a066), Rgb(0x9c6238)}, {.Round = 5});
    c.Form(Circle({96, 120}, 34), {Lighter(liquid, 0.9f), Lighter(liquid, 0.7f)}, {.Round = 3});
    c.Emoji(fruit, {96, 120}, 52);
    Shine(c, {66, 92}, 12, -50);
}

void Brooch(Canvas& c) {
    c.Form(Circle(Middle, 74), Paint::Ball(palette::Gold, 0.2f), Solid);
    c.Fill(Circle(Middle, 57), {Rgb(0xfff6e0), Rgb(0xf0d9b8)});
    Coral(c, {96, 136}, 58, Rgb(0xff6f7a));
}

void Sickle(Canvas& c) {
    c.At(Middle + Vec2{-18, 2}, 1, 24, [&] {
        c.Form(Box({-12, 18, 24, 70}, 10), {{{0, Rgb(0xe9b67a)}, {1, Rgb(0xa56a3c)}}, {0, 0}, {1, 0}},
               {.Round = 5});
        c.Form(Smooth({{-12, 26},
                       {-12, 26},
                       {-30, -34},
                       {4, -84},
                       {72, -72},
                       {72, -72},
                       {24, -52},
                       {2, -14},
                       {12, 26},
                       {12, 26}}),
               {Rgb(0xf6f9fd), Rgb(0x93a3c0)}, Solid);
    });
}

}  // namespace

std::vector<Picture> IconsWares() {
    const auto sack = [](Color color, const char* goods) {
        return [=](Canvas& c) { Sack(c, color, [&] { c.Emoji(goods, {96, 114}, 50); }); };
    };
    const std::pair<const char*, std::function<void(Canvas&)>> icons[] = {
        {"Resource_3051", sack(Rgb(0xf4eff0), "🌾")},
        {"Resource_3052", sack(Rgb(0xffc94a), "🌽")},
        {"Resource_3062", [](Canvas& c) { Pressed(c, Rgb(0xe5304a), "🍒"); }},
        {"Resource_3063", [](Canvas& c) { Pressed(c, Rgb(0xffb92a), "🌻"); }},
        {"Resource_3071", Hammock},
        {"Resource_3091", [](Canvas& c) { LampGlass(c, Rgb(0x9fcdf0), false); }},
        {"Resource_3092", [](Canvas& c) { LampGlass(c, Rgb(0x38dcc0), true); }},
        {"Resource_3093",
         [](Canvas& c) {
             c.Fill(Circle(Middle, 94), Paint::Glow(Rgb(0xfff0a0), 0.9f));
             Flask(c, Rgb(0xffe04a));
         }},
        {"Resource_3101", Necklace},
        {"Resource_3102", Brooch},
        {"Sickle", Sickle},
    };
    std::vector<Picture> all;
    for (const auto& [name, draw] : icons)
        all.push_back(IconOf(name, draw));
    return all;
}

}  // namespace art

// The goods that workshops make of other goods.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/IconParts.h"
#include "content/builder/Materials.h"
#include "content/builder/Picture.h"

namespace art {
namespace {

// The posts come first, so that the cloth and its border lie over them where they meet.
void Hammock(Canvas& c) {
    for (const float side : {-1.f, 1.f})
        c.Form(Box({Middle.X + side * 78 - 8, 24, 16, 142}, 7), {Rgb(0xd9995a), Rgb(0x9a6238)}, {.Round = 4});
    // The upper corners of the cloth are listed twice, the points along its curves once. The first
    // half runs along the upper edge, the rest returns along the lower one, 26 below it in the
    // middle.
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
    // The cloth has a light border, and a pillow lies in it.
    c.Stroke(Smooth({{30, 62}, {60, 110}, {96, 123}, {132, 110}, {162, 62}}, false), Rgb(0xfff0d8), 7);
    // Drawn after the border, so the pillow covers the part of it that runs behind.
    c.Form(Oval({76, 98}, {24, 14}), {Rgb(0xffffff), Rgb(0xcfe6f5)}, {.Round = 5});
}

// Shared by the parts of Brooch, so that the head of the needle, the rim and the plate look like
// one metal.
const Paint Brass(Rgb(0xffdc78), Rgb(0xc07f28));

void LampGlass(Canvas& c) {
    const Color glass = Rgb(0x9fcdf0);
    c.Form(Smooth({{70, 44}, {46, 92}, {62, 146}, {130, 146}, {146, 92}, {122, 44}}),
           {Lighter(glass, 0.75f), glass}, Solid);
    c.Stroke(Smooth({{68, 70}, {60, 94}, {66, 118}}, false), Rgb(0xffffff), 9);
    // The rim and the opening are two ovals, one in the other: the dark one is 10 narrower on each
    // side, and what remains of the light one looks like the thickness of the glass.
    c.Form(Oval({96, 42}, {34, 12}), {Lighter(glass, 0.8f), Lighter(glass, 0.5f)}, {.Round = 4});
    c.Fill(Oval({96, 43}, {24, 6}), Darker(glass, 0.35f));
    c.Form(Box({60, 144, 72, 14}, 7), {Lighter(glass, 0.8f), glass}, {.Round = 4});
}

// The pearls hang on two mirrored arcs, where a is the angle from the lowest point. Each step
// moves on by r / 30 before r shrinks, so the gaps shrink with the pearls: a runs 0, 0.63, 1.23,
// 1.78, 2.29, 2.77, while r falls from 19 to 13.
void Necklace(Canvas& c) {
    // The clasp goes first because the last pearls, at about 31 from the top, overlap its lower
    // corners.
    c.Form(Box({84, 14, 24, 18}, 8), {Rgb(0xffdc78), Rgb(0xc98a2c)}, {.Round = 4});
    // The largest pearl hangs lowest, and they get smaller on both sides.
    for (float r = 19, a = 0; a < 2.9f; a += r / 30, r -= 1.2f)
        for (const float side : {-1.f, 1.f})
            c.Group({.Ink = 2}, [&] {
                // The factor 68 - 7 * a draws the arcs together towards the clasp, from 68 at the
                // bottom to about 49 at the last pearl. At a = 0 both sides fall on the same spot,
                // {96, 158}.
                Pearl(c, Vec2{96 + side * std::sin(a) * (68 - 7 * a), 92 + std::cos(a) * 66}, r);
            });
}

// What is pressed of a fruit, in a bottle that shows it.
void Pressed(Canvas& c, Color liquid, const char* fruit) {
    // The bottle has no glass of its own: the liquid's colour, lighter and darker, paints the
    // whole body.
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
    // A pale disc in the tone of the liquid keeps the fruit readable, even if both have nearly the
    // same colour.
    c.Form(Circle({96, 120}, 34), {Lighter(liquid, 0.9f), Lighter(liquid, 0.7f)}, {.Round = 3});
    c.Emoji(fruit, {96, 120}, 52);
    Shine(c, {66, 92}, 12, -50);
}

void Bunting(Canvas& c) {  // in a breeze
    // A point on the rope, for part from 0 at the left end to 1 at the right. The last term is the
    // sag, zero at both ends and 19 in the middle, so line(0.5f) is {96, 56}.
    const auto line = [](float part) {
        return Vec2{19 + part * 154, 30 + part * 14 + part * (1 - part) * 76};
    };
    constexpr Color colors[] = {palette::Sun, Rgb(0x5fc9e0), Rgb(0x8fd45a)};
    for (int i = 0; i < 3; i++) {
        // Each flag takes 0.29 of the rope, with gaps of 0.025: 0.035 to 0.325, 0.35 to 0.64,
        // 0.665 to 0.955. The middle flag swings farther and bows the other way, so they don't
        // hang alike.
        const Vec2 a = line(float(i) * 0.315f + 0.035f), b = line(float(i) * 0.315f + 0.325f),
                   m = (a + b) / 2, tip = m + Vec2{i == 1 ? 9.f : 2.f, 92}, bow{i == 1 ? -3.f : 4.f, 0};
        const Shape cloth =
            Smooth({a, a, b, b, Lerp(b, tip, 0.5f) + bow, tip, tip, Lerp(a, tip, 0.5f) + bow});
        c.Group({.Ink = 2.5f}, [&] {
            c.Form(cloth, {Lighter(colors[i], 0.2f), Darker(colors[i], 0.08f)}, {.Round = 8});
            // The patterns are placed from the middle of the flag's upper edge and may run past
            // the cloth, as the stripes do; the clip cuts them off.
            c.Clip(cloth, [&] {
                if (i == 0)
                    for (const Vec2 at : {Vec2{-14, 20}, {13, 22}, {1, 41}, {4, 67}})
                        c.Fill(Circle(m + at, 7.5f), palette::Coral);
                if (i == 1)
                    for (const float y : {22.f, 46.f, 70.f})
                        c.Stroke(Shape().Move(m + Vec2{-34, y - 2}).Line(m + Vec2{36, y + 4}), palette::White,
                                 10);
                if (i == 2) c.Fill(Star(m + Vec2{1, 31}, 19, 9, 5, 2), palette::White);
            });
        });
    }
    // The rope comes after the flags to cover their upper edges. It uses the same curve as they
    // do, so both stay together if the sag changes.
    const Shape rope = Smooth({line(0), line(0.25f), line(0.5f), line(0.75f), line(1)}, false);
    c.Stroke(rope, Rgb(0x9a6238), 9);
    // A thinner, lighter strand, moved a little up and left, makes the rope look round.
    c.Stroke(rope.Moved({-1, -1.5f}), Rgb(0xe9be84), 4);
    for (const float end : {0.f, 1.f}) {  // where it is tied
        const Vec2 at = line(end);
        c.Stroke(Smooth({at, at + Vec2{-6, 14}, at + Vec2{-3, 28}}, false), Rgb(0xc08a50), 6);
        c.Form(Circle(at, 10), palette::Coral, {.Round = 4});
    }
}

void Brooch(Canvas& c) {
    // The needle shows that this is a brooch.
    c.Form(Polygon({{18, 160}, {168, 30}, {174, 37}}, 1), {Rgb(0xf2f7fc), Rgb(0x8fa0bc)}, {.Round = 2});
    c.Form(Circle({172, 32}, 9), Brass, {.Round = 3});
    c.Group({.Ink = 2.5f}, [&] {
        // 0.5236 is a twelfth of a full turn in radians, so the circles close the ring evenly.
        for (int i = 0; i < 12; i++) {
            const float a = float(i) * 0.5236f;
            c.Form(Circle(Middle + Vec2{std::cos(a), std::sin(a)} * 56, 15), Brass, {.Round = 5});
        }
        c.Form(Circle(Middle, 56), Brass, Solid);
    });
    // Uses the same angles as the brass circles, so each pearl of radius 10 sits on a circle of
    // radius 15, which shows around it as a setting. A change of count or step has to be made in
    // both loops.
    for (int i = 0; i < 12; i++) {
        const float a = float(i) * 0.5236f;
        Pearl(c, Middle + Vec2{std::cos(a), std::sin(a)} * 57, 10);
    }
    // A rose, cut of coral.
    c.Group({.Ink = 2.5f}, [&] {
        // From the outer ring to the inner, so that the inner petals lie on top. The distance
        // falls 24, 14, 4 and the radius 19, 15, 11.
        for (int ring = 0; ring < 3; ring++)
            for (int i = 0; i < 5; i++) {
                // 1.2566 is a fifth of a turn. 0.63 is half of that, so the petals of a ring lie
                // over the gaps of the one before; -1.57 starts the first ring at the top.
                const float a = float(i) * 1.2566f + float(ring) * 0.63f - 1.57f, far = 24 - float(ring) * 10;
                c.Group({.Ink = 1.5f}, [&] {
                    c.Form(Circle(Middle + Vec2{std::cos(a), std::sin(a)} * far, 19 - float(ring) * 4),
                           {Rgb(0xffa090), Rgb(0xe8404e)}, {.Round = 6});
                });
            }
    });
}

void Sickle(Canvas& c) {
    // The sickle is laid out upright around {0, 0} and then turned as a whole, so its points can
    // be changed without regard to the slant.
    c.At(Middle + Vec2{-18, 2}, 1, 24, [&] {
        c.Form(Box({-12, 18, 24, 70}, 10), {{{0, Rgb(0xe9b67a)}, {1, Rgb(0xa56a3c)}}, {0, 0}, {1, 0}},
               {.Round = 5});
        // The blade comes after the handle and reaches down to 26, past the handle's top at 18, so
        // no gap shows between them.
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
    // Makes a drawing function from a colour and an emoji. The inner lambda has to capture by
    // value, since both parameters are gone when it gets called.
    const auto sack = [](Color color, const char* goods) {
        return [=](Canvas& c) { Sack(c, color, [&] { c.Emoji(goods, {96, 114}, 50); }); };
    };
    const std::pair<const char*, std::function<void(Canvas&)>> icons[] = {
        {"Resource_3051", sack(Rgb(0xf4eff0), "🌾")},
        {"Resource_3052", sack(Rgb(0xffc94a), "🌽")},
        {"Resource_3061", [](Canvas& c) { Pressed(c, Rgb(0xfaf4ea), "🥥"); }},
        {"Resource_3062", [](Canvas& c) { Pressed(c, Rgb(0xe5304a), "🍒"); }},
        {"Resource_3063", [](Canvas& c) { Pressed(c, Rgb(0xffb92a), "🌻"); }},
        {"Resource_3071", Hammock},
        {"Resource_3091", LampGlass},
        {"Resource_3092", GlowLantern},
        {"Resource_3093",
         [](Canvas& c) {
             // The glow has to come before the flask, or it would veil it.
             c.Fill(Circle(Middle, 94), Paint::Glow(Rgb(0xfff0a0), 0.9f));
             Flask(c, Rgb(0xffe04a));
         }},
        {"Resource_3101", Necklace},
        {"Resource_3102", Brooch},
        {"Resource_Skin_Worker_1_101_1", Bunting},
        {"Sickle", Sickle},
    };
    std::vector<Picture> all;
    // The pictures come out in the order of the table, each under the name given there.
    for (const auto& [name, draw] : icons)
        all.push_back(IconOf(name, draw));
    return all;
}

}  // namespace art

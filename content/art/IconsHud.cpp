// The large icons of the screen's edges and of events, and pictures that windows are dressed with.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/IconParts.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// Paints the large interface icons, quest backgrounds and wheel parts, and returns them from
// IconsHud as pictures with a key, a size and a Draw that runs later. Most painters work on a
// square of 192 units and are wrapped in the common Sticker group, by add or by a loop that does
// the same. Backgrounds and wheel parts bring their own sizes. Painters share no state; parameters
// such as a metal, a body colour or an open flag make variants of one drawing. Later shapes cover
// earlier ones, so the order of calls is part of each picture.
void Market(Canvas& c) {
    c.Form(Box({34, 84, 124, 74}, 8), {Rgb(0xf0c07e), Rgb(0xb97b45)}, Solid);
    c.Fill(Box({46, 96, 100, 34}, 4), {Rgb(0x5a3448), Rgb(0x8a5458)});
    const char* goods[] = {"🌺", "🏺", "🪴"};
    for (int i = 0; i < 3; i++)
        c.Emoji(goods[i], {66 + float(i) * 30, 116}, 32);
    // The counter is drawn after the goods and hides their lower edges.
    c.Fill(Box({34, 130, 124, 8}), Rgb(0xffe0a8));
    // Six awning strips, 24.7 wide, span 22 to 170.2. The upper edge is drawn 16 percent towards
    // the middle at 96, so x 22 becomes 33.84 there. A strip's right side uses the same formula as
    // the next one's left, which makes them meet exactly.
    for (int i = 0; i < 6; i++) {
        const float x = 22 + float(i) * 24.7f;
        const Color tint = i % 2 ? Rgb(0xfffaf0) : Rgb(0xf4605a);
        c.Form(Shape()
                   .Move({x + (96 - x) * 0.16f, 32})
                   .Line({x + 24.7f + (96 - x - 24.7f) * 0.16f, 32})
                   .Line({x + 24.7f, 76})
                   .Curve({x + 24.7f, 94}, {x, 94}, {x, 76})
                   .Close(),
               {Lighter(tint, 0.2f), Darker(tint, 0.08f)}, {.Round = 5});
    }
}

// The handle goes first so the body hides its ends. Flap and pocket each have a group with thinner
// ink than the whole icon.
void Backpack(Canvas& c) {
    c.Stroke(Smooth({{76, 44}, {80, 22}, {112, 22}, {116, 44}}, false), Rgb(0x9a5a34), 11);
    c.Form(Smooth({{60, 40}, {132, 40}, {150, 76}, {152, 150}, {140, 164}, {52, 164}, {40, 150}, {42, 76}}),
           {Rgb(0xe8a055), Rgb(0xb0663a)}, Solid);
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Smooth({{56, 44}, {136, 44}, {146, 78}, {140, 96}, {96, 106}, {52, 96}, {46, 78}}),
               {Rgb(0xffc57a), Rgb(0xd98a48)}, Solid);
    });
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Box({62, 112, 68, 42}, 12), {Rgb(0xf7b568), Rgb(0xc67a42)}, Solid);
    });
    // The straps reach from y 84 to 124 and so bridge the gap between the flap and the pocket;
    // they and their buckles must come after both.
    for (const float x : {74.f, 118.f})
        c.Form(Box({x - 7, 84, 14, 40}, 5), {Rgb(0x8a5236), Rgb(0x6d3f2c)}, {.Round = 3});
    for (const float x : {74.f, 118.f})
        c.Form(Box({x - 9, 106, 18, 14}, 4), palette::Gold, {.Round = 3});
}

// Three boxes make the thickness: the front cover ends at x 152, the pages at 158 and the back
// cover at 164, so each shows as a strip at the right. Making the front cover wider would hide the
// pages.
void Book(Canvas& c) {
    c.Form(Box({30, 34, 134, 128}, 12), {Rgb(0x4fb0d8), Rgb(0x24729e)}, Solid);
    c.Fill(Box({44, 40, 114, 114}, 6), {Rgb(0xfffaec), Rgb(0xf0d9ac)});
    c.Form(Box({30, 34, 122, 120}, 12), {Rgb(0x6fcdf0), Rgb(0x2f8fc0)}, Solid);
    c.Form(Box({30, 34, 22, 120}, 9), {Rgb(0x35799f), Rgb(0x225a80)}, {.Round = 4});
    c.Form(Star({104, 92}, 34, 17, 5, 6), palette::Gold, {.Round = 6});
    c.Form(Polygon({{126, 34}, {144, 34}, {144, 72}, {135, 62}, {126, 72}}, 2), palette::Coral, {.Round = 3});
}

void House2(Canvas& c) {
    c.At({92, 178}, 0.58f, 0, [&] { DrawCottage(Iso(c, {0, 0}), 0); });
}

// Disc and teeth are added into one shape before it is formed, so no outlines cross where they
// join.
void Gears(Canvas& c) {
    const auto gear = [&](Vec2 at, float r, Color color) {
        Shape shape = Circle(at, r * 0.8f);
        // Each tooth is a box above the middle, turned by a multiple of 45 degrees. At r 76 it
        // reaches from 38 to 76 away from the middle, well into the disc of 60.8, so no gap opens
        // at its foot.
        for (int i = 0; i < 8; i++)
            shape +=
                Box({at.X - r * 0.2f, at.Y - r, r * 0.4f, r * 0.5f}, r * 0.09f).Turned(float(i) * 45, at);
        c.Form(shape, {Lighter(color, 0.3f), Darker(color, 0.1f)}, Solid);
        // The hole is a dark disc painted on top, not an opening: what lies behind the icon does
        // not show through.
        c.Fill(Circle(at, r * 0.34f), Darker(color, 0.7f));
    };
    gear(Middle, 76, Rgb(0x9db0cf));
}

// The open letter is layered from the back: raised flap, sheet, then the envelope's front, which
// hides the lower part of the sheet. The closed one needs just the front, the folded flap and the
// seal.
void Letter(Canvas& c, bool open) {
    if (open) {
        c.Form(Polygon({{22, 84}, {96, 26}, {170, 84}}, 8), Rgb(0xe2c08c), {.Round = 5});
        c.Form(Box({40, 44, 112, 90}, 6), {Rgb(0xffffff), Rgb(0xf3ead8)}, {.Round = 4});
        for (int i = 0; i < 3; i++)
            c.Fill(Box({56, 60 + float(i) * 15, i == 2 ? 44.f : 80.f, 6}, 3), Rgb(0xb9c6d8));
    }
    // The front's lower edge stays at 156 in both states: its height is 72 when open and 108 when
    // closed.
    const float top = open ? 84.f : 48.f;
    c.Form(Box({22, top, 148, 156 - top}, 12), {Rgb(0xfff3d6), Rgb(0xecc98f)}, Solid);
    if (open) {
        c.Stroke(Shape().Move({26, 90}).Line({96, 132}).Line({166, 90}), Rgb(0xb98a55), 4);
    } else {
        c.Form(Polygon({{26, 50}, {166, 50}, {96, 112}}, 10), {Rgb(0xfffaea), Rgb(0xf3d8a4)}, {.Round = 5});
        c.Form(Heart({96, 108}, 34), {Rgb(0xff8a7f), Rgb(0xe5404a)}, {.Round = 5});
    }
}

void Trophy(Canvas& c, Color metal) {
    // The factor s mirrors the handle about x 96: its outermost point is at 16 or 176. The handles
    // come before the cup, which covers their inner ends.
    for (const float s : {-1.f, 1.f})
        c.Stroke(Smooth({{96 + s * 46, 48}, {96 + s * 80, 50}, {96 + s * 72, 92}, {96 + s * 34, 104}}, false),
                 Darker(metal, 0.15f), 11);
    c.Form(Box({60, 144, 72, 20}, 7), {Rgb(0xb5703f), Rgb(0x7d4628)}, {.Round = 5});
    c.Form(Box({86, 104, 20, 44}, 4), {Lighter(metal, 0.2f), Darker(metal, 0.25f)}, {.Round = 4});
    c.Form(Smooth({{44, 28}, {44, 28}, {148, 28}, {148, 28}, {140, 84}, {96, 120}, {52, 84}}),
           {Lighter(metal, 0.4f), metal}, Solid);
    c.Form(Star({96, 68}, 27, 13, 5, 5), Rgb(0xfffbe0), {.Round = 5});
    Shine(c, {64, 50}, 12, -70);
}

// All sizes in the wheel's painters are fractions of its radius, so the same code serves the small
// icon and the large window disc.
void WheelRim(Canvas& c, Vec2 m, float r) {
    c.Form(Circle(m, r), {Rgb(0xffdf72), Rgb(0xe08f28)}, {.Round = r * 0.07f, .Light = 0.8f, .Shade = 0.7f});
}

// Here r is the radius of the whole wheel, not of the hub: 350 gives a hub of 59.5.
void WheelHub(Canvas& c, Vec2 m, float r) {
    c.Form(Circle(m, r * 0.17f), Paint::Ball(palette::Gold, 0.35f), {.Round = r * 0.04f});
}

// The line between two sectors of a wheel, from the middle to the peg on the rim.
void WheelSpoke(Canvas& c, Vec2 m, Vec2 way) {
    // The vector gives both direction and wheel radius. With length 350 the line ends 304.5 from
    // the middle and the peg sits at 327.25, halfway between the sectors' edge at 0.87 and the rim
    // at 1. Keep these fractions in step with the sectors in FortuneWheel.
    const float r = way.Length();
    c.Stroke(Shape().Move(m).Line(m + way * 0.87f), Rgb(0xfff6da), r * 0.022f);
    c.Form(Circle(m + way * 0.935f, r * 0.035f), Rgb(0xfffbe0), {.Round = 1});
}

// Works from the rim inwards: gold disc, sectors out to 0.87 of the radius with their spokes, a
// glaze of light, and the hub over the point where the spokes meet.
void FortuneWheel(Canvas& c, Vec2 m, float r, int sectors) {
    WheelRim(c, m, r);
    // The colours repeat after eight. With nine sectors the last would take the colour of the
    // first, which lies right beside it.
    constexpr Color colors[] = {Rgb(0xff7a66), Rgb(0xffd24a), Rgb(0x5fcbe4), Rgb(0x93d65c),
                                Rgb(0xb48cf0), Rgb(0xff9fc4), Rgb(0x4fa4f0), Rgb(0xffa94a)};
    const float step = 6.2832f / float(sectors);
    for (int i = 0; i < sectors; i++) {
        // The quarter turn puts sector 0 at the top and the half step centres it there: with eight
        // sectors it runs from -112.5 to -67.5 degrees, where -90 is straight up.
        const float a = float(i) * step - 1.5708f - step / 2;
        const auto rim = [&](float angle, float far) {
            return m + Vec2{std::cos(angle), std::sin(angle)} * r * far;
        };
        // The two control points stand a third and two thirds across the sector and a little
        // outside its edge, about 0.8775 for eight sectors, so the edge bows outwards instead of
        // being a straight chord.
        const float bow = 0.87f / std::cos(step / 6);
        c.Fill(Shape()
                   .Move(m)
                   .Line(rim(a, 0.87f))
                   .Curve(rim(a + step / 3, bow), rim(a + step * 2 / 3, bow), rim(a + step, 0.87f))
                   .Close(),
               colors[i % 8]);
        WheelSpoke(c, m, rim(a, 1) - m);
    }
    // A radial glaze over all sectors at once: whitish in the middle, clear at 0.6 and slightly
    // dark at the edge.
    c.Fill(Circle(m, r * 0.87f),
           {{{0, Rgb(0xffffff, 0.4f)}, {0.6f, Rgb(0xffffff, 0)}, {1, Rgb(0x3a1f50, 0.16f)}},
            {0.5f, 0.5f},
            {1, 0.5f},
            true});
    WheelHub(c, m, r);
}

void Ship(Canvas& c) {
    DrawBoat(c, {94, 134}, 108, Rgb(0xe5505a));
}

// A chest in any colour: the leaderboard has four.
void Crate(Canvas& c, Color body) {
    // The shades are derived from the one body colour, with the lid lighter than the box, so a new
    // chest needs just a colour. The gold fittings stay the same.
    c.Form(Box({26, 74, 140, 90}, 12), {Lighter(body, 0.1f), Darker(body, 0.25f)}, Solid);
    c.Group({.Ink = 2.5f}, [&] {
        c.Form(Smooth({{20, 84}, {20, 84}, {24, 44}, {52, 30}, {140, 30}, {168, 44}, {172, 84}, {172, 84}}),
               {Lighter(body, 0.38f), body}, Solid);
    });
    // The bands start at 44 and 132 and are 16 wide, so they mirror about x 96. They run over both
    // lid and box and have to come after them.
    for (const float x : {44.f, 132.f})
        c.Form(Box({x, 32, 16, 132}, 5), {Rgb(0xffe58a), Rgb(0xe9a032)}, {.Round = 4});
    c.Form(Box({78, 68, 36, 40}, 8), {Rgb(0xfff0a8), Rgb(0xf0ac38)}, {.Round = 5});
    c.Fill(Circle({96, 84}, 6) + Box({93, 86, 6, 13}, 3), Rgb(0x6d3f24));
}

// Far and Near colour the two hills. Props go, in order, to the near left, the far right and the
// near right.
struct Backdrop {
    Color Sky, Far, Near;
    const char* Props[3];  // for the last, nullptr is a pumpkin: that of the font has a carved face
};
// The row index plus one is the number in the picture's key, so reordering rows swaps the
// backgrounds under existing keys.
constexpr Backdrop Backdrops[] = {
    {Rgb(0x9fe3f5), Rgb(0x57c0d8), Rgb(0xf6dca0), {"🐚", "⛵", "🦀"}},
    {Rgb(0xcdf0c0), Rgb(0x8fcf62), Rgb(0x6ab548), {"🌻", "🌳", "🌼"}},
    {Rgb(0xffe0b0), Rgb(0xf5b06a), Rgb(0xd98a4e), {"🧺", "🌾", nullptr}},
    {Rgb(0xd9ccf7), Rgb(0xa98be0), Rgb(0x7f66c4), {"🍞", "🪻", "🍲"}},
    {Rgb(0xffd0d9), Rgb(0xff9fb0), Rgb(0xe87a94), {"🌸", "🏡", "💐"}},
    {Rgb(0xc4e4ff), Rgb(0x7fb4e8), Rgb(0xeef7ff), {"⛄", "🌲", "❄"}},
    {Rgb(0xffc9a8), Rgb(0xf0805a), Rgb(0x9a4a48), {"🔥", "🌋", "🪨"}},
    {Rgb(0x7f93d6), Rgb(0x4f62b0), Rgb(0x354488), {"🔭", "⛺", "🦉"}},
    {Rgb(0xd8e6ee), Rgb(0xa3b8cc), Rgb(0x8595b0), {"🛡", "🏰", "🚩"}},
};

// Keeps clear of the outer tenth on each side, which the cards hide.
void QuestBackdrop(Canvas& c, const Backdrop& b) {
    // Places are fractions of the canvas, but emoji sizes and cloud radii are fixed units: another
    // picture size would move things without scaling them. At 760 by 420 the left prop stands at
    // {152, 319.2}.
    const Vec2 s = c.Size();
    c.Clip(Box({0, 0, s.X, s.Y}, 30), [&] {
        c.Fill(Box({0, 0, s.X, s.Y}), {Lighter(b.Sky, 0.35f), b.Sky});
        // The two ovals of a cloud are added into one shape first, so the half clear white is laid
        // once where they overlap.
        for (const Vec2 at : {Vec2{0.18f, 0.2f}, {0.72f, 0.14f}, {0.46f, 0.32f}})
            c.Soft(
                Oval({at.X * s.X, at.Y * s.Y}, {90, 26}) + Oval({at.X * s.X + 30, at.Y * s.Y - 18}, {50, 28}),
                Rgb(0xffffff, 0.65f), 5);
        // Here y is the hill's middle height and swing its waves, both as parts of the height. For
        // 0.6 and 0.09 the line passes 0.51, 0.636 and 0.528 from left to right. The outline
        // continues 60 past both sides and down to 1.3 heights, so its ends and corners stay
        // outside the clip.
        const auto hill = [&](float y, float swing, Color color) {
            c.Fill(Smooth({{-60, s.Y * y},
                           {s.X * 0.2f, s.Y * (y - swing)},
                           {s.X * 0.5f, s.Y * (y + swing * 0.4f)},
                           {s.X * 0.8f, s.Y * (y - swing * 0.8f)},
                           {s.X + 60, s.Y * y},
                           {s.X + 60, s.Y * 1.3f},
                           {s.X + 60, s.Y * 1.3f},
                           {-60, s.Y * 1.3f},
                           {-60, s.Y * 1.3f}}),
                   {Lighter(color, 0.22f), color});
        };
        hill(0.6f, 0.09f, b.Far);
        // Drawn between the two hills, so the near hill would cover whatever reaches down to it.
        c.Faded(0.9f, [&] { c.Emoji(b.Props[1], {s.X * 0.79f, s.Y * 0.46f}, 150); });
        hill(0.78f, 0.06f, b.Near);
        c.Group({.Ink = 3}, [&] {
            c.Emoji(b.Props[0], {s.X * 0.2f, s.Y * 0.76f}, 136);
            const Vec2 last{s.X * 0.82f, s.Y * 0.84f};
            if (b.Props[2])
                c.Emoji(b.Props[2], last, 100);
            else
                Pumpkin(c, last, 50);
        });
    });
}

}  // namespace

std::vector<Picture> IconsHud() {
    std::vector<Picture> all;
    // The painter is moved into the picture's own Draw, since it has to outlive this call. The
    // name is appended to a fixed prefix, and Sticker is applied here, so painters passed in
    // should not apply it to the whole icon again.
    const auto add = [&](const std::string& name, std::function<void(Canvas&)> draw) {
        all.push_back({.Key = "UIIcon/QV_UI_Icon_" + name,
                       .Size = {192, 192},
                       .Draw = [draw = std::move(draw)](Canvas& c) { c.Group(Sticker, [&] { draw(c); }); }});
    };
    add("Market", Market);
    add("Inventory", Backpack);
    add("Tasks", Book);
    add("Home", House2);
    add("Settings", Gears);
    add("Map", [](Canvas& c) {
        // Chart calls the painter it is given; land comes first, then the route, then the pin on
        // top.
        Chart(c, [&] {
            c.Fill(Lump({82, 92}, {34, 26}, 4, 0.2f) + Lump({134, 120}, {16, 12}, 5, 0.2f),
                   {Rgb(0x9fd65c), Rgb(0x5fae4a)});
            c.Stroke(Smooth({{52, 126}, {78, 130}, {104, 112}, {128, 92}}, false), Rgb(0xd9604a), 5);
            c.Form(Drop({132, 70}, 16, 0).Turned(180, {132, 70}), Rgb(0xf0505a), {.Round = 4});
            c.Form(Drop({132, 66}, 18, 34).Turned(180, {132, 66}), {Rgb(0xff8a7a), Rgb(0xe03a48)},
                   {.Round = 5});
            c.Fill(Circle({132, 64}, 7), palette::White);
        });
    });
    add("Inbox", [](Canvas& c) { Letter(c, false); });
    add("InboxOpen", [](Canvas& c) { Letter(c, true); });
    add("Gift", [](Canvas& c) { GiftBox(c, Rgb(0xf0525a), palette::Sun, 1); });
    add("Leaderboard", [](Canvas& c) { Trophy(c, palette::Gold); });
    add("Place_1", [](Canvas& c) { Trophy(c, palette::Gold); });
    add("Place_2", [](Canvas& c) { Trophy(c, Rgb(0xb9c8de)); });
    add("Place_3", [](Canvas& c) { Trophy(c, Rgb(0xe09a66)); });
    add("WheelEvent", [](Canvas& c) { FortuneWheel(c, Middle, 76, 8); });
    add("Ship", Ship);
    // The outer two figures come first and the middle one last, in front. It is also lowered: y is
    // 18 for x 0, which puts its head at 88 instead of 70, while its lower edge moves by just 0.6
    // of that, from 152 to 162.8. A group for each figure keeps their outlines apart.
    add("Community", [](Canvas& c) {
        for (const auto& [x, color] :
             {std::pair{-34.f, Rgb(0x5fb8f0)}, {34.f, Rgb(0xff8a6a)}, {0.f, Rgb(0x8fd45a)}})
            c.Group({.Ink = 3}, [&] {
                const float y = x == 0 ? 18.f : 0.f;
                c.Form(Smooth({{96 + x - 40, 152 + y * 0.6f},
                               {96 + x - 36, 112 + y},
                               {96 + x, 98 + y},
                               {96 + x + 36, 112 + y},
                               {96 + x + 40, 152 + y * 0.6f},
                               {96 + x + 40, 152 + y * 0.6f},
                               {96 + x - 40, 152 + y * 0.6f}}),
                       {Lighter(color, 0.25f), color}, Solid);
                c.Form(Circle({96 + x, 70 + y}, 27), {Rgb(0xffe6cc), Rgb(0xffc79a)}, Solid);
            });
    });
    add("Camera", [](Canvas& c) {
        // The hump starts above the body and goes first, so the body covers its lower part.
        c.Form(Box({62, 36, 68, 40}, 12), Rgb(0x5f7fb4), {.Round = 5});
        c.Form(Box({22, 54, 148, 104}, 20), {Rgb(0x86a8d8), Rgb(0x4a689e)}, Solid);
        c.Form(Circle({96, 106}, 40), {Rgb(0xf4f8ff), Rgb(0xb9c8e0)}, {.Round = 5});
        c.Fill(Circle({96, 106}, 29), Paint::Ball(Rgb(0x2f7fc0), 0.6f));
        Shine(c, {84, 92}, 11);
        c.Fill(Circle({150, 74}, 7), palette::Sun);
    });
    add("StarterPack", [](Canvas& c) {
        GiftBox(c, Rgb(0x35b0c8), Rgb(0xff8a5c), 0.94f);
        Gem(c, {56, 138}, 26, Rgb(0x35d07f));
        Coin(c, {140, 142}, 26);
    });
    // Reworks the picture added last, here StarterPack. An add placed between the two would make
    // this line change the wrong icon.
    all.back() = Large(std::move(all.back()));
    add("PromoPack", [](Canvas& c) {
        c.Form(Star(Middle, 86, 70, 14, 5), Paint::Ball(Rgb(0xff5a62), 0.2f), Solid);
        c.Group({.Ink = 4, .InkColor = Rgb(0x9c1f44)},
                [&] { c.Fill(Letters("%", "Cherry Bomb", 104, Middle), palette::White); });
    });
    // The bonus that makes clearing cheaper, a number of times or for a while.
    const auto luck = [](Canvas& c) {
        c.Form(Circle(Middle, 80), {Rgb(0x9be36a), Rgb(0x3f9e4a)}, Solid);
        c.Group({.Ink = 3}, [&] {
            // The pickaxe is drawn upright around its own origin and then turned as a whole, so
            // its points can stay mirrored about x 0. Handle, head and socket must keep this
            // order, because each covers the joint of the one before.
            c.At(Middle + Vec2{-5, -3}, 0.86f, -42, [&] {
                c.Form(Box({-8, -40, 16, 108}, 6), {{{0, Rgb(0xf6c88e)}, {1, Rgb(0xa9683a)}}, {0, 0}, {1, 0}},
                       {.Round = 4});
                c.Form(Smooth({{-72, -18},
                               {-72, -18},
                               {-40, -50},
                               {0, -62},
                               {40, -50},
                               {72, -18},
                               {72, -18},
                               {36, -32},
                               {0, -36},
                               {-36, -32}}),
                       {Rgb(0xffffff), Rgb(0xa4b6d0)}, Solid);
                c.Form(Box({-14, -62, 28, 32}, 6), {Rgb(0x8ea0be), Rgb(0x5d6f90)}, {.Round = 4});
            });
        });
    };
    // Both bonus icons hold a copy of the common painter and add a badge at the lower right after
    // it: a bolt for uses, a small clock for time.
    add("BonusUses", [luck](Canvas& c) {
        luck(c);
        c.Group({.Ink = 3}, [&] { Bolt(c, {136, 128}, 46); });
    });
    add("BonusTime", [luck](Canvas& c) {
        luck(c);
        c.Group({.Ink = 3}, [&] {
            c.Form(Circle({138, 136}, 32), {Rgb(0xffd761), Rgb(0xe5952a)}, Solid);
            c.Fill(Circle({138, 136}, 23), Rgb(0xfffaf0));
            c.Stroke(Shape().Move({138, 120}).Line({138, 136}).Line({149, 142}), Rgb(0x35558a), 6);
        });
    });
    add("Chest", [](Canvas& c) { Crate(c, Rgb(0xb5744a)); });
    add("Clock", [](Canvas& c) {
        c.Form(Circle(Middle, 76), {Rgb(0xffd761), Rgb(0xe5952a)}, Solid);
        c.Fill(Circle(Middle, 58), {Rgb(0xffffff), Rgb(0xfdf0d2)});
        // The dots stand 30 degrees apart, starting at the right. Indices 0, 3, 6 and 9 leave no
        // remainder and get the large radius 5; the others get 2.6.
        for (int i = 0; i < 12; i++)
            c.Fill(Circle(Middle + Vec2{std::cos(float(i) * 0.5236f), std::sin(float(i) * 0.5236f)} * 47,
                          i % 3 ? 2.6f : 5),
                   Rgb(0x8a6a58));
        // The second Move starts a new line in the same shape, so both hands are one stroke. The
        // disc drawn next covers their joint.
        c.Stroke(Shape().Move(Middle).Line(Middle + Vec2{0, -36}).Move(Middle).Line(Middle + Vec2{24, 12}),
                 Rgb(0x35558a), 9);
        c.Fill(Circle(Middle, 8), palette::Coral);
    });
    add("Advert", [](Canvas& c) {
        c.Form(Box({20, 40, 152, 112}, 20), {Rgb(0xa98bf0), Rgb(0x6a4fc0)}, Solid);
        c.Fill(Box({36, 56, 120, 80}, 9), {Rgb(0x3a2c70), Rgb(0x55449a)});
        c.Form(Polygon({{78, 66}, {126, 96}, {78, 126}}, 8), {Rgb(0xffffff), Rgb(0xffe6a0)}, {.Round = 5});
    });
    add("Lock", [](Canvas& c) {
        // The curve does not reach its control points: with ends at y 66 and controls at 22 its
        // crest is at 33. The legs run down to 92, behind the body that begins at 80.
        c.Stroke(Shape().Move({66, 92}).Line({66, 66}).Curve({66, 22}, {126, 22}, {126, 66}).Line({126, 92}),
                 Rgb(0x9fb0cc), 19);
        c.Stroke(Shape().Move({62, 92}).Line({62, 66}).Curve({64, 24}, {110, 22}, {120, 44}), Rgb(0xe6eefa),
                 5);
        c.Form(Box({40, 80, 112, 86}, 18), {Rgb(0xffdc6a), Rgb(0xea9a2c)}, Solid);
        c.Fill(Circle({96, 114}, 13) + Box({90, 116, 12, 28}, 6), Rgb(0x7a4524));
    });
    constexpr std::pair<const char*, Color> boxes[] = {{"Bronze", Rgb(0xd08a58)},
                                                       {"Blue", Rgb(0x4fa4e8)},
                                                       {"Green", Rgb(0x6cc04a)},
                                                       {"Violet", Rgb(0xa277e8)}};
    // These need another key prefix than add gives, so the Sticker group is repeated here. The
    // colour is copied into Draw, which runs after the loop has ended.
    for (const auto& [name, color] : boxes)
        all.push_back({.Key = std::string("UIIcon/QV_UI_Labe_Leaderboard_Box") + name,
                       .Size = {192, 192},
                       .Draw = [body = color](Canvas& c) { c.Group(Sticker, [&] { Crate(c, body); }); }});

    // The count must match the rows of Backdrops: index 0 becomes key 1 and index 8 key 9. Draw
    // holds just the index and reads the table when it runs.
    for (int i = 0; i < 9; i++)
        all.push_back({.Key = "UIIconAtlas/QV_UI_Icon_QuestBackground_" + std::to_string(i + 1),
                       .Size = {760, 420},
                       .Draw = [i](Canvas& c) { QuestBackdrop(c, Backdrops[i]); },
                       .Fineness = 1.5f});
    // The painters are plain function pointers, so the lambdas in this table cannot capture
    // anything.
    const std::pair<const char*, void (*)(Canvas&)> mail[] = {
        {"Gift", [](Canvas& c) { GiftBox(c, Rgb(0x4fb4e8), palette::Sun, 1); }},
        {"News", [](Canvas& c) { Letter(c, true); }},
        {"Update", Ship}};
    for (const auto& [name, draw] : mail)
        all.push_back({.Key = std::string("UIIconAtlasMail/QV_UI_Icon_") + name,
                       .Size = {192, 192},
                       .Draw = [draw = draw](Canvas& c) { c.Group(Sticker, [&] { draw(c); }); }});

    // The wheels of fortune of windows: the disc turns under the pointer.
    const Finish Deep{.Ink = 5, .Shadow = 0.35f, .ShadowAt = {0, 8}, .ShadowBlur = 8};
    // The middle is at y 376 rather than 380: the disc leaves 26 above and 34 below, which gives
    // the shadow, shifted down by 8, more room.
    all.push_back({.Key = "UI/Wheel_8",
                   .Size = {760, 760},
                   .Draw = [=](Canvas& c) { c.Group(Deep, [&] {
                                                FortuneWheel(c, {380, 376}, 350, 8);
                                            }); },
                   .Fineness = 1.5f});
    // The rim and the face without sectors, for windows that colour as many as they need.
    all.push_back({.Key = "UI/WheelRim", .Size = {760, 760}, .Draw = [=](Canvas& c) {
                       c.Group(Deep, [&] { WheelRim(c, {380, 376}, 350); });
                   }});
    // The radius 306 is just over the 304.5 where the sectors of a wheel of radius 350 end, and
    // leaves 4 free at each side of the picture. The face is nearly white, with a faint shade
    // towards the edge.
    all.push_back({.Key = "UI/WheelFace", .Size = {620, 620}, .Draw = [](Canvas& c) {
                       c.Fill(Circle({310, 310}, 306),
                              {{{0, Rgb(0xffffff)}, {0.8f, Rgb(0xffffff)}, {1, Rgb(0xe6dcec)}},
                               {0.5f, 0.5f},
                               {1, 0.5f},
                               true});
                   }});
    // The spoke starts at the middle of the lower edge and points straight up, so that edge is the
    // wheel's centre to turn it around. Its radius of 350 is longer than the picture, but the
    // peg's top is still inside: 344 - 327.25 - 12.25 leaves 4.5.
    all.push_back({.Key = "UI/WheelSpoke", .Size = {32, 344}, .Draw = [](Canvas& c) {
                       WheelSpoke(c, {16, 344}, {0, -350});
                   }});
    // The 350 is again the wheel's radius. The hub of 59.5 around {75, 75} leaves 15.5 on each
    // side for its ink.
    all.push_back({.Key = "UI/WheelHub", .Size = {150, 150}, .Draw = [](Canvas& c) {
                       c.Group({.Ink = 4}, [&] { WheelHub(c, {75, 75}, 350); });
                   }});
    all.push_back(
        {.Key = "UI/WheelPointer", .Size = {110, 130}, .Draw = [](Canvas& c) {
             c.Group(Sticker, [&] {
                 c.Form(Drop({55, 50}, 36, 62).Turned(180, {55, 50}), {Rgb(0xff8a72), Rgb(0xe03a48)}, Solid);
                 c.Form(Circle({55, 48}, 15), Paint::Ball(palette::Gold, 0.3f), {.Round = 4});
             });
         }});
    return all;
}

}  // namespace art

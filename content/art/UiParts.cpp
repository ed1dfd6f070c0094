// The small movable parts of windows, and light, shade and pointers that lie over them.
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/Ui.h"

namespace art {

// Six corners, in units of size round the centre. Each is given twice, the first one at the start
// and again at the end, so that Smooth keeps them sharp. It is declared in Ui.h and so has to stay
// outside the nameless namespace.
Shape Tick(Vec2 c, float size) {
    return Smooth(
        {c + Vec2{-0.95f, 0.02f} * size, c + Vec2{-0.62f, -0.32f} * size, c + Vec2{-0.62f, -0.32f} * size,
         c + Vec2{-0.25f, 0.1f} * size, c + Vec2{-0.25f, 0.1f} * size, c + Vec2{0.6f, -0.82f} * size,
         c + Vec2{0.6f, -0.82f} * size, c + Vec2{0.98f, -0.48f} * size, c + Vec2{0.98f, -0.48f} * size,
         c + Vec2{-0.25f, 0.82f} * size, c + Vec2{-0.25f, 0.82f} * size, c + Vec2{-0.95f, 0.02f} * size});
}

namespace {

constexpr float Pi = 3.14159265f;

// The outer group draws its white line round everything the inner one made, green line included.
// At a size of 32 the green is 3.2 wide and the white 5.1.
void CheckMark(Canvas& c, Vec2 at, float size) {
    c.Group({.Ink = size * 0.16f, .InkColor = palette::White}, [&] {
        c.Group({.Ink = size * 0.1f, .InkColor = Rgb(0x2b7a24)}, [&] {
            c.Form(Tick(at, size), {Rgb(0x9be85a), Rgb(0x4fb92f)}, {.Round = size * 0.14f, .Light = 0.9f});
        });
    });
}

void Knob(Canvas& c, Vec2 at, float radius) {
    c.Group({.Ink = 3, .Shadow = 0.35f, .ShadowAt = {0, 3}, .ShadowBlur = 3}, [&] {
        c.Form(Circle(at, radius), {Rgb(0xffffff), Rgb(0xf3d9a8)}, {.Round = 5, .Light = 1, .Shade = 0.6f});
    });
}

void Switch(Canvas& c, Color color) {
    // Only the groove. The knob is a picture of its own, ToggleKnob, so that it can move over this
    // one.
    const Rect area = Inner(c, 6);
    c.Group({.Ink = 3}, [&] {
        c.Fill(Box(area, 60), {Darker(color, 0.25f), color});
        c.Clip(Box(area, 60), [&] {
            c.Soft(
                Box(Inset(area, -40)) + Box({area.X + 2, area.Y + 7, area.Width, area.Height}, 60).Reversed(),
                Darker(color, 1).WithAlpha(0.7f), 4);
        });
    });
}

void BadgeOf(Canvas& c, Color color) {
    c.Group({.Ink = 3.5f, .InkColor = palette::White, .Shadow = 0.4f, .ShadowAt = {0, 2}, .ShadowBlur = 2},
            [&] {
                c.Form(Box(Inner(c, 8), 40), {Lighter(color, 0.2f), Darker(color, 0.15f)},
                       {.Round = 4, .Light = 0.8f});
            });
}

// A crate of the airship: open and empty, or with its lid and a cord.
void Crate(Canvas& c, bool isFull) {
    c.Group({.Ink = 4, .Shadow = 0.35f, .ShadowAt = {0, 4}, .ShadowBlur = 3}, [&] {
        // The back wall goes first: the front begins at 58 and covers all but its upper 32.
        if (!isFull) c.Form(Box({22, 26, 156, 60}, 8), {Rgb(0x7d4a2c), Rgb(0x5a3020)}, {.Round = 4});
        c.Form(Box({16, 58, 168, 118}, 10), {Rgb(0xf0bd80), Rgb(0xb97a42)}, {.Round = 7});
        for (const float y : {96.f, 136.f})
            c.Fill(Box({20, y, 160, 5}, 2), Rgb(0x8a5630));
        for (const float x : {26.f, 150.f})
            c.Form(Box({x, 58, 24, 118}, 4), {Rgb(0xf8d9a4), Rgb(0xc98a4c)}, {.Round = 3});
        // Leaves only this lambda, so the group around it is still finished.
        if (!isFull) return;
        // Lid, cord and bow in this order: the lid covers the upper rim of the front, the cord
        // runs over the lid down to 176, where the crate ends, and the bow lies on the cord.
        c.Form(Box({10, 34, 180, 34}, 9), {Rgb(0xf8d9a4), Rgb(0xc98a4c)}, {.Round = 6});
        c.Form(Box({88, 34, 24, 142}, 5), {Rgb(0xff7a6a), Rgb(0xd0403c)}, {.Round = 4});
        for (const float side : {-1.f, 1.f})
            c.Form(Oval({100 + side * 24, 24}, {24, 14}).Turned(side * 20, {100 + side * 24, 24}),
                   {Rgb(0xff8f7a), Rgb(0xd0403c)}, {.Round = 5});
    });
}

// An arrow that points right, fat and friendly.
Shape ArrowShape(Vec2 c, float s) {
    // Reaches s from its middle to both ends, and the head 0.95 s up and down, so it fits the same
    // square in all four directions. In a picture of 120, s is 40.8 and the tip lies at 100.8.
    return Polygon({{c.X - s, c.Y - s * 0.38f},
                    {c.X, c.Y - s * 0.38f},
                    {c.X, c.Y - s * 0.95f},
                    {c.X + s, c.Y},
                    {c.X, c.Y + s * 0.95f},
                    {c.X, c.Y + s * 0.38f},
                    {c.X - s, c.Y + s * 0.38f}},
                   s * 0.2f);
}

void Arrow(Canvas& c, float degrees) {
    c.Group({.Ink = 4, .Shadow = 0.35f, .ShadowAt = {0, 4}, .ShadowBlur = 3}, [&] {
        const Vec2 middle = c.Size() / 2;
        // The shape is turned and not the canvas, so the shadow falls downward for all four.
        c.Form(ArrowShape(middle, c.Size().X * 0.34f).Turned(degrees, middle), {Rgb(0xffe873), Rgb(0xffa72b)},
               {.Round = 7, .Light = 1, .Shade = 0.6f});
    });
}

// A hand that taps: the tip of its finger is the picture's pivot.
void Hand(Canvas& c) {
    const Paint skin({{0, Rgb(0xfff1dc)}, {1, Rgb(0xffd3a6)}});
    c.Group({.Ink = 5, .InkColor = Rgb(0x7a4434), .Shadow = 0.35f, .ShadowAt = {4, 7}, .ShadowBlur = 6}, [&] {
        // The origin lies in the finger, whose upper end is near (-1, -14). Turned by -18 degrees
        // that comes to about (53, 17) in the picture, close to the (56, 18) from which UiParts
        // works out the pivot. Whoever moves, turns or lengthens the finger has to change the
        // pivot too.
        c.At({58, 30}, 1, -18, [&] {
            // The cuff first, then the hand from the little finger to the one that points.
            c.Form(Box({-12, 152, 96, 44}, 12), {Rgb(0x36b2c8), Rgb(0x1c8ba6)}, {.Round = 6});
            c.Form(Box({-14, 146, 100, 18}, 9), {Rgb(0xffffff), Rgb(0xe2eef2)}, {.Round = 4});
            const Shape palm =
                Smooth({{-18, 80}, {10, 62}, {60, 66}, {88, 86}, {86, 124}, {72, 152}, {4, 152}, {-14, 124}});
            const Shape thumb = Smooth({{-14, 128}, {-44, 98}, {-44, 78}, {-28, 74}, {-12, 88}, {4, 110}});
            c.Group({.Ink = 0}, [&] {
                c.Form(thumb, skin, {.Round = 6, .Light = 0.7f});
                c.Form(Box({-18, -14, 34, 120}, 17) + palm, skin, {.Round = 8, .Light = 0.7f, .Shade = 0.6f});
                for (const float x : {18.f, 42.f, 65.f})
                    c.Form(Box({x, 62 + (x - 18) * 0.12f, 25, 44}, 12.5f), skin,
                           {.Round = 5, .Light = 0.8f, .Shade = 0.9f});
            });
            c.Fill(Box({-10, -9, 18, 20}, 9), Rgb(0xffffff, 0.6f));
        });
    });
}

// Rays behind something splendid.
void Rays(Canvas& c) {
    const Vec2 middle = c.Size() / 2;
    const float reach = middle.X;
    c.Pixelwise({0, 0, c.Size().X, c.Size().Y}, [=](Vec2 p) {
        const Vec2 d = p - middle;
        const float far = d.Length() / reach, angle = std::atan2(d.Y, d.X);
        // Twelve waves in a full turn, so twelve rays. The number has to be whole, or a seam would
        // show where the angle jumps from pi to -pi.
        const float wave = 0.5f + 0.5f * std::cos(angle * 12);
        const float ray = std::min(1.f, std::max(0.f, (wave - 0.42f) * 4));
        // Reaches zero at half the width, so the light ends before the picture's border and the
        // corners stay empty.
        const float fade = std::max(0.f, 1 - far);
        // The cube gathers the glow in the middle. There a ray would come to 0.75 + 0.7 = 1.45 and
        // is cut to 1, while the gaps have 0.7; halfway out a ray has about 0.46 and a gap 0.09.
        return Rgb(0xfff3a8, std::min(1.f, ray * fade * 0.75f + std::pow(fade, 3.f) * 0.7f));
    });
}

void Spinner(Canvas& c) {
    const Vec2 middle = c.Size() / 2;
    for (int i = 0; i < 10; i++) {
        const float angle = float(i) / 10 * 2 * Pi;
        // Counted from 1, so that the first dot does not become too faint: it has a radius of 5.5
        // and an opacity of 0.24, the last 10 and 1. They grow clockwise, as Y points down.
        const float strength = float(i + 1) / 10;
        c.Fill(Circle(middle + Vec2{std::cos(angle), std::sin(angle)} * 44, 5 + 5 * strength),
               Rgb(0xffffff, 0.15f + 0.85f * strength));
    }
}

// A ship's wheel, which turns while the game loads.
void ShipWheel(Canvas& c) {
    const Vec2 middle = c.Size() / 2;
    const float r = c.Size().X * 0.3f;
    const Finish wood{.Round = 5, .Light = 0.9f, .Shade = 0.7f};
    c.Group({.Ink = 5, .Shadow = 0.3f, .ShadowAt = {0, 4}, .ShadowBlur = 5}, [&] {
        for (int i = 0; i < 8; i++)
            c.At(middle, 1, float(i) * 45, [&] {
                // With r at 72 the spoke runs from the hub to 85 and the handle from 81 to 109, so
                // they overlap; with the outline of 5 the wheel stays within its half width of
                // 120. Ring and hub come later and cover the inner ends.
                c.Form(Box({-6, -r * 1.18f, 12, r * 1.2f}, 4), Rgb(0xd9955a), wood);
                c.Form(Box({-9, -r * 1.52f, 18, r * 0.4f}, 9), Rgb(0xe6a768), wood);
            });
        const Shape ring = Circle(middle, r * 1.1f) + Circle(middle, r * 0.8f).Reversed();
        c.Form(ring, {Rgb(0xe6a768), Rgb(0xb56d3c)}, wood);
        c.Form(Circle(middle, r * 0.34f), Paint::Ball(palette::Gold, 0.35f), {.Round = 6});
        c.Form(Star(middle, r * 0.2f, r * 0.1f, 5, 3), Rgb(0xfff4c4), {.Round = 2});
    });
}

void Burst(Canvas& c) {
    const Vec2 middle = c.Size() / 2;
    c.Group({.Ink = 4, .InkColor = palette::White, .Shadow = 0.4f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
        c.Form(Star(middle, middle.X - 12, middle.X - 26, 16, 6), Paint::Ball(Rgb(0xff4f5e), 0.25f),
               {.Round = 5, .Light = 0.8f});
    });
}

}  // namespace

std::vector<Picture> UiParts() {
    std::vector<Picture> all;
    const auto add = [&](std::string name, Vec2 size, std::function<void(Canvas&)> draw) -> Picture& {
        return all.emplace_back(Picture{.Key = "UI/" + name, .Size = size, .Draw = std::move(draw)});
    };

    add("ToggleOn", {136, 76}, [](Canvas& c) { Switch(c, Rgb(0x6fcf3a)); });
    add("ToggleOff", {136, 76}, [](Canvas& c) { Switch(c, Rgb(0xb4a28c)); });
    add("ToggleKnob", {76, 80}, [](Canvas& c) { Knob(c, {38, 37}, 28); });
    add("SliderHandle", {76, 80}, [](Canvas& c) {
        Knob(c, {38, 37}, 28);
        c.Form(Circle({38, 37}, 12), {Rgb(0xffd84a), Rgb(0xff9f2e)}, {.Round = 3});
    });
    add("CheckBox", {76, 76}, [](Canvas& c) {
        c.Group({.Ink = 3}, [&] {
            c.Form(Box(Inner(c, 6), 18), {Rgb(0xf3dcb0), Rgb(0xfff6e2)},
                   {.Round = 4, .Light = 0.f, .Shade = 0.f});
        });
    });
    add("CrateOpen", {200, 190}, [](Canvas& c) { Crate(c, false); });
    add("CrateFull", {200, 190}, [](Canvas& c) { Crate(c, true); });
    add("CheckMark", {92, 84}, [](Canvas& c) { CheckMark(c, {46, 42}, 32); });
    add("Star", {150, 150}, [](Canvas& c) {
        c.Group({.Ink = 5, .Shadow = 0.35f, .ShadowAt = {0, 5}, .ShadowBlur = 4}, [&] {
            c.Form(Star({75, 78}, 64, 36, 5, 12), Paint::Ball(Rgb(0xffcf3a), 0.25f),
                   {.Round = 12, .Light = 0.9f});
        });
    });
    add("PageDot", {44, 44}, [](Canvas& c) {
        c.Form(Circle({22, 22}, 15), {Rgb(0xd9b98a), Rgb(0xefd9b2)}, {.Round = 3, .Light = 0, .Shade = 0.3f});
    });
    add("PageDotActive", {44, 44}, [](Canvas& c) {
        c.Group({.Ink = 3}, [&] {
            c.Form(Circle({22, 22}, 17), {Rgb(0xffd84a), Rgb(0xff9f2e)}, {.Round = 5, .Light = 0.9f});
        });
    });
    // The border of 30 on both sides leaves 4 of 64 to stretch, so the badge can widen to a pill
    // while its round ends stay.
    add("BadgeRed", {64, 64}, [](Canvas& c) { BadgeOf(c, Rgb(0xf24552)); }).Border = {30, 0, 30, 0};
    add("BadgeGreen", {64, 64}, [](Canvas& c) { BadgeOf(c, Rgb(0x5fc43a)); }).Border = {30, 0, 30, 0};
    add("BadgeNew", {72, 72}, [](Canvas& c) {
        BadgeOf(c, Rgb(0xf24552));
        c.Fill(Box({31, 17, 10, 24}, 5) + Circle({36, 50}, 5.5f), palette::White);
    });
    add("Burst", {200, 200}, Burst);

    const std::pair<const char*, float> ways[] = {
        {"Right", 0.f}, {"Down", 90.f}, {"Left", 180.f}, {"Up", 270.f}};
    for (const auto& [name, turn] : ways) {
        const float degrees = turn;
        add(std::string("Arrow") + name, {120, 120}, [=](Canvas& c) { Arrow(c, degrees); });
    }
    // The tip of the finger.
    add("Hand", {224, 262}, Hand).Pivot = {56 / 224.f, 1 - 18 / 262.f};
    add("TapRing", {200, 200}, [](Canvas& c) {
        c.Soft(Circle({100, 100}, 78) + Circle({100, 100}, 62).Reversed(), Rgb(0xffffff, 0.9f), 4);
    });

    // Light and shade. These are soft, so they can be stretched far beyond their size.
    add("Shadow", {96, 96}, [](Canvas& c) {
        // The box keeps 26 from the edges so that the blur has room to fade out. With the radius
        // of 14 that makes 40, inside the border of 44.
        c.Soft(Box(Inner(c, 26), 14), Rgb(0x241b45, 0.75f), 11);
    }).Border = {44, 44, 44, 44};
    // Dark at its upper edge and nothing at the lower.
    add("EdgeShade", {8, 64}, [](Canvas& c) {
        // Both ends have the same colour and only the opacity changes, so the fade does not shift
        // in hue. All columns are alike, and it can be stretched sideways at will.
        c.Fill(Box(Rect{0, 0, 8, 64}), {Rgb(0x6b4520, 0.55f), Rgb(0x6b4520, 0)});
    });
    // The same in the colour of paper, for text that is scrolled out of sight.
    add("EdgePaper", {8, 64}, [](Canvas& c) {
        // Close to halfway between PaperTop and PaperBottom in UiFrames.cpp; if that paper
        // changes, this has to follow.
        c.Fill(Box(Rect{0, 0, 8, 64}), {Rgb(0xfdf1d7), Rgb(0xfdf1d7, 0)});
    });
    add("EdgeShadeLeft", {64, 8}, [](Canvas& c) {
        c.Fill(Box(Rect{0, 0, 64, 8}), {{{0, Rgb(0x6b4520, 0.55f)}, {1, Rgb(0x6b4520, 0)}}, {0, 0}, {1, 0}});
    });
    add("ShadowOval", {160, 80}, [](Canvas& c) {
        c.Fill(Oval({80, 40}, {80, 40}), Paint::Glow(Rgb(0x241b45), 0.6f));
    });
    add("Glow", {256, 256}, [](Canvas& c) { c.Fill(Circle({128, 128}, 128), Paint::Glow(palette::White)); });
    add("GlowFrame", {128, 128}, [](Canvas& c) {
        // A soft band from 20 to 34 and over it a thin bright line from 24 to 29. Reversed inner
        // boxes leave the middle empty, and the border of 60 holds the outer corners, which need
        // 54.
        c.Soft(Box(Inner(c, 20), 34) + Box(Inner(c, 34), 22).Reversed(), Rgb(0xffe88a), 6);
        c.Fill(Box(Inner(c, 24), 30) + Box(Inner(c, 29), 25).Reversed(), Rgb(0xfffbe0));
    }).Border = {60, 60, 60, 60};
    add("Rays", {640, 640}, Rays).Fineness = 1;
    add("Petal", {40, 40}, [](Canvas& c) {
        c.Group({.Ink = 1.5f}, [&] { c.Fill(Drop({20, 23}, 9, 12), {Rgb(0xffe3ee), Rgb(0xff9cc0)}); });
    });
    // A gull seen from above, with its wings in two positions.
    for (const int i : {1, 2})
        add("Gull_" + std::to_string(i), {150, 130}, [=](Canvas& c) {
            // Draws the wing tips 14 back toward the tail in the second picture. Size and body are
            // the same in both, so the gull does not jump when they take turns.
            const float lift = i == 1 ? 0.f : 14.f;
            c.Group({.Ink = 2.5f}, [&] {
                c.Form(Polygon({{56, 61}, {30, 52}, {26, 64}, {30, 76}, {56, 67}}, 3),
                       {palette::White, Rgb(0xc3d2e6)}, {.Round = 3});
                for (const float side : {-1.f, 1.f}) {
                    const auto at = [&](float x, float y) { return Vec2{74 + x, 64 + y * side}; };
                    c.Form(Smooth({at(20, 4), at(24, 24), at(6 - lift, 44), at(-18 - lift, 58),
                                   at(-18 - lift, 58), at(-6 - lift / 2, 32), at(-12, 4)}),
                           {palette::White, Rgb(0xc3d2e6)}, {.Round = 3});
                    c.Fill(LeafShape(at(2 - lift, 43), at(-18 - lift, 58), 9), Rgb(0x4d5a78));
                }
                // After the wings, to cover their roots.
                c.Form(Smooth({{114, 64}, {102, 56}, {78, 54}, {50, 61}, {50, 67}, {78, 74}, {102, 72}}),
                       {palette::White, Rgb(0xdbe6f2)}, {.Round = 5});
                c.Fill(Polygon({{109, 60}, {125, 64}, {109, 68}}, 2), palette::Orange);
            });
        });
    add("Spark", {96, 96}, [](Canvas& c) {
        c.Fill(Circle({48, 48}, 40), Paint::Glow(Rgb(0xfff2a0), 0.8f));
        // Four long tips, given twice to stay sharp, and between them single points only 5 from
        // the middle on each axis, which pull the star in.
        c.Fill(Smooth({{48, 4},
                       {48, 4},
                       {53, 43},
                       {92, 48},
                       {92, 48},
                       {53, 53},
                       {48, 92},
                       {48, 92},
                       {43, 53},
                       {4, 48},
                       {4, 48},
                       {43, 43}}),
               palette::White);
    });
    add("Bubble", {72, 72}, [](Canvas& c) {
        c.Fill(Circle({36, 36}, 32), Rgb(0xd8f4ff, 0.3f));
        c.Fill(Circle({36, 36}, 33) + Circle({36, 36}, 29).Reversed(), Rgb(0xffffff, 0.8f));
        c.Fill(Oval({26, 23}, {8, 5}), palette::White);
    });
    add("White", {8, 8}, [](Canvas& c) { c.Fill(Box({0, 0, 8, 8}), palette::White); });
    add("Dark", {8, 8}, [](Canvas& c) { c.Fill(Box({0, 0, 8, 8}), Rgb(0x14193a, 0.66f)); });
    add("Vignette", {512, 288}, [](Canvas& c) {
        c.Pixelwise({0, 0, 512, 288}, [](Vec2 p) {
            // Uses half the width and height, 256 and 144, which have to match the size above. In
            // a corner the length is 1.41, giving about 0.89 that is held at 0.75; in the middle
            // of an edge it comes to 0.36, and at the centre to nothing.
            const Vec2 d{(p.X - 256) / 256, (p.Y - 144) / 144};
            return Rgb(0x14193a, std::min(0.75f, std::pow(d.Length() / 1.42f, 2.6f) * 0.9f));
        });
    }).Fineness = 1;
    // Behind those who speak: dark below, nothing above.
    add("SpeakersShade", {8, 128}, [](Canvas& c) {
        c.Fill(Box({0, 0, 8, 128}),
               {{{0, Rgb(0x14193a, 0)}, {0.55f, Rgb(0x14193a, 0.45f)}, {1, Rgb(0x14193a, 0.8f)}}});
    });
    // In front of those who speak: hides the lower edge of their pictures.
    add("SpeakersHem", {8, 128}, [](Canvas& c) {
        // Solid from 0.23 on, about 29 of 128 downward, so whatever lies behind the rest is
        // hidden.
        c.Fill(Box({0, 0, 8, 128}), {{{0, Rgb(0x1b2547, 0)}, {0.23f, Rgb(0x1b2547)}, {1, Rgb(0x14193a)}}});
    });
    // The holes through which the player sees what to tap.
    const auto addHole = [&](const char* name, const Shape& shape) {
        // Not made with add, as the key does not begin with UI/. The shape is a temporary of the
        // caller, so the closure has to hold a copy: by reference it would be gone when the
        // picture is drawn.
        all.push_back({.Key = std::string("UIIcon/QV_UI_Icon_Hole_") + name,
                       .Size = {320, 320},
                       .Draw = [shape](Canvas& c) { c.Soft(shape, palette::White, 8); },
                       .Border = {100, 100, 100, 100}});
    };
    addHole("Round", Circle({160, 160}, 140));
    addHole("Box", Box({20, 20, 280, 280}, 60));
    add("Spinner", {128, 128}, Spinner);
    add("Loading", {240, 240}, ShipWheel);
    return all;
}

}  // namespace art

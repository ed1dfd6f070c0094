// Windows, panels, plates and everything else that is stretched behind something.
#include "content/art/Groups.h"
#include "content/art/Ui.h"

namespace art {

namespace {

// The paper inside the windows. TabActive is filled with PaperTop too, so it looks like one piece
// with such a sheet.
constexpr Color PaperTop = Rgb(0xfffaea), PaperBottom = Rgb(0xfbe9c6);

// A frame of painted wood with a brass line, and paper inside.
void Window(Canvas& c, float thickness, float radius, Color frame) {
    // The radius has to exceed the thickness, as the paper gets the difference for its corners: 56
    // - 26 = 30 for the large windows and 42 - 18 = 24 for the small one.
    const Rect outer = Inner(c, 10);
    const Rect paper = Inset(outer, thickness);
    c.Group({.Ink = 4, .Shadow = 0.45f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
        c.Form(Box(outer, radius), {Lighter(frame, 0.12f), Darker(frame, 0.25f)},
               {.Round = 6, .Light = 0.9f, .Shade = 0.8f});
        const Rect brass = Inset(outer, thickness - 6);
        c.Form(Box(brass, radius - thickness + 6), {Rgb(0xffdf7a), Rgb(0xe8a63a)},
               {.Round = 2, .Light = 0.9f, .Shade = 0.6f});
        c.Fill(Box(paper, radius - thickness), {PaperTop, PaperBottom});
        // The frame lies higher than the paper: it throws a little shadow on it from the upper left.
        c.Clip(Box(paper, radius - thickness), [&] {
            // A big box with a hole in the shape of the paper, moved by 3 and 4. Blurred and
            // clipped to the paper it leaves shade along the left and upper edge. The box reaches
            // 60 beyond the paper so that its own outer edge does not fade into view.
            const Shape hole =
                Box(Inset(paper, -60)) +
                Box({paper.X + 3, paper.Y + 4, paper.Width, paper.Height}, radius - thickness).Reversed();
            c.Soft(hole, Rgb(0xa8703a, 0.55f), 5);
        });
    });
    // Brass nails hold the corners.
    const float nail = thickness * 0.5f - 2;
    // Top() is the edge with the greater Y, which on this canvas is the lower one. The nails
    // follow the radius and have to stay inside the border that UiFrames sets, or they would be
    // stretched: with a radius of 56 they sit 34.5 from the picture's edge, and the border is 84.
    for (const float x : {outer.X + radius * 0.42f + 1, outer.Right() - radius * 0.42f - 1})
        for (const float y : {outer.Y + radius * 0.42f + 1, outer.Top() - radius * 0.42f - 1})
            c.Group({.Ink = 1.5f}, [&] {
                c.Form(Circle({x, y}, nail * 0.62f), Paint::Ball(palette::Gold, 0.4f), {.Round = 2});
            });
}

// A flat field to lay things on, a little sunk into what is below or raised above it.
void Panel(Canvas& c, Color top, Color bottom, float radius, bool sunk, float ink = 2.5f) {
    const Rect area = Inner(c, 5);
    c.Group({.Ink = ink, .Shadow = sunk ? 0.f : 0.25f, .ShadowAt = {0, 2}, .ShadowBlur = 2}, [&] {
        c.Form(Box(area, radius), {top, bottom},
               {.Round = 3, .Light = sunk ? 0.f : 0.9f, .Shade = sunk ? 0.f : 0.5f});
        if (sunk) {
            c.Clip(Box(area, radius), [&] {
                // The hole is moved by 2 and 4 and is also 4 taller than the field, so its lower
                // edge lies 8 outside. That keeps the shade to the upper and left side.
                const Shape hole =
                    Box(Inset(area, -40)) +
                    Box({area.X + 2, area.Y + 4, area.Width, area.Height + 4}, radius).Reversed();
                c.Soft(hole, Darker(top, 0.8f).WithAlpha(0.5f), 4);
            });
        }
    });
}

// A note on old paper, rolled up at both ends.
void Scroll(Canvas& c) {
    const Rect area = Inner(c, 12);
    // The sheet ends 20 inside the area, at the middle of the two rolls of 40, which are drawn
    // later and hide its cut ends.
    const Rect sheet{area.X + 18, area.Y + 20, area.Width - 36, area.Height - 40};
    c.Group({.Ink = 4, .Shadow = 0.4f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
        c.Fill(Box(sheet),
               {{{0, Rgb(0xe7c48a)}, {0.08f, Rgb(0xfdeecb)}, {0.9f, Rgb(0xfbe4b4)}, {1, Rgb(0xdcb377)}}});
        // Both strips darken toward the outside. The test for equality is exact, as x is a copy of
        // sheet.X and not worked out anew; the two points after the colours make the gradient run
        // from left to right.
        for (const float x : {sheet.X, sheet.Right() - 10})
            c.Fill(Box({x, sheet.Y, 10, sheet.Height}), {{{0, Rgb(0xd09a58, x == sheet.X ? 0.4f : 0.f)},
                                                          {1, Rgb(0xd09a58, x == sheet.X ? 0.f : 0.4f)}},
                                                         {0, 0},
                                                         {1, 0}});
        for (const float y : {area.Y, area.Top() - 40}) {
            c.Group({.Ink = 2}, [&] {
                const Rect roll{area.X + 10, y, area.Width - 20, 40};
                for (const float x : {area.X, area.Right() - 20})
                    c.Form(Box({x, y + 7, 20, 26}, 9), {Rgb(0xd98c4a), Rgb(0x9a5a30)}, {.Round = 4});
                c.Fill(Box(roll, 8), {{{0, Rgb(0xf6d9a0)},
                                       {0.3f, Rgb(0xfff3d3)},
                                       {0.75f, Rgb(0xeec787)},
                                       {1, Rgb(0xc4935a)}}});
            });
        }
    });
}

// A cloth band whose ends hang back in a fold.
void Ribbon(Canvas& c, Color color) {
    const Rect area = Inner(c, 8);
    const float tail = 62, drop = 16;
    const Color dark = Darker(color, 0.5f);
    c.Group({.Ink = 4, .Shadow = 0.35f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
        for (const int side : {0, 1}) {
            // Distances count inward from the outer end of either side, so one list of points
            // makes both tails.
            const auto x = [&](float from) { return side ? area.Right() - from : area.X + from; };
            const float top = area.Y + drop, bottom = area.Top(), middle = (top + bottom) / 2;
            c.Form(Polygon({{x(0), top},
                            {x(tail + 22), top},
                            {x(tail + 22), bottom},
                            {x(0), bottom},
                            {x(22), middle}},
                           3),
                   {Darker(color, 0.2f), dark}, {.Round = 3});
            // The fold: its upper edge is the lower edge of the band, and it falls to the bottom
            // of the tail at its inner end. So the cloth seems to turn back behind the band.
            c.Fill(
                Polygon(
                    {{x(tail - 20), bottom - drop}, {x(tail + 22), bottom - drop}, {x(tail + 22), bottom}}),
                Darker(color, 0.95f));
        }
        // Covers the tails from 42 on, where they reach 84. At a width of 280 the band runs from
        // 50 to 230, and the borders of 112 leave 56 in its plain middle to stretch.
        const Rect band{area.X + tail - 20, area.Y, area.Width - 2 * tail + 40, area.Height - drop};
        c.Form(Box(band, 7), {{{0, Lighter(color, 0.22f)}, {0.5f, color}, {1, Darker(color, 0.16f)}}},
               {.Round = 4, .Light = 0.9f});
        // Gold seams.
        for (const float y : {band.Y + 9, band.Top() - 12})
            c.Fill(Box({band.X, y, band.Width, 3}), Rgb(0xffe08a, 0.85f));
    });
}

// A board with a name on it.
void Board(Canvas& c) {
    const Rect area = Inner(c, 8);
    c.Group({.Ink = 4, .Shadow = 0.35f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
        c.Form(Box(area, 24), {Rgb(0xe0a25c), Rgb(0xa8683a)}, {.Round = 5, .Light = 0.9f, .Shade = 0.8f});
        c.Form(Box(Inset(area, 10), 16), {Rgb(0xc98646), Rgb(0xb87438)},
               {.Round = 3, .Light = 0.f, .Shade = 0.f});
        for (int i = 1; i < 3; i++)
            c.Fill(Box({area.X + 12, area.Y + 10 + float(i) * (area.Height - 20) / 3, area.Width - 24, 2}),
                   Rgb(0x8a5028, 0.45f));
    });
    for (const float x : {area.X + 21, area.Right() - 21})
        c.Group({.Ink = 1.5f}, [&] {
            c.Form(Circle({x, area.Center().Y}, 6), Paint::Ball(palette::Gold, 0.4f), {.Round = 2});
        });
}

// Colours and ink have to fit the tails that are laid over it: UiFrames gives the bubble's lower
// colour and its ink to Tail as well.
void Bubble(Canvas& c, Color top, Color bottom, Color ink) {
    c.Group({.Ink = 4, .InkColor = ink, .Shadow = 0.35f, .ShadowAt = {0, 4}, .ShadowBlur = 5}, [&] {
        c.Form(Box(Inner(c, 14), 30), {top, bottom}, {.Round = 4, .Light = 0.8f, .Shade = 0.3f});
    });
}

// The tail of a bubble: laid over the bubble's edge, it hides the outline there.
void Tail(Canvas& c, float degrees, Color fill, Color ink) {
    const Vec2 middle = c.Size() / 2;
    c.At(middle, 1, degrees, [&] {
        // Points given twice keep a corner in the smooth outline. The tip is 4 narrower on each
        // side than the ink painted first, the same as the bubble's outline, but at its root it
        // reaches 4 further back, and there it covers that outline.
        const Shape tip =
            Smooth({{-20, -20}, {-20, -20}, {-12, -2}, {0, 18}, {0, 18}, {12, -2}, {20, -20}, {20, -20}});
        c.Fill(Smooth({{-24, -16}, {-24, -16}, {-16, -1}, {0, 24}, {0, 24}, {16, -1}, {24, -16}, {24, -16}}),
               ink);
        c.Fill(tip, fill);
    });
}

void Bar(Canvas& c) {
    const Rect area = Inner(c, 5);
    c.Group({.Ink = 3}, [&] {
        c.Fill(Box(area, 40), {Rgb(0x2c4f74), Rgb(0x3f6f93)});
        c.Clip(Box(area, 40), [&] {
            // The shade comes from a hole moved down by 5 and only 1 to the right, so it lies
            // mostly under the upper edge and the bar looks hollow.
            const Shape hole = Box(Inset(area, -40)) +
                               Box({area.X + 1, area.Y + 5, area.Width - 1, area.Height}, 40).Reversed();
            c.Soft(hole, Rgb(0x14284a, 0.8f), 3);
        });
    });
}

void BarFill(Canvas& c, Color color) {
    const Rect area = Inner(c, 1);
    c.Form(Box(area, 40), {{{0, Lighter(color, 0.3f)}, {0.5f, color}, {1, Darker(color, 0.3f)}}},
           {.Round = 3, .Light = 0.8f});
    c.Fill(Box({area.X + 10, area.Y + 5, area.Width - 20, area.Height * 0.26f}, 8), Rgb(0xffffff, 0.5f));
}

}  // namespace

std::vector<Picture> UiFrames() {
    std::vector<Picture> all;
    // One number serves for left and right and one for the other two edges. A border has to hold
    // the rounded corner, and twice the number has to stay below the size: WindowLarge needs 10 +
    // 56 = 66, has 84, and keeps 72 of 240 to stretch.
    const auto add = [&](std::string name, Vec2 size, int side, int upright,
                         std::function<void(Canvas&)> draw) {
        all.push_back({.Key = "UI/" + name,
                       .Size = size,
                       .Draw = std::move(draw),
                       .Border = {side, upright, side, upright}});
    };

    add("WindowLarge", {240, 240}, 84, 84, [](Canvas& c) { Window(c, 26, 56, Rgb(0x1f9fb4)); });
    add("WindowSmall", {180, 180}, 64, 64, [](Canvas& c) { Window(c, 18, 42, Rgb(0x1f9fb4)); });
    add("WindowWood", {240, 240}, 84, 84, [](Canvas& c) { Window(c, 26, 56, Rgb(0xc47f45)); });
    add("WindowEvent", {240, 240}, 84, 84, [](Canvas& c) { Window(c, 26, 56, Rgb(0x8a63d2)); });
    add("WindowScroll", {280, 220}, 80, 80, Scroll);

    add("Panel", {100, 100}, 36, 36, [](Canvas& c) { Panel(c, Rgb(0xfffaec), Rgb(0xfdeccb), 24, false); });
    add("PanelSunk", {100, 100}, 36, 36,
        [](Canvas& c) { Panel(c, Rgb(0xf2d8a7), Rgb(0xf7e2b8), 24, true, 0); });
    add("PanelBlue", {100, 100}, 36, 36,
        [](Canvas& c) { Panel(c, Rgb(0xd4f1f7), Rgb(0xb2e2ee), 24, false); });
    add("PanelGreen", {100, 100}, 36, 36,
        [](Canvas& c) { Panel(c, Rgb(0xe4f6c4), Rgb(0xc9eaa0), 24, false); });
    add("PanelDark", {100, 100}, 36, 36, [](Canvas& c) {
        c.Fill(Box(Inner(c, 3), 28), {Rgb(0x243a66, 0.82f), Rgb(0x1c2c54, 0.86f)});
    });
    add("Card", {140, 160}, 48, 48,
        [](Canvas& c) { Panel(c, Rgb(0xffffff), Rgb(0xfbe9c8), 32, false, 3.5f); });
    add("CardActive", {140, 160}, 48, 48, [](Canvas& c) {
        // Gold at 1 from the edge and paper at 9 leave a rim 8 wide. The radii differ by the same
        // 8, so it is even round the corners.
        c.Fill(Box(Inner(c, 1), 38), {Rgb(0xffe27a), Rgb(0xffb52e)});
        c.Form(Box(Inner(c, 9), 30), {Rgb(0xfffdf0), Rgb(0xfff0bf)}, {.Round = 3});
    });
    add("CardVeil", {100, 100}, 36, 36, [](Canvas& c) { c.Fill(Box(Inner(c, 0), 30), palette::White); });
    add("CardLocked", {140, 160}, 48, 48,
        [](Canvas& c) { Panel(c, Rgb(0xdfe3ea), Rgb(0xbcc5d3), 32, false, 3.5f); });
    add("ListRow", {120, 100}, 40, 40, [](Canvas& c) { Panel(c, Rgb(0xfff6df), Rgb(0xf8e0b2), 28, false); });
    add("ListRowActive", {120, 100}, 40, 40,
        [](Canvas& c) { Panel(c, Rgb(0xd9f4b4), Rgb(0xb2df7f), 28, false); });
    add("Slot", {110, 110}, 40, 40,
        [](Canvas& c) { Panel(c, Rgb(0xe9cb98), Rgb(0xf5deb3), 28, true, 2.5f); });
    add("Tab", {140, 96}, 44, 36, [](Canvas& c) {
        c.Group({.Ink = 3}, [&] {
            // The box ends at 132, but the picture at 96: the lower corners and the outline there
            // are cut off, and the tab stays open below.
            c.Form(Box({8, 12, 124, 120}, 28), {Rgb(0xd7b078), Rgb(0xc0925a)}, {.Round = 4, .Light = 0.7f});
        });
    });
    add("TabActive", {140, 96}, 44, 36, [](Canvas& c) {
        c.Group({.Ink = 3}, [&] {
            c.Form(Box({8, 6, 124, 130}, 28), {PaperTop, PaperTop}, {.Round = 4, .Light = 0.7f});
        });
    });
    add("InputField", {140, 84}, 40, 36,
        [](Canvas& c) { Panel(c, Rgb(0xffffff), Rgb(0xffffff), 22, true, 3); });
    // The colour is even from 28 to 52 and the borders of 30 leave 30 to 50 to stretch, so only
    // the even part grows and the fading ends keep their length.
    add("Divider", {80, 12}, 30, 0, [](Canvas& c) {
        c.Fill(Box({0, 4, 80, 3}), {{{0, Rgb(0xc99a5b, 0)},
                                     {0.35f, Rgb(0xc99a5b, 0.8f)},
                                     {0.65f, Rgb(0xc99a5b, 0.8f)},
                                     {1, Rgb(0xc99a5b, 0)}},
                                    {0, 0},
                                    {1, 0}});
    });

    add("RibbonRed", {280, 128}, 112, 0, [](Canvas& c) { Ribbon(c, Rgb(0xf4605a)); });
    add("RibbonBlue", {280, 128}, 112, 0, [](Canvas& c) { Ribbon(c, Rgb(0x2f9fe0)); });
    add("RibbonGreen", {280, 128}, 112, 0, [](Canvas& c) { Ribbon(c, Rgb(0x58b83e)); });
    add("RibbonViolet", {280, 128}, 112, 0, [](Canvas& c) { Ribbon(c, Rgb(0x9568dc)); });
    add("TitlePlate", {200, 108}, 60, 40, Board);

    // What a counter of the HUD stands on.
    add("CounterPlate", {140, 76}, 38, 0, [](Canvas& c) {
        c.Group({.Ink = 3, .InkColor = Rgb(0xfff3d0)}, [&] {
            c.Fill(Box(Inner(c, 6), 40), {Rgb(0x1d3e68, 1), Rgb(0x2c5f8c, 1)});
        });
    });
    add("Progress", {100, 52}, 26, 0, Bar);
    const std::pair<const char*, Color> fills[] = {{"Green", Rgb(0x74d63c)},
                                                   {"Blue", Rgb(0x3cb6f2)},
                                                   {"Yellow", Rgb(0xffc92e)},
                                                   {"Red", Rgb(0xf55d5d)},
                                                   {"Violet", Rgb(0xab7bf0)}};
    for (const auto& [name, color] : fills) {
        const Color fill = color;
        add(std::string("ProgressFill") + name, {80, 40}, 20, 0, [=](Canvas& c) { BarFill(c, fill); });
    }
    add("ScrollBar", {28, 80}, 0, 16, [](Canvas& c) { c.Fill(Box(Inner(c, 4), 20), Rgb(0xb98a55, 0.45f)); });
    add("ScrollHandle", {28, 80}, 0, 24, [](Canvas& c) {
        c.Group({.Ink = 2}, [&] {
            c.Form(Box(Inner(c, 4), 20), {{{0, Rgb(0xffe07a)}, {1, Rgb(0xffae35)}}, {0, 0}, {1, 0}},
                   {.Round = 3});
        });
    });

    // Used for the lower end of the tooltip and for its tails, which have to match.
    const Color night = Rgb(0x24406c);
    add("Tooltip", {140, 140}, 56, 56, [=](Canvas& c) { Bubble(c, Rgb(0x31588a), night, Rgb(0xfff3d0)); });
    add("SpeechBubble", {140, 140}, 56, 56,
        [](Canvas& c) { Bubble(c, Rgb(0xffffff), Rgb(0xfff7e2), Rgb(0x7a5540)); });
    // Tail draws its tip downward and turns it clockwise, since Y grows downward: 90 points it to
    // the left and 270 to the right.
    const std::pair<const char*, float> sides[] = {
        {"Down", 0.f}, {"Left", 90.f}, {"Up", 180.f}, {"Right", 270.f}};
    for (const auto& [name, turn] : sides) {
        const float degrees = turn;
        add(std::string("TooltipTail") + name, {52, 52}, 0, 0,
            [=](Canvas& c) { Tail(c, degrees, night, Rgb(0xfff3d0)); });
        add(std::string("SpeechTail") + name, {52, 52}, 0, 0,
            [=](Canvas& c) { Tail(c, degrees, Rgb(0xfff7e2), Rgb(0x7a5540)); });
    }
    return all;
}

}  // namespace art

/*
 * Paints the glossy buttons of the interface. Candy makes the body, a coloured face on a darker
 * lip with two highlights, and signs are laid over it afterwards. UiButtons only fills a list: an
 * entry holds a key, a size, a stretch border and a closure, and the painting happens when that
 * closure is called with a canvas. The closures therefore hold copies of their colours, not
 * references into the loops that made them.
 */
#include "content/art/Groups.h"
#include "content/art/Ui.h"

namespace art {

namespace {

struct Tone {
    const char* Name;
    Color Body;
};

constexpr Tone Tones[] = {
    {"Green", Rgb(0x67c93a)},  {"Blue", Rgb(0x2fa4ec)},   {"Orange", Rgb(0xffa126)}, {"Red", Rgb(0xf0525a)},
    {"Violet", Rgb(0xa277e8)}, {"Yellow", Rgb(0xffcf3a)}, {"Grey", Rgb(0xa9b4c6)},
};

void Cross(Canvas& canvas, Vec2 at, float size) {
    const Shape bar = Box({at.X - size, at.Y - size * 0.27f, size * 2, size * 0.54f}, size * 0.27f);
    canvas.Group({.Round = 2, .Ink = 2.5f, .InkColor = Rgb(0x8f1f3a)}, [&] {
        canvas.Fill(bar.Turned(45, at), palette::White);
        canvas.Fill(bar.Turned(-45, at), palette::White);
    });
}

}  // namespace

void Candy(Canvas& canvas, const Rect& area, float radius, Color color) {
    // The lip takes 11% of the height but no more than 11. Inside the margin of 8 a button of 200
    // by 120 is 104 high, so 11.44 is cut to 11; the little one of 76 by 80 is 64 high and gets
    // 7.04.
    const float lip = std::min(11.f, area.Height * 0.11f);
    const Rect face{area.X, area.Y, area.Width, area.Height - lip};
    const Finish around{.Ink = 3.5f, .Shadow = 0.35f, .ShadowAt = {0, 3}, .ShadowBlur = 3};
    canvas.Group(around, area, [&] {
        canvas.Fill(Box(area, radius), {Darker(color, 0.75f), Darker(color, 0.95f)});
        canvas.Form(Box(face, radius),
                    {{{0, Lighter(color, 0.22f)}, {0.5f, color}, {1, Darker(color, 0.12f)}}},
                    {.Round = 4, .Light = 1, .Shade = 0.35f});
        // The sky mirrored in the upper half, and the sun in the corner.
        const float round = std::max(radius - 7, 4.f);
        const Rect sky{face.X + 7, face.Y + 6, face.Width - 14, std::max(face.Height * 0.42f, 0.f)};
        canvas.Clip(Box(Inset(face, 7), round), [&] {
            canvas.Fill(Box({sky.X, sky.Y - 40, sky.Width, sky.Height + 40}, std::min(18.f, round)),
                        {{{0, Rgb(0xffffff, 0.36f)}, {1, Rgb(0xffffff, 0.14f)}}});
        });
        const Vec2 sun{face.X + radius * 0.62f + 2, face.Y + radius * 0.46f + 3};
        canvas.Fill(Oval(sun, {radius * 0.24f + 2, radius * 0.12f + 1.5f}).Turned(-32, sun),
                    Rgb(0xffffff, 0.85f));
    });
}

std::vector<Picture> UiButtons() {
    std::vector<Picture> all;
    const auto add = [&](std::string name, Vec2 size, int border, std::function<void(Canvas&)> draw) {
        all.push_back({.Key = "UI/" + name,
                       .Size = size,
                       .Draw = std::move(draw),
                       .Border = {border, border, border, border}});
    };
    for (const auto& [name, color] : Tones) {
        const Color body = color;
        // A border has to hold the whole rounded corner, or stretching would bend it: 8 of margin
        // and a radius of 34 make 42, which fits in 50.
        add(std::string("Button") + name, {200, 120}, 50, [=](Canvas& c) { Candy(c, Inner(c), 34, body); });
        add(std::string("ButtonSquare") + name, {124, 124}, 44,
            [=](Canvas& c) { Candy(c, Inner(c), 28, body); });
        add(std::string("ButtonRound") + name, {128, 128}, 0,
            [=](Canvas& c) { Candy(c, Inner(c), 64, body); });
    }
    const auto little = [&](std::string name, Color color, const char* sign) {
        add(std::move(name), {76, 80}, 0, [=](Canvas& c) {
            Candy(c, Inner(c), 30, color);
            // This is the middle of the face, not of the picture: the lip takes 7 of the lower
            // edge, which puts it near 36.5 instead of 40.
            const Vec2 at{38, 36};
            c.Group({.Ink = 2.5f, .InkColor = Darker(color, 0.9f)},
                    [&] { c.Fill(Letters(sign, "Cherry Bomb", 46, at), palette::White); });
        });
    };
    little("ButtonPlus", Rgb(0x67c93a), "+");
    little("ButtonInfo", Rgb(0x2fa4ec), "i");
    add("ButtonClose", {108, 108}, 0, [](Canvas& c) {
        Candy(c, Inner(c), 60, Rgb(0xf0525a));
        Cross(c, {54, 50}, 21);
    });
    return all;
}

}  // namespace art

/*
 * Supplies what the figures share: an eye in several moods, a picture of a limb, and a paint for
 * round things. DrawEye paints at once and leaves after the branch for its mood. Limb draws
 * nothing itself but wraps the caller's function, which runs when the picture's Draw is called.
 * Tube suits the fills inside such a limb.
 */
#include "content/art/FigureParts.h"

#include <utility>

namespace art {

void DrawEye(Canvas& c, Vec2 at, float r, float breadth, Mood mood, Color iris) {
    const Color ink = Rgb(0x3b2a50);
    // Keeps a turned eye readable: with r = 50 and a breadth of 0.2 it is 22.5 wide, not 10.
    const float w = r * std::max(breadth, 0.45f);
    if (mood == Mood::Happy) {
        c.Stroke(Smooth({at + Vec2{-0.2f * w, 0.06f * r}, at + Vec2{0, -0.13f * r},
                         at + Vec2{0.2f * w, 0.06f * r}},
                        false),
                 ink, r * 0.085f);
        return;
    }
    if (mood == Mood::Sad) {  // cast down, below heavy lids
        const Vec2 low = at + Vec2{0, 0.05f * r};
        c.Fill(Oval(low, {w * 0.19f, r * 0.18f}), palette::White);
        c.Fill(Oval(low + Vec2{0, 0.03f * r}, {w * 0.16f, r * 0.15f}), {Rgb(0x35254a), Rgb(0x6a4a6c)});
        c.Fill(Circle(low + Vec2{-0.05f * w, -0.03f * r}, r * 0.05f), palette::White);
        c.Stroke(Smooth({low + Vec2{-0.23f * w, -0.04f * r}, low + Vec2{0, -0.17f * r},
                         low + Vec2{0.23f * w, -0.04f * r}},
                        false),
                 ink, r * 0.085f);
        return;
    }
    if (mood != Mood::Awake) {
        // Blink and Effort arrive here. Blink's line sags by 0.07 r, Effort's is pressed upwards
        // by as much.
        const float squeeze = mood == Mood::Effort ? -0.07f : 0.07f;
        c.Stroke(Smooth({at + Vec2{-0.2f * w, squeeze * 0.2f * r}, at + Vec2{0, squeeze * r},
                         at + Vec2{0.2f * w, squeeze * 0.2f * r}},
                        false),
                 ink, r * 0.085f);
        return;
    }
    c.Fill(Oval(at, {w * 0.19f, r * 0.25f}), palette::White);
    c.Fill(Oval(at + Vec2{0.01f * r, 0.01f * r}, {w * 0.165f, r * 0.225f}), {Rgb(0x35254a), iris});
    c.Fill(Circle(at + Vec2{-0.05f * w, -0.09f * r}, r * 0.075f), palette::White);
    c.Fill(Circle(at + Vec2{0.05f * w, 0.1f * r}, r * 0.035f), Rgb(0xffffff, 0.8f));
    c.Stroke(
        Smooth({at + Vec2{-0.2f * w, -0.13f * r}, at + Vec2{0, -0.27f * r}, at + Vec2{0.2f * w, -0.13f * r}},
               false),
        palette::Ink, r * 0.05f);
}

Picture Limb(std::string key, float length, float width, std::function<void(Canvas&, Rect)> draw) {
    const float margin = 8;
    // A length of 0.25 becomes 80 pixels, and 96 with both margins, which leave room for the
    // outline.
    const Vec2 size{std::ceil(width * Unit + 2 * margin), std::ceil(length * Unit + 2 * margin)};
    const Rect area{margin, margin, size.X - 2 * margin, size.Y - 2 * margin};
    return {.Key = std::move(key),
            .Size = size,
            .Draw =
                [=](Canvas& c) {
                    // The clip rounds the ends, so the caller may fill the whole rectangle.
                    c.Group(Line, [&] { c.Clip(Box(area, area.Width * 0.48f), [&] { draw(c, area); }); });
                },
            .PixelsPerUnit = Unit};
}

Paint Tube(Color color) {
    return Paint({{0, Darker(color, 0.15f)}, {0.35f, Lighter(color, 0.15f)}, {1, Darker(color, 0.25f)}},
                 {0, 0.5f}, {1, 0.5f});
}

}  // namespace art

// What makes a window festive, and large backgrounds.
#include <algorithm>
#include <cmath>

#include "content/art/Ground.h"
#include "content/art/Groups.h"
#include "content/art/IconParts.h"
#include "content/art/Ui.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// The sea from high above, on which the islands of the world map lie.
void MapSea(Canvas& c) {
    const Vec2 size = c.Size();
    c.Pixelwise({0, 0, size.X, size.Y}, [=](Vec2 p) {
        const Vec2 at = p / 130;
        const float deep = Clouds(at * 0.5f, 3, 4);
        // Noise up to 0.25 gives the dark blue and from about 0.78 the light one, since 0.53 * 1.9
        // is 1; between them the two are mixed.
        Color color = Mix(Rgb(0x1f86bd), Rgb(0x54cfdc), std::clamp((deep - 0.25f) * 1.9f, 0.f, 1.f));
        // The distance from one half is smallest where the noise crosses that value, so the crests
        // form thin winding lines. At 0.03 they are gone, and at 0.015 the pale colour has half
        // its share, 11%.
        const float crest = std::abs(Clouds(at * 1.6f, 9, 2) - 0.5f);
        color = Mix(color, Rgb(0xe0fffa), std::max(0.f, 1 - crest / 0.03f) * 0.22f);
        // Runs from -1 to 1 on both axes. In the middle of an edge the length is 1 and 25% of dark
        // blue is mixed in; a corner has 1.41, which the clamp holds at 60%.
        const Vec2 d{p.X / size.X * 2 - 1, p.Y / size.Y * 2 - 1};
        return Mix(color, Rgb(0x124a86), std::clamp(d.Length() - 0.75f, 0.f, 0.6f));
    });
    // Small waves, as map makers draw them.
    Dice dice(8);
    for (int i = 0; i < 60; i++) {
        // Braces take the two throws from left to right, x before y. As arguments of a plain
        // function call their order would be open, and the waves could differ between compilers.
        const Vec2 at{dice.Between(0, size.X), dice.Between(0, size.Y)};
        for (const float x : {0.f, 12.f})
            c.Stroke(Smooth({at + Vec2{x, 0}, at + Vec2{x + 6, 5}, at + Vec2{x + 12, 0}}, false),
                     Rgb(0xffffff, 0.5f), 2);
    }
}

void CompassRose(Canvas& c) {
    const Vec2 m = c.Size() / 2;
    const float r = m.X - 12;
    c.Faded(0.9f, [&] {
        c.Stroke(Circle(m, r * 0.72f), Rgb(0xfff3d0), 5);
        c.Stroke(Circle(m, r * 0.62f), Rgb(0xfff3d0), 2);
        // Lit from the upper left: with the same side of all tips in the light it would seem to turn.
        for (const int i : {1, 3, 5, 7, 0, 2, 4, 6}) {
            // Even numbers are the four long tips, odd ones the short diagonal ones. The odd come
            // first in the list so that the long tips cover their inner ends.
            const float far = i % 2 ? 0.62f : 1;
            const Color light = i % 2 ? Rgb(0xfff6dc) : Rgb(0xff9a86),
                        shade = i % 2 ? Rgb(0xe8c88e) : Rgb(0xf0605a);
            const bool isLeftLit = i < 4;
            c.At(m, r * far, float(i) * 45, [&] {
                c.Fill(Polygon({{0, -1}, {0.13f, -0.13f}, {0, 0}}), isLeftLit ? shade : light);
                c.Fill(Polygon({{0, -1}, {-0.13f, -0.13f}, {0, 0}}), isLeftLit ? light : shade);
            });
        }
        c.Fill(Circle(m, r * 0.08f), Rgb(0xfff6dc));
    });
}

void Bunting(Canvas& c) {
    const float w = c.Size().X;
    // The cord hangs from 14 at both ends to 60 in the middle. Flags and line both take their
    // points from here, so they stay together.
    const auto at = [&](float t) { return Vec2{t * w, 14 + std::sin(t * 3.1416f) * 46}; };
    c.Group({.Ink = 3, .Shadow = 0.3f, .ShadowAt = {0, 4}, .ShadowBlur = 3}, [&] {
        constexpr Color colors[] = {palette::Coral, palette::Sun, Rgb(0x4fc3e8), Rgb(0x8fd45a),
                                    Rgb(0xb48cf0)};
        for (int i = 0; i < 15; i++) {
            // Each flag has a fifteenth of the width, 60 of 900, and uses its middle 72%: 8.4 stay
            // free on each side.
            const Vec2 a = at((float(i) + 0.14f) / 15), b = at((float(i) + 0.86f) / 15), m = Lerp(a, b, 0.5f);
            const Color color = colors[i % 5];
            c.Form(Polygon({a, b, m + Vec2{0, 46}}, 3), {Lighter(color, 0.25f), Darker(color, 0.1f)},
                   {.Round = 4});
        }
        Shape line;
        for (int i = 0; i <= 30; i++)
            line.Line(at(float(i) / 30));
        // Comes after the flags, to cover their upper edges.
        c.Stroke(line, Rgb(0xfff3d8), 5);
    });
}

// A paper note with a pin, for orders and letters.
void Note(Canvas& c, Color paper, Color pin) {
    const Rect area = Inner(c, 12);
    c.Group({.Ink = 2.5f, .Shadow = 0.35f, .ShadowAt = {2, 5}, .ShadowBlur = 4}, [&] {
        c.Form(Box(area, 10), {Lighter(paper, 0.3f), paper}, {.Round = 3, .Light = 0.6f});
    });
    const Vec2 at{c.Size().X / 2, 20};
    c.Group({.Ink = 2}, [&] { c.Form(Circle(at, 10), Paint::Ball(pin, 0.35f), {.Round = 3}); });
}

void Shells(Canvas& c, bool right) {
    // Measures from the left edge or from the right one, which mirrors the whole corner: 66
    // becomes 164 in a width of 230.
    const auto x = [&](float from) { return right ? c.Size().X - from : from; };
    c.Group({.Ink = 4, .Shadow = 0.3f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
        for (int i = 0; i < 4; i++) {
            const Vec2 from{x(30), 150}, to{x(24 + float(i) * 52), 22 + float(i) * 36};
            c.Form(LeafShape(from, to, 38), {Rgb(0x8fdd6a), Rgb(0x3f9f58)}, {.Round = 6});
        }
        const auto scallop = [&](Vec2 hinge, float r, Color color) {
            std::vector<Vec2> points;
            for (int i = 0; i <= 12; i++) {
                // Half a turn from the left over the top to the right, as Y grows downward.
                // Thirteen points lie by turns at 1.04 and 0.94 of the radius, which makes seven
                // waves on the rim.
                const float a = 3.1416f * (1 + float(i) / 12), far = i % 2 ? 0.94f : 1.04f;
                points.push_back(hinge + Vec2{std::cos(a), std::sin(a)} * r * far);
            }
            // The arc ended on the right, so the foot has to go on with its right point; the other
            // way round the outline would cross itself.
            points.push_back(hinge + Vec2{r * 0.24f, r * 0.22f});
            points.push_back(hinge + Vec2{-r * 0.24f, r * 0.22f});
            c.Group({.Ink = 3}, [&] {
                c.Form(Smooth(points), {Lighter(color, 0.5f), color}, Solid);
                for (int i = 1; i < 6; i++) {
                    const float a = 3.1416f * (1 + float(i) / 6);
                    c.Stroke(Shape()
                                 .Move(hinge + Vec2{std::cos(a) * 0.16f, 0} * r)
                                 .Line(hinge + Vec2{std::cos(a), std::sin(a)} * r * 0.86f),
                             Darker(color, 0.25f).WithAlpha(0.7f), 4);
                }
            });
        };
        scallop({x(66), 124}, 54, Rgb(0xff9f9a));
        scallop({x(132), 146}, 36, Rgb(0xffd07a));
        c.Form(Star({x(42), 156}, 34, 16, 5, 9, 12), {Rgb(0xffb06a), Rgb(0xf0703f)}, Solid);
    });
}

// The place for the number of a new level: a sun with leaves round it.
void LevelMedal(Canvas& c) {
    const Vec2 m{c.Size().X / 2, 232};
    c.Group({.Ink = 5, .Shadow = 0.35f, .ShadowAt = {0, 8}, .ShadowBlur = 8}, [&] {
        for (const float side : {-1.f, 1.f}) {
            for (int i = 0; i < 5; i++) {
                // From 0.75, about 43 degrees below the horizontal, in steps of 0.36 to -0.69,
                // about 40 above it. The side only turns the cosine round, so both halves match.
                const float a = 0.75f - float(i) * 0.36f;
                const Vec2 out{side * std::cos(a), std::sin(a)};
                // The leaves start at 140, well inside the star that is drawn over them, so their
                // roots stay hidden.
                c.Form(LeafShape(m + out * 140, m + out * 238, 62), {Rgb(0x9be36c), Rgb(0x3b9a55)},
                       {.Round = 8});
            }
        }
        c.Form(Star(m, 196, 170, 16, 12), {Rgb(0xffec8e), Rgb(0xf09a28)}, {.Round = 12, .Light = 0.9f});
        c.Group({.Ink = 4}, [&] {
            c.Form(Circle(m, 140), Paint::Ball(Rgb(0x2f8fe0), 0.4f), {.Round = 14, .Light = 0.7f});
        });
    });
    // Stands outside the group, so this ring gets neither outline nor shadow.
    c.Stroke(Circle(m, 124), Rgb(0xffffff, 0.35f), 4);
}

}  // namespace

std::vector<Picture> UiDecor() {
    std::vector<Picture> all;
    // Gives back the new entry so that a caller can set further fields. Use the reference at once:
    // the next picture may make the vector grow and move its elements.
    const auto add = [&](std::string name, Vec2 size, std::function<void(Canvas&)> draw) -> Picture& {
        return all.emplace_back(Picture{.Key = "UI/" + name, .Size = size, .Draw = std::move(draw)});
    };
    add("MapSea", {1366, 768}, MapSea).Fineness = 1;
    add("CompassRose", {320, 320}, CompassRose);
    add("Bunting", {900, 120}, Bunting);
    add("ShellsLeft", {230, 200}, [](Canvas& c) { Shells(c, false); });
    add("ShellsRight", {230, 200}, [](Canvas& c) { Shells(c, true); });
    const std::tuple<const char*, Color, Color> notes[] = {{"Note", Rgb(0xfff3cf), palette::Coral},
                                                           {"NoteActive", Rgb(0xd8f5b0), Rgb(0x5fc43a)},
                                                           {"NoteBlue", Rgb(0xd3eef8), palette::Blue}};
    for (const auto& [name, paper, pin] : notes)
        add(name, {160, 180}, [paper = paper, pin = pin](Canvas& c) { Note(c, paper, pin); }).Border = {
            40, 40, 40, 60};
    add("AvatarFrame", {200, 200}, [](Canvas& c) {
        c.Group({.Ink = 4, .Shadow = 0.35f, .ShadowAt = {0, 4}, .ShadowBlur = 4}, [&] {
            // The inner circle runs the other way round and so cuts a hole, leaving a ring 15
            // wide.
            c.Form(Circle({100, 98}, 90) + Circle({100, 98}, 75).Reversed(), {Rgb(0xffe58a), Rgb(0xe8982c)},
                   {.Round = 6, .Light = 0.9f, .Shade = 0.8f});
        });
    });
    add("LevelBadge", {112, 112}, [](Canvas& c) {
        c.Group({.Ink = 4, .Shadow = 0.35f, .ShadowAt = {0, 3}, .ShadowBlur = 3}, [&] {
            c.Form(Star({56, 54}, 46, 37, 8, 9), {Rgb(0x6fd0f8), Rgb(0x2383d0)}, {.Round = 7, .Light = 0.9f});
        });
    });
    add("LevelMedal", {520, 480}, LevelMedal);
    constexpr Color confetti[] = {palette::Coral, palette::Sun, Rgb(0x4fc3e8), Rgb(0x8fd45a), Rgb(0xb48cf0)};
    for (int i = 0; i < 5; i++)
        add("Confetti_" + std::to_string(i + 1), {40, 28}, [color = confetti[i]](Canvas& c) {
            c.Form(Box(Inner(c, 3), 5), {Lighter(color, 0.3f), color}, {.Round = 3});
        });
    add("Crown", {140, 110}, [](Canvas& c) {
        c.Group(Sticker, [&] {
            c.Form(Polygon({{22, 88}, {14, 30}, {44, 54}, {70, 16}, {96, 54}, {126, 30}, {118, 88}}, 5),
                   {Rgb(0xffe987), Rgb(0xf0a02c)}, Solid);
            for (const Vec2 at : {Vec2{14, 28}, {70, 15}, {126, 28}})
                c.Form(Circle(at, 8), palette::Coral, {.Round = 3});
            c.Fill(Box({24, 74, 92, 8}, 4), Rgb(0xfff6c0));
        });
    });
    return all;
}

}  // namespace art

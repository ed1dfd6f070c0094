// Decorations that players save up for.
#include <cmath>

#include "content/art/Creatures.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"

namespace art {

namespace {

// Canvas y grows downwards, so going up means subtracting. `foot` is the lower end of a pole 34
// high, and the cloth hangs to its right between 34 and 20 above it.
void Flag(Canvas& c, Vec2 foot, Color color) {
    c.Stroke(Shape().Move(foot).Line(foot - Vec2{0, 34}), palette::Bark, 3);
    c.Fill(Polygon({foot - Vec2{0, 34}, foot + Vec2{22, -27}, foot - Vec2{0, 20}}, 2), color);
}

void SandCastle(Canvas& c, Vec2 m) {
    const Color sand = Rgb(0xf5d08a), wet = Rgb(0xe6b968);
    c.Form(Lump(m + Vec2{0, 8}, {62, 27}, 3, 0.08f), {Lighter(sand, 0.2f), wet}, {.Round = 6});
    const auto tower = [&](Vec2 at, float r, float high, Color flag) {
        Draw(c, at, {r, r * 0.86f, high, sand, wet, 2});
        Cone(c, at - Vec2{0, high}, r * 0.95f, r * 1.2f, wet);
        // The flag starts 1.1 r above the wall while the roof gets 1.2 r, so its foot is sunk a
        // little into the tip. For r = 21 and a wall of 52 that is 75.1 against 77.2.
        Flag(c, at - Vec2{0, high + r * 1.1f}, flag);
    };
    tower(m + Vec2{2, -12}, 21, 52, palette::Coral);
    tower(m + Vec2{-30, 4}, 16, 30, palette::Sea);
    tower(m + Vec2{32, 6}, 16, 34, palette::Sun);
    c.Fill(Box({m.X - 7, m.Y - 12, 15, 22}, 7), Rgb(0x8a5f34));
}

void Spyglass(Canvas& c, Vec2 m) {
    const Vec2 hip = m - Vec2{0, 66};
    // The leg at x = 4 has its foot at 18 instead of 2, lower in the picture and so nearer. It is
    // last in the list to lie over the other two.
    for (const float x : {-30.f, 30.f, 4.f})
        Beam(c, m + Vec2{x, x == 4 ? 18.f : 2.f}, hip, 7, palette::Wood);
    // Inside, the tube lies level along x, and the turn of -24 tilts all of it together. The
    // pieces overlap, -58 to -12, -18 to 30 and 26 to 66, so no gap shows between them.
    c.At(hip - Vec2{0, 8}, 1, -24, [&] {
        c.Form(Box({-58, -11, 46, 22}, 5), {Rgb(0xe8c06a), Rgb(0xa8742c)}, {.Round = 4});
        c.Form(Box({-18, -15, 48, 30}, 5), {Rgb(0x4f8fc0), Rgb(0x2c5a88)}, {.Round = 5});
        c.Form(Box({26, -20, 40, 40}, 6), {Rgb(0xffdf80), Rgb(0xc08a34)}, {.Round = 6});
        c.Fill(Oval({66, 0}, {6, 17}), {Rgb(0xe8fbff), Rgb(0x6fc4e4)});
    });
}

void JellyLamp(Canvas& c, Vec2 m) {
    const Vec2 top = m - Vec2{0, 150}, light = m + Vec2{34, -112};
    c.Fill(Circle(light, 58), Paint::Glow(Rgb(0xd0a8ff), 0.7f));
    Draw(c, m + Vec2{0, 4}, {17, 12, 14, Rgb(0x5a4a86), Rgb(0x5a4a86), 1});
    c.Stroke(Shape()
                 .Move(m - Vec2{0, 8})
                 .Line(top + Vec2{0, 14})
                 .Curve(top - Vec2{0, 12}, top + Vec2{34, -12}, top + Vec2{34, 10}),
             Rgb(0x6d5aa0), 8);
    DrawJellyfish(c, light + Vec2{0, 8}, 38, Rgb(0xb98af5));
}

// The upper block stands 4 above `m`, so its top is at 4 + `high`, and what is put on it has to be
// placed from there. For the crab that top is at 48.
void Pedestal(Canvas& c, Vec2 m, float r, float high) {
    const Color stone = Rgb(0xd8cfdc);
    Draw(c, m + Vec2{0, 6}, {r * 1.2f, r * 1.15f, 10, stone, stone, 1});
    Draw(c, m - Vec2{0, 4}, {r, r * 0.92f, high, stone, stone, 1});
}

void CrabStatue(Canvas& c, Vec2 m) {
    Pedestal(c, m, 36, 44);
    DrawCrab(c, m - Vec2{0, 76}, 74, Rgb(0xf2bd3e));
}

void FlowerBed(Canvas& c, Vec2 m) {
    const auto stones = [&](int from, int to) {
        // The step is a sixteenth of a turn. Stones 8 to 15 have a negative sine and form the far
        // half of the ring, 0 to 7 the near half. The end is excluded, so the halves meet without
        // a double stone.
        for (int i = from; i < to; i++) {
            const float a = float(i) * 0.3927f;
            Boulder(c, m + Vec2{std::cos(a) * 58, std::sin(a) * 28 + 8}, {27, 20}, Rgb(0xd6cbd8), i);
        }
    };
    stones(8, 16);
    c.Fill(Oval(m, {54, 25}), {Rgb(0x6d4226), Rgb(0x94603a)});
    // On stalks, the highest in the middle.
    constexpr Color petals[] = {Rgb(0xff7fa8), Rgb(0xffd24a), Rgb(0xffffff), Rgb(0xb48cf0)};
    constexpr Vec2 places[] = {{-8, -17}, {16, -15}, {-32, -9}, {38, -6}, {2, -5},
                               {-18, 3},  {22, 5},   {-42, 4},  {3, 13},  {42, 8}};
    for (int i = 0; i < 10; i++) {
        // Stalks lose 0.3 for each unit away from the middle: 31.6 high at x = -8, 21.4 at x =
        // -42.
        const Vec2 foot = m + places[i], head = foot - Vec2{0, 34 - std::abs(places[i].X) * 0.3f};
        Tuft(c, foot, 22, palette::Leaf, i);
        c.Stroke(Shape().Move(foot).Line(head), Rgb(0x3f8f3a), 3);
        if (i % 3) {
            Flower(c, head, 13, petals[i % 4]);
        } else {  // a tulip
            c.Fill(Smooth({head + Vec2{-9, -11}, head + Vec2{-9, -11}, head + Vec2{-4, -5},
                           head + Vec2{0, -13}, head + Vec2{0, -13}, head + Vec2{4, -5}, head + Vec2{9, -11},
                           head + Vec2{9, -11}, head + Vec2{7, 5}, head + Vec2{-7, 5}}),
                   {Rgb(0xff7a6a), Rgb(0xe5404a)});
        }
    }
    // The near stones wait until now so that they cover the edge of the soil and stand before the
    // flowers.
    stones(0, 8);
}

// A round floor and a roof on pillars; what stands between them comes from `inside`.
template <class Inside>
void Pavilion(const Iso& iso, Color floor, Color roof, bool dome, Inside inside) {
    Canvas& c = iso.Picture();
    const Vec2 m = iso.At(1, 1);
    const auto pillar = [&](float x, float y) {
        Beam(c, m + Vec2{x, y - 18}, m + Vec2{x, y - 112}, 9, palette::White);
    };
    Draw(c, m + Vec2{0, 10}, {112, 108, 22, floor, Darker(floor, 0.1f), 1});
    for (const float x : {-58.f, 58.f})
        pillar(x, -36);
    // The back pillars are drawn by now and the other four follow, so the contents stand between
    // them.
    inside(c, m - Vec2{0, 14});
    for (const float x : {-92.f, 92.f})
        pillar(x, -2);
    for (const float x : {-46.f, 46.f})
        pillar(x, 32);
    Cone(c, m - Vec2{0, 104}, 118, dome ? 78 : 92, roof, dome);
    // Both heights are 104 plus the roof's own 78 or 92, less 6. They must change together with
    // the line above.
    Flag(c, m - Vec2{0, dome ? 176.f : 190.f}, palette::Coral);
}

void Hammock(const Iso& iso) {
    Canvas& c = iso.Picture();
    const Vec2 a = iso.At(0.4f, 1.7f), b = iso.At(0.4f, 0.3f);
    for (const Vec2 foot : {a, b}) {
        Beam(c, foot, foot - Vec2{0, 92}, 11, palette::Wood);
        c.Fill(Circle(foot - Vec2{0, 95}, 8), Paint::Ball(palette::Gold, 0.3f));
    }
    const Vec2 left = a - Vec2{0, 76}, right = b - Vec2{0, 76}, way = right - left;
    // The sine is 0 at both ends and 1 in the middle, so stripes of any sag meet at the posts.
    const auto edge = [&](float part, float sag) {
        return left + way * part + Vec2{0, std::sin(part * 3.1416f) * sag};
    };
    // Stripes that run from post to post.
    constexpr Color colors[] = {Rgb(0xff8a6a), Rgb(0xfff3d8), Rgb(0x5fc9e0), Rgb(0xfff3d8), Rgb(0xff8a6a)};
    for (int i = 0; i < 5; i++) {
        std::vector<Vec2> stripe;
        // The outline runs along the upper edge and returns along the lower one, which keeps it
        // from crossing itself. In the middle a stripe is 10 deep and the next starts 9 lower, so
        // neighbours overlap by 1.
        for (int k = 0; k <= 16; k++)
            stripe.push_back(edge(float(k) / 16, 22 + float(i) * 9));
        for (int k = 16; k >= 0; k--)
            stripe.push_back(edge(float(k) / 16, 32 + float(i) * 9));
        c.Fill(Polygon(stripe), {Lighter(colors[i], 0.2f), Darker(colors[i], 0.1f)});
    }
}

}  // namespace

std::vector<Picture> WorldSights() {
    std::vector<Picture> all;
    // Gives plain draw functions the form AddRound wants, dropping its number. The pointer is
    // captured by value, as `draw` itself ends with this call.
    const auto round = [&](const char* type, float height, void (*draw)(Canvas&, Vec2)) {
        AddRound(all, type, 1, height, 1, 0.7f, [draw](Canvas& c, Vec2 m, int) { draw(c, m); });
    };
    round("Decor_18", 1.2f, SandCastle);
    round("Decor_19", 1.1f, Spyglass);
    round("Decor_102", 1.7f, JellyLamp);
    round("Decor_203", 1.3f, CrabStatue);
    round("Decor_204", 0.6f, FlowerBed);
    AddBoxed(all, "Decor_201", {2, 2}, 2.1f, 0.5f, [](const Iso& iso) {
        Pavilion(iso, Rgb(0xe0aa6c), Rgb(0x5fa8d8), true, [](Canvas& c, Vec2 m) {
            c.Emoji("🎺", m + Vec2{-20, 2}, 38);
            c.Emoji("🥁", m + Vec2{20, 14}, 42);
        });
    });
    AddBoxed(all, "Decor_202", {2, 2}, 2.1f, 0.5f, [](const Iso& iso) {
        Pavilion(iso, Rgb(0xf0c070), Rgb(0xff7a66), false, [](Canvas& c, Vec2 m) {
            for (const auto& [at, color] :
                 {std::pair{Vec2{-21, 4}, Rgb(0xf7a8c4)}, {Vec2{21, 8}, Rgb(0x8fd8e8)}}) {
                Beam(c, m + at + Vec2{0, 32}, m + at - Vec2{0, 80}, 5, palette::Gold);
                DrawSeaHorse(c, m + at, 33, color);
            }
        });
    });
    AddBoxed(all, "Decor_205", {1, 2}, 1.0f, 0.2f, Hammock);
    return all;
}

}  // namespace art

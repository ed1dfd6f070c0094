// The workshops of the villages that make one thing of another.
#include <cmath>
#include <utility>

#include "content/art/IconParts.h"
#include "content/art/Village.h"
#include "content/builder/Materials.h"

namespace art {
namespace {

// Stands on `foot`, the middle of its lower edge, and grows upwards because y runs down: size 46
// gives 46 by 52.9. The paint runs from {0, 0} to {1, 0}, so it darkens from left to right and not
// downwards.
void Barrel(Canvas& c, Vec2 foot, float size, Color color) {
    const Rect body{foot.X - size / 2, foot.Y - size * 1.15f, size, size * 1.15f};
    c.Form(Box(body, size * 0.26f), {{{0, Lighter(color, 0.3f)}, {1, Darker(color, 0.3f)}}, {0, 0}, {1, 0}},
           {.Round = 5});
    // The hoops are 6 thick whatever the size; the -3 centres them, and they stick out 1 on both
    // sides so that they seem to go round the wood.
    for (const float at : {0.24f, 0.76f})
        c.Fill(Box({body.X - 1, body.Y + body.Height * at - 3, size + 2, 6}, 2), Rgb(0x7a8aa0));
}

// Unlike the other five, the mill fills a last entry with a second drawing function, for its
// sails. They take a single point from `iso` as their hub and turn flat in the picture, not
// slanted along a wall.
Building Mill() {
    House mill{.Body = {0.6f, 0.6f, 1.7f, 1.7f},
               .Walls = 1.55f,
               .Roof = 0.95f,
               .WallOf = Plaster,
               .Wall = Rgb(0xfff3dc),
               .RoofOf = Tiles,
               .RoofColor = Rgb(0xe8694f),
               .Trim = Rgb(0xd9a06a),
               .Seed = 101};
    mill.OnLeft = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.5f, s.Y}, {42, 62}, Rgb(0x3f9ab0));
        Pane(c, {s.X * 0.5f, s.Y * 0.3f}, {26, 26}, Rgb(0xd9a06a), true);
    };
    mill.OnRight = [](Canvas& c, Vec2 s) { Pane(c, {s.X * 0.8f, s.Y * 0.78f}, {28, 30}, Rgb(0xd9a06a)); };
    return {"Building_Craft_3",
            {3, 3},
            2.8f,
            std::move(mill),
            [](const Iso& iso) {
                Canvas& c = iso.Picture();
                for (const auto& [x, y] : {std::pair{0.32f, 1.9f}, {0.22f, 1.5f}})
                    c.Emoji("🌾", iso.At(x, y, 0.2f), 44);
                Crate(iso, 2.15f, 0.1f, 0.34f, "🌽");
            },
            [](const Iso& iso) { MillSails(iso.Picture(), iso.At(1.5f, 0.56f, 1.62f)); }};
}

Building Press() {
    House press{.Body = {0.3f, 0.5f, 2.1f, 1.8f},
                .Walls = 0.9f,
                .Roof = 1.1f,
                .RidgeToRight = true,
                .WallOf = Boards,
                .Wall = Rgb(0xffd98f),
                .RoofOf = Tiles,
                .RoofColor = Rgb(0x5fb84a),
                .Trim = Rgb(0xfffaec),
                .Seed = 111};
    press.OnLeft = [](Canvas& c, Vec2 s) { Door(c, {s.X * 0.5f, s.Y}, {46, 62}, Rgb(0xe8863f)); };
    press.OnRight = Windows(2, Rgb(0xfffaec), true, true);
    press.OnGable = [](Canvas& c) { Sign(c, {0, -42}, "🍋", 52); };
    return {"Building_Craft_4", {3, 3}, 2.2f, press, [](const Iso& iso) {
                Canvas& c = iso.Picture();
                // Later things are painted over earlier ones, so what stands farther back comes
                // first: y falls from 0.1 to 0.02, 0 and -0.02.
                Barrel(c, iso.At(0.62f, 0.1f), 46, Rgb(0xc98a4f));
                Barrel(c, iso.At(1.02f, 0.02f), 40, Rgb(0xe0a25f));
                Crate(iso, 1.45f, 0, 0.36f, "🥥");
                Crate(iso, 2, -0.02f, 0.34f, "🍒");
            }};
}

Building SailLoft() {
    House loft{.Body = {0.25f, 0.4f, 2.4f, 1.8f},
               .Walls = 1,
               .Roof = 1.05f,
               .RidgeToRight = true,
               .WallOf = Boards,
               .Wall = Rgb(0xdff1f7),
               .RoofOf = Tiles,
               .RoofColor = Rgb(0x3f78c0),
               .Seed = 121};
    loft.OnLeft = [](Canvas& c, Vec2 s) { Door(c, {s.X * 0.5f, s.Y}, {44, 64}, Rgb(0xe0605a)); };
    loft.OnRight = Windows(3, Rgb(0xffffff), false, true);
    loft.OnGable = [](Canvas& c) { Sign(c, {0, -42}, "⛵", 54); };
    return {"Building_Craft_5", {3, 3}, 2.2f, loft, [](const Iso& iso) {
                Canvas& c = iso.Picture();
                // Pennants dry on a line before the house.
                const Vec2 from = iso.At(0.5f, 0.06f), to = iso.At(2.6f, 0.06f);
                Beam(c, from, from - Vec2{0, 84}, 7, palette::Wood);
                Beam(c, to, to - Vec2{0, 84}, 7, palette::Wood);
                // Gives the point of the line at `part`, from 0 to 1. It hangs 78 above the ground
                // at both posts; part * (1 - part) is 0.25 at most, so it sags by 14 to 64 in the
                // middle. String and pennants both use it, which keeps them together.
                const auto line = [&](float part) {
                    return Lerp(from, to, part) - Vec2{0, 78 - part * (1 - part) * 56};
                };
                std::vector<Vec2> string;
                for (int i = 0; i <= 12; i++)
                    string.push_back(line(float(i) / 12));
                c.Stroke(Smooth(string, false), palette::Bark, 3);
                constexpr Color colors[] = {palette::Coral, palette::Sun, Rgb(0xffffff), Rgb(0x5fc9e0)};
                for (int i = 0; i < 6; i++) {
                    // Pennant middles lie at 1/12, 3/12 and so on up to 11/12. With 0.06 to both
                    // sides a pennant takes 0.12 of its 0.167 share, which leaves gaps and keeps
                    // the end ones off the posts.
                    const float part = (float(i) + 0.5f) / 6;
                    c.Form(Polygon({line(part - 0.06f), line(part + 0.06f), line(part) + Vec2{0, 32}}, 2),
                           colors[i % 4], {.Round = 2});
                }
            }};
}

Building PastryShop() {
    House shop{.Body = {0.35f, 0.5f, 2.1f, 1.8f},
               .Walls = 0.95f,
               .Roof = 1.15f,
               .WallOf = Plaster,
               .Wall = Rgb(0xffd6e2),
               .RoofOf = Tiles,
               .RoofColor = Rgb(0x8f5fc8),
               .Trim = Rgb(0xffffff),
               .Seed = 131};
    shop.OnLeft = Windows(2, Rgb(0xffffff), true);
    shop.OnRight = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.22f, s.Y}, {42, 62}, Rgb(0x5fb8a8));
        Pane(c, {s.X * 0.67f, s.Y * 0.56f}, {84, 42}, Rgb(0xffffff), true);
    };
    shop.OnGable = [](Canvas& c) { Sign(c, {0, -44}, "🧁", 54); };
    return {"Building_Craft_6", {3, 3}, 2.4f, shop, [](const Iso& iso) {
                Chimney(iso.Picture(), iso.At(0.9f, 1.7f, 1.55f), Rgb(0xe8a8b8), 3);
                Awning(iso, 1.25f, 0.5f, 1.1f, 0.95f, Rgb(0xf08fb0));
                Crate(iso, 1.9f, 0.04f, 0.34f, "🍓");
            }};
}

Building Glassworks() {
    House works{.Body = {0.3f, 0.4f, 2.1f, 2},
                .Walls = 0.95f,
                .Roof = 1,
                .RidgeToRight = true,
                .WallOf = Stones,
                .Wall = Rgb(0xd9cdbf),
                .RoofOf = Tiles,
                .RoofColor = Rgb(0x2fa8a0),
                .Seed = 141};
    works.OnLeft = [](Canvas& c, Vec2 s) {  // the mouth of the oven
        // The middle lies 34 up, so radius 34 and a box 34 high make an arch that stands exactly
        // on s.Y, 68 wide and 68 high.
        const Vec2 at{s.X * 0.5f, s.Y - 34};
        c.Fill(Circle(at, 34) + Box({at.X - 34, at.Y, 68, 34}), Rgb(0x6a5a58));
        // Radius 26 leaves a rim of 8 at the sides and above. The box still goes down 34, so the
        // fire reaches the floor without a rim.
        c.Fill(Circle(at, 26) + Box({at.X - 26, at.Y, 52, 34}), {Rgb(0xffe07a), Rgb(0xf0602c)});
    };
    works.OnRight = Windows(2, Rgb(0xbff5ee), false, true);
    works.OnGable = [](Canvas& c) { Sign(c, {0, -40}, GlowLantern, 50, Rgb(0x3f4a94)); };
    return {"Building_Craft_7", {3, 3}, 2.4f, works, [](const Iso& iso) {
                Canvas& c = iso.Picture();
                Chimney(c, iso.At(1.95f, 1.3f, 1.4f), Rgb(0xb8a8a0), 3);
                constexpr Color glass[] = {Rgb(0x5fe0d0), Rgb(0xffd35a), Rgb(0xff8f9a)};
                for (int i = 0; i < 3; i++) {
                    const Vec2 at = iso.At(0.9f + float(i) * 0.42f, 0.06f);
                    // The glow comes first so that the glass lies on it.
                    c.Fill(Circle(at - Vec2{0, 20}, 30), Paint::Glow(glass[i], 0.5f));
                    // The bulb just touches the ground and its top is 30 up. The neck covers 42 to
                    // 26 and so runs 4 into the bulb, which joins the two without a gap.
                    c.Form(Circle(at - Vec2{0, 15}, 15) + Box({at.X - 5, at.Y - 42, 10, 16}, 3),
                           Paint::Ball(glass[i], 0.3f), {.Round = 4});
                }
            }};
}

Building PearlWorkshop() {
    House shop{.Body = {0.4f, 0.5f, 2, 1.8f},
               .Walls = 1,
               .Roof = 1.1f,
               .WallOf = Plaster,
               .Wall = Rgb(0xe3ecfa),
               .RoofOf = Tiles,
               .RoofColor = Rgb(0xd9568a),
               .Trim = Rgb(0xffe9a8),
               .Seed = 151};
    shop.OnLeft = Windows(2, Rgb(0xffe9a8), true);
    shop.OnRight = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.28f, s.Y}, {42, 64}, Rgb(0x5f6fc8));
        Pane(c, {s.X * 0.72f, s.Y * 0.55f}, {60, 42}, Rgb(0xffe9a8), true);
    };
    shop.OnGable = [](Canvas& c) { Sign(c, {0, -44}, Pearls, 54, Rgb(0x3f6fc0)); };
    return {"Building_Craft_8", {3, 3}, 2.3f, shop, [](const Iso& iso) {
                Canvas& c = iso.Picture();
                Crate(iso, 1.1f, 0.04f, 0.36f);
                // Three pearls in the first row and two in the second: i / 3 divides whole
                // numbers, so i = 4 lands at 1.28, 0.24. They follow the crate, which would cover
                // them otherwise.
                for (int i = 0; i < 5; i++)
                    c.Form(
                        Circle(iso.At(1.18f + float(i % 3) * 0.1f, 0.12f + float(i / 3) * 0.12f, 0.34f), 8),
                        Paint::Ball(Rgb(0xfff4fa), 0.3f), {.Round = 3});
                Crate(iso, 1.75f, 0.02f, 0.32f, "🐚");
            }};
}

}  // namespace

// Each arm has cloth on both sides: on one side only, four would turn like a hooked cross.
void MillSails(Canvas& c, Vec2 hub) {
    constexpr float length = 112, width = 21;
    for (int i = 0; i < 4; i++) {
        // Inside, the hub is (0, 0) and the arm points straight up, so one drawing serves at 22,
        // 112, 202 and 292 degrees.
        c.At(hub, 1, float(i) * 90 + 22, [&] {
            // The cloths cover -22 to -1 and 1 to 22. The beam, 7 wide and drawn after both, hides
            // the gap between them.
            for (const float x : {-width - 1, 1.f}) {
                // Measured from the tip inwards: 0.72 of 112 is 80.6, so the inner 31 of the arm
                // stay bare.
                const Rect cloth{x, -length, width, length * 0.72f};
                c.Form(Box(cloth, 4), {Rgb(0xfffaec), Rgb(0xf0d9b0)}, {.Round = 3});
                // Laths lie at one to four fifths of the cloth, about 16 apart, and the outer
                // edges get none.
                for (int k = 1; k < 5; k++)
                    c.Fill(Box({cloth.X, cloth.Y + cloth.Height * float(k) / 5 - 1.5f, cloth.Width, 3}),
                           Rgb(0xc99a62));
            }
            Beam(c, {0, 0}, {0, -length - 3}, 7, palette::Wood);
        });
    }
    // Comes last to cover the place where the four beams meet.
    c.Form(Circle(hub, 12), Paint::Ball(palette::Wood, 0.3f), {.Round = 4});
}

std::vector<Building> Workshops() {
    return {Mill(), Press(), SailLoft(), PastryShop(), Glassworks(), PearlWorkshop()};
}

}  // namespace art

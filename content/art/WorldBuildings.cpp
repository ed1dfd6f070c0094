// The buildings of the villages, from ruin to finished house.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "content/art/Groups.h"
#include "content/art/IconParts.h"
#include "content/art/Village.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

// Describes the village buildings as data first and draws them later. Buildings() collects records
// of a house, its footprint, its height and optional callbacks for extras, and WorldBuildings()
// turns the records into pictures, one for each stage of repair, plus variants without the moving
// part or with a festive skin. The painters are closures that capture by value, because they may
// run long after the list they came from is gone. Drawing goes from back to front: smaller x and y
// lie nearer to the viewer, so the order of calls decides what covers what.
std::function<void(Canvas&, Vec2)> Windows(int count, Color frame, bool flowers, bool lit) {
    return [=](Canvas& c, Vec2 s) {
        for (int i = 0; i < count; i++) {
            // A window stands in the middle of its equal share of the wall, so the spacing follows
            // from the count: three windows on a wall 240 wide stand at 40, 120 and 200.
            const Vec2 at{s.X * (float(i) + 0.5f) / float(count), s.Y * 0.5f};
            Pane(c, at, {28, 30}, frame, lit);
            if (flowers) FlowerBox(c, at + Vec2{0, 20}, 42, i + count);
        }
    };
}

// The dark disc is drawn first and the lighter one over it, which leaves a rim 0.08 of the size
// wide. For size 50 the radii are 36 and 32, so the rim is 4.
void SignBoard(Canvas& c, Vec2 at, float size, Color ground) {
    c.Fill(Circle(at, size * 0.72f), Rgb(0x5a3424));
    c.Fill(Circle(at, size * 0.64f), {Lighter(ground, 0.3f), Darker(ground, 0.1f)});
}

void Sign(Canvas& c, Vec2 at, const char* emoji, float size) {
    SignBoard(c, at, size, Rgb(0xfff0d0));
    c.Group({.Ink = 1.5f}, [&] { c.Emoji(emoji, at, size * 0.94f); });
}

// Draws the icon on a canvas of its own, 192 units square, and scales the result onto the board,
// so that an icon can be written in the same coordinates for a sign of whatever size. The
// parameter is a plain function pointer, so a lambda passed here must not capture anything.
void Sign(Canvas& c, Vec2 at, void (*icon)(Canvas&), float size, Color ground) {
    SignBoard(c, at, size, ground);
    Canvas picture({192, 192}, 1);
    // The ink shrinks together with the picture, hence the large number. For size 40 the icon
    // becomes 43.2 wide, a scale of 0.225, and an ink of 7 ends up near 1.6, close to the 1.5 used
    // for emoji signs.
    picture.Group({.Ink = 7}, [&] { icon(picture); });
    const float width = size * 1.08f;
    c.Draw(picture, {at.X - width / 2, at.Y - width / 2, width, width});
}

// Puts a striped cloth on the wall line at y, reaching 0.42 towards the viewer and falling by
// 0.28. Leave at least that much of the tile free in front of the wall, or the posts end up
// outside it: the bakery wall at y 0.45 puts them at 0.03.
void Awning(const Iso& iso, float x, float y, float width, float top, Color color) {
    Canvas& c = iso.Picture();
    const float out = 0.42f, fall = 0.28f;
    Beam(c, iso.At(x + 0.05f, y - out), iso.At(x + 0.05f, y - out, top - fall), 5, palette::Wood);
    Beam(c, iso.At(x + width - 0.05f, y - out), iso.At(x + width - 0.05f, y - out, top - fall), 5,
         palette::Wood);
    // Two corners lie on the wall at full height and the third at the foot of the slope, above the
    // front posts. The posts end at the same height, top - fall, so both must change together.
    const Vec2 a = iso.At(x, y, top), b = iso.At(x + width, y, top), d = iso.At(x, y - out, top - fall);
    // The number of stripes is cut down to a whole number and never falls below four. A width of
    // 1.1 gives 6.6 and so 6 stripes, on a surface of 120 by 60 units that is then fitted to the
    // slope.
    const int stripes = std::max(4, int(width * 6));
    iso.Slope(a, b, d, {float(stripes) * 20, 60}, [&] {
        for (int i = 0; i < stripes; i++) {
            const Color tint = i % 2 ? Rgb(0xfff8e8) : color;
            // Half a unit wider than its step of 20, so that no seam shows between neighbours. The
            // next stripe covers the surplus.
            c.Fill(Box({float(i) * 20, 0, 20.5f, 62}), {Darker(tint, 0.12f), Lighter(tint, 0.1f)});
            // The darker flap begins at 48 and runs to 74 on a surface 60 high, so its rounded
            // lower end lies beyond the edge of the cloth.
            c.Fill(Box({float(i) * 20, 48, 20, 26}, 10), Darker(tint, 0.18f));
        }
    });
}

// Builds a box 0.8 as high as it is wide, with planks and a darker upright at both ends of a face.
// Null for the goods gives a crate with nothing in it.
void Crate(const Iso& iso, float x, float y, float size, const char* goods) {
    Canvas& c = iso.Picture();
    Block(iso, {x, y, 0}, {size, size, size * 0.8f}, Rgb(0xdba566),
          [](Canvas& canvas, const Rect& r, Color color, int seed) {
              Planks(canvas, r, color, seed, 9);
              for (const float at : {r.X, r.Right() - 5})
                  canvas.Fill(Box({at, r.Y, 5, r.Height}), Darker(color, 0.25f));
          });
    // The goods lie in two rows of two, at 0.7 and then at 0.32 of the depth in x, and at 0.7
    // before 0.3 in y, so that the nearer ones cover those behind. Their height of 0.95 against
    // the 0.8 of the box lets them heap over the rim.
    if (goods)
        for (int i = 0; i < 4; i++)
            c.Emoji(goods,
                    iso.At(x + size * (i / 2 ? 0.32f : 0.7f), y + size * (i % 2 ? 0.3f : 0.7f), size * 0.95f),
                    size * 62);
}

namespace {

constexpr Color Azure = Rgb(0x3fa9c0);

// The kind picks from three tables of four colours and must therefore stay within 0 to 3. Odd
// kinds are boarded and even ones plastered. Body and wall height are not set here and keep the
// defaults of House, so the places in CottageChimney depend on those defaults.
House Cottage(int kind) {
    constexpr Color walls[] = {Rgb(0xfff0d2), Rgb(0xbfe6ee), Rgb(0xffd9c4), Rgb(0xf5e3a8)};
    constexpr Color roofs[] = {Rgb(0xff7a55), Rgb(0x3f8fd0), Rgb(0x35b0a0), Rgb(0xd9568a)};
    constexpr Color doors[] = {Rgb(0x2f8fb0), Rgb(0xe8694f), Rgb(0x2f7fb8), Rgb(0x4a9a54)};
    const Color frame = kind == 1 ? Rgb(0xffffff) : Azure, door = doors[kind];
    House h{.WallOf = kind % 2 ? Boards : Plaster,
            .Wall = walls[kind],
            .RoofOf = Tiles,
            .RoofColor = roofs[kind],
            .Seed = kind + 3};
    // The third cottage is turned: its ridge runs the other way, and the entrance moves from the
    // right wall to the left one, changing places with the two windows. The chimney has a separate
    // position for this kind too.
    h.RidgeToRight = kind == 2;
    // Captured by value, since the house outlives this call and its walls are painted later.
    const auto entrance = [=](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.34f, s.Y}, {38, 58}, door);
        Pane(c, {s.X * 0.74f, s.Y * 0.52f}, {26, 28}, frame, true);
    };
    h.OnLeft = kind == 2 ? std::function<void(Canvas&, Vec2)>(entrance) : Windows(2, frame, true);
    h.OnRight = kind == 2 ? std::function<void(Canvas&, Vec2)>(Windows(2, frame, true, true)) : entrance;
    h.OnGable = [=](Canvas& c) { Pane(c, {0, -34}, {22, 22}, frame, true); };
    return h;
}

// Grass and flowers along the foot of the walls, so that a house grows out of the ground.
void Garden(const Iso& iso, const Rect& body, int seed) {
    Dice dice(seed);
    Canvas& c = iso.Picture();
    constexpr Color petals[] = {palette::White, palette::Sun, palette::Pink, palette::Coral};
    const auto plant = [&](Vec2 at) {
        // A shrub ends the turn, as the return leaves the lambda. Otherwise grass is planted, and
        // a second throw decides whether a flower stands in it.
        if (dice.OneIn(4)) return Foliage(c, at - Vec2{0, 7}, {15, 12}, Rgb(0x64b548), dice.Below(99));
        Tuft(c, at, dice.Between(13, 20), palette::Leaf, dice.Below(99));
        if (dice.OneIn(2))
            Flower(c, at - Vec2{dice.Between(-5, 5), dice.Between(7, 13)}, 6.5f, petals[dice.Below(4)]);
    };
    // Runs from the far end to the near corner, so that plants in front cover those behind.
    for (float at = body.Height - 0.05f; at > 0; at -= dice.Between(0.14f, 0.5f))
        plant(iso.At(body.X - 0.04f, body.Y + at));
    // Starts about one tile away from the near corner and so leaves the first stretch of this wall
    // bare. The bakery door, at 0.24 of a wall 2.2 long, stands about 0.53 from the corner and
    // stays clear.
    for (float at = dice.Between(0.9f, 1.1f); at < body.Width; at += dice.Between(0.16f, 0.4f))
        plant(iso.At(body.X + at, body.Y - 0.04f));
}

// Kept apart from Cottage because a chimney is no part of House. Both the map pictures and
// DrawCottage call it after the walls and roof, and so have it in the same place.
void CottageChimney(const Iso& iso, int kind) {
    Chimney(iso.Picture(), kind == 2 ? iso.At(1.3f, 0.55f, 1.3f) : iso.At(0.62f, 1.25f, 1.22f), Rgb(0xd98a6a),
            kind);
}

// Gives one record for a building: key, footprint in tiles, height, house and a callback for
// extras. WorldBuildings calls such extras for a finished building, never for a ruin or a
// scaffold, so things like crates and chimneys belong there. An empty callback is allowed and is
// tested before the call.
std::vector<Building> Buildings() {
    std::vector<Building> all;
    constexpr const char* cottages[] = {"Decor_11", "Decor_12", "Decor_13", "Decor_14"};
    // The loop variable is captured by value, so the chimney callback keeps the number of its own
    // cottage.
    for (int i = 0; i < 4; i++)
        all.push_back(
            {cottages[i], {2, 2}, 1.9f, Cottage(i), [=](const Iso& iso) { CottageChimney(iso, i); }});

    // The body begins at y 0.45 in a footprint of three tiles, which leaves a strip in front for
    // the awning and the crate.
    House bakery{.Body = {0.3f, 0.45f, 2.2f, 1.9f},
                 .Walls = 0.95f,
                 .Roof = 1.2f,
                 .WallOf = Plaster,
                 .Wall = Rgb(0xffe3b0),
                 .RoofOf = Tiles,
                 .RoofColor = Rgb(0xf0a03c),
                 .Trim = Rgb(0xfff4dc),
                 .Seed = 21};
    bakery.OnLeft = Windows(2, Rgb(0xd9704a), true);
    bakery.OnRight = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.24f, s.Y}, {42, 62}, Rgb(0xc9553f));
        Pane(c, {s.X * 0.68f, s.Y * 0.56f}, {76, 40}, Rgb(0xd9704a), true);
    };
    bakery.OnGable = [](Canvas& c) { Sign(c, {0, -46}, "🥐", 56); };
    // The order is from back to front: chimney, awning, then the crate, which stands under the
    // awning but nearer than the wall.
    all.push_back({"Building_Craft_2", {3, 3}, 2.5f, bakery, [](const Iso& iso) {
                       Chimney(iso.Picture(), iso.At(0.85f, 1.8f, 1.6f), Rgb(0xd98a6a), 2);
                       Awning(iso, 1.3f, 0.45f, 1.1f, 0.95f, Rgb(0xf0654f));
                       Crate(iso, 2.05f, 0.02f, 0.36f, "🥖");
                   }});

    House barn{.Body = {0.3f, 0.35f, 2.3f, 2.2f},
               .Walls = 1,
               .Roof = 1.25f,
               .RidgeToRight = false,
               .WallOf = Boards,
               .Wall = Rgb(0xe8604f),
               .RoofOf = Thatch,
               .RoofColor = Rgb(0xedbe5c),
               .Trim = Rgb(0xfff4dc),
               .Seed = 33};
    barn.OnLeft = Windows(3, Rgb(0xfff4dc), false);
    barn.OnRight = [](Canvas& c, Vec2 s) {
        // The gate is centred on the wall and stands on its lower edge. The pale frame around it
        // is 6 wider on both sides and 6 higher, but not deeper: 88 by 80 becomes 100 by 86.
        const Rect gate{s.X / 2 - 44, s.Y - 80, 88, 80};
        c.Fill(Box({gate.X - 6, gate.Y - 6, 100, 86}, 3), Rgb(0xfff4dc));
        Planks(c, gate, Rgb(0xb8443a), 5, 15, true);
        // A cross for the left leaf, inset by 4 from the edge. With y growing downwards, Top() is
        // the edge at Y + Height, which is the lower one on the canvas.
        c.Stroke(Shape()
                     .Move({gate.X + 4, gate.Y + 4})
                     .Line({gate.X + 42, gate.Top() - 4})
                     .Move({gate.X + 42, gate.Y + 4})
                     .Line({gate.X + 4, gate.Top() - 4}),
                 Rgb(0xfff4dc), 5);
        c.Stroke(Shape()
                     .Move({gate.X + 46, gate.Y + 4})
                     .Line({gate.Right() - 4, gate.Top() - 4})
                     .Move({gate.Right() - 4, gate.Y + 4})
                     .Line({gate.X + 46, gate.Top() - 4}),
                 Rgb(0xfff4dc), 5);
        // Covers the middle from 42.5 to 45.5 of the 88 units, in the gap between the crosses,
        // which end at 42 and start at 46. That is what makes two leaves of one set of planks.
        c.Fill(Box({s.X / 2 - 1.5f, gate.Y, 3, 80}), Rgb(0xfff4dc));
    };
    barn.OnGable = [](Canvas& c) { Sign(c, {0, -50}, "🐑", 54); };
    all.push_back({"Decor_15", {3, 3}, 2.6f, barn, [](const Iso& iso) {
                       Canvas& c = iso.Picture();
                       // Two round bales against the left wall, the farther one first. Both get
                       // their pair of straps, 10 to either side of the middle, before the next
                       // bale is drawn, so the nearer bale also covers the straps behind it.
                       for (const auto& [x, y] : {std::pair{0.04f, 1.9f}, {0.04f, 1.5f}}) {
                           const Vec2 at = iso.At(x, y, 0.16f);
                           c.Form(Box({at.X - 24, at.Y - 16, 48, 34}, 15), {Rgb(0xffdf86), Rgb(0xd79f3f)},
                                  {.Round = 5});
                           c.Stroke(Shape()
                                        .Move(at + Vec2{-10, -15})
                                        .Line(at + Vec2{-10, 17})
                                        .Move(at + Vec2{10, -15})
                                        .Line(at + Vec2{10, 17}),
                                    Rgb(0xb27a30), 3);
                       }
                   }});

    // The old building further down is a copy of this house, so a change to its body, walls or
    // painters changes that one as well.
    House workshop{.Body = {0.3f, 0.35f, 2.2f, 2.2f},
                   .Walls = 0.95f,
                   .Roof = 1.25f,
                   .RidgeToRight = true,
                   .WallOf = Boards,
                   .Wall = Rgb(0xd9a06a),
                   .RoofOf = Tiles,
                   .RoofColor = Rgb(0x4f9ad6),
                   .Seed = 41};
    workshop.OnLeft = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.3f, s.Y}, {46, 64}, Rgb(0x3f7fb0));
        Pane(c, {s.X * 0.72f, s.Y * 0.5f}, {44, 34}, Rgb(0xfff4dc));
    };
    workshop.OnRight = Windows(2, Rgb(0xfff4dc), false, true);
    workshop.OnGable = [](Canvas& c) { Sign(c, {0, -48}, "🔨", 58); };
    all.push_back({"Building_Craft_1", {3, 3}, 2.5f, workshop, [](const Iso& iso) {
                       Crate(iso, 0.9f, -0.02f, 0.36f);
                       Crate(iso, 1.4f, -0.04f, 0.3f);
                       Chimney(iso.Picture(), iso.At(1.9f, 0.9f, 1.55f), Rgb(0xb8a8a0), 2);
                   }});

    House fishery{.Body = {0.3f, 0.45f, 2.2f, 1.7f},
                  .Walls = 0.9f,
                  .Roof = 1.05f,
                  .WallOf = Boards,
                  .Wall = Rgb(0x8fd6e0),
                  .RoofOf = Tiles,
                  .RoofColor = Rgb(0x3a78b8),
                  .Seed = 52};
    fishery.OnLeft = Windows(2, Rgb(0xffffff), false);
    fishery.OnRight = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.7f, s.Y}, {44, 62}, Rgb(0xf0a03c));
        Pane(c, {s.X * 0.26f, s.Y * 0.54f}, {46, 34}, Rgb(0xffffff), true);
    };
    fishery.OnGable = [](Canvas& c) { Sign(c, {0, -42}, "🐟", 54); };
    all.push_back(
        {"Decor_16", {3, 3}, 2.2f, fishery, [](const Iso& iso) {
             Crate(iso, 0.5f, 0.02f, 0.4f, "🐟");
             Crate(iso, 1.05f, -0.02f, 0.34f, "🦐");
             Canvas& c = iso.Picture();
             // Nets hang on the lit wall to dry.
             iso.Left(0.26f, 0.5f, 1.6f, 0.95f, [&] {
                 c.Clip(Smooth({{8, 0}, {8, 0}, {80, 10}, {152, 0}, {152, 0}, {146, 46}, {84, 64}, {14, 44}}),
                        [&] {
                            // The clip gives the net its outline, so the mesh may run past it. The
                            // threads lean 70 sideways over 70 down and must therefore start well
                            // to the left: the one from -70 reaches 0 only at the depth of 70.
                            // Starting at zero would leave that corner without half its mesh.
                            for (int i = -8; i < 24; i++)
                                c.Stroke(Shape()
                                             .Move({float(i) * 10, 0})
                                             .Line({float(i) * 10 + 70, 70})
                                             .Move({float(i) * 10 + 70, 0})
                                             .Line({float(i) * 10, 70}),
                                         Rgb(0xfff2cc, 0.8f), 1.6f);
                        });
                 // Floats at 14, 47, 80, 113 and 146 follow the hanging lower edge by a sine: the
                 // first lies at a depth of 50, the middle one at about 62 and the last near 49.
                 for (int i = 0; i < 5; i++)
                     c.Fill(Circle({14 + float(i) * 33, 50 + std::sin(float(i) * 0.8f) * 12}, 6),
                            i % 2 ? palette::Coral : palette::White);
             });
         }});

    // A long hall with stalls in front, so that nobody takes it for one of the workshops.
    House trade{.Body = {0.25f, 0.75f, 2.5f, 1.45f},
                .Walls = 0.85f,
                .Roof = 0.85f,
                .RidgeToRight = true,
                .WallOf = Boards,
                .Wall = Rgb(0x8fd0c8),
                .RoofOf = Tiles,
                .RoofColor = Rgb(0xe0b48a),
                .Trim = Rgb(0xfff4dc),
                .Seed = 61};
    trade.OnLeft = [](Canvas& c, Vec2 s) { Door(c, {s.X * 0.5f, s.Y}, {46, 62}, Rgb(0xc8503c)); };
    trade.OnRight = Windows(3, Rgb(0xfff4dc), false);
    trade.OnGable = [](Canvas& c) {  // an exchange: one thing for another
        Sign(
            c, {0, -22},
            [](Canvas& icon) {
                // One outline serves for both arrows: a factor of -1 turns it by half a circle
                // around the centre at 96, 96. The tip at (74, -30) lands on (170, 66) for the
                // first arrow and on (22, 126) for the second.
                const auto arrow = [&](float way, Color color) {
                    const auto p = [&](float x, float y) { return Vec2{96, 96} + Vec2{x, y} * way; };
                    icon.Form(Polygon({p(-72, -46), p(12, -46), p(12, -70), p(74, -30), p(12, 8), p(12, -14),
                                       p(-72, -14)},
                                      5),
                              {Lighter(color, 0.2f), color}, Solid);
                };
                arrow(1, Rgb(0x4fb84a));
                arrow(-1, Rgb(0xf5842f));
            },
            40, Rgb(0xfff0d0));
    };
    // The stalls share the 2.5 tiles of the front, from 0.35 to 1.4 and from 1.6 to 2.65. Their
    // top at 0.8 stays below the wall height of 0.85, and the crates come last because they stand
    // nearest.
    all.push_back({"Building_Exchange_1", {3, 3}, 2.2f, trade, [](const Iso& iso) {
                       Awning(iso, 0.35f, 0.75f, 1.05f, 0.8f, Rgb(0xe8604a));
                       Awning(iso, 1.6f, 0.75f, 1.05f, 0.8f, Rgb(0xf2b53a));
                       Crate(iso, 0.6f, 0.1f, 0.34f, "🥕");
                       Crate(iso, 1.3f, 0.04f, 0.34f, "🍊");
                       Crate(iso, 2.05f, 0.1f, 0.34f, "🍎");
                   }});

    House museum{.Body = {0.4f, 0.5f, 2.9f, 2.1f},
                 .Walls = 1.15f,
                 .Roof = 1.25f,
                 .WallOf = Stones,
                 .Wall = Rgb(0xf3e6cc),
                 .RoofOf = Tiles,
                 .RoofColor = Rgb(0x2fa89a),
                 .Trim = Rgb(0xfffaec),
                 .Seed = 71};
    museum.OnLeft = Windows(2, Rgb(0xfffaec), false);
    museum.OnRight = [](Canvas& c, Vec2 s) {
        Door(c, {s.X * 0.5f, s.Y}, {56, 78}, Rgb(0x2f8f86));
        // The columns are placed in pairs around the door in the middle, at 0.4 and 0.21 to either
        // side.
        for (const float x : {0.1f, 0.29f, 0.71f, 0.9f}) {
            // The gradient runs across the shaft from light to dark, which makes a flat box look
            // round. Capital and base follow, 4 wider on both sides, and cover the ends of the
            // shaft.
            c.Fill(Box({s.X * x - 10, 4, 20, s.Y - 4}),
                   {{{0, Rgb(0xfffdf2)}, {0.6f, Rgb(0xe6d8bf)}, {1, Rgb(0xb8a48e)}}, {0, 0}, {1, 0}});
            c.Fill(Box({s.X * x - 14, 0, 28, 9}, 2), Rgb(0xfff8e6));
            c.Fill(Box({s.X * x - 14, s.Y - 10, 28, 10}, 2), Rgb(0xe0d0b6));
        }
    };
    museum.OnGable = [](Canvas& c) {  // a vase between columns
        Sign(
            c, {3, -36},
            [](Canvas& icon) {
                const Paint marble(Rgb(0xffffff), Rgb(0xf0dcb4));
                icon.Fill(Polygon({{96, 14}, {182, 66}, {10, 66}}, 4), marble);
                icon.Fill(Box({14, 156, 164, 20}, 4), marble);
                // The shafts reach from 64 to 158, two units into the gable above and the plinth
                // below, so no gap opens when the icon is scaled down.
                for (const float x : {36.f, 156.f})
                    icon.Fill(Box({x - 14, 64, 28, 94}, 3), marble);
                icon.Fill(Smooth({{80, 80},
                                  {80, 80},
                                  {112, 80},
                                  {112, 80},
                                  {106, 94},
                                  {124, 116},
                                  {108, 152},
                                  {108, 152},
                                  {84, 152},
                                  {84, 152},
                                  {68, 116},
                                  {86, 94}}),
                          Rgb(0xff8a3c));
            },
            54, Rgb(0x2f7fb8));
    };
    all.push_back({"Building_Collection_1", {4, 3}, 2.6f, museum, {}});

    House workers{.Body = {0.25f, 0.3f, 2.3f, 1.5f},
                  .Walls = 0.85f,
                  .Roof = 0.95f,
                  .RidgeToRight = true,
                  .WallOf = Boards,
                  .Wall = Rgb(0xf4dca4),
                  .RoofOf = Thatch,
                  .RoofColor = Rgb(0xe2ab52),
                  .Seed = 81};
    workers.OnLeft = [](Canvas& c, Vec2 s) { Door(c, {s.X * 0.5f, s.Y}, {42, 60}, Rgb(0x5a9a4a)); };
    workers.OnRight = Windows(3, Rgb(0x5a9a4a), true, true);
    workers.OnGable = [](Canvas& c) {
        Sign(
            c, {0, -26},
            [](Canvas& icon) {  // a helmet, in so few strokes that it is read from afar
                const Color gap = Rgb(0xb05a10);
                const Paint yellow(Rgb(0xffe04a), Rgb(0xffb928));
                // The dome rises to about 34 of the 192 units, as a cubic curve goes three
                // quarters of the way from its ends at 126 to its controls at 4. The ridge,
                // starting at 22, therefore stands out above it.
                icon.Fill(Shape().Move({24, 126}).Curve({24, 4}, {168, 4}, {168, 126}).Close(), yellow);
                icon.Fill(Box({76, 22, 40, 90}, 14), gap);
                icon.Fill(Box({83, 22, 26, 90}, 12), Rgb(0xffec80));
                // The dark bar begins 8 units above the yellow brim that covers the rest of it.
                // What remains visible is the line that parts brim and dome.
                icon.Fill(Box({4, 112, 184, 40}, 17), gap);
                icon.Fill(Box({4, 120, 184, 32}, 16), yellow);
            },
            44, Rgb(0x3f7fc8));
    };
    all.push_back({"Building_Worker_1", {3, 2}, 2, workers, {}});

    // Two old buildings that can be turned into something better.
    House shed = workshop;
    shed.Wall = Rgb(0xb99a7c);
    shed.RoofOf = Thatch;
    shed.RoofColor = Rgb(0xb9a06a);
    all.push_back({"Building_EvolutionCraft_1", {3, 3}, 2.5f, shed, {}});
    House hut = workers;
    hut.Wall = Rgb(0xc4b08e);
    hut.RoofOf = Boards;
    hut.RoofColor = Rgb(0x9a8a78);
    all.push_back({"Building_EvolutionWorker_1", {3, 2}, 2, hut, {}});

    House pets{.Body = {0.3f, 0.35f, 1.5f, 1.5f},
               .Walls = 0.75f,
               .Roof = 1.05f,
               .WallOf = Boards,
               .Wall = Rgb(0xffc2cf),
               .RoofOf = Tiles,
               .RoofColor = Rgb(0xff8f3f),
               .Seed = 91};
    pets.OnLeft = Windows(2, Rgb(0xffffff), true);
    pets.OnRight = [](Canvas& c, Vec2 s) {
        // A circle joined with a box of the same width gives an arched opening that reaches the
        // ground. The white one has a radius of 32 and the dark one 25, so a frame of 7 remains on
        // the sides and the top.
        c.Fill(Circle({s.X / 2, s.Y - 32}, 32) + Box({s.X / 2 - 32, s.Y - 32, 64, 32}), Rgb(0xffffff));
        c.Fill(Circle({s.X / 2, s.Y - 32}, 25) + Box({s.X / 2 - 25, s.Y - 32, 50, 32}),
               {Rgb(0x4d2f4a), Rgb(0x7d4f58)});
    };
    pets.OnGable = [](Canvas& c) { Sign(c, {0, -36}, "🐾", 50); };
    all.push_back({"Building_Pethouse", {2, 2}, 1.9f, pets, [](const Iso& iso) {
                       iso.Picture().Emoji("🦴", iso.At(0.35f, 0.05f, 0.08f), 34, 20);
                   }});
    // These records join the list before it is returned, so they get the same stages of repair,
    // gardens and skins as the houses above.
    std::ranges::copy(Workshops(), std::back_inserter(all));
    return all;
}

void Gallery(const Iso& iso, Vec2 foot, float radius) {  // the walk round the lamp of the lighthouse
    Canvas& c = iso.Picture();
    c.Fill(Oval(foot + Vec2{0, 5}, {radius, radius / 2}), Rgb(0x2f4f78));
    c.Fill(Oval(foot, {radius, radius / 2}), Rgb(0x5f86b4));
}

// Draws half of a ring seen from above, squeezed to half its height like the gallery it stands on.
// Angles from 0 to half a turn have a positive sine and lie lower on the canvas, which is the
// front. The halves are separate so that the lamp can be drawn between them.
void Railing(Canvas& c, Vec2 foot, float radius, bool front) {
    const auto at = [&](float angle, float up) {
        return foot + Vec2{std::cos(angle) * radius, std::sin(angle) * radius / 2 - up};
    };
    const float from = front ? 0 : 3.1416f;
    Shape rail;
    for (int i = 0; i <= 12; i++) {
        const float angle = from + float(i) / 12 * 3.1416f;
        // Thirteen points shape the rail, and those with an even number carry a post, which makes
        // seven posts for a half.
        if (i % 2 == 0) c.Stroke(Shape().Move(at(angle, 0)).Line(at(angle, 15)), Rgb(0xf4f8ff), 2.4f);
        rail.Line(at(angle, 15));
    }
    c.Stroke(rail, Rgb(0xffffff), 3.2f);
}

void BrokenTower(const Iso& iso) {
    Canvas& c = iso.Picture();
    const Vec2 foot = iso.At(1, 1);
    // Cuts the tower along a jagged line. Its highest tooth is 190 above the foot, below the full
    // 250, so the intact top never shows. At the sides and below the outline is wider than the
    // tower and cuts nothing there.
    c.Clip(Polygon({{foot.X - 90, foot.Y + 60},
                    {foot.X - 90, foot.Y - 120},
                    {foot.X - 45, foot.Y - 165},
                    {foot.X - 24, foot.Y - 128},
                    {foot.X + 8, foot.Y - 190},
                    {foot.X + 30, foot.Y - 132},
                    {foot.X + 52, foot.Y - 110},
                    {foot.X + 90, foot.Y - 96},
                    {foot.X + 90, foot.Y + 60}}),
           [&] {
               Draw(c, foot, {58, 44, 250, Rgb(0xe6dccb), Rgb(0xc98f82), 5});
               Speckle(c, {foot.X - 56, foot.Y - 200, 110, 200}, Rgb(0x8f8a78, 0.7f), 3, 60, 4);
           });
    // Rubble and plants come after the clip has ended, so that they are not cut and lie over the
    // foot of the tower.
    Dice dice(4);
    for (int i = 0; i < 7; i++)
        Boulder(c, iso.At(dice.Between(0.1f, 1.9f), 0.1f + dice.Between(0, 0.25f)),
                {dice.Between(26, 48), dice.Between(20, 34)}, Rgb(0xcfc2b2), i);
    for (int i = 0; i < 9; i++)
        Tuft(c, iso.At(dice.Between(0, 1.9f), dice.Between(0, 0.3f)), 24, palette::Leaf, i);
    Foliage(c, foot + Vec2{-50, -30}, {20, 26}, Rgb(0x5fa544), 8);
}

// Hangs something on a line between two places.
void Garland(Canvas& c, Vec2 from, Vec2 to, int count, void (*draw)(Canvas&, Vec2, int)) {
    // A parabola is added to the straight line: nothing at the ends and 0.25 * 70 = 17.5 lower in
    // the middle. The line and the things on it use the same function, so these hang exactly at
    // its height.
    const auto at = [&](float part) { return Lerp(from, to, part) + Vec2{0, part * (1 - part) * 70}; };
    std::vector<Vec2> line;
    for (int i = 0; i <= 8; i++)
        line.push_back(at(float(i) / 8));
    c.Stroke(Smooth(line, false), palette::Bark, 3);
    for (int i = 0; i < count; i++)
        draw(c, at((float(i) + 0.5f) / float(count)), i);
}

// What a building can wear once it stands. The number is that of the state.
struct Skin {
    const char* Type;
    int State;
    Color Roof;
    void (*Draw)(Canvas&, Vec2 at, int number);
};
const Skin Skins[] = {
    {"Building_Worker_1", 101, Rgb(0xf2786a),
     [](Canvas& c, Vec2 at, int number) {
         constexpr Color colors[] = {palette::Sun, Rgb(0x5fc9e0), Rgb(0xffffff), Rgb(0x8fd45a)};
         c.Form(Polygon({at + Vec2{-10, -1}, at + Vec2{10, -1}, at + Vec2{0, 22}}, 2), colors[number % 4],
                {.Round = 2});
     }},
    {"Building_Worker_1", 102, Rgb(0x6a6fc8), [](Canvas& c, Vec2 at, int number) {
         const Color light = number % 2 ? Rgb(0xffb14a) : Rgb(0xffe27a);
         c.Fill(Circle(at + Vec2{0, 12}, 30), Paint::Glow(light, 0.5f));
         c.Form(Oval(at + Vec2{0, 12}, {10, 12}), Paint::Ball(light, 0.3f), {.Round = 2});
         c.Fill(Box({at.X - 5, at.Y - 2, 10, 4}, 1), palette::Bark);
     }}};

// Adds nothing for a building without a row in the table. The key is compared by content, not by
// pointer. The closure holds copies of both skin and building, as it is drawn later, and it
// recolours a further copy of the house at that time. It does not call the extras of the building.
void AddSkins(std::vector<Picture>& all, const Building& building) {
    for (const Skin& skin : Skins) {
        if (std::string_view(skin.Type) != building.Type) continue;
        all.push_back(
            Standing(std::string(skin.Type) + "_State_" + std::to_string(skin.State), building.Tiles,
                     building.Height, [=](const Iso& iso) {
                         House house = building.Walls;
                         house.RoofColor = skin.Roof;
                         const Rect& body = house.Body;
                         iso.Shadow(body, building.Height * 0.6f);
                         Canvas& c = iso.Picture();
                         c.Group(WorldInk, [&] {
                             Draw(iso, house, Repair::Done);
                             Garden(iso, body, house.Seed);
                             const float high = house.Walls - 0.02f, out = 0.16f;
                             // The near corner is shared by both lines, which hang 0.16 outside
                             // the walls and just under their top. For a body of 2.3 by 1.5, five
                             // and eight things give similar distances of about 0.36 and 0.33
                             // tiles.
                             const Vec2 corner = iso.At(body.X - out, body.Y - out, high);
                             Garland(c, iso.At(body.X - out, body.Top() + out, high), corner, 5, skin.Draw);
                             Garland(c, corner, iso.At(body.Right() + out, body.Y - out, high), 8, skin.Draw);
                         });
                     }));
    }
}

}  // namespace

// Draws neither shadow nor garden and opens no ink group, so those are up to the caller. The kind
// must be 0 to 3, as in Cottage.
void DrawCottage(const Iso& iso, int kind) {
    Draw(iso, Cottage(kind));
    CottageChimney(iso, kind);
}

// Built upwards in an order that matters: gallery, back railing, lamp, glow, front railing and
// roof, so that the lamp stands inside the ring. Burning changes the colour of the glass and adds
// the glow, while the shape stays the same.
void DrawLighthouse(const Iso& iso, bool isBurning) {
    Canvas& c = iso.Picture();
    const Vec2 foot = iso.At(1, 1);
    Draw(c, foot + Vec2{0, 4}, {74, 70, 20, Rgb(0xb9b3c2), Rgb(0xb9b3c2), 1});
    const Vec2 base = foot - Vec2{0, 12};
    Draw(c, base, {58, 36, 270, Rgb(0xfffaf0), Rgb(0xff5f55), 5});
    c.At(base + Vec2{-16, 24}, 1, 0, [&] { Door(c, {0, 0}, {32, 50}, Rgb(0x2f7fb0)); });
    for (const float up : {108.f, 198.f})
        Pane(c, base + Vec2{-10, -up + 14}, {16, 22}, Rgb(0x3f8fc0), true);
    // The 270 is the height of the tower two steps above and must change with it, because the
    // gallery, lamp and roof are measured from this point.
    const Vec2 top = base - Vec2{0, 270};
    Gallery(iso, top, 52);
    Railing(c, top, 50, false);
    const Color glass = Rgb(isBurning ? 0xffe88a : 0x8fb2c8);
    Draw(c, top - Vec2{0, 2}, {26, 26, 44, glass, glass, 1});
    for (const float x : {-22.f, -8.f, 8.f, 22.f})
        c.Fill(Box({top.X + x - 1.5f, top.Y - 42, 3, 50}), Rgb(0x35618f));
    if (isBurning) c.Fill(Circle(top - Vec2{4, 22}, 34), Paint::Glow(Rgb(0xfffbd0), 0.9f));
    Railing(c, top, 50, true);
    // The roof sits where the glass ends, at 2 + 44 = 46 above the gallery. With its height of 48
    // the tip is at 94, and the golden ball at 97 covers it.
    Cone(c, top - Vec2{0, 46}, 35, 48, Rgb(0xff5f55), true);
    c.Fill(Circle(top - Vec2{0, 97}, 6), palette::Gold);
}

std::vector<Picture> WorldBuildings() {
    std::vector<Picture> all;
    constexpr Repair steps[] = {Repair::Ruin, Repair::Scaffold, Repair::Done};
    for (const Building& building : Buildings()) {
        // One painter for the three stages and for the picture without the moving part. Despite
        // its name, isMoving set to true means that Moving is skipped. The building is captured by
        // value, since the loop runs over a temporary list.
        const auto draw = [=](const Iso& iso, Repair repair, bool isMoving) {
            iso.Shadow(building.Walls.Body, repair == Repair::Ruin ? 0.5f : building.Height * 0.6f);
            iso.Picture().Group(WorldInk, [&] {
                Draw(iso, building.Walls, repair);
                // Leaves the inner lambda, so a ruin or a scaffold gets neither garden nor extras.
                if (repair != Repair::Done) return;
                Garden(iso, building.Walls.Body, building.Walls.Seed);
                if (building.Moving && !isMoving) building.Moving(iso);
                if (building.After) building.After(iso);
            });
        };
        // The state is used as an index into steps, so the 3 has to match the length of that
        // array.
        Add(all, {building.Type, building.Tiles, building.Height, 3,
                  [=](const Iso& iso, int state) { draw(iso, steps[state], false); }});
        if (building.Moving)
            all.push_back(Standing(std::string(building.Type) + "_State_Still", building.Tiles,
                                   building.Height, [=](const Iso& iso) { draw(iso, Repair::Done, true); }));
        AddSkins(all, building);
    }
    all.push_back({.Key = "World/MillSails", .Size = {250, 250}, .Draw = [](Canvas& c) {
                       c.Group(WorldFlat, [&] { MillSails(c, c.Size() / 2); });
                   }});
    Add(all, {"Decor_17", {2, 2}, 4.2f, 3, [](const Iso& iso, int state) {
                  // The shadow grows with the tower: 1 for the ruin, 1.4 under scaffolding and 1.8
                  // when finished.
                  iso.Shadow({0.4f, 0.4f, 1.2f, 1.2f}, 1 + float(state) * 0.4f);
                  iso.Picture().Group(WorldInk, [&] {
                      if (state == 0) return BrokenTower(iso);
                      if (state == 2) return DrawLighthouse(iso, false);  // a scene of the story lights it
                      const Vec2 foot = iso.At(1, 1);
                      Draw(iso.Picture(), foot + Vec2{0, 4}, {74, 70, 20, Rgb(0xb9b3c2), Rgb(0xb9b3c2), 1});
                      // The lighthouse at four fifths of its height, 216 of 270, with the same
                      // foundation as in DrawLighthouse. Its upper radius of 40 follows the taper
                      // from 58 to 36 at that height, which is 58 - 22 * 0.8 = 40.4.
                      Draw(iso.Picture(), foot - Vec2{0, 12}, {58, 40, 216, Rgb(0xfffaf0), Rgb(0xff5f55), 4});
                      Scaffold(iso, {0.3f, 0.3f, 1.4f, 1.4f}, 1.35f);
                      Scaffold(iso, {0.3f, 0.3f, 1.4f, 1.4f}, 2.5f);
                  });
              }});
    return all;
}

}  // namespace art

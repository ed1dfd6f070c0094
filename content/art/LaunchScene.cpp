// The view of the island behind the launch screen, in layers. On the UI canvas (2732 x 1536, more on wider
// and taller screens) they belong, from behind: Sky above the horizon; Sun; Clouds; Sea below the horizon,
// which lies 1010 above the lower edge and so behind the whole island; Island, its middle 620 above that
// edge; Boat; the plants in both lower corners; Logo at the top.
#include <algorithm>
#include <cmath>

#include "content/art/Ground.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// The colours change only with the height, so a narrow picture will do and can be stretched
// sideways. From 0.28 down it stays one colour.
void Sky(Canvas& c) {
    c.Fill(Box({0, 0, c.Size().X, c.Size().Y}), {{{0, Rgb(0x3fa9ec)},
                                                  {0.13f, Rgb(0x7fd2f6)},
                                                  {0.22f, Rgb(0xd2f3f2)},
                                                  {0.28f, Rgb(0xfff0c8)},
                                                  {1, Rgb(0xfff0c8)}}});
}

// Three circles from the largest to the smallest, each over the one before: a wide glow, a tighter
// white one, and the disc. With the 700 x 700 picture their radii are 350, 91 and 59.5.
void Sun(Canvas& c) {
    const Vec2 middle = c.Size() / 2;
    c.Fill(Circle(middle, middle.X), Paint::Glow(Rgb(0xfff6c4), 0.85f));
    c.Fill(Circle(middle, middle.X * 0.26f), Paint::Glow(Rgb(0xffffff), 1));
    c.Fill(Circle(middle, middle.X * 0.17f),
           {{{0, Rgb(0xffffff)}, {1, Rgb(0xfff3b0)}}, {0.5f, 0.5f}, {1, 0.5f}, true});
}

// The seed decides the shape: the dice vary the radius and the height of each puff, so another
// number or order of throws gives another cloud.
void Cloud(Canvas& c, int seed) {
    Dice dice(seed);
    const Vec2 size = c.Size();
    // The common base of the puffs. A puff's middle lies 0.95 to 1.1 radii above it, so its lower
    // edge ends between 0.05 radii below and 0.1 above, which keeps the underside nearly flat.
    const float floor = size.Y * 0.84f;
    struct Puff {
        Vec2 At;
        float Radius;
    };
    std::vector<Puff> puffs;
    for (int i = 0; i < 9; i++) {
        // t is the middle of one of nine equal parts, 0.06 to 0.94, and arch is 1 at t = 0.5. So
        // the fifth puff is the largest, 0.35 of the height before the dice, and the outer ones
        // are small.
        const float t = (float(i) + 0.5f) / 9, arch = std::sin(t * 3.1416f);
        const float radius = size.Y * (0.13f + 0.22f * arch) * dice.Between(0.85f, 1.15f);
        puffs.push_back({{size.X * (0.09f + 0.82f * t), floor - radius * dice.Between(0.95f, 1.1f)}, radius});
    }
    // Each tone goes over all puffs before the next begins; otherwise the dark base of one puff
    // would cover the light top of its neighbour. The smaller circles move up and left, so the
    // light seems to come from there, and their edges get softer.
    for (const float by : {1.f, 0.8f, 0.55f}) {
        const Color top = by == 1 ? Rgb(0xc9e6f6) : by > 0.7f ? Rgb(0xe9f6fc) : Rgb(0xffffff);
        for (const Puff& p : puffs)
            c.Soft(Circle(p.At - Vec2{p.Radius, p.Radius} * ((1 - by) * 0.45f), p.Radius * by),
                   {top, Mix(top, Rgb(0xb5daf0), 0.5f)}, 3 + (1 - by) * 12);
    }
}

void Sea(Canvas& c) {
    const Vec2 size = c.Size();
    c.Pixelwise({0, 0, size.X, size.Y}, [=](Vec2 p) {
        // 0 at the horizon, 1 at the lower edge; all that follows depends on it for depth.
        const float down = p.Y / size.Y;
        // The farther away, the closer lie the waves.
        const float far = 1 / (down + 0.045f);
        // Both coordinates grow with far, which is about 22 at the horizon and 0.96 at the lower
        // edge. So neighbouring pixels lie farther apart in the noise up there, and the waves look
        // smaller. The 0.045 in far keeps the division from zero at the horizon.
        const Vec2 at{(p.X - size.X / 2) / size.X * far * 5, far * 9};
        Color color = down < 0.35f ? Mix(Rgb(0x9fe9ee), Rgb(0x36bdd8), down / 0.35f)
                                   : Mix(Rgb(0x36bdd8), Rgb(0x137fb8), (down - 0.35f) / 0.65f);
        const float swell = Clouds(at, 3, 3);
        // Darkens just where the noise is below 0.5. The last factor lets the swell grow over the
        // upper third, so the horizon stays calm.
        color = Mix(color, Rgb(0x0f6ea8), std::max(0.f, 0.5f - swell) * 0.9f * std::min(1.f, down * 3));
        // The distance of the noise from 0.5. Where it is under 0.035 a light line appears, so the
        // crests follow the contour at which the noise passes 0.5.
        const float crest = std::abs(Clouds(at * 1.7f, 9, 2) - 0.5f);
        color = Mix(
            color, Rgb(0xe8fffb),
            std::max(0.f, 1 - crest / 0.035f) * 0.45f * std::min(1.f, down * 2 + 0.25f) * (1 - 0.75f * down));
        // The sun's road, under where it stands.
        const float road = std::exp(-std::pow((p.X / size.X - 0.86f) / (0.035f + down * 0.09f), 2.f));
        // Finer noise than that of the waves breaks the road into sparkles: nothing below 0.44,
        // full strength from 0.64. The road itself widens towards the viewer and has faded out at
        // down = 0.83.
        const float glitter = Clouds({at.X * 5, at.Y * 2.5f}, 17, 2);
        return Mix(
            color, Rgb(0xfffbe0),
            road * std::clamp((glitter - 0.44f) * 5, 0.f, 1.f) * 0.9f * std::max(0.f, 1 - down * 1.2f));
    });
}

// A row of breakers that can be continued to both sides.
void Waves(Canvas& c) {
    const Vec2 size = c.Size();
    constexpr int Count = 4;
    // One wave has to be an exact part of the width, or the left and right edges wouldn't meet
    // when the row is continued. At a width of 1366 it is 341.5.
    const float w = size.X / Count, trough = 122, crest = 22;
    Shape edge;
    edge.Move({-w, trough});
    // Runs from one wave left of the picture to one right of it, so the ends of the strokes stay
    // out of sight.
    for (int i = -1; i <= Count; i++) {
        const float x = float(i) * w;
        edge.Curve({x + w * 0.3f, trough + 14}, {x + w * 0.56f, crest + 52}, {x + w * 0.74f, crest});
        // The first control point, at 0.7 w, lies left of the crest at 0.74 w, which hollows the
        // front under the tip. The curve ends at the trough, where the next wave starts.
        edge.Curve({x + w * 0.7f, crest + 50}, {x + w * 0.84f, trough - 6}, {x + w, trough});
    }
    // A copy, because edge has to stay open: it is stroked as foam and outline, which must not run
    // down the sides and along the bottom.
    Shape body = edge;
    body.Line({size.X + w, size.Y + 20}).Line({-w, size.Y + 20}).Close();
    c.Fill(body, {{{0, Rgb(0x9be6ee)}, {0.22f, Rgb(0x3fb4d8)}, {1, Rgb(0x1b7fb8)}}});
    c.Clip(body, [&] {
        for (const float down : {150.f, 206.f})
            for (int i = -1; i <= Count; i++) {
                // The shift by down * 0.7 is 105 for the upper row and 144 for the lower, so the
                // streaks don't stand in columns.
                const float x = float(i) * w + down * 0.7f;
                c.Stroke(Shape().Move({x, down}).Curve({x + 40, down + 16}, {x + 80, down + 14},
                                                       {x + 120, down - 4}),
                         Rgb(0xffffff, 0.35f), 7);
            }
        // The strokes are centred on the edge and the clip leaves their inner half: 13 of dense
        // foam, then the wider, fainter one out to 23.
        c.Stroke(edge, Rgb(0xffffff, 0.95f), 26);
        c.Stroke(edge, Rgb(0xd8f6fb, 0.6f), 46);
    });
    // Outside the clip and after the foam, so the outline keeps its full width and isn't covered.
    c.Stroke(edge, Rgb(0x125a8c), 5);
}

// Has to stay square, here 15 rows of 15 signs, since Island takes the width as the limit for both
// directions.
constexpr std::string_view IslandPlan[] = {
    "~~~~~~~~~~~~~~~", "~~~~sssssss~~~~", "~~~sggggggss~~~", "~~sggggggggss~~", "~ssgggggggggs~~",
    "~sggggpppppgss~", "~sggggpggggggs~", "~sggggpggggggs~", "~sggppppppgggs~", "~ssggggggpgggs~",
    "~~sggggggpggss~", "~~ssgggggpgss~~", "~~~ssssssssss~~", "~~~~~~~ssss~~~~", "~~~~~~~~~~~~~~~",
};

// Paints the ground pixel by pixel, then the things on it from far to near, then the landing
// stage, which is nearest.
void Island(Canvas& c) {
    const Plan plan({std::begin(IslandPlan), std::end(IslandPlan)});
    const float side = float(plan.Width());
    // Tile {0, 0} is the nearest corner, at the bottom in the middle. A larger X leads up and
    // right, a larger Y up and left.
    const Iso iso(c, {c.Size().X / 2, c.Size().Y - 10});
    c.Pixelwise({0, 0, c.Size().X, c.Size().Y}, [&](Vec2 p) {
        const Vec2 d = p - iso.At(0, 0);
        // Finds the tile under a pixel by solving the projection backwards: d.X is (X - Y) half
        // tile widths and d.Y is -(X + Y) half tile heights. Half the sum of both gives X, half
        // the difference Y.
        const Vec2 tile{(d.X / (TileWidth / 2) - d.Y / (TileHeight / 2)) / 2,
                        (-d.Y / (TileHeight / 2) - d.X / (TileWidth / 2)) / 2};
        // Pixels beyond the plan stay clear and don't get as far as CoverAt.
        if (tile.X < 0 || tile.Y < 0 || tile.X > side || tile.Y > side) return Color{0, 0, 0, 0};
        const Cover cover = plan.CoverAt(tile);
        // Fades the shore: clear up to 0.03 land, fully shown from 0.33.
        const float shown = std::clamp((cover.Land - 0.03f) / 0.3f, 0.f, 1.f);
        return shown > 0 ? GroundColor(tile, cover).WithAlpha(shown) : Color{0, 0, 0, 0};
    });

    // Collected first and drawn later, because the order of drawing follows from where the things
    // stand, not from the order in which they are listed here.
    struct Thing {
        Vec2 Tile;
        std::function<void(const Iso&)> Draw;
        // Above 0 it is passed to the Iso's shadow, for buildings; 0 stands for the small oval
        // shadow of a plant.
        float Shadow;
    };
    std::vector<Thing> things;
    // Drawing starts long after this lambda has returned, so the inner one keeps kind by value.
    const auto house = [&](float x, float y, int kind) {
        things.push_back({{x, y}, [=](const Iso& o) { DrawCottage(o, kind); }, 1.2f});
    };
    house(7, 10.4f, 1);
    house(4, 7.6f, 0);
    house(7.6f, 6.4f, 2);
    house(3.6f, 3.8f, 3);
    house(10.2f, 6.2f, 0);
    things.push_back({{4.1f, 11.3f}, [](const Iso& o) { DrawLighthouse(o); }, 1.7f});
    // One fixed row of throws serves all plants, so the island looks the same each time. A plant
    // added in between changes the look of those listed after it.
    Dice dice(12);
    // Adapts the drawing functions of plants, which take a canvas and a foot point, to the Iso
    // that a Thing gets.
    const auto plant = [&](float x, float y, std::function<void(Canvas&, Vec2)> draw) {
        things.push_back({{x, y}, [=](const Iso& o) { draw(o.Picture(), o.At(0, 0)); }, 0});
    };
    // The number of greens has to match the dice.Below(3) that picks one.
    const Color greens[] = {Rgb(0x62b83f), Rgb(0x8cc63e), Rgb(0x3f9f58)};
    for (const Vec2 at : {Vec2{9.8f, 10.2f},
                          {5.8f, 12.4f},
                          {3.3f, 9.8f},
                          {9, 12.2f},
                          {11.6f, 8.6f},
                          {12.2f, 6},
                          {2.6f, 7},
                          {6.4f, 3.4f},
                          {11.4f, 4.6f},
                          {7, 9.4f}})
        plant(at.X, at.Y, [green = greens[dice.Below(3)], seed = dice.Below(99)](Canvas& p, Vec2 foot) {
            // Colour and seed were thrown when the tree was listed, so sorting doesn't affect
            // them.
            DrawTree(p, foot, 160, green, seed);
        });
    for (const Vec2 at : {Vec2{1.9f, 5.2f}, {12.6f, 8.2f}, {10.6f, 2.2f}, {5, 2.1f}, {9.2f, 12.8f}})
        plant(at.X, at.Y, [seed = dice.Below(99)](Canvas& p, Vec2 foot) { DrawPalm(p, foot, 190, seed); });
    for (const Vec2 at : {Vec2{6.6f, 5.9f},
                          {3.2f, 6.2f},
                          {9.6f, 5.6f},
                          {6.6f, 7.9f},
                          {8.4f, 3.2f},
                          {12, 3.9f},
                          {5.8f, 9.9f},
                          {8.8f, 8.9f}})
        plant(at.X, at.Y, [seed = dice.Below(99)](Canvas& p, Vec2 foot) {
            DrawBush(p, foot, 74, Rgb(0x63b54a), seed);
            // The remainders scatter the flowers without dice: for i = 0 to 6 they lie 24 left to
            // 21 right of the foot and 12 to 33 above it, alike on every bush.
            for (int i = 0; i < 7; i++)
                Flower(p, foot + Vec2{float(i * 9 % 50) - 24, -12 - float(i * 7 % 24)}, 8,
                       i % 2 ? palette::Pink : palette::White);
        });
    // The largest X + Y is the farthest away and goes first: the house at {7, 10.4}, sum 17.4,
    // before the one at {4, 7.6}, sum 11.6. Things with equal sums come in no fixed order, so they
    // shouldn't overlap.
    std::ranges::sort(things, std::greater(), [](const Thing& t) { return t.Tile.X + t.Tile.Y; });
    for (const Thing& thing : things) {
        // An Iso whose origin is the thing's tile, so that each drawing can work around its own
        // {0, 0}.
        const Iso o(c, iso.At(thing.Tile.X, thing.Tile.Y));
        if (thing.Shadow > 0)
            o.Shadow({0.25f, 0.25f, 1.5f, 1.5f}, thing.Shadow);
        else
            c.CastShadow(Oval(o.At(0, 0) + Vec2{16, 4}, {44, 18}));
        // The area reaches 200 to the left of the foot, 220 to the right, 480 up and 40 down. A
        // larger thing needs a larger area.
        c.Group({.Ink = 3}, {o.At(0, 0).X - 200, o.At(0, 0).Y - 480, 420, 520}, [&] { thing.Draw(o); });
    }
    // A landing stage into the water.
    c.Group({.Ink = 3}, [&] {
        const auto pole = [&](float x, float y) {
            Beam(c, iso.At(x, y, -0.25f), iso.At(x, y, 0.28f), 10, palette::Bark);
        };
        // The far row of poles comes before the deck and the near row, at 9.05, after it, so the
        // deck covers the one and is covered by the other.
        for (const float y : {1.4f, 0.5f, -0.4f})
            pole(9.95f, y);
        // The deck runs from 1.8 to -0.4 in Y, past the edge of the plan, and lies between the
        // feet and the heads of the poles in height.
        Block(iso, {9.1f, -0.4f, 0.06f}, {0.8f, 2.2f, 0.09f}, Rgb(0xd9a566),
              [](Canvas& p, const Rect& r, Color color, int seed) {
                  Planks(p, r, color, seed, 14, r.Width > r.Height);
              });
        for (const float y : {1.4f, 0.5f, -0.4f})
            pole(9.05f, y);
    });
}

// Large leaves and blossoms close to the eye.
void Foreground(Canvas& c, bool right) {
    const Vec2 size = c.Size();
    // Mirrors x for the right corner, so one set of coordinates serves both: in a picture 820
    // wide, 150 becomes 670. Positions given to leaves, foliage and blossoms all have to pass
    // through it.
    const auto inward = [&](float x) { return right ? size.X - x : x; };
    const auto leaf = [&](Vec2 from, Vec2 to, float width, Color color) {
        const Vec2 a{inward(from.X), from.Y}, b{inward(to.X), to.Y};
        const Shape shape = LeafShape(a, b, width);
        c.Form(shape, {{{0, Lighter(color, 0.3f)}, {0.6f, color}, {1, Darker(color, 0.45f)}}},
               {.Round = 12, .Light = 0.6f, .Shade = 0.7f});
        c.Stroke(Shape().Move(a).Line(Lerp(a, b, 0.94f)), Lighter(color, 0.5f).WithAlpha(0.75f), 5);
        for (int i = 2; i < 9; i++) {
            // Side veins start at 0.2 to 0.8 of the leaf. out is at right angles to it; dividing
            // by the length makes its size depend on width alone, at most 0.34 of it in the
            // middle, so 51 for a width of 150.
            const Vec2 on = Lerp(a, b, float(i) / 10), along = (b - a) * 0.09f,
                       out = Vec2{-(b - a).Y, (b - a).X} *
                             (width / (b - a).Length() * 0.34f * std::sin(float(i) / 10 * 3.1416f));
            c.Stroke(Shape().Move(on).Line(on + along + out).Move(on).Line(on + along - out),
                     Darker(color, 0.35f).WithAlpha(0.5f), 3);
        }
    };
    c.Group({.Ink = 5}, [&] {
        const float b = size.Y;
        // The leaves come first, the foliage then hides their feet, and the blossoms lie over
        // both.
        leaf({0, b - 40}, {90, b - 560}, 150, Rgb(0x2f8f5b));
        leaf({40, b}, {330, b - 480}, 160, Rgb(0x3f9f50));
        leaf({-20, b - 60}, {230, b - 640}, 130, Rgb(0x54b04a));
        leaf({120, b + 20}, {560, b - 300}, 150, Rgb(0x2f8f5b));
        leaf({60, b + 20}, {470, b - 420}, 130, Rgb(0x6cc04a));
        for (int i = 0; i < 5; i++)
            Foliage(c, {inward(40 + float(i) * 150), b - 60 + float(i) * 16}, {130, 105},
                    i % 2 ? Rgb(0x57ad45) : Rgb(0x3f9a4f), i + 3);
        const auto blossom = [&](Vec2 at, float r, Color petals) {
            const Vec2 m{inward(at.X), at.Y};
            for (int i = 0; i < 5; i++) {
                // 1.2566 is a fifth of a turn, so five petals close the circle. The 0.85 below
                // flattens it, as if seen at a slant.
                const float angle = float(i) * 1.2566f - 1.3f;
                const Vec2 way{std::cos(angle), std::sin(angle) * 0.85f};
                c.Group({.Ink = 2}, [&] {
                    c.Form(Lump(m + way * r * 0.55f, {r * 0.5f, r * 0.46f}, i, 0.06f),
                           {{{0, Darker(petals, 0.3f)}, {0.5f, petals}, {1, Lighter(petals, 0.4f)}},
                            {0.5f - way.X / 2, 0.5f - way.Y / 2},
                            {0.5f + way.X / 2, 0.5f + way.Y / 2}},
                           {.Round = 7});
                });
            }
            // Comes last to cover the place where the petals meet.
            c.Form(Circle(m, r * 0.22f), Paint::Ball(palette::Sun, 0.3f), {.Round = 5});
        };
        blossom({150, b - 150}, 78, Rgb(0xff6f7f));
        blossom({330, b - 86}, 62, Rgb(0xffb04a));
        blossom({520, b - 70}, 54, Rgb(0xff8fb8));
        blossom({56, b - 290}, 52, Rgb(0xff8fb8));
    });
}

// The name of the game.
void Logo(Canvas& c) {
    const float middle = c.Size().X / 2;
    // The text becomes a shape, which allows it to be filled, stroked, measured and used as a clip
    // below.
    const Shape name = Letters("Tidewick", "Cherry Bomb", 262, {middle, 210});
    const Shape second = Letters("Adventure", "Leckerli One", 118, {middle, 414});
    // Without ink of its own, this group is there to give the band and both lines of text one
    // common shadow, so the parts don't cast shadows on each other.
    c.Group({.Ink = 0, .Shadow = 0.4f, .ShadowAt = {0, 12}, .ShadowBlur = 12}, [&] {
        // The band first, then the large letters over its upper edge.
        c.Group({.Ink = 7}, [&] {
            const float y = 350, w = 350;
            for (const float s : {-1.f, 1.f}) {
                // Mirrors the tail of the band: from counts outwards from the middle, to the left
                // for s = -1.
                const auto x = [&](float from) { return middle + s * from; };
                c.Form(Polygon({{x(w - 40), y + 26},
                                {x(w + 130), y + 26},
                                {x(w + 92), y + 84},
                                {x(w + 130), y + 142},
                                {x(w - 40), y + 142}},
                               5),
                       {Rgb(0xe04a50), Rgb(0xa82c48)}, {.Round = 6});
                // The fold between tail and band. It starts 2 above the band's lower edge, which
                // is drawn later and covers the seam.
                c.Fill(Polygon({{x(w - 40), y + 118}, {x(w + 12), y + 118}, {x(w - 40), y + 142}}),
                       Rgb(0x7a1c3c));
            }
            c.Form(Box({middle - w - 12, y, 2 * w + 24, 120}, 16),
                   {{{0, Rgb(0xff8a72)}, {0.5f, Rgb(0xf8605c)}, {1, Rgb(0xe0444f)}}},
                   {.Round = 7, .Light = 0.9f});
        });
        c.Group({.Ink = 5, .InkColor = Rgb(0x8f2344)}, [&] {
            c.Form(second, {Rgb(0xffffff), Rgb(0xffedc0)}, {.Round = 4});
        });
        // Two outlines, one around the other: the inner group adds the blue one to the letters,
        // and this one a light one around that.
        c.Group({.Ink = 9, .InkColor = Rgb(0xfffaf0)}, [&] {
            c.Group({.Ink = 15, .InkColor = Rgb(0x125a8c)}, [&] {
                c.Stroke(name, Rgb(0x125a8c), 24);  // closes the small holes of the letters
                c.Form(name,
                       {{{0, Rgb(0xfff6a8)},
                         {0.42f, Rgb(0xffd23e)},
                         {0.56f, Rgb(0xffae2c)},
                         {1, Rgb(0xff8a2a)}}},
                       {.Round = 12, .Light = 0.95f, .Shade = 0.75f});
                // A wave runs through the letters.
                c.Clip(name, [&] {
                    Shape wave;
                    const Rect b = name.Bounds();
                    wave.Move({b.X - 40, b.Top() + 9});
                    wave.Line({b.X - 40, b.Y + b.Height * 0.42f});
                    // Nine waves of 118 starting 40 left of the name reach 1022 past its left
                    // edge. A wider name needs more of them.
                    for (int i = 0; i < 9; i++) {
                        const float x = b.X - 40 + float(i) * 118, y = b.Y + b.Height * 0.42f;
                        wave.Curve({x + 40, y - 32}, {x + 78, y + 32}, {x + 118, y});
                    }
                    // Closes the shape above the letters, so the pale tint falls on their upper
                    // part and the wave is its lower border.
                    wave.Line({b.Right() + 80, b.Y - 20}).Line({b.X - 40, b.Y - 20}).Close();
                    c.Fill(wave, Rgb(0xffffff, 0.3f));
                });
            });
        });
    });
}

}  // namespace

// All measures are parts of s, counted from m, with y negative upwards. With m = {128, 236} and s
// = 200, as for the launch screen, the boat spans 18 to 252 across and 20 to 276 down, which just
// fits 260 x 300.
void DrawBoat(Canvas& c, Vec2 m, float s, Color hull) {
    const auto p = [&](float x, float y) { return m + Vec2{x, y} * s; };
    c.Stroke(Shape().Move(p(-0.02f, 0)).Line(p(-0.02f, -1.05f)), palette::Bark, s * 0.045f);
    c.Form(Smooth({p(0.03f, -1), p(0.03f, -1), p(0.3f, -0.6f), p(0.5f, -0.14f), p(0.5f, -0.14f),
                   p(0.26f, -0.1f), p(0.03f, -0.14f), p(0.03f, -0.14f)}),
           {{{0, Rgb(0xffffff)}, {1, Rgb(0xf4dfc0)}}, {0, 0}, {1, 1}}, {.Round = s * 0.05f});
    c.Form(Smooth({p(-0.07f, -0.88f), p(-0.07f, -0.88f), p(-0.26f, -0.46f), p(-0.42f, -0.14f),
                   p(-0.42f, -0.14f), p(-0.07f, -0.14f), p(-0.07f, -0.14f)}),
           {Lighter(hull, 0.15f), hull}, {.Round = s * 0.04f});
    c.Form(Polygon({p(-0.02f, -1.08f), p(0.24f, -1), p(-0.02f, -0.93f)}, 2), hull, {.Round = 2});
    // The hull comes last, since it has to hide the foot of the mast, which ends at 0, below the
    // hull's upper edge.
    const Shape body =
        Smooth({p(-0.55f, -0.1f), p(-0.55f, -0.1f), p(0, -0.03f), p(0.62f, -0.14f), p(0.62f, -0.14f),
                p(0.44f, 0.14f), p(0.3f, 0.2f), p(-0.34f, 0.2f), p(-0.48f, 0.1f)});
    // The stops at 0.62 and 0.64 lie so close that the colour seems to change at a line, with the
    // light bottom below it.
    c.Form(body,
           {{{0, Lighter(hull, 0.2f)},
             {0.3f, hull},
             {0.62f, Darker(hull, 0.25f)},
             {0.64f, Rgb(0xfff4dc)},
             {1, Rgb(0xe5cfa8)}}},
           {.Round = s * 0.05f});
}

std::vector<Picture> LaunchScene() {
    std::vector<Picture> all;
    // Puts the common start before the name to make the key. Fineness stays 1 unless a picture
    // asks for more, as the island, the boat and the logo do.
    const auto add = [&](std::string name, Vec2 size, std::function<void(Canvas&)> draw, float fineness = 1) {
        all.push_back(
            {.Key = "UI/Launch" + name, .Size = size, .Draw = std::move(draw), .Fineness = fineness});
    };
    add("Sky", {64, 1024}, Sky);
    add("Sun", {700, 700}, Sun);
    // The number is also the seed, so each cloud has its own shape. They get smaller: 580 x 230,
    // 520 x 210, 460 x 190. The lambda copies i, which is gone by the time of drawing.
    for (int i = 1; i <= 3; i++)
        add("Cloud_" + std::to_string(i), {640.f - float(i) * 60, 250.f - float(i) * 20},
            [=](Canvas& c) { Cloud(c, i); });
    add("Sea", {1708, 460}, Sea);
    add("Waves", {1366, 300}, Waves);
    add("Island", {2360, 1330}, Island, 1.5f);
    add(
        "Boat", {260, 300},
        [](Canvas& c) { c.Group({.Ink = 4}, [&] {
                            DrawBoat(c, {128, 236}, 200, Rgb(0xff6f59));
                        }); }, 2);
    // Both corners come from one function and need the same size, as it mirrors by the width of
    // its own canvas.
    add("PlantsLeft", {820, 720}, [](Canvas& c) { Foreground(c, false); });
    add("PlantsRight", {820, 720}, [](Canvas& c) { Foreground(c, true); });
    add("Logo", {1180, 540}, Logo, 2);
    return all;
}

}  // namespace art

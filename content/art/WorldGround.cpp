// The ground: single tiles to lay side by side, and the whole ground of each location in one, from the
// drawings in content/locations/.
#include <algorithm>
#include <cmath>

#include "content/art/Ground.h"
#include "content/art/Groups.h"
#include "content/art/House.h"
#include "content/art/World.h"
#include "content/builder/Materials.h"
#include "content/builder/Noise.h"
#include "content/map/LocationText.h"

namespace art {

namespace {

// Builds the list of ground pictures, each with a key, a size and a function that paints it.
// AddGround reads a location into a Plan and makes four quarters of it: each colours its pixels
// from the plan, then draws sea life, plants, posts and islets over them. AddTile paints one
// diamond from a function that gives the cover at a point. Both turn pixels into tile coordinates,
// where x grows to the upper right and y to the upper left, so loops that count down paint from
// back to front. Dice are seeded by tile, so that the quarters match where they meet.
constexpr float Reduced = 0.5f;  // whole grounds have half the pixels: they are soft, and large

// Grass takes root in the green cracks of a rock, in loose groups.
bool GrowsOnRock(const Plan& plan, Vec2 tile, const Climate& climate) {
    // Goes by the colour that is painted there, so a change to the colours of rock or grass also
    // moves the tufts.
    const Color color = plan.ColorAt(tile, climate);
    return color.G > color.B * 1.4f && Clouds(tile * 0.45f, 68, 2) > 0.43f;
}

// Small things that grow and lie about, so that the ground is no carpet.
void Scatter(Canvas& c, const Iso& iso, const Plan& plan, const Climate& climate) {
    constexpr Color petals[] = {palette::White, palette::Sun, palette::Pink, Rgb(0xb9a2ff)};
    for (int y = plan.Height() - 1; y >= 0; y--)
        for (int x = plan.Width() - 1; x >= 0; x--) {
            // Each quarter scatters over the whole plan again. With a seed from x and y alone, a
            // flower cut by the seam continues in the next picture. One more throw of the dice
            // shifts all that follow in the tile.
            Dice dice(x * 977 + y * 3571);
            const char kind = plan.At(x, y);
            // A rock gets 150 tries since many may miss its cracks; the cover and colour tests
            // below throw those away.
            const int count = kind == 'm'                  ? 7 + dice.Below(5)
                              : kind == 'g' || kind == 'f' ? dice.Below(4)
                              : kind == 's'                ? dice.Below(3)
                              : kind == 'r'                ? 150
                                                           : 0;
            for (int i = 0; i < count; i++) {
                const Vec2 tile{float(x) + dice.Between(0.1f, 0.9f), float(y) + dice.Between(0.1f, 0.9f)};
                const Cover cover = plan.CoverAt(tile);
                const Vec2 at = iso.At(tile.X, tile.Y);
                const bool isSoil = kind == 'r' ? GrowsOnRock(plan, tile, climate) : cover.Rock < 0.2f;
                // The letter alone is not enough: near a border the cover blends into the next
                // tile, and the tests keep plants off sand, paths and bare stone.
                if (kind != 's' && cover.Grass > 0.72f && cover.Path < 0.2f && isSoil) {
                    // On rocks they come last, since the grass there is thick and would hide them.
                    const bool isFlower =
                        kind == 'm' || (kind == 'g' && dice.OneIn(3)) || (kind == 'r' && i >= count - 6);
                    if (isFlower) {
                        // The number is an index into petals and must stay below its length.
                        const Color tint = petals[dice.Below(4)];
                        for (int k = 0; k < 3; k++)
                            Flower(c, at + Vec2{dice.Between(-14, 14), dice.Between(-7, 7)}, 7, tint);
                    } else if (kind == 'r') {
                        Tuft(c, at, dice.Between(12, 28), climate.GrassDark, dice.Below(99));
                    } else {
                        Tuft(c, at, dice.Between(12, 20), Lighter(climate.GrassLight, 0.1f), dice.Below(99));
                    }
                } else if (kind == 's' && cover.Land > 0.72f && cover.Grass < 0.25f) {
                    const Color tint = dice.OneIn(3) ? Rgb(0xffb3a0) : Rgb(0xe7dccb);
                    // The shadow goes first, two pixels to the lower right, so that the pebble
                    // covers most of it.
                    c.Fill(Oval(at + Vec2{2, 2}, {7, 4}), Rgb(0x8a5f3a, 0.35f));
                    c.Fill(Oval(at, {dice.Between(4, 8), dice.Between(3, 5)}),
                           {Lighter(tint, 0.4f), Darker(tint, 0.2f)});
                }
            }
        }
}

// Boats lie by the decks, and what is drawn in the sea there would show on the planks.
bool IsByDeck(const Plan& plan, int x, int y) {
    // Walks a square of 9 by 9 tiles with one counter: 0 is the offset (-4, -4), 40 the tile
    // itself and 80 is (4, 4). Seabed also asks about tiles outside the plan, so At has to answer
    // for those.
    for (int i = 0; i < 81; i++)
        if (plan.At(x + i % 9 - 4, y + i / 9 - 4) == 'w') return true;
    return false;
}

// Beds of sea grass, and shoals of fish, as they are seen through the open sea.
void Seabed(Canvas& c, const Iso& iso, const Plan& plan, const Climate& climate) {
    const auto grass = [&](Vec2 at, float size, Dice& dice) {
        // Seven rows from 33 above to 33 below the centre, the upper ones first, so that nearer
        // blades overlap those behind.
        for (int i = -3; i <= 3; i++) {
            const Color blades = Mix(climate.SeaDeep, Rgb(0x1fb59a), dice.Between(0.2f, 0.9f));
            Tuft(c, at + Vec2{dice.Between(-80, 80), float(i) * 11}, size * dice.Between(0.8f, 1.2f), blades,
                 i);
        }
    };
    const auto shoal = [&](Vec2 at, Dice& dice) {
        const Color fish = Darker(climate.SeaDeep, 0.35f);
        // Thrown once for the shoal, so that all its fish face the same way.
        const float side = dice.OneIn(2) ? 1 : -1;
        for (int i = 0; i < 9; i++) {
            const Vec2 way = Vec2{side, 1} * dice.Between(0.6f, 1.1f);
            const Vec2 nose = at + Vec2{dice.Between(-80, 80), dice.Between(-30, 30)};
            // At scale 1 the body ends 26 behind the nose, while the tail starts at 22, so the two
            // overlap and no gap shows.
            c.Fill(LeafShape(nose, nose - way * Vec2{26, -6}, 10), fish);
            c.Fill(LeafShape(nose - way * Vec2{22, -5}, nose - way * Vec2{33, -1}, 8), fish);
        }
    };
    const int w = plan.Width(), h = plan.Height();
    // The plan is a diamond in an upright picture, so the corners need tiles beyond it. With a
    // width of 20 and a height of 16, x runs from -8 to 28 and y from -10 to 26, which just
    // reaches the four corners.
    for (int y = h + w / 2; y >= -w / 2; y--)
        for (int x = w + h / 2; x >= -h / 2; x--) {
            Dice dice(x * 1913 + y * 617 + w);
            const Vec2 tile{float(x) + 0.5f, float(y) + 0.5f};
            // From zero up a bed of grass grows, the taller the higher the value: 0.1 gives a size
            // of 50. Below zero the tile stays empty, but for one in 33 that gets a shoal.
            const float growth = Clouds(tile * 0.3f, w + 3, 2) - 0.66f;
            if ((growth < 0 && !dice.OneIn(33)) || IsByDeck(plan, x, y)) continue;
            // Only open water is left after this. A step of (2, 2) leads straight up the screen by
            // two tile heights.
            const Cover cover = plan.CoverAt(tile);
            // Behind it, on the screen above, a bank may stand.
            if (cover.Land > 0 || cover.Shallow > 0.3f || plan.CoverAt(tile + Vec2{2, 2}).Land > 0) continue;
            const Vec2 at = iso.At(tile.X, tile.Y);
            if (growth < 0) {
                c.Faded(0.55f, [&] { shoal(at, dice); });
            } else {
                c.Soft(Oval(at, {100, 50}), climate.SeaLight.WithAlpha(0.35f), 30);
                c.Faded(0.5f, [&] { grass(at, 38 + 120 * growth, dice); });
            }
        }
}

// The corners of the picture lie beyond the plan, where nothing can stand. What grows on the islets there is
// a part of the ground.
void Islets(Canvas& c, const Iso& iso, const Plan& plan) {
    const int w = plan.Width(), h = plan.Height();
    for (int y = h + w / 2; y >= -w / 2; y--)
        for (int x = w + h / 2; x >= -h / 2; x--) {
            // Tiles of the plan itself are left out; Scatter and Posts see to those.
            if (x >= 0 && y >= 0 && x < w && y < h) continue;
            Dice dice(x * 811 + y * 2939 + w);
            const Vec2 at = iso.At(float(x) + dice.Between(0.3f, 0.7f), float(y) + dice.Between(0.3f, 0.7f));
            // Room around the foot: 130 to either side, 240 above and 50 below. The tallest palm,
            // at 195, has to fit in.
            const Rect bounds{at.X - 130, at.Y - 240, 260, 290};
            const bool isLand = plan.At(x, y) != '~';
            // Looks at the lower left and upper left neighbours, so rocks lie only in water to the
            // right of land.
            const bool isShore = plan.At(x - 1, y) != '~' || plan.At(x, y + 1) != '~';
            if (!isLand && isShore && dice.OneIn(2)) {
                c.Stroke(Oval(at, {50, 20}), Rgb(0xf2fffb, 0.7f), 3);
                c.Group(WorldFlat, bounds, [&] {
                    Boulder(c, at + Vec2{12, 4}, {dice.Between(44, 70), dice.Between(34, 70)}, Rgb(0x9fa6b4),
                            x);
                    // Lies four pixels lower than the first boulder, hence nearer, and must be
                    // drawn after it.
                    Boulder(c, at + Vec2{-18, 8}, {44, 30}, Rgb(0x949bab), y);
                });
            } else if (isLand && !dice.OneIn(3)) {
                const bool isTall = dice.OneIn(2);
                // Drawn before the plant, so that it lies beneath it.
                c.CastShadow(Oval(at + Vec2{14, 8}, {48, 20}));
                c.Group(WorldFlat, bounds, [&] {
                    if (isTall)
                        DrawPalm(c, at, dice.Between(150, 195), x + 2);
                    else
                        DrawBush(c, at + Vec2{0, 10}, 90, Rgb(0x62b83f), y);
                });
            }
        }
}

// The posts that carry a deck stand at its border.
void Posts(Canvas& c, const Iso& iso, const Plan& plan) {
    // These are corners of tiles, not tiles. There is one more of them than tiles along each side,
    // so the loops start at the full height and width.
    for (int y = plan.Height(); y >= 0; y--)
        for (int x = plan.Width(); x >= 0; x--) {
            const auto isDeck = [&](int dx, int dy) { return plan.At(x - dx, y - dy) == 'w'; };
            // Counts the deck tiles among the four that meet in this corner. None means open
            // ground and four the inside of a deck; only one to three is a border.
            const int around = isDeck(0, 0) + isDeck(1, 0) + isDeck(0, 1) + isDeck(1, 1);
            // Every other corner is passed over. A lone deck tile at (3, 2) gets posts at (4, 2)
            // and (3, 3), its right and left corners, and none at (3, 2) or (4, 3).
            if (around == 0 || around == 4 || (x + y) % 2) continue;
            // The tile at (1, 1) back is the one nearest to the viewer. If it is deck, it hides
            // the lower part of the post.
            const float foot = isDeck(1, 1) ? 0 : -0.34f;  // behind the deck only the top is seen
            const Vec2 top = iso.At(float(x), float(y), 0.2f);
            Beam(c, iso.At(float(x), float(y), foot), top, 15, Rgb(0x9a6a45));
            c.Fill(Oval(top, {7.5f, 4}), Rgb(0xe0b582));
        }
}

// A location's ground comes in four pictures that meet in the middle of its plan, where all have their pivot.
void AddGround(std::vector<Picture>& all, const std::string& location, const Climate& climate = {},
               bool hasIslets = true) {
    const Plan plan(map::ReadLocation(LOCATIONS "/" + location + ".txt").Ground, hasIslets);
    const float w = float(plan.Width()), h = float(plan.Height());
    // The whole ground is (w + h) / 2 tiles wide and high on the screen, and a quarter has half of
    // that. Rounding up gives whole pixels, so the pictures meet on a pixel's edge.
    const Vec2 half{std::ceil((w + h) * TileWidth / 4 * Reduced),
                    std::ceil((w + h) * TileHeight / 4 * Reduced)};
    for (int part = 0; part < 4; part++) {
        // In order: upper left, upper right, lower left, lower right.
        const bool right = part % 2, lower = part / 2;
        all.push_back({.Key = "World/" + location + "_Ground_" + std::to_string(part + 1),
                       .Size = half,
                       .Draw =
                           [=](Canvas& c) {
                               // Where the plan's middle lies in this picture: for the upper left
                               // quarter, in its lower right corner. The pivot below names the
                               // same corner, but counts its height from the bottom.
                               const Vec2 middle{right ? 0 : half.X, lower ? 0 : half.Y};
                               c.Pixelwise({0, 0, half.X, half.Y}, [&](Vec2 p) {
                                   const float across = (p.X - middle.X) / Reduced / TileWidth,
                                               down = (p.Y - middle.Y) / Reduced / TileHeight;
                                   // The way back from the screen to the plan. The middle gives (w
                                   // / 2, h / 2), and one tile height further down both numbers
                                   // are smaller by one.
                                   const Vec2 tile{w / 2 + across - down, h / 2 - across - down};
                                   return plan.ColorAt(tile, climate);
                               });
                               c.At(middle, Reduced, 0, [&] {
                                   // The place of tile (0, 0), seen from the middle. It must agree
                                   // with the formula above, or things would stand beside their
                                   // ground: for 20 by 16 tiles it is one tile width to the left
                                   // and nine tile heights down.
                                   const Iso iso(c, {-(w - h) * TileWidth / 4, (w + h) * TileHeight / 4});
                                   // The sea bed comes first, so that whatever stands in or above
                                   // the water covers it.
                                   if (hasIslets) Seabed(c, iso, plan, climate);
                                   Scatter(c, iso, plan, climate);
                                   Posts(c, iso, plan);
                                   Islets(c, iso, plan);
                               });
                           },
                       .Pivot = {right ? 0.f : 1.f, lower ? 1.f : 0.f},
                       .PixelsPerUnit = 100 * Reduced,
                       .Fineness = 2,
                       .Source = plan.Text()});
    }
}

// One tile. It reaches a pixel beyond its diamond, so that no gap shows between neighbours.
void AddTile(std::vector<Picture>& all, const std::string& name, std::function<Cover(Vec2)> cover,
             std::function<void(Canvas&)> more = {}) {
    // Leaves two pixels around the diamond. The pivot is the diamond's lower corner, two pixels
    // above the bottom edge.
    const Vec2 size{TileWidth + 4, TileHeight + 4};
    all.push_back(
        {.Key = "World/Ground" + name,
         .Size = size,
         .Draw =
             [=](Canvas& c) {
                 const Vec2 middle = size / 2;
                 const Shape diamond = Polygon(
                     {{middle.X, 0.5f}, {size.X - 1, middle.Y}, {middle.X, size.Y - 0.5f}, {1, middle.Y}});
                 c.Clip(diamond, [&] {
                     c.Pixelwise({0, 0, size.X, size.Y}, [&](Vec2 p) {
                         const float across = (p.X - middle.X) / TileWidth,
                                     down = (p.Y - middle.Y) / TileHeight;
                         // The lower corner is (0, 0) and the upper one (1, 1). In the rim beyond
                         // the diamond the numbers go slightly outside 0 to 1, which a cover
                         // function has to bear.
                         const Vec2 tile{0.5f + across - down, 0.5f - across - down};
                         return GroundColor(tile, cover(tile), 1);
                     });
                 });
                 // Runs outside the clip, so blades and petals may reach over the edge of the
                 // tile.
                 if (more) more(c);
             },
         .Pivot = {0.5f, 2 / size.Y}});
}

}  // namespace

std::vector<Picture> WorldGround() {
    std::vector<Picture> all;
    AddGround(all, "Location_01");
    AddGround(all, "Location_02", {Rgb(0x8b78c2), Rgb(0xc6abea), Rgb(0x2873bd), Rgb(0x63c8e6)});
    AddGround(all, "Location_03", {Rgb(0x7f9a4c), Rgb(0xb0b565), Rgb(0x2f7f92), Rgb(0x6fbcae)});
    AddGround(all, "Location_06");
    AddGround(all, "Location_06_1",
              {Rgb(0x5f6a8c), Rgb(0x7f86a8), Rgb(0x1d2c56), Rgb(0x2f6f94), Rgb(0xa9aad6)}, false);

    // Makes a cover function that ignores the place. It holds its own copy of the cover, as the
    // picture may be painted after this function has returned.
    const auto whole = [](Cover cover) { return [=](Vec2) { return cover; }; };
    AddTile(all, "Water", whole({}));
    AddTile(all, "WaterShallow", whole({.Shallow = 0.8f}));
    AddTile(all, "Sand", whole({.Land = 1}));
    // A path lies on grass, so both are set; towards a lawn only the path has to fade.
    AddTile(all, "Path", whole({.Land = 1, .Grass = 1, .Path = 1}));
    const Cover lawn{.Land = 1, .Grass = 1};
    AddTile(all, "Grass_1", whole(lawn));
    AddTile(all, "Grass_2", whole(lawn), [](Canvas& c) {
        for (int i = 0; i < 3; i++)
            Tuft(c, {50 + float(i) * 30, 38 + float(i % 2) * 18}, 18, Rgb(0x83cc48), i);
    });
    AddTile(all, "Grass_3", whole(lawn), [](Canvas& c) {
        for (int i = 0; i < 5; i++)
            Flower(c, {48 + float(i) * 16, 34 + float(i * 7 % 5) * 5}, 8,
                   i % 2 ? palette::White : palette::Sun);
    });

    // Where two grounds meet. The number adds up the corners that the second one holds: 1 the lower, 2 the
    // right, 4 the left and 8 the upper.
    struct Border {
        const char* Name;
        Cover First, Second;
    };
    // The sand here keeps the shallow value of the water, so that only the land changes across the
    // tile.
    const Border borders[] = {{"WaterSand", {.Shallow = 0.8f}, {.Land = 1, .Shallow = 0.8f}},
                              {"SandGrass", {.Land = 1}, lawn},
                              {"GrassPath", lawn, {.Land = 1, .Grass = 1, .Path = 1}}};
    // Runs from 1 to 14, as 0 and 15 would be a tile wholly of one ground. The function copies the
    // border, since the array is gone once this function returns.
    for (const Border& border : borders)
        for (int corners = 1; corners < 15; corners++)
            AddTile(all, std::string(border.Name) + "_" + std::to_string(corners), [=](Vec2 at) {
                const float x = std::clamp(at.X, 0.f, 1.f), y = std::clamp(at.Y, 0.f, 1.f);
                const auto bit = [&](int b) { return corners & b ? 1.f : 0.f; };
                // Blends the four corners by distance. With 3, the lower and right corners, t is 1
                // - y: 1 along the lower right edge and 0 along the upper left one. On an edge
                // only its two corners count, so neighbours that share them fit together.
                const float t =
                    engine::Lerp(engine::Lerp(bit(1), bit(2), x), engine::Lerp(bit(4), bit(8), x), y);
                const Cover &a = border.First, &b = border.Second;
                // The values go by position and must keep the order of the fields in Cover.
                return Cover{engine::Lerp(a.Land, b.Land, t), engine::Lerp(a.Grass, b.Grass, t),
                             engine::Lerp(a.Path, b.Path, t), engine::Lerp(a.Shallow, b.Shallow, t)};
            });
    return all;
}

}  // namespace art

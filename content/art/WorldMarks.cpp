// What the map shows that isn't there: clouds over undiscovered land, and marks on tiles.
#include <algorithm>
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/World.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// One heap of a bank of clouds: lobes that share one light, white above and blue below.
void Heap(Canvas& c, Vec2 foot, float size, Dice& dice) {
    Shape heap;
    std::vector<std::pair<Vec2, float>> lobes;
    for (int i = -2; i <= 2; i++) {
        const float side = float(i) / 2 + dice.Between(-0.14f, 0.14f);
        const float radius = size * (0.5f - side * side * 0.25f) * dice.Between(0.8f, 1.15f);
        const Vec2 at = foot + Vec2{side * size * 0.7f, -radius * 0.7f - dice.Between(0, 0.12f) * size};
        lobes.push_back({at, radius});
        heap += Oval(at, {radius, radius * 0.9f});
    }
    c.Soft(heap, {{{0, Rgb(0xffffff)}, {0.35f, Rgb(0xf8fcff)}, {1, Rgb(0xbfd8f0)}}}, 3);
    for (const auto& [at, radius] : lobes)
        c.Soft(Oval(at + Vec2{-0.16f, -0.25f} * radius, {radius * 0.6f, radius * 0.42f}),
               Rgb(0xffffff, 0.75f), 8);
}

// A bank of clouds that covers so many tiles and spills over their borders, so that neighbours melt together.
void Fog(Canvas& c, const Iso& iso, Vec2 tiles, int seed) {
    for (float y = 0.5f; y < tiles.Y; y++)
        for (float x = 0.5f; x < tiles.X; x++)
            c.Soft(Oval(iso.At(x, y) + Vec2{0, 10}, {94, 48}), Rgb(0xc2d9f1), 8);

    Dice dice(seed);
    const Vec2 count{std::ceil(tiles.X * 0.75f), std::ceil(tiles.Y * 0.75f)};
    std::vector<Vec2> heaps;
    for (float y = 0.5f; y < count.Y; y++)
        for (float x = 0.5f; x < count.X; x++)
            heaps.push_back({(x + dice.Between(-0.2f, 0.2f)) * tiles.X / count.X,
                             (y + dice.Between(-0.2f, 0.2f)) * tiles.Y / count.Y});
    std::ranges::sort(heaps, std::greater(), [](Vec2 tile) { return tile.X + tile.Y; });
    // Large ones among small ones look like the sky, equal ones like a paved yard.
    for (const Vec2 tile : heaps) {
        const float inside = std::min({tile.X, tile.Y, tiles.X - tile.X, tiles.Y - tile.Y});
        Heap(c, iso.At(tile.X, tile.Y) + Vec2{0, 30}, dice.Between(72, 96) + inside * 34, dice);
    }
}

void Tile(std::vector<Picture>& all, const std::string& name, std::function<void(Canvas&, const Iso&)> draw) {
    const Vec2 size{TileWidth + 8, TileHeight + 8};
    all.push_back({.Key = "World/Tile" + name,
                   .Size = size,
                   .Draw =
                       [=](Canvas& c) {
                           draw(c, Iso(c, {size.X / 2, size.Y - 4}));
                       },
                   .Pivot = {0.5f, 4 / size.Y}});
}

}  // namespace

std::vector<Picture> WorldMarks() {
    std::vector<Picture> all;
    for (const auto& [w, h, count] :
         {std::tuple{1, 1, 3}, {1, 2, 2}, {2, 1, 2}, {2, 2, 3}, {3, 3, 2}, {4, 4, 1}})
        for (int i = 1; i <= count; i++) {
            const Vec2 tiles{float(w), float(h)};
            // The puffs reach far beyond the tiles.
            const float margin = 64;
            const Vec2 size{(tiles.X + tiles.Y) * TileWidth / 2 + 2 * margin,
                            (tiles.X + tiles.Y) * TileHeight / 2 + 0.34f * Storey + 2 * margin};
            const Vec2 corner{tiles.Y * TileWidth / 2 + margin, size.Y - margin};
            all.push_back(
                {.Key = "World/Fog_" + std::to_string(w) + "x" + std::to_string(h) + "_" + std::to_string(i),
                 .Size = {std::ceil(size.X), std::ceil(size.Y)},
                 .Draw = [=](Canvas& c) { Fog(c, Iso(c, corner), tiles, i * 31 + w * 7 + h); },
                 .Pivot = {corner.X / std::ceil(size.X), 1 - corner.Y / std::ceil(size.Y)},
                 .Fineness = 1});
        }
    all.push_back({.Key = "World/FogShadow",
                   .Size = {320, 160},
                   .Draw =
                       [](Canvas& c) {
                           c.Fill(Oval({160, 80}, {160, 80}), Paint::Glow(Rgb(0x1c2b4a), 0.5f));
                       },
                   .Fineness = 1});

    const std::pair<const char*, Color> fields[] = {{"Free", Rgb(0x7fe04a)},
                                                    {"Taken", Rgb(0xff5a4f)},
                                                    {"Marked", Rgb(0xffffff)},
                                                    {"Chosen", Rgb(0xffd84a)}};
    for (const auto& [name, color] : fields)
        Tile(all, name, [tint = color](Canvas& c, const Iso& iso) {
            c.Fill(iso.Ground({0.03f, 0.03f, 0.94f, 0.94f}), tint.WithAlpha(0.38f));
            c.Stroke(iso.Ground({0.05f, 0.05f, 0.9f, 0.9f}), tint.WithAlpha(0.9f), 3);
        });
    Tile(all, "Grid", [](Canvas& c, const Iso& iso) {
        c.Stroke(iso.Ground({0, 0, 1, 1}), Rgb(0x000000), 3);
    });
    Tile(all, "Dot", [](Canvas& c, const Iso& iso) {
        c.Group({.Ink = 2}, [&] { c.Form(Oval(iso.At(0.5f, 0.5f), {15, 8}), palette::White, {.Round = 3}); });
    });
    Tile(all, "Cross", [](Canvas& c, const Iso& iso) {
        c.Group({.Ink = 3, .InkColor = palette::White}, [&] {
            c.Stroke(Shape()
                         .Move(iso.At(0.28f, 0.5f))
                         .Line(iso.At(0.72f, 0.5f))
                         .Move(iso.At(0.5f, 0.28f))
                         .Line(iso.At(0.5f, 0.72f)),
                     palette::Red, 11);
        });
    });
    all.push_back({.Key = "World/Smoke", .Size = {128, 128}, .Draw = [](Canvas& c) {
                       c.Soft(Lump({64, 64}, {40, 38}, 3), {Rgb(0xffffff), Rgb(0xd4dbe8)}, 7);
                   }});
    all.push_back(
        {.Key = "World/Splinter", .Size = {48, 48}, .Draw = [](Canvas& c) {
             c.Group({.Ink = 2}, [&] {
                 c.Form(Polygon({{8, 22}, {40, 14}, {38, 24}, {12, 32}}, 2), palette::Wood, {.Round = 3});
             });
         }});
    all.push_back({.Key = "World/Drop", .Size = {24, 24}, .Draw = [](Canvas& c) {
                       c.Fill(Circle({12, 12}, 9), {Rgb(0xffffff), Rgb(0x9fe6f6)});
                   }});
    all.push_back({.Key = "World/Chip", .Size = {48, 48}, .Draw = [](Canvas& c) {
                       c.Group({.Ink = 2}, [&] {
                           c.Form(Lump({24, 24}, {13, 11}, 5, 0.2f, 6), palette::Stone, {.Round = 4});
                       });
                   }});
    all.push_back({.Key = "World/LeafBit", .Size = {48, 48}, .Draw = [](Canvas& c) {
                       c.Group({.Ink = 2}, [&] {
                           c.Form(LeafShape({8, 34}, {40, 12}, 17), palette::Leaf, {.Round = 3});
                       });
                   }});
    return all;
}

}  // namespace art

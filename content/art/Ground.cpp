/*
 * Works out the colour of the ground at a point, for a repeating tile or for a map drawn in
 * letters. Plan blends the letters of nearby tiles into a Cover, GroundColor turns that into sea
 * or into layers of sand, turf, rock and path, and ColorAt adds planks, banks and cliffs. Worn
 * shifts the shares first, and both GroundColor and ColorAt go by it, so they agree on the
 * shoreline. A plan does not change once it is built.
 */
#include "content/art/Ground.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "content/builder/Noise.h"

namespace art {

namespace {

float Step(float from, float to, float value) {
    const float t = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

// Thin bright lines that close into a net, as the sun draws them through moving water.
float Net(Vec2 at, int seed, int period) {
    // A line runs wherever either noise crosses 0.5. The second has its own seed and offset, so
    // its lines cut across those of the first.
    const float a = std::abs(Clouds(at, seed, 2, period) - 0.5f),
                b = std::abs(Clouds(at + Vec2{0.37f, 0.71f}, seed + 9, 2, period) - 0.5f);
    return 1 - Step(0, 0.045f, std::min(a, b));
}

// Rounded cells: how far the nearest border is, and a number for the cell.
std::pair<float, float> Cells(Vec2 at, int seed, int period) {
    float nearest = 9, second = 9, id = 0;
    const int cx = int(std::floor(at.X)), cy = int(std::floor(at.Y));
    for (int y = cy - 1; y <= cy + 1; y++)
        for (int x = cx - 1; x <= cx + 1; x++) {
            // Wrapped numbers seed the dice, so opposite edges of a repeating picture get the same
            // cells: with period 3, x = -1 becomes 2. The middle below keeps the unwrapped x and
            // y, or distances would jump at the seam.
            const int px = period ? (x % period + period) % period : x,
                      py = period ? (y % period + period) % period : y;
            Dice dice(px * 7919 + py * 104729 + seed);
            const Vec2 middle{float(x) + dice.Between(0.15f, 0.85f), float(y) + dice.Between(0.15f, 0.85f)};
            const float far = (middle - at).Length();
            if (far < nearest) {
                second = nearest;
                nearest = far;
                // The third draw of this cell's dice, after the two for its middle, so the number
                // does not depend on the order of the search.
                id = dice.Between(0, 1);
            } else {
                second = std::min(second, far);
            }
        }
    return {second - nearest, id};
}

// A factor on the coordinates goes on the period too, since a pattern twice as fine needs twice
// the cells to repeat after the same tiles. The factors 0.5, 0.17 and 0.9 serve only the sea
// without a period.
Color Sea(Vec2 at, float land, float beach, float shallow, int period, const Climate& climate) {
    Color color = Mix(climate.SeaDeep, Mix(climate.SeaDeep, climate.SeaLight, 0.4f),
                      Clouds(period ? at : at * 0.5f, 3, 3, period));
    if (!period) {  // shoals, and the reefs that grow on them
        const float shoal = Step(0.5f, 0.68f, Clouds(at * 0.17f, 6, 3));
        const float reef = Step(0.52f, 0.6f, Clouds(at * 0.9f, 7, 3)) * Step(0.3f, 0.9f, shoal);
        color = Mix(color, climate.SeaLight, shoal * 0.5f);
        color = Mix(color, Darker(climate.SeaDeep, 0.35f), reef * 0.4f * (1 - Step(0, 0.3f, shallow)));
    }
    color = Mix(color, climate.SeaLight, Step(0.02f, 0.5f, shallow));
    color = Mix(color, Lighter(climate.SeaLight, 0.5f), Step(0.2f, 0.5f, land));
    color = Mix(color, Rgb(0xe2fff8), Net(at * 2, 5, period * 2) * (0.1f + 0.3f * shallow));
    // Foam along the beach, and a second wave that follows it.
    const float torn = Clouds(at * 5, 8, 2, period * 5);
    // The noise frays the edge of the foam: at land 0.43 a torn of 0.5 gives half foam, while
    // 0.875 adds 0.03 and gives full foam.
    const float foam = Step(0.4f, 0.46f, land + (torn - 0.5f) * 0.08f);
    const float wave = Step(0.245f, 0.265f, land) * (1 - Step(0.28f, 0.31f, land)) * Step(0.42f, 0.56f, torn);
    return Mix(color, Rgb(0xfbfffb), std::max(foam, wave * 0.75f) * 0.92f * beach);
}

Color Beach(Vec2 at, float land, int period) {
    Color color = Mix(Rgb(0xf3d08c), Rgb(0xfde6b2), Clouds(at * 2, 12, 4, period * 2));
    const float grain = Clouds(at * 24, 14, 1, period * 24);
    // The tint flips at 0.5, where its strength is zero, so no edge shows. A grain of 0.9 mixes in
    // 0.16 of the light one.
    color = Mix(color, grain > 0.5f ? Rgb(0xfff4d2) : Rgb(0xcf9f62), std::abs(grain - 0.5f) * 0.4f);
    return Mix(Rgb(0xcfa06a), color, Step(0.5f, 0.66f, land));  // wet where the waves reach
}

Color Meadow(Vec2 at, const Cover& cover, int period, const Climate& climate) {
    // Lush and dry places, wider than the tufts.
    const float wide = period ? 0.5f : Clouds(at * 0.21f, 27, 2);
    Color color = Mix(climate.GrassDark, climate.GrassLight,
                      std::clamp(Clouds(at, 21, 4, period) + (wide - 0.5f) * 0.9f, 0.f, 1.f));
    color = Mix(color, Lighter(climate.GrassLight, 0.3f), 0.45f * cover.Bloom);
    const Color moss =
        Mix(Darker(climate.GrassDark, 0.45f), Rgb(0x8a7a45), Step(0.45f, 0.75f, Clouds(at * 2, 28, 3)));
    color = Mix(color, moss, 0.72f * cover.Forest);
    // Blades: short strokes that stand upright on the picture.
    const Vec2 blade{(at.X - at.Y) * 12, (at.X + at.Y) * 4};
    // One period moves the two coordinates by 12 and 4 periods, both multiples of the one given
    // here, so the strokes meet at the seam.
    const float stroke = Clouds(blade, 24, 2, period * 4);
    return Mix(color, stroke > 0.5f ? Lighter(climate.GrassLight, 0.4f) : Darker(climate.GrassDark, 0.4f),
               std::abs(stroke - 0.5f) * 0.62f);
}

// Grey slabs with moss in their cracks.
Color Bedrock(Vec2 at, const Climate& climate) {
    const Vec2 bent = at + Vec2{Clouds(at * 1.7f, 61, 3), Clouds(at * 1.7f, 67, 3)} * 0.9f;
    const auto [border, id] = Cells(bent * 0.9f, 62, 0);
    const Color slab = Mix(Rgb(0x8f8f98), Rgb(0xcdc6b8), id * 0.45f + 0.55f * Clouds(at * 3, 63, 4));
    const Color crack = Mix(Rgb(0x6b7078), climate.GrassDark, Step(0.4f, 0.6f, Clouds(at, 64, 2)));
    return Mix(crack, Mix(Darker(slab, 0.25f), slab, Step(0.1f, 0.25f, border)), Step(0.03f, 0.12f, border));
}

Color Way(Vec2 at, float path, float earthen, int period) {
    const auto [border, id] = Cells(at * 3, 31, period * 3);
    // Each stone shifts the path's edge by its own number, so it stays or goes as a whole: at path
    // 0.56 an id of 1 gives 0.66 and a full stone, an id of 0 gives 0.46 and none.
    const float stone = Step(0.06f, 0.17f, border) * Step(0.5f, 0.62f, path + (id - 0.5f) * 0.2f);
    const Color earth = Mix(Rgb(0xd0a36b), Rgb(0xe3bf85), Clouds(at * 4, 33, 3, period * 4));
    if (earthen > 0.5f) {
        const float pebble = Step(0.3f, 0.4f, border) * (id > 0.8f ? 0.6f : 0.f);
        return Mix(Mix(earth, Rgb(0xb98a55), 0.35f * Clouds(at * 2, 35, 2, period * 2)), Rgb(0xe9d7b8),
                   pebble);
    }
    const Color slab = Mix(Rgb(0xe2d5bf), Rgb(0xf8ecd2), id);
    return Mix(earth, Mix(Darker(slab, 0.2f), slab, Step(0.1f, 0.3f, border)), stone);
}

// Shores and edges wander a little.
Cover Worn(Vec2 at, Cover cover, int period) {
    // With noise from 0 to 1, Grass moves by up to 0.15, Path by 0.105 and Land by 0.09.
    // GroundColor calls this itself, so hand it a Cover that is not yet worn.
    const float wander = (Clouds(at * 2, 41, 3, period * 2) - 0.5f) * 0.3f;
    cover.Land += wander * 0.6f;
    cover.Grass += wander;
    cover.Path += wander * 0.7f;
    return cover;
}

// The side of the land above the sea, from its upper edge at 0 to its foot at 1.
Color Bank(Vec2 at, float depth, float rock, const Climate& climate) {
    // Layers run along the shore, cracks down.
    const float along = at.X - at.Y;
    const float rough = Clouds({along * 5, depth * 2}, 71, 3) - 0.5f;
    // 6.28 is a full turn, so earth shows two bands from top to foot and full rock five, bent by
    // the roughness.
    const float layer = std::sin((depth * (2 + 3 * rock) + rough * 1.6f) * 6.28f) * 0.5f + 0.5f;
    const Color earth = Mix(Rgb(0x8b5c3a), Rgb(0xb98555), layer),
                stone = Mix(Rgb(0x7f7f8b), Rgb(0xb5afa8), layer);
    Color color = Mix(earth, stone, Step(0.3f, 0.6f, rock + rough * 0.5f));
    color = Mix(color, Darker(color, 0.8f), Step(0.3f, 1, depth) * 0.7f + std::max(0.f, rough) * 0.5f);
    // The turf hangs over.
    const float turf = 0.16f / (1 + 2 * rock) + rough * 0.2f;
    return Mix(Darker(climate.GrassDark, 0.25f), color, Step(turf, turf + 0.05f, depth));
}

}  // namespace

Color GroundColor(Vec2 at, Cover cover, int period, const Climate& climate) {
    const auto [land, grass, path] = [&] {
        const Cover worn = Worn(at, cover, period);
        return std::tuple(worn.Land, worn.Grass, worn.Path);
    }();
    // Where there is no beach the land stands higher and hides the foam.
    if (land < 0.5f) {
        // Grass per land tells a grassy shore from a sandy one even where both are small: 0.18
        // over 0.4 is 0.45 and gives half a beach. The floor of 0.01 keeps open sea from dividing
        // by zero.
        const float beach = 1 - Step(0.3f, 0.6f, cover.Grass / std::max(cover.Land, 0.01f));
        return Sea(at, land, beach, cover.Shallow, period, climate);
    }
    Color color = Beach(at, land, period);
    const float tuft = (Clouds({(at.X - at.Y) * 12, (at.X + at.Y) * 4}, 43, 1, period * 4) - 0.5f) * 0.12f;
    const float lawn = grass + tuft;
    color = Mix(color, Rgb(0x8a6a3e), Step(0.36f, 0.5f, lawn) * 0.45f);  // the shade that the turf throws
    if (lawn > 0.5f) {
        color =
            Mix(Darker(climate.GrassDark, 0.35f), Meadow(at, cover, period, climate), Step(0.5f, 0.6f, lawn));
        color = Mix(color, Lighter(climate.GrassLight, 0.25f),
                    Step(0.58f, 0.66f, lawn) * (1 - Step(0.66f, 0.8f, lawn)) * 0.35f);
    }
    if (cover.Rock > 0.2f) {
        const float rock = cover.Rock + (Clouds(at * 3, 65, 2) + Clouds(at * 0.9f, 66, 2) - 1.05f) * 0.8f;
        color = Mix(color, Rgb(0x4f6a3a), Step(0.38f, 0.5f, rock) * 0.5f);
        color = Mix(color, Bedrock(at, climate), Step(0.5f, 0.56f, rock));
    }
    const float way = path + tuft * 0.8f;
    color = Mix(color, Rgb(0x5f7a35), Step(0.36f, 0.5f, way) * 0.4f);
    if (way > 0.5f) color = Mix(Rgb(0xa97a4a), Way(at, path, cover.Earth, period), Step(0.5f, 0.58f, way));
    // The sea has returned above, so Light tints the land alone. ColorAt applies it to a bank
    // separately.
    return color * climate.Light;
}

// Needs at least one row, as Width reads the first, and no row shorter than that one, as At
// indexes them all by its width.
Plan::Plan(std::vector<std::string> rows, bool hasIslets) : _rows(std::move(rows)) {
    if (!hasIslets) return;
    _margin = (Width() + Height()) / 4 + 4;
    for (int y = -_margin; y < Height() + _margin; ++y)
        for (int x = -_margin; x < Width() + _margin; ++x) {
            // Sea is forced on the plan's own tiles, which At never reads from here, and on two
            // tiles round them, so that islets keep their distance.
            const bool isNear = x >= -2 && y >= -2 && x < Width() + 2 && y < Height() + 2;
            const float high = isNear ? 0 : Clouds(Vec2{float(x), float(y)} * 0.29f, Width() + 2, 2);
            // Written row by row from the lowest y, the order At counts on. Noise above 0.76 is
            // grass and the band below it sand, which gives an islet its beach.
            _around += high > 0.76f ? 'g' : high > 0.7f ? 's' : '~';
        }
}

std::string Plan::Text() const {
    std::string text;
    for (const std::string& row : _rows)
        text += row + '\n';
    return text;
}

char Plan::At(int x, int y) const {
    if (x < 0 || y < 0 || x >= Width() || y >= Height()) {
        const int across = Width() + 2 * _margin, down = Height() + 2 * _margin;
        x += _margin, y += _margin;
        return _around.empty() || x < 0 || y < 0 || x >= across || y >= down
                   ? '~'
                   : _around[size_t(y * across + x)];
    }
    // y counts up from the last row: in a plan 12 high, y = 0 reads row 11.
    const char c = _rows[size_t(Height() - 1 - y)][size_t(x)];
    return c == ' ' ? '~' : c;
}

Cover Plan::CoverAt(Vec2 at, bool withShallows) const {
    // Each tile spreads a soft hill round its middle, and together they make smooth borders.
    const auto weigh = [&](float reach, auto&& add) {
        struct Line {
            int First, Count = 0;
            // The widest reach used, 4, spans 12 tiles. A wider one needs a larger array.
            float Weights[13], Total = 0;
        };
        const auto line = [&](float middle) {
            // The first tile whose middle lies within 1.5 reaches. For reach 1 and middle 2.5 that
            // is tile 1, and tiles 1 to 3 get the weights 0.25, 2.25 and 0.25.
            Line line{int(std::ceil(middle - 1.5f * reach - 0.5f))};
            for (float d; (d = float(line.First + line.Count) + 0.5f - middle) < 1.5f * reach;) {
                const float weight = std::max(0.f, 1.5f - std::abs(d) / reach);
                line.Weights[line.Count++] = weight * weight;
                line.Total += weight * weight;
            }
            return line;
        };
        const Line across = line(at.X), down = line(at.Y);
        for (int y = 0; y < down.Count; y++)
            for (int x = 0; x < across.Count; x++)
                add(At(across.First + x, down.First + y), across.Weights[x] * down.Weights[y]);
        return across.Total * down.Total;
    };
    Cover cover;
    const float total = weigh(1, [&](char c, float w) {
        if (c == '~' || c == 'w') return;
        cover.Land += w;
        if (c != 's') cover.Grass += w;
        if (c == 'm') cover.Bloom += w;
        if (c == 'f') cover.Forest += w;
        if (c == 'r') cover.Rock += w;
        if (c == 'p' || c == 'd') cover.Path += w;
        if (c == 'd') cover.Earth += w;
    });
    // Must come before the division below, while both are raw sums. Trodden and paved tiles of
    // equal weight give 0.5.
    if (cover.Path > 0) cover.Earth /= cover.Path;
    for (float* share : {&cover.Land, &cover.Grass, &cover.Path, &cover.Bloom, &cover.Forest, &cover.Rock})
        *share /= total;
    // Only the sea uses Shallow, and this pass visits up to 144 tiles. Worn takes at most 0.09
    // from Land with noise from 0 to 1, so a point at 0.6 or more cannot turn into sea.
    if (withShallows && cover.Land < 0.6f) {
        const float wide = weigh(4, [&](char c, float w) {
            if (c != '~' && c != 'w') cover.Shallow += w;
        });
        cover.Shallow /= wide;
    }
    return cover;
}

bool Plan::IsDeck(Vec2 at) const {
    return At(int(std::floor(at.X)), int(std::floor(at.Y))) == 'w';
}

// Boards lie across the longer way.
Color Plan::DeckColor(Vec2 at) const {
    const int x = int(std::floor(at.X)), y = int(std::floor(at.Y));
    // Counts the planks on both sides of this tile, without the tile itself. It ends because At
    // never gives 'w' beyond the plan.
    const auto length = [&](int dx, int dy) {
        int count = 0;
        for (const int way : {-1, 1})
            for (int i = way; At(x + i * dx, y + i * dy) == 'w'; i += way)
                ++count;
        return count;
    };
    const bool alongX = length(1, 0) > length(0, 1);
    const float run = (alongX ? at.X : at.Y) * 5, across = alongX ? at.Y : at.X;
    const int board = int(std::floor(run));
    Dice dice(board * 31 + (alongX ? y : x));
    Color color = Mix(Rgb(0xb98352), Rgb(0xdcae78), dice.Between(0, 1));
    color = Mix(color, Darker(color, 0.5f), Clouds({run * 3, across * 1.5f}, 81 + board % 7, 2) * 0.5f);
    const float gap = std::min(run - float(board), float(board) + 1 - run);
    return Mix(Rgb(0x6a4630), color, Step(0.03f, 0.12f, gap));
}

Color Plan::ColorAt(Vec2 at, const Climate& climate) const {
    constexpr float Board = 0.09f, Water = 0.34f, Cliff = 0.95f;  // tiles below the ground's level
    constexpr float StepDown = 0.04f;
    if (IsDeck(at)) return DeckColor(at);
    const Cover cover = CoverAt(at);
    const Color ground = GroundColor(at, cover, 0, climate);
    if (Worn(at, cover, 0).Land >= 0.5f) return ground;
    bool isOpenSea = true;
    // Looks at this tile and up to two further along x and y, the only directions the search below
    // takes. Plain sea there spares the whole walk.
    for (int i = 0; i < 9; ++i)
        isOpenSea = isOpenSea && At(int(std::floor(at.X)) + i % 3, int(std::floor(at.Y)) + i / 3) == '~';
    if (isOpenSea) return ground;
    // What stands higher, land or planks, hides the water behind it, and is seen from its side.
    const auto landAt = [&](float down) {
        const Vec2 above = at + Vec2{down, down};
        return Worn(above, CoverAt(above, false), 0);
    };
    for (float down = StepDown; down < Cliff * 1.1f; down += StepDown) {
        if (IsDeck(at + Vec2{down, down})) {
            if (down < Board) return Mix(Rgb(0x8d5f3c), Rgb(0x5f3f2c), down / Board);
            if (down < Water * 1.4f) return Mix(ground, Rgb(0x123a5c), 0.42f);
        }
        if (landAt(down).Land < 0.5f) continue;
        // The last step was still water and this one is land, so five halvings place the edge to
        // within about 0.00125. Without them the bank would show steps of 0.04.
        float shore = down - StepDown;
        for (float step = StepDown / 2; step > 0.001f; step /= 2)
            if (landAt(shore + step).Land < 0.5f) shore += step;
        // A strip of sand too narrow for a beach does not count.
        const Cover edge = CoverAt(at + Vec2{shore + 0.2f, shore + 0.2f}, false);
        if (edge.Grass < 0.5f) break;
        // Turf without rock stands 0.34 high, a rock share of 0.6 brings it to 0.95, and thin
        // grass lowers either.
        const float height =
            engine::Lerp(Water, Cliff, Step(0.1f, 0.6f, edge.Rock)) * Step(0.45f, 0.9f, edge.Grass);
        if (shore < height) return Bank(at, shore / height, edge.Rock, climate) * climate.Light;
        // Foam lies at the foot: 0.05 beyond it, noise of 0.5 gives 0.71, which is a fifth water
        // and the rest foam.
        const float foam = (shore - height) / 0.07f + Clouds(at * 6, 73, 2) - 0.5f;
        return Mix(Rgb(0xf6fffb), ground, Step(0.6f, 1, foam));
    }
    return ground;
}

}  // namespace art

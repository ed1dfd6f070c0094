#include "content/art/Ground.h"

#include <algorithm>
#include <cmath>

#include "content/builder/Noise.h"

namespace art {

namespace {

float Step(float from, float to, float value) {
    const float t = std::clamp((value - from) / (to - from), 0.f, 1.f);
    return t * t * (3 - 2 * t);
}

// Thin bright lines that close into a net, as the sun draws them through moving water.
float Net(Vec2 at, int seed, int period) {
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
            const int px = period ? (x % period + period) % period : x,
                      py = period ? (y % period + period) % period : y;
            Dice dice(px * 7919 + py * 104729 + seed);
            const Vec2 middle{float(x) + dice.Between(0.15f, 0.85f), float(y) + dice.Between(0.15f, 0.85f)};
            const float far = (middle - at).Length();
            if (far < nearest) {
                second = nearest;
                nearest = far;
                id = dice.Between(0, 1);
            } else {
                second = std::min(second, far);
            }
        }
    return {second - nearest, id};
}

Color Sea(Vec2 at, float land, float shallow, int period, const Climate& climate) {
    Color color = Mix(climate.SeaDeep, Mix(climate.SeaDeep, climate.SeaLight, 0.4f),
                      Clouds(period ? at : at * 0.5f, 3, 3, period));
    color = Mix(color, climate.SeaLight, Step(0.02f, 0.5f, shallow));
    color = Mix(color, Lighter(climate.SeaLight, 0.5f), Step(0.2f, 0.5f, land));
    color = Mix(color, Rgb(0xe2fff8), Net(at * 2, 5, period * 2) * (0.1f + 0.3f * shallow));
    // Foam along the beach, and a second wave that follows it.
    const float torn = Clouds(at * 5, 8, 2, period * 5);
    const float foam = Step(0.4f, 0.46f, land + (torn - 0.5f) * 0.08f);
    const float wave = Step(0.245f, 0.265f, land) * (1 - Step(0.28f, 0.31f, land)) * Step(0.42f, 0.56f, torn);
    return Mix(color, Rgb(0xfbfffb), std::max(foam, wave * 0.75f) * 0.92f);
}

Color Beach(Vec2 at, float land, int period) {
    Color color = Mix(Rgb(0xf3d08c), Rgb(0xfde6b2), Clouds(at * 2, 12, 4, period * 2));
    const float grain = Clouds(at * 24, 14, 1, period * 24);
    color = Mix(color, grain > 0.5f ? Rgb(0xfff4d2) : Rgb(0xcf9f62), std::abs(grain - 0.5f) * 0.4f);
    return Mix(Rgb(0xcfa06a), color, Step(0.5f, 0.66f, land));  // wet where the waves reach
}

Color Meadow(Vec2 at, int period, const Climate& climate) {
    Color color = Mix(climate.GrassDark, climate.GrassLight, Clouds(at, 21, 4, period));
    // Blades: short strokes that stand upright on the picture.
    const Vec2 blade{(at.X - at.Y) * 12, (at.X + at.Y) * 4};
    const float stroke = Clouds(blade, 24, 2, period * 4);
    return Mix(color, stroke > 0.5f ? Lighter(climate.GrassLight, 0.4f) : Darker(climate.GrassDark, 0.4f),
               std::abs(stroke - 0.5f) * 0.62f);
}

Color Way(Vec2 at, float path, int period) {
    const auto [border, id] = Cells(at * 3, 31, period * 3);
    const float stone = Step(0.06f, 0.17f, border) * Step(0.5f, 0.62f, path + (id - 0.5f) * 0.2f);
    const Color earth = Mix(Rgb(0xd0a36b), Rgb(0xe3bf85), Clouds(at * 4, 33, 3, period * 4));
    const Color slab = Mix(Rgb(0xe2d5bf), Rgb(0xf8ecd2), id);
    return Mix(earth, Mix(Darker(slab, 0.2f), slab, Step(0.1f, 0.3f, border)), stone);
}

}  // namespace

Color GroundColor(Vec2 at, Cover cover, int period, const Climate& climate) {
    // Shores and edges wander a little.
    const float wander = (Clouds(at * 2, 41, 3, period * 2) - 0.5f) * 0.3f;
    const float land = cover.Land + wander * 0.6f, grass = cover.Grass + wander,
                path = cover.Path + wander * 0.7f;
    if (land < 0.5f) return Sea(at, land, cover.Shallow, period, climate);
    Color color = Beach(at, land, period);
    const float tuft = (Clouds({(at.X - at.Y) * 12, (at.X + at.Y) * 4}, 43, 1, period * 4) - 0.5f) * 0.12f;
    const float lawn = grass + tuft;
    color = Mix(color, Rgb(0x8a6a3e), Step(0.36f, 0.5f, lawn) * 0.45f);  // the shade that the turf throws
    if (lawn > 0.5f) {
        color = Mix(Darker(climate.GrassDark, 0.35f), Meadow(at, period, climate), Step(0.5f, 0.6f, lawn));
        color = Mix(color, Lighter(climate.GrassLight, 0.25f),
                    Step(0.58f, 0.66f, lawn) * (1 - Step(0.66f, 0.8f, lawn)) * 0.35f);
    }
    const float way = path + tuft * 0.8f;
    color = Mix(color, Rgb(0x5f7a35), Step(0.36f, 0.5f, way) * 0.4f);
    if (way > 0.5f) color = Mix(Rgb(0xa97a4a), Way(at, path, period), Step(0.5f, 0.58f, way));
    return color;
}

std::string Plan::Text() const {
    std::string text;
    for (const std::string& row : _rows)
        text += row + '\n';
    return text;
}

char Plan::At(int x, int y) const {
    if (x < 0 || y < 0 || x >= Width() || y >= Height()) return '~';
    const char c = _rows[size_t(Height() - 1 - y)][size_t(x)];
    return c == ' ' ? '~' : c;
}

Cover Plan::CoverAt(Vec2 at) const {
    // Each tile spreads a soft hill round its middle, and together they make smooth borders.
    const auto weigh = [&](float reach, auto&& add) {
        const int span = int(std::ceil(reach * 1.5f));
        const int cx = int(std::floor(at.X)), cy = int(std::floor(at.Y));
        float total = 0;
        for (int y = cy - span; y <= cy + span; y++)
            for (int x = cx - span; x <= cx + span; x++) {
                const Vec2 d = (Vec2{float(x) + 0.5f, float(y) + 0.5f} - at) / reach;
                const float weight =
                    std::max(0.f, 1.5f - std::abs(d.X)) * std::max(0.f, 1.5f - std::abs(d.Y));
                const float soft = weight * weight;
                total += soft;
                add(At(x, y), soft);
            }
        return total;
    };
    Cover cover;
    const float total = weigh(1, [&](char c, float w) {
        if (c != '~') cover.Land += w;
        if (c == 'g' || c == 'p') cover.Grass += w;
        if (c == 'p') cover.Path += w;
    });
    cover.Land /= total;
    cover.Grass /= total;
    cover.Path /= total;
    if (cover.Land < 0.6f) {
        const float wide = weigh(4, [&](char c, float w) {
            if (c != '~') cover.Shallow += w;
        });
        cover.Shallow /= wide;
    }
    return cover;
}

}  // namespace art

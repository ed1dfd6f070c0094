// What the map shows that isn't there: clouds over undiscovered land, and marks on tiles.
#include <algorithm>
#include <cmath>

#include "content/art/Groups.h"
#include "content/art/World.h"
#include "content/builder/Noise.h"

namespace art {

namespace {

// Draws clouds on the ground of the map: heaps of balls, seen at the map's slant and in its light. For each
// point it keeps how near the balls come to the eye there. Lengths are in pixels of the picture.
class CloudBank {
public:
    explicit CloudBank(Vec2 size)
        : _width(int(size.X) * Fine), _height(int(size.Y) * Fine), _points(size_t(_width * _height)) {
        ForEach({0, 0, size.X, size.Y}, [](Point& point, Vec2 at) {
            // No ball is quite round.
            const Vec2 turned = Vec2{at.X + at.Y * 0.6f, at.Y - at.X * 0.6f} / 56;
            point.Bent =
                at + (Vec2{Clouds(turned, 5, 2), Clouds(turned, 15, 2)} - Vec2{0.5f, 0.5f}) * (2 * Bend);
        });
    }

    // Lays mist on the ground, with the density that the function gives for each place.
    void Mist(const std::function<float(Vec2)>& density) {
        ForEach({0, 0, float(_width), float(_height)}, [&](Point& point, Vec2 at) {
            point.Density = density(at);
            if (point.Density > 0) point.Near = GroundAt(at) + 60 * Clouds(at / 90, 1, 2);
        });
    }
    // A few large balls around a point of the ground, with smaller ones on them.
    void Heap(Vec2 foot, float width, Dice& dice) {
        const float size = width / 2;
        const auto cluster = [&](Vec2 at, float radius) {
            const float up = radius * 0.35f;
            Ball(at, up, radius);
            const int smaller = radius > 40 ? 5 : 1;
            for (int i = 0; i < smaller; i++) {
                const float rise = dice.Between(0.1f, 0.9f), out = std::sqrt(1 - rise * rise);
                const float small = radius * dice.Between(0.35f, 0.6f);
                Ball(at + Around(dice.Between(0, 1)) * (radius * 0.7f * out), up + radius * 0.7f * rise,
                     small);
            }
        };
        const float largest = size * dice.Between(0.5f, 0.6f);
        cluster(foot + Vec2{dice.Between(-0.25f, 0.25f), -0.1f} * size, largest);
        constexpr int Sides = 7;
        for (int i = 0; i < Sides; i++) {
            const float radius = size * dice.Between(0.32f, 0.45f);
            const float turn = (float(i) + dice.Between(-0.4f, 0.4f)) / float(Sides);
            cluster(foot + Around(turn) * (size - radius) * dice.Between(0.8f, 1), radius);
        }
    }
    // A ball that floats `up` above a point of the ground.
    void Ball(Vec2 foot, float up, float radius) {
        const Vec2 middle = foot - Vec2{0, up * 0.866f};
        const float near = GroundAt(foot) + up / 2, reach = radius + Bend;
        ForEach({middle.X - reach, middle.Y - reach, 2 * reach, 2 * reach}, [&](Point& point, Vec2) {
            const Vec2 by = point.Bent - middle;
            const float inside = radius * radius - by.X * by.X - by.Y * by.Y;
            if (inside <= 0) return;
            const float thick = std::sqrt(inside);
            // Where the ball only just comes out of others, no line shows.
            const float soft = radius * 0.8f, apart = (near - point.Near) / soft;
            const float joined = Melt(point.Near, near + thick, soft);
            point.Near = engine::Lerp(point.Near, joined, std::max(Ease(apart), Ease(thick / soft)));
            // The ball has no lower edge, either.
            const float high = (point.Near - GroundAt(point.Bent)) / 2;
            point.Density = std::max(point.Density, Ease(thick / radius * 2) * Ease((high + 10) / 50));
        });
    }

    void Paint(Canvas& c) {
        for (int y = 0; y < _height; y++)
            for (int x = 0; x < _width; x++)
                if (At(x, y).Density > 0) _points[size_t(y * _width + x)].Light = LightAt(x, y);
        c.Pixelwise({0, 0, c.Size().X, c.Size().Y}, [&](Vec2 at) {
            const int x = int(at.X * Fine), y = int(at.Y * Fine);
            const float density = At(x, y).Density;
            if (density <= 0) return Color{0, 0, 0, 0};
            // Clouds have no hard edges even before one another.
            constexpr int Blur = 7;
            float light = 0, weight = 0;
            for (int v = y - Blur; v <= y + Blur; v++)
                for (int u = x - Blur; u <= x + Blur; u++) {
                    light += At(u, v).Light * At(u, v).Density;
                    weight += At(u, v).Density;
                }
            return Shade(light / weight).WithAlpha(density);
        });
    }

    static float Ease(float t) {
        t = std::clamp(t, 0.f, 1.f);
        return t * t * (3 - 2 * t);
    }

private:
    static constexpr int Fine = 2;  // points to a pixel, along either side
    static constexpr float Bend = 10;

    struct Point {
        Vec2 Bent;  // the place, a little off, so that no ball is quite round
        float Near = -1e4f;
        float Density = 0;  // 0 to 1
        float Light = 0;
    };

    template <class Function>
    void ForEach(const Rect& area, Function function) {
        const auto column = [&](float x) { return std::clamp(int(x * Fine), 0, _width); };
        const auto row = [&](float y) { return std::clamp(int(y * Fine), 0, _height); };
        for (int y = row(area.Y); y < row(area.Top()); y++)
            for (int x = column(area.X); x < column(area.Right()); x++)
                function(_points[size_t(y * _width + x)], Vec2{float(x) + 0.5f, float(y) + 0.5f} / Fine);
    }
    const Point& At(int x, int y) const {
        static const Point none;
        return x < 0 || y < 0 || x >= _width || y >= _height ? none : _points[size_t(y * _width + x)];
    }
    float LightAt(int x, int y) const {
        const float near = At(x, y).Near;
        const auto slope = [&](int dx, int dy) {
            const float length = float(dx + dy) / Fine;
            float ahead = (At(x + dx, y + dy).Near - near) / length;
            float back = (near - At(x - dx, y - dy).Near) / length;
            // A steep step leads to another ball, which says nothing about the slope of this one.
            constexpr float Steep = 4;
            if (std::abs(ahead) > Steep) ahead = std::abs(back) > Steep ? 0 : back;
            if (std::abs(back) > Steep) back = ahead;
            return (ahead + back) / 2;
        };
        const Vec2 sun{0.55f, 0.65f};  // the direction away from the sun
        const float right = slope(8, 0), down = slope(0, 8);
        const float facing =
            (right * sun.X + down * sun.Y + 0.5f) / std::sqrt(1 + right * right + down * down);
        float shadow = 0;  // of balls that stand nearer to the sun
        for (int i = 1; i <= 12; i++) {
            const float far = 3 + float(i * i) * 0.9f;
            const Point& other = At(x - int(far * sun.X * Fine), y - int(far * sun.Y * Fine));
            shadow = std::max(shadow, std::min(1.f, (other.Near - near - far / 2) / 40));
        }
        const float high = (near - GroundAt(Vec2{float(x), float(y)} / Fine)) / 2;
        return (0.42f + 0.52f * facing - 0.26f * shadow) * (0.7f + 0.3f * std::clamp(high / 80, 0.f, 1.f));
    }

    static Color Shade(float light) {
        constexpr std::pair<float, Color> tones[] = {
            {0.15f, Rgb(0xa9c3ec)}, {0.42f, Rgb(0xcbdff7)}, {0.62f, Rgb(0xebf4fe)}, {0.86f, Rgb(0xffffff)}};
        Color color = tones[0].second;
        for (size_t i = 1; i < std::size(tones); i++) {
            const float from = tones[i - 1].first;
            color =
                Mix(color, tones[i].second, std::clamp((light - from) / (tones[i].first - from), 0.f, 1.f));
        }
        return color;
    }
    // How near the ground is to the eye.
    static float GroundAt(Vec2 at) { return at.Y * 1.732f; }
    // A circle on the ground, once around from 0 to 1.
    static Vec2 Around(float turn) { return {std::cos(turn * 6.2832f), std::sin(turn * 6.2832f) / 2}; }
    // The larger of both values, with a soft transition where they are alike.
    static float Melt(float a, float b, float soft) {
        const float t = std::clamp(0.5f + (a - b) / soft / 2, 0.f, 1.f);
        return engine::Lerp(b, a, t) + soft * t * (1 - t);
    }

    int _width, _height;
    std::vector<Point> _points;
};

// Covers a square of tiles and spills a little over its borders, so that neighbours melt together.
void Fog(Canvas& c, const Iso& iso, float tiles, int seed) {
    CloudBank bank(c.Size());
    bank.Mist([&](Vec2 at) {
        const Vec2 by = at - iso.At(0, 0);
        const Vec2 tile{by.X / TileWidth - by.Y / TileHeight, -by.X / TileWidth - by.Y / TileHeight};
        const Vec2 beyond{std::max({0.f, -tile.X, tile.X - tiles}), std::max({0.f, -tile.Y, tile.Y - tiles})};
        return CloudBank::Ease(1 - (beyond.Length() - 0.04f) / (0.1f + 0.35f * Clouds(at / 30, seed, 2)));
    });

    // Small heaps all around, and large ones in the middle.
    Dice dice(seed);
    const int last = int(tiles) - 1;
    const auto place = [&](int i) {
        constexpr float Rim = 0.47f;
        const float even = last ? Rim + (tiles - 2 * Rim) * float(i) / float(last) : tiles / 2;
        return even + dice.Between(-0.13f, 0.13f);
    };
    for (int y = 0; y <= last; y++)
        for (int x = 0; x <= last; x++) {
            const bool isOuter = x == 0 || y == 0 || x == last || y == last;
            const float width = isOuter ? dice.Between(135, 170) : dice.Between(220, 340);
            const float across = place(x), up = place(y);
            bank.Heap(iso.At(across, up) + Vec2{0, width * 0.08f}, width, dice);
        }
    bank.Paint(c);
}

void FogHeap(Canvas& c, int seed) {
    CloudBank bank(c.Size());
    Dice dice(seed);
    bank.Heap({c.Size().X / 2, c.Size().Y * 0.62f}, 460, dice);
    bank.Paint(c);
}

// A wisp is so thin that it has no shade.
void FogWisp(Canvas& c, int seed) {
    const Vec2 middle = c.Size() / 2;
    c.Pixelwise({0, 0, c.Size().X, c.Size().Y}, [&](Vec2 at) {
        const Vec2 by{(at.X - middle.X) / middle.X, (at.Y - middle.Y) / middle.Y};
        const float torn = CloudBank::Ease(2.4f * Clouds({at.X / 64, at.Y / 36}, seed, 2) - 0.6f);
        return Rgb(0xfbfdff, 0.85f * CloudBank::Ease(1.3f * (1 - by.Length())) * (0.3f + 0.7f * torn));
    });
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
    const auto add = [&](const std::string& name, Vec2 size, void (*draw)(Canvas&, int seed), int count) {
        for (int i = 1; i <= count; i++)
            all.push_back({.Key = "World/" + name + "_" + std::to_string(i),
                           .Size = size,
                           .Draw = [=](Canvas& c) { draw(c, i); }});
    };
    for (const auto& [tiles, count] : {std::pair{1, 1}, {2, 2}, {3, 2}, {4, 2}})
        for (int i = 1; i <= count; i++) {
            const float margin = 40, above = 16;  // the heaps reach beyond the tiles
            const float side = float(tiles);
            const Vec2 size{side * TileWidth + 2 * margin, side * TileHeight + above + 2 * margin};
            const Vec2 corner{size.X / 2, size.Y - margin};
            const std::string name = std::to_string(tiles) + "x" + std::to_string(tiles);
            all.push_back({.Key = "World/Fog_" + name + "_" + std::to_string(i),
                           .Size = size,
                           .Draw = [=](Canvas& c) { Fog(c, Iso(c, corner), side, i * 31 + tiles * 13); },
                           .Pivot = {0.5f, margin / size.Y}});
        }
    add("FogHeap", {500, 370}, FogHeap, 4);
    add("FogWisp", {264, 150}, FogWisp, 3);
    all.push_back({.Key = "World/FogShadow",
                   .Size = {160, 90},
                   .Draw =
                       [](Canvas& c) {
                           c.Soft(Oval({80, 45}, {60, 27}), Rgb(0x1d4f8a, 0.17f), 10);
                       },
                   .PixelsPerUnit = 30,  // few pixels will do, as it is soft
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
    // The game colours it green or red. On grass the green would be lost without the darker edge.
    Tile(all, "Indicator", [](Canvas& c, const Iso& iso) {
        c.Fill(iso.Ground({0.05f, 0.05f, 0.9f, 0.9f}), palette::White.WithAlpha(0.4f));
        c.Stroke(iso.Ground({0.12f, 0.12f, 0.76f, 0.76f}), palette::White, 7);
        c.Stroke(iso.Ground({0.05f, 0.05f, 0.9f, 0.9f}), Rgb(0x6c6c6c), 4);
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
    // From the lamp of a lighthouse to the right: narrow and bright there, wide and faint in the distance.
    all.push_back({.Key = "World/LampBeam",
                   .Size = {320, 130},
                   .Draw =
                       [](Canvas& c) {
                           c.Pixelwise({0, 0, c.Size().X, c.Size().Y}, [size = c.Size()](Vec2 p) {
                               const float far = p.X / size.X;
                               const float aside = std::abs(p.Y / size.Y * 2 - 1) / (0.22f + 0.78f * far);
                               const float soft = std::clamp((1 - aside) / 0.6f, 0.f, 1.f);
                               return palette::White.WithAlpha(soft * soft * (3 - 2 * soft) * (1 - far) *
                                                               (1 + 0.6f * far));
                           });
                       },
                   .Pivot = {0, 0.5f},
                   .PixelsPerUnit = 50,
                   .Fineness = 1});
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

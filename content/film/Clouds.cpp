/*
 * Computes the sky for one moment of the film, each row of pixels on its own so that the workers
 * can share them. A Row begins with the plain sky, lays one cloud after another over it, from the
 * farthest to the nearest, and is then written out as RGBA. For a cloud, it blends the balls that
 * cross the row into one surface, and colours that by the way it faces. The clouds and the table
 * of noise are made once and only read afterwards. Nothing is carried over from one picture to the
 * next: positions follow from the time alone, so pictures can be painted in any order.
 */
#include "content/film/Clouds.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "content/builder/Noise.h"
#include "content/builder/Palette.h"
#include "content/film/Stage.h"
#include "engine/Engine.h"
#include "engine/base/Workers.h"

namespace film {
namespace {

using art::Mix;
using art::Rgb;

// A cloud: a heap of balls that turns about its length.
struct Cloud {
    Vec2 Middle;  // in pixels, when the film begins
    float Size;
    float Drift;  // pixels a second
    float Far;    // 0 to 1
    struct Ball {
        Vec3 At;  // from the middle, y down, z towards us; the cloud's size is 1
        float Radius;
    };
    std::vector<Ball> Balls;
};

std::vector<Cloud> MakeClouds() {
    // The seed is fixed, so each run gets the same clouds. Every throw moves the dice on, so one
    // throw more changes all the clouds made after it.
    art::Dice dice(23);
    std::vector<Cloud> clouds;
    const auto addRow = [&](int count, float step, Vec2 from, Vec2 jitter, Vec2 size, float drift,
                            float far) {
        for (int i = 0; i < count; ++i) {
            const Vec2 off{dice.Between(-jitter.X, jitter.X), dice.Between(-jitter.Y, jitter.Y)};
            Cloud cloud{from + Vec2{float(i) * step, 0} + off, dice.Between(size.X, size.Y), drift, far, {}};
            // Three large balls fill the core, with radius 0.86 in the middle and about 0.67 at
            // the ends, so that no gap opens between the small ones around it.
            for (const float along : {-0.62f, 0.f, 0.62f})
                cloud.Balls.push_back({{along, 0, 0}, 0.86f - 0.3f * std::abs(along)});
            for (int k = 0; k < 46; ++k) {
                const float angle = dice.Between(0, 6.2832f), along = dice.Between(-1.25f, 1.25f);
                // Brings the small balls closer to the axis towards the ends: 0.8 away in the
                // middle, and 0.2 at 1.25 along. The max would keep the root real if the range of
                // along grew.
                const float out = 0.8f * std::sqrt(std::max(0.05f, 1 - along * along * 0.6f));
                cloud.Balls.push_back({{along, out * std::sin(angle), out * std::cos(angle)},
                                       dice.Between(0.2f, 0.42f) * (1 - 0.3f * std::abs(along))});
            }
            clouds.push_back(std::move(cloud));
        }
    };
    // Towers behind the horizon, then what hangs over the sea, the nearest last.
    addRow(8, 200, {-90, 215}, {40, 30}, {85, 120}, 5, 1);
    addRow(9, 190, {-160, 105}, {30, 25}, {110, 150}, 10, 0.5f);
    addRow(8, 230, {-260, -17}, {40, 22}, {150, 200}, 19, 0);
    return clouds;
}

// How a cloud differs from round and smooth balls at a place. It drifts with the cloud.
struct Roughness {
    Vec2 Bent;   // how far a place lies off, in pixels
    Vec2 Bumps;  // of the surface
};

// A table of noise that all rows share, worked out once because it is needed for each pixel of
// each picture. It is wider than the picture by Spare, which the drift uses up.
class Roughnesses {
public:
    Roughnesses() : _all(size_t(Width) * Rows) {
        for (size_t i = 0; i < _all.size(); ++i) {
            const Vec2 at{float(i % Width), float(i / Width)};
            const auto noise = [at](float size, int seed, int octaves) {
                return Vec2{art::Clouds(at / size, seed, octaves) - 0.5f,
                            art::Clouds(at / size, seed + 4, octaves) - 0.5f};
            };
            // Broad noise bends the outline, and finer noise makes the bumps. Other seeds keep the
            // two directions from moving together.
            _all[i] = {noise(38, 5, 2) * 20, noise(15, 31, 3) * 0.75f};
        }
    }

    static constexpr int Rows = int(Eye::Horizon) + 2;

    Roughness At(int column, int row, float drifted) const {
        // Looks further left the more the cloud has drifted, so the noise travels with it. Column
        // 10 after 20.25 pixels gives 189.75, three quarters of the way from 189 to 190. The upper
        // limit leaves a right neighbour in the same row. After more than 200 pixels, the leftmost
        // columns all stay at 0.
        const float x = std::clamp(float(column + Spare) - drifted, 0.f, float(Width - 2));
        const Roughness* left = &_all[size_t(row) * Width + size_t(x)];
        const float t = x - std::floor(x);
        return {Lerp(left[0].Bent, left[1].Bent, t), Lerp(left[0].Bumps, left[1].Bumps, t)};
    }

private:
    static constexpr int Spare = 200, Width = Eye::Width + Spare;
    std::vector<Roughness> _all;
};

// A row of pixels. The balls of a cloud melt into one another: the nearer one is to us, the more it counts.
class Row {
public:
    Row(const Night& night, float time, int row)
        : _night(night), _time(time), _row(row), _y(float(row) + 0.5f) {
        // Cubed, so the sky stays dark for long and brightens near the horizon: halfway down, the
        // share is only an eighth.
        const float down = _y / Eye::Horizon;
        _colors.fill(Mix(Rgb(0x1d2748), Rgb(0x6f86ad), down * down * down));
    }

    void Add(const Cloud& cloud) {
        const Vec2 middle = cloud.Middle + Vec2{cloud.Drift * _time, 0};
        const float reach = cloud.Size * 1.6f;
        if (std::abs(_y - middle.Y) > reach) return;
        // No ball may reach past these columns, as only they are cleared and painted. The farthest
        // ends about 1.51 sizes from the middle, plus 12 pixels of bend, and the span is 1.92
        // sizes to each side.
        const size_t left = Column(middle.X - reach * 1.2f), right = Column(middle.X + reach * 1.2f);
        // Clouds of the same drift follow one another, so the noise is fetched only once for each
        // group.
        if (cloud.Drift != _roughFor) Roughen(cloud.Drift);
        std::fill(_points.begin() + ptrdiff_t(left), _points.begin() + ptrdiff_t(right), Point{});
        const float turn = _time * 0.16f, c = std::cos(turn), s = std::sin(turn);
        for (const Cloud::Ball& ball : cloud.Balls) {
            // Turns the ball about the x axis, at 0.16 radians a second: once round in about 39
            // seconds.
            const Vec3 at{ball.At.X, ball.At.Y * c + ball.At.Z * s, ball.At.Z * c - ball.At.Y * s};
            AddBall(middle + at.XY() * cloud.Size, at.Z, ball.Radius, cloud.Size);
        }
        for (size_t i = left; i < right; ++i)
            if (_points[i].Cover > 0) _colors[i] = Mix(_colors[i], Look(cloud, i), _points[i].Cover);
    }

    void Write(std::span<uint32_t> pixels) const { std::ranges::transform(_colors, pixels.begin(), ToRgba); }

private:
    struct Point {
        float Weight = 0;
        Vec3 Out;  // where the surface looks, summed up by weight
        float Cover = 0;
    };

    // The result may be Eye::Width itself, so it suits the end of a range but not always an index.
    static size_t Column(float x) { return size_t(std::clamp(x, 0.f, float(Eye::Width))); }

    void Roughen(float drift) {
        // Made on first use. The language lets only one worker build it while the others wait.
        static const Roughnesses all;
        _roughFor = drift;
        for (int i = 0; i < Eye::Width; ++i)
            _rough[size_t(i)] = all.At(i, _row, drift * _time);
    }

    void AddBall(Vec2 middle, float near, float radius, float size) {
        const float r = radius * size, bend = 12;
        // Leaves out balls that lie wholly behind the middle of the cloud, and those that miss
        // this row even with the bend.
        if (near < -radius || std::abs(_y - middle.Y) > r + bend) return;
        for (size_t i = Column(middle.X - r - bend); i < Column(middle.X + r + bend); ++i) {
            const Vec2 off = (Vec2{float(i), _y} + _rough[i].Bent - middle) / r;
            const float inside = 1 - off.X * off.X - off.Y * off.Y;
            if (inside <= 0) continue;
            // Near the rim, inside is about twice the distance from it divided by r. So the edge
            // becomes solid some 5.5 pixels in, whatever the size of the ball.
            const float z = std::sqrt(inside), edge = std::min(1.f, inside * r * 0.09f);
            // Grows steeply with nearness: a surface that is 0.1 sizes closer weighs about 3.7
            // times as much. That blends the seams without washing out the shapes.
            const float weight = edge * std::exp((near + z * radius) * 13);
            Point& point = _points[i];
            point.Weight += weight;
            point.Out = point.Out + Vec3{off.X, off.Y, z} * weight;
            point.Cover = std::max(point.Cover, edge);
        }
    }

    Color Look(const Cloud& cloud, size_t column) const {
        // Called only where Cover is above 0, and there Weight is too, so the division holds.
        const Vec2 out = _points[column].Out.XY() / _points[column].Weight + _rough[column].Bumps;
        // Lit from above on the left.
        const float lit = std::clamp(0.5f - 0.35f * out.X - 0.62f * out.Y, 0.f, 1.f);
        const Color shade = Mix(Rgb(0x131a38), Rgb(0x35456c), cloud.Far);
        const Color light = Mix(Rgb(0x5a6898), Rgb(0x8b9fc8), cloud.Far);
        const Color color = Mix(shade, light, lit * lit);
        // Lightning is deep within the cloud: it shines through most where the surface turns towards it.
        const Vec2 way = _night.FlashAt - Vec2{float(column), _y};
        // Within 60 pixels of the flash the direction fades out, so it doesn't flip abruptly there
        // and nothing is divided by 0.
        const float far = way.Length(), towards = (out.X * way.X + out.Y * way.Y) / std::max(far, 60.f);
        const float flash =
            _night.Flash * std::exp(-far * far / (250 * 250)) * std::clamp(0.5f + 0.55f * towards, 0.1f, 1.f);
        return Mix(color, Mix(Rgb(0x9db4f5), Rgb(0xf4f2ff), flash), std::min(0.95f, flash * 1.15f));
    }

    const Night& _night;
    float _time;
    int _row;
    float _y;
    float _roughFor = -1;  // the drift that _rough was made for
    std::array<Roughness, Eye::Width> _rough;
    std::array<Color, Eye::Width> _colors;
    std::array<Point, Eye::Width> _points;
};

}  // namespace

// The pixels must have room for Roughnesses::Rows rows of Eye::Width each, which is slightly more
// than down to the horizon.
void PaintClouds(const Night& night, float time, std::span<uint32_t> pixels) {
    static const std::vector<Cloud> clouds = MakeClouds();
    engine::Engine::Workers().Share(Roughnesses::Rows, [&](size_t y) {
        Row row(night, time, int(y));
        for (const Cloud& cloud : clouds)
            row.Add(cloud);
        row.Write(pixels.subspan(y * Eye::Width, Eye::Width));
    });
}

}  // namespace film

#include "content/film/Sea.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "content/builder/Noise.h"
#include "content/builder/Palette.h"
#include "content/film/Stage.h"
#include "engine/Engine.h"
#include "engine/base/Workers.h"

namespace film {
namespace {

using art::Clouds;
using art::Mix;
using art::Rgb;

constexpr float FullTurn = 6.2832f;

// One of the waves that the sea is made of. Its shape is kept in a table: it is asked for many million times.
class Wave {
public:
    // The sharper, the narrower is its crest.
    Wave(float length, float height, float degrees, float sharp, float phase)
        : _turns(Vec2{std::cos(degrees * FullTurn / 360), std::sin(degrees * FullTurn / 360)} / length),
          _turnsPerSecond(std::sqrt(9.81f / (FullTurn * length))),
          _phase(phase) {
        for (size_t i = 0; i <= Count; ++i) {
            const float angle = float(i) * FullTurn / Count;
            const float s = std::sin(angle + sharp * 0.7f * std::cos(angle));  // steeper in front than behind
            _shape[i] = height * ((1 - sharp) * s + sharp * (0.5f * (s + 1) * (s + 1) - 0.75f));
        }
    }

    float Height(float x, float z, float time) const {
        const float turns = x * _turns.X + z * _turns.Y - _turnsPerSecond * time + _phase;
        const float place = (turns - std::floor(turns)) * Count;
        const size_t at = std::min(size_t(place), Count - 1);
        return engine::Lerp(_shape[at], _shape[at + 1], place - float(at));
    }

private:
    static constexpr size_t Count = 512;
    std::array<float, Count + 1> _shape;
    Vec2 _turns;  // for each metre
    float _turnsPerSecond, _phase;
};

// The colour of the water at a place. `aside` and `far` lead there from the eye, `column` is where it is
// seen.
Color Water(const Eye& eye, const Night& night, float time, float aside, float far, float column) {
    const float x = eye.At.X + aside * far, z = eye.At.Z + far;
    const float height = SeaHeight(x, z, time);

    // --- the surface, with ripples where they can be seen ---
    const float drift = time * 2.2f, step = std::max(0.12f, far * 0.006f);
    const float ripple = Clouds({(x - drift) * 1.5f, z * 1.1f}, 3, 3);
    const float across = Clouds({(x - drift) * 1.5f + 7, z * 1.1f}, 5, 3);
    const float rippled = 0.7f * Smooth(90, 8, far);
    const Vec2 slope{(SeaHeight(x + step, z, time) - height) / step + (ripple - 0.5f) * rippled,
                     (SeaHeight(x, z + step, time) - height) / step + (across - 0.5f) * rippled};
    const Vec3 up = Vec3{-slope.X, 1, -slope.Y} * (1 / std::sqrt(1 + slope.X * slope.X + slope.Y * slope.Y));
    const Vec3 toEye = Vec3{-aside, (eye.At.Y - height) / far, -1};
    const float facing = (toEye.X * up.X + toEye.Y * up.Y + toEye.Z * up.Z) / toEye.Length();
    const float mirror = std::pow(1 - std::clamp(facing, 0.f, 1.f), 4.f);

    // --- deep water, crests that let light through, and the sky in it ---
    Color color = Mix(Rgb(0x0b2146), Rgb(0x17577f), Smooth(-1.6f, 2.2f, height));
    color =
        Mix(color, Rgb(0x2fa3a6), Smooth(0.9f, 2.6f, height) * (0.35f + 0.5f * Smooth(0, -0.5f, slope.X)));
    color = Mix(color, Rgb(0x5d76a4), mirror * 0.62f);

    // --- foam where waves break, and its lace behind them ---
    const float ahead = SeaHeight(x + 2.3f, z, time), behind = SeaHeight(x - 2.3f, z, time);
    const float crest = Smooth(0.25f, 1.25f, 2 * height - ahead - behind + 0.5f * std::max(0.f, -slope.X)) *
                        Smooth(0.2f, 1.3f, height);
    const float grain = Clouds({(x - drift * 0.8f) * 3.1f, z * 2.2f}, 21, 3);
    // The noise is turned and bent, or one would see the squares that it is made of.
    const Vec2 lain{(x - drift * 0.4f) * 0.72f - z * 0.38f + ripple * 0.9f,
                    z * 0.6f + x * 0.3f + grain * 0.5f};
    const float lace = 1 - std::abs(2 * Clouds(lain, 11, 3) - 1);
    const float blur = std::min(0.5f, far * far * 0.0003f);  // a pixel holds much of it far away
    const float trail = Smooth(0.1f, 1.5f, ahead) * Smooth(1.9f, 0.6f, height - ahead) * Smooth(100, 25, far);
    float foam =
        std::max(Smooth(0.5f, 0.72f, crest * Smooth(3, 9, far) * (0.5f + 0.35f * ripple + 0.5f * grain)),
                 trail * Smooth(0.87f - blur, 0.98f + blur / 2, lace) * 0.6f);
    // Around the boat, and in its wake.
    const Vec2 off = Vec2{x, z} - night.Boat;
    const float beside = Vec2{off.X / 2.05f, (off.Y + 0.1f) / 0.5f}.Length() - 1;
    const float besideFoam = std::exp(-beside * beside * 14) * (0.4f + grain) * Smooth(2.3f, 0.9f, off.X);
    const float astern = (-off.X - 1.4f) / 9;
    foam = std::max(foam, 0.85f * Smooth(0.4f, 0.95f, besideFoam));
    if (astern > 0 && astern < 1)
        foam = std::max(foam, (1 - astern) * Smooth(0.5f + 2.6f * astern, 0.2f, std::abs(off.Y)) *
                                  Smooth(0.66f, 0.9f, lace));
    const Color white = Mix(Rgb(0x86a9d6), Rgb(0xd9eafc), Smooth(0.3f, 0.75f, grain) * 0.7f + 0.3f * up.Y);
    color = Mix(color, white, foam * Smooth(400, 25, far) * 0.92f);

    // Farther away all fades into the rain.
    color = Mix(color, Rgb(0x3a5078), Smooth(20, 500, far) * 0.75f);

    // --- lightning, and the boat's lantern ---
    const float flashed = night.Flash * std::exp(-std::pow((column - night.FlashAt.X) / 420, 2.f));
    color = Mix(color, Rgb(0xbfd4ff), flashed * (0.12f + 0.4f * mirror + 0.2f * foam));
    const float towards = (off.X * slope.X + off.Y * slope.Y) / std::max(1.f, off.Length());
    const float warm = std::exp(-(off.X * off.X + off.Y * off.Y * 0.6f) / 12) *
                       (0.14f + 0.5f * std::max(0.f, towards) + 0.12f * foam);
    return Mix(color, Rgb(0xffc06a), std::min(0.6f, warm));
}

// A pixel that several things cover in part.
struct Pixel {
    Color Sum{0, 0, 0, 0};

    void Add(Color color, float part) {
        Sum = {Sum.R + color.R * part, Sum.G + color.G * part, Sum.B + color.B * part, Sum.A + part};
    }
    uint32_t Rgba() const {
        if (Sum.A < 0.004f) return 0;
        return ToRgba({Sum.R / Sum.A, Sum.G / Sum.A, Sum.B / Sum.A, Sum.A});
    }
};

}  // namespace

float SeaHeight(float x, float z, float time) {
    static const Wave Waves[] = {{31, 1.25f, 14, 0.6f, 0.06f},
                                 {19, 0.62f, -24, 0.55f, 0.3f},
                                 {11.5f, 0.36f, 38, 0.5f, 0.65f},
                                 {6.7f, 0.17f, -8, 0.45f, 0.14f},
                                 {3.9f, 0.08f, 52, 0.35f, 0.43f}};
    // Bends the waves, which would be straight walls otherwise.
    static const Wave Bends[] = {{48, 2.6f, 90, 0, 0.1f}, {20, 1.1f, 70, 0, 0}};
    const float bent = x + Bends[0].Height(x, z, 0) + Bends[1].Height(x, z, 0);
    float height = 0;
    for (const Wave& wave : Waves)
        height += wave.Height(bent, z, time);
    return height * engine::Lerp(0.55f, 1.22f, Smooth(0.8f, 4, time));  // the storm is only coming up
}

void PaintSea(const Eye& eye, const Night& night, float time, std::span<uint32_t> whole,
              std::span<uint32_t> beforeBoat) {
    // Goes from near to far: a place is seen if it rises above all that is nearer.
    const auto paintColumn = [&](int column) {
        std::array<Pixel, Eye::Height> all, before;
        const float aside = (float(column) + 0.5f - Eye::Width / 2.f) / Eye::Zoom;
        float top = Eye::Height, lastFar = 1.4f, lastY = 3000;
        for (float far = lastFar; far < 3000; far *= 1.008f) {
            // The sea is flat beneath the eye, which would dive into it otherwise, and at the horizon.
            const float height = SeaHeight(eye.At.X + aside * far, eye.At.Z + far, time) * Smooth(1, 9, far) *
                                 Smooth(900, 60, far);
            const float y = Eye::Horizon + (eye.At.Y - height) / far * Eye::Zoom;
            if (y < top && y > top - 0.5f) continue;  // less than half a pixel more: go on
            for (int row = std::min(int(top), Eye::Height - 1); row >= int(y) && y < top; --row) {
                const float covered = std::min(top, float(row + 1)) - std::max(y, float(row));
                if (covered <= 0) continue;
                const float middle = std::clamp(float(row) + 0.5f, y, top);
                const float there = engine::Lerp(lastFar, far, std::min(1.f, (lastY - middle) / (lastY - y)));
                const Color color = Water(eye, night, time, aside, there, float(column));
                all[size_t(row)].Add(color, covered);
                if (eye.At.Z + there < night.Boat.Y - 0.35f) before[size_t(row)].Add(color, covered);
            }
            top = std::min(top, y);
            lastFar = far;
            lastY = y;
        }
        for (size_t row = 0; row < Eye::Height; ++row) {
            whole[row * Eye::Width + size_t(column)] = all[row].Rgba();
            beforeBoat[row * Eye::Width + size_t(column)] = before[row].Rgba();
        }
    };
    constexpr int Strip = 16;  // columns that are neighbours in memory
    engine::Engine::Workers().Share(Eye::Width / Strip, [&](size_t strip) {
        for (int i = 0; i < Strip; ++i)
            paintColumn(int(strip) * Strip + i);
    });
}

}  // namespace film

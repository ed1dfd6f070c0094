/*
 * Makes repeatable chance by mixing the bits of integers: Dice walks through a sequence, while
 * Clouds hashes the corners of a grid and blends between them, octave over octave.
 */
#include "content/builder/Noise.h"

#include <cmath>

namespace art {

namespace {

uint32_t Hash(uint32_t x) {
    x ^= x >> 16;
    x *= 0x7feb352du;
    x ^= x >> 15;
    x *= 0x846ca68bu;
    return x ^ x >> 16;
}

float Corner(int x, int y, int period, int seed) {
    // In C++ % keeps the sign, so -1 with period 4 needs the second step to become 3.
    if (period > 0) {
        x = (x % period + period) % period;
        y = (y % period + period) % period;
    }
    // 24 bits fit a float exactly, so the result stays below 1.
    return float(Hash(uint32_t(x) * 73856093u ^ uint32_t(y) * 19349663u ^ uint32_t(seed) * 83492791u) >> 8) /
           16777216.f;
}

}  // namespace

uint32_t Dice::Next() {
    _state += 0x9e3779b9u;
    return Hash(_state);
}

float Clouds(Vec2 at, int seed, int octaves, int period) {
    float sum = 0, weight = 0.5f, total = 0;
    for (int i = 0; i < octaves; i++) {
        const float fx = std::floor(at.X), fy = std::floor(at.Y);
        const int x = int(fx), y = int(fy);
        const auto ease = [](float t) { return t * t * (3 - 2 * t); };
        const float u = ease(at.X - fx), v = ease(at.Y - fy);
        sum += weight *
               engine::Lerp(
                   engine::Lerp(Corner(x, y, period, seed), Corner(x + 1, y, period, seed), u),
                   engine::Lerp(Corner(x, y + 1, period, seed), Corner(x + 1, y + 1, period, seed), u), v);
        total += weight;
        weight /= 2;
        at = at * 2;
        // The grid got twice as fine, so the period doubles to span the same distance.
        period *= 2;
        seed++;
    }
    return sum / total;
}

}  // namespace art

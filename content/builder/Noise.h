#pragma once

#include <cstdint>

#include "engine/base/Math.h"

namespace art {

using engine::Vec2;

// Chance that is the same on every machine and in every build.
class Dice {
public:
    explicit Dice(int seed) : _state(uint32_t(seed) * 2654435761u + 97u) {}

    uint32_t Next();
    float Between(float low, float high) { return low + (high - low) * float(Next() >> 8) / 16777216.f; }
    int Below(int count) { return int(Next() % uint32_t(count)); }
    bool OneIn(int count) { return Below(count) == 0; }

private:
    uint32_t _state;
};

// Soft clouds between 0 and 1; `period` (whole numbers, 0: none) makes them repeat, for pictures that are
// laid side by side.
float Clouds(Vec2 at, int seed, int octaves = 4, int period = 0);

}  // namespace art

#pragma once

#include "content/sounds/synth/Sound.h"

namespace sounds {

// Lets through what lies near a frequency; the frequency may move while it works. The narrower, the more
// a noise sounds like a tone.
class BandPass {
public:
    explicit BandPass(float width) : _damping(width) {}

    float operator()(float value, float frequency) {
        const float f = 2 * std::sin(Pi * std::min(frequency, Rate / 6.f) / Rate);
        _low += f * _band;
        const float high = value - _low - _damping * _band;
        _band += f * high;
        return _damping * _band;
    }

private:
    float _damping;
    float _low = 0, _band = 0;
};

// Takes away what is above a frequency, gently.
class LowPass {
public:
    explicit LowPass(float frequency) : _part(1 - std::exp(-2 * Pi * frequency / Rate)) {}

    float operator()(float value) { return _state += _part * (value - _state); }

private:
    float _part;
    float _state = 0;
};

class HighPass {
public:
    explicit HighPass(float frequency) : _low(frequency) {}

    float operator()(float value) { return value - _low(value); }

private:
    LowPass _low;
};

}  // namespace sounds

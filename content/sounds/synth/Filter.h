#pragma once

#include "content/sounds/synth/Sound.h"

namespace sounds {

// Lets through what lies near a frequency; the frequency may move while it works. The narrower, the more a
// noise sounds like a tone.
class BandPass {
public:
    explicit BandPass(float width) : _width(width) {}

    float operator()(float value, float frequency) {
        if (frequency != _frequency) {
            _frequency = frequency;
            _turn = std::tan(Pi * std::min(frequency, 0.45f * Rate) / Rate);
            _part = 1 / (1 + _turn * (_turn + _width));
        }
        const float rest = value - _low;
        const float band = _part * (_band + _turn * rest);
        const float low = _low + _turn * band;
        _band = 2 * band - _band;
        _low = 2 * low - _low;
        return _width * band;
    }

private:
    float _width;
    float _frequency = 0, _turn = 0, _part = 0;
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

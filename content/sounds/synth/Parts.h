#pragma once

#include "content/sounds/synth/Sound.h"

namespace sounds {

// What the instruments are built from.

// No instrument has tones above this. It must stay below half of Rate: tones above that would be heard as
// lower ones.
constexpr float HighestTone = 14000;

inline float Noise(engine::Random& random) {
    return random.Float(-1, 1);
}

// Fades in within `attack` seconds and out at the end, so that a wave neither starts nor stops with a click.
void Soften(Wave& wave, double attack, double release);

// Adds a part that begins later; what reaches beyond the end of the wave is lost.
void Mix(Wave& wave, const Wave& part, double at, float gain = 1);

// Adds a tone that fades to a third in the given time.
void Ring(Wave& wave, float frequency, float level, double fading);

// Adds the noise of a blow: a short one near a frequency.
void Knock(Wave& wave, engine::Random& random, float frequency, float level, double fading);

// One turn of a tone with many harmonics, to be repeated at any speed.
class Turn {
public:
    // `level` gives the loudness of each harmonic, by its number and its frequency.
    template <class Function>
    Turn(float frequency, Function level) : _wave(Size + 1) {
        for (int harmonic = 1; frequency * float(harmonic) < HighestTone; ++harmonic)
            AddHarmonic(harmonic, level(harmonic, frequency * float(harmonic)));
    }

    // The phase goes from 0 to 1.
    float operator()(float phase) const {
        const float at = phase * Size;
        const size_t i = std::min(size_t(at), Size - 1);
        return _wave[i] + (at - float(i)) * (_wave[i + 1] - _wave[i]);
    }

private:
    static constexpr size_t Size = 2048;
    void AddHarmonic(int number, float level);

    Wave _wave;
};

}  // namespace sounds

#pragma once

#include "content/sounds/synth/Sound.h"

namespace sounds {

// Noise that comes and goes like waves on a beach, `Waves` times in the length of a loop. Wind, too, when
// it is slow.
struct Surf {
    float Frequency;
    float Width;
    int Waves;
    float Stays;  // how much noise is left between the waves, from 0 to 1
    float Level;
};

void AddSurf(Sound& loop, const Surf& surf, engine::Random& random);

}  // namespace sounds

#pragma once

#include <string_view>

#include "content/sounds/synth/Sound.h"

namespace sounds {

struct Tone {
    float Frequency;     // in Hz; noises take their colour from it
    float Length;        // how long it is held, in seconds; what was struck or plucked rings on
    float Strength = 1;  // of the attack, up to 1
};

struct Instrument {
    std::string_view Name;
    Wave (*Make)(const Tone& tone, engine::Random& random);
    float Gain = 1;  // makes the instruments equally loud

    // Plays one tone. The random numbers make no two tones quite the same.
    Wave operator()(const Tone& tone, engine::Random& random) const;
};

// Throws std::runtime_error for a name that no instrument has; they are listed in Instruments.cpp.
const Instrument& FindInstrument(std::string_view name);

}  // namespace sounds

#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "content/sounds/synth/Sound.h"

namespace sounds {

struct Tone {
    float Frequency;     // in Hz; noises take their colour from it
    float Length;        // how long it is held, in seconds; what was struck or plucked
                         // rings on
    float Strength = 1;  // of the attack, up to 1
};

struct Instrument {
    std::string_view Name;
    std::function<Wave(const Tone& tone, engine::Random& random)> Make;
    float Gain = 1;  // makes the instruments equally loud

    // Plays one tone. The random numbers make no two tones quite the same.
    Wave operator()(const Tone& tone, engine::Random& random) const;
};

// Throws std::runtime_error for a name that no instrument has.
const Instrument& FindInstrument(std::string_view name);

// All of them, by how they make their tones.
const std::vector<Instrument>& StruckAndPlucked();
const std::vector<Instrument>& Held();
const std::vector<Instrument>& Noises();

}  // namespace sounds

/*
 * Finds an instrument by its name in the three tables and plays a tone with it, scaled by its
 * gain.
 */
#include "content/sounds/synth/Instruments.h"

#include <stdexcept>
#include <string>

namespace sounds {

Wave Instrument::operator()(const Tone& tone, engine::Random& random) const {
    Wave wave = Make(tone, random);
    for (float& value : wave)
        value *= Gain;
    return wave;
}

const Instrument& FindInstrument(std::string_view name) {
    // Searched in this order, so the first instrument with the name wins.
    for (const auto* instruments : {&StruckAndPlucked(), &Held(), &Noises()}) {
        const auto found = std::ranges::find(*instruments, name, &Instrument::Name);
        if (found != instruments->end()) return *found;
    }
    throw std::runtime_error("no instrument " + std::string(name));
}

}  // namespace sounds

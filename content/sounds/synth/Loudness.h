#pragma once

#include "content/sounds/synth/Sound.h"

namespace sounds {

// How loud a person finds the sound, in decibels below the loudest possible (after ITU-R BS.1770). Of a short
// sound it is the loudest fifth of a second that counts; of music and background the whole.
double Loudness(const Sound& sound, bool wholeLength);

// Brings the sound to a loudness, and lowers the few peaks that get too high by that. A sound that isn't a
// loop ends when it has faded.
void Level(Sound& sound, double loudness, bool wholeLength);

}  // namespace sounds

#pragma once

#include <string>

#include "content/sounds/synth/Sound.h"

namespace sounds {

// The sound as an Ogg Vorbis file. Quality goes from -0.1 to 1.
std::string EncodeVorbis(const Sound& sound, float quality);

}  // namespace sounds

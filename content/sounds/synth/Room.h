#pragma once

#include "content/sounds/synth/Sound.h"

namespace sounds {

// The echoes of a room: from a small cabin (0) to a great hall (1).
void AddRoom(Sound& sound, float size, float amount);

}  // namespace sounds

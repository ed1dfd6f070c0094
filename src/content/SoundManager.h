#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Plays the game's sounds and music on their channels.
class SoundManager : public BaseManager {};

}  // namespace game

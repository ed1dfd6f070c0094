#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Start-up, play, restart and reset: the states of the game and the ways between them.
class GameStateManager : public BaseManager {};

}  // namespace game

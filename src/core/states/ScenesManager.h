#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Loads and unloads scenes for the game states.
class ScenesManager : public BaseManager {};

}  // namespace game

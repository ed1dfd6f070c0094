#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The player's currencies, counters, experience and energy.
class GameValuesManager : public BaseManager {};

}  // namespace game

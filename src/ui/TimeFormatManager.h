#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Writes durations for the player.
class TimeFormatManager : public BaseManager {};

}  // namespace game

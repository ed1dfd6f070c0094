#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Keeps input away from the screen while something must not be disturbed.
class LockScreenManager : public BaseManager {};

}  // namespace game

#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Fades the screen to black and back.
class BlackoutManager : public BaseManager {};

}  // namespace game

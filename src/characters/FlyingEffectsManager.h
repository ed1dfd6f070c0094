#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Lets rewards fly to the HUD and credits them when they arrive.
class FlyingEffectsManager : public BaseManager {};

}  // namespace game

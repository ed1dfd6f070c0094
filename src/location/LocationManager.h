#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The location that the player is in, made of the handlers of everything that happens there.
class LocationManager : public BaseManager {};

}  // namespace game

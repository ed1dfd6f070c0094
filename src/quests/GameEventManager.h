#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The timed events.
class GameEventManager : public BaseManager {};

}  // namespace game

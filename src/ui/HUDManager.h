#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The counters and buttons around the map, and when each of them shows.
class HUDManager : public BaseManager {};

}  // namespace game

#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Watches for the conditions that start scenarios.
class TriggersManager : public BaseManager {};

}  // namespace game

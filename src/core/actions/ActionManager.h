#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Starts action flows and keeps those that run.
class ActionManager : public BaseManager {};

}  // namespace game

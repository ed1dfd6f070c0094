#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Owns the task scheduler.
class TaskManager : public BaseManager {};

}  // namespace game

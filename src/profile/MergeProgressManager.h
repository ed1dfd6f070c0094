#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Lets the player choose between two progresses when an account is linked.
class MergeProgressManager : public BaseManager {};

}  // namespace game

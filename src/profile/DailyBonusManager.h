#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The gift for each day that the player comes back.
class DailyBonusManager : public BaseManager {};

}  // namespace game

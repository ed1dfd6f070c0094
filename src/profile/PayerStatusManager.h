#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// What the player has paid so far.
class PayerStatusManager : public BaseManager {};

}  // namespace game

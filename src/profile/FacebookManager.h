#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The link to the player's social account.
class FacebookManager : public BaseManager {};

}  // namespace game

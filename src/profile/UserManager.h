#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The player's account, profile and settings.
class UserManager : public BaseManager {};

}  // namespace game

#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The way to the game's page in the store.
class AppStoreManager : public BaseManager {};

}  // namespace game

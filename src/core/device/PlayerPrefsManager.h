#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Answers that belong to the device and outlive a reset.
class PlayerPrefsManager : public BaseManager {};

}  // namespace game

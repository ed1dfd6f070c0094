#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Store purchases and timed packs.
class AmbercrestSdkManager : public BaseManager {};

}  // namespace game

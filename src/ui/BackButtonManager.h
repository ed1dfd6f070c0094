#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Hands the device's back key to whoever is in front.
class BackButtonManager : public BaseManager {};

}  // namespace game

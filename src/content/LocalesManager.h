#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The languages on offer, and the one in use.
class LocalesManager : public BaseManager {};

}  // namespace game

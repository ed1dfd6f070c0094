#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Keeps bad words out of names.
class CensureManager : public BaseManager {};

}  // namespace game

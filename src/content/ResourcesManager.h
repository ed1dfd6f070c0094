#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Gives out windows, sprites and other built-in and downloaded resources by what they are for.
class ResourcesManager : public BaseManager {};

}  // namespace game

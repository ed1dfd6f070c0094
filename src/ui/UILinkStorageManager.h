#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Finds controls by key, for tutorials, hints and rewards that fly to them.
class UILinkStorageManager : public BaseManager {};

}  // namespace game

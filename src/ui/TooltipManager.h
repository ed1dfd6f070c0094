#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Shows the small panels that belong to a place on the map or a button, and keeps them for reuse.
class TooltipManager : public BaseManager {};

}  // namespace game

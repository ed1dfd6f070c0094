#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The canvases of the user interface, from back to front.
class UILayersManager : public BaseManager {};

}  // namespace game

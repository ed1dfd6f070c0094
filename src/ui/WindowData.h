#pragma once

#include "core/Game.h"
#include "engine/base/Ref.h"

namespace game {

// What the opener of a window hands over to it.
struct WindowData : Tracked {};

}  // namespace game

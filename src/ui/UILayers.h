#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"

namespace game {

// Sits on the root of the user interface and holds its canvases.
class UILayers : public Component {};

}  // namespace game

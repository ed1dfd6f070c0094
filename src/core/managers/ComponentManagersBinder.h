#pragma once

#include "core/managers/ManagersBinder.h"
#include "engine/scene/Component.h"

namespace game {

// A component of the scene that reaches the managers, once whoever made it has bound it to them.
class ComponentManagersBinder : public Component, public ManagersGetters {};

}  // namespace game

#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"

namespace game {

// F1 opens and closes the cheats, outside production builds.
class CheatsKey : public Component {
public:
    void OnUpdate() override;
};

}  // namespace game

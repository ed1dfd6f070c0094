#pragma once

#include "core/clock/TickManager.h"
#include "engine/scene/Component.h"

namespace game {

class GlobalTimersManagers;

// Sits on the boot object and passes the engine's frames on to the game's clock.
class FrameTickBehaviour : public Component {
public:
    void Initialize(const GlobalTimersManagers& timers);

    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    Ref<TickManager> _tick;  // gone with the managers at a restart
};

}  // namespace game

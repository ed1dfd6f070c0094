#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/ui/Label.h"

namespace game {

// Writes near the bottom of the screen how long the last frames took, while it is told to.
class FPSCounter : public Component {
public:
    static inline bool isOn = false;

    // On an object of its own, "FPS", which survives scene loads.
    static FPSCounter& Create();

    void Bind(Binder& bind) override;
    void OnUpdate() override;

private:
    float deltaTime = 0;  // smoothed, in seconds
    Ref<Label> _label;
};

}  // namespace game

#pragma once

#include "core/managers/BaseHandler.h"
#include "engine/scene/Component.h"

namespace game {

// The root of a location's special effect: "Prefab/QV_UI_VisualEffect_<location>".
class LocationUISpecialEffectView : public Component {};

// Lays over the whole screen, below everything else of the user interface, what drifts through the air of the
// location: petals, embers. Locations without an effect of their own have that of the first one.
class LocationUISpecialEffectHandler : public BaseHandler {
public:
    // Called when a location loads.
    void InitializePrefab();

    void Dispose() override;

private:
    Ref<LocationUISpecialEffectView> _currentUISpecialEffectView;
};

}  // namespace game

/*
 * Switches components on and off and passes their routines on to the frame. Activate and
 * Deactivate do nothing when the state already fits, so each enable hook is paired with one
 * disable hook.
 */
#include "engine/scene/Component.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

bool Component::IsActive() const {
    return _active;
}

void Component::SetEnabled(bool enabled) {
    if (_enabled == enabled) return;
    _enabled = enabled;
    // Below an inactive object only the wish is stored; Activate checks it later.
    if (!_object || !_object->IsActive()) return;
    if (enabled) {
        Activate();
    } else {
        Deactivate();
    }
}

void Component::StartRoutine(Routine routine) {
    Engine::Frame().StartRoutine(*this, std::move(routine));
}

void Component::StopRoutines() {
    if (_hasRoutines) Engine::Frame().StopRoutines(*this);
}

void Component::Activate() {
    if (_active || !_enabled) return;
    _active = true;
    guarded("enable", [this] { OnEnable(); });
    // The enable hook may have switched the component off again.
    if (_active) Engine::Frame().List(*this);
}

void Component::Deactivate() {
    if (!_active) return;
    _active = false;
    StopRoutines();
    guarded("disable", [this] { OnDisable(); });
}

void Component::Destroy() {
    StopRoutines();
    if (_created) guarded("destroy", [this] { OnDestroy(); });
    Expire();
}

}  // namespace engine

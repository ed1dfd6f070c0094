#include "scenarios/guidance/LinkedControl.h"

#include <algorithm>
#include <utility>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "ui/UILinkStorageManager.h"

namespace game {

void LinkedControl::Watch(UILinkKey key, std::function<void(Component*)> changed) {
    _key = key;
    _changed = std::move(changed);
    _control = nullptr;
    GlobalTimersManagers().TimerManager().TICK().Add(on<&LinkedControl::Look>(this));
    Look();
}

void LinkedControl::Stop() {
    if (!std::exchange(_changed, nullptr)) return;
    GlobalTimersManagers().TimerManager().TICK().Remove(on<&LinkedControl::Look>(this));
}

// Windows grow when they open, and items of the HUD fly in, perhaps after a rest beside the screen. A control
// that never stops, or that the player drags already, counts as at rest.
bool LinkedControl::IsAtRest(const Component& control) {
    constexpr int Enough = 3, Longest = 120;
    const auto holds = [&](const Touch& touch) {
        return Engine::Input().DragTarget(touch.Finger) == &control.Object();
    };
    if (std::ranges::any_of(Engine::Input().Touches(), holds)) return true;
    const Affine place = control.Object().World();
    const bool isInSight = Camera::Ui().View().Contains(control.Object().WorldPosition().XY());
    _atRest = place == _place && isInSight ? _atRest + 1 : 0;
    _place = place;
    return _atRest >= Enough || ++_frames >= Longest;
}

void LinkedControl::Look() {
    Component* control = UILinkStorageManager().Get(_key);
    if (control && !control->IsActive()) control = nullptr;
    if (control == _control.Get()) return;
    if (control && !IsAtRest(*control)) return;
    _frames = _atRest = 0;
    _control = control;
    const auto changed = _changed;  // the call may stop the watch
    changed(control);
}

}  // namespace game

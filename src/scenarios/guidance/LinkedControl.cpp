#include "scenarios/guidance/LinkedControl.h"

#include <utility>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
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

void LinkedControl::Look() {
    Component* control = UILinkStorageManager().Get(_key);
    if (control && !control->IsActive()) control = nullptr;
    if (control == _control.Get()) return;
    _control = control;
    const auto changed = _changed;  // the call may stop the watch
    changed(control);
}

}  // namespace game

/*
 * Keeps an on/off state with its marks, and lets a toggle that goes on switch off the others of
 * its group. The group stores no list or current member: both are found through the scene tree at
 * each call, so toggles can come and go freely.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Toggle::Bind(Binder& bind) {
    Control::Bind(bind);
    bind("on", _on).Optional("mark", _mark).Optional("offMark", _offMark);
    ShowMarks();
}

void Toggle::ShowMarks() {
    if (_mark) _mark->SetActive(_on);
    if (_offMark) _offMark->SetActive(!_on);
}

void Toggle::Set(bool on, bool tell) {
    if (_on == on) return;
    _on = on;
    ShowMarks();
    ToggleGroup* group = on ? Group() : nullptr;
    if (group) {
        // References, since a hook may destroy other toggles.
        const std::vector<Toggle*> members = group->Members();
        // The others are set to off, which looks up no group, so this does not recurse further.
        // They tell their listeners before this toggle does, while its own state is already on.
        for (const Ref<Toggle>& other : std::vector<Ref<Toggle>>(members.begin(), members.end())) {
            if (other && other.Get() != this) other->Set(false, tell);
        }
    }
    if (tell) VALUE_CHANGED.Invoke(on);
}

ToggleGroup* Toggle::Group() const {
    return Object().GetInParents<ToggleGroup>();
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (!IsInteractable()) return;
    // In a group a click cannot switch off the toggle that is on, but CLICK is still raised.
    if (!_on || !Group()) SetOn(!_on);
    CLICK.Invoke();
}

std::vector<Toggle*> ToggleGroup::Members() const {
    std::vector<Toggle*> members = Object().GetAllInChildren<Toggle>(true);
    // Leaves out toggles that answer to another group nested below this one.
    std::erase_if(members, [this](const Toggle* toggle) { return toggle->Group() != this; });
    return members;
}

Toggle* ToggleGroup::Current() const {
    const std::vector<Toggle*> members = Members();
    const auto on = std::ranges::find_if(members, &Toggle::IsOn);
    return on != members.end() ? *on : nullptr;
}

}  // namespace engine

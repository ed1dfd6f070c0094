/*
 * Turns pointer events and the groups above into one usable state, and shows it by scale, greying
 * or a substitute object. Whether a control can be used is worked out afresh whenever it is asked,
 * by walking up the tree. The look is stored, so UpdateLook must run after a change. Presses and
 * releases go through SetPressed, which alone starts the scale tween.
 */
#include "engine/ui/Control.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {

constexpr float PressSeconds = 0.08f;
constexpr float ReleaseSeconds = 0.16f;

void Control::Bind(Binder& bind) {
    bind("interactable", _interactable)("greys", _greys)("pressScale", _pressScale);
    bind.Optional("disabledObject", _disabledObject);
}

bool Control::IsInteractable() const {
    if (!_interactable) return false;
    for (const SceneObject* object = &Object(); object; object = object->Parent()) {
        if (!object->Has(Scope)) continue;
        const auto* group = object->Get<CanvasGroup>();
        if (group && !group->IsInteractable()) return false;
    }
    return true;
}

void Control::SetInteractable(bool interactable) {
    if (_interactable == interactable) return;
    _interactable = interactable;
    UpdateLook();
}

void Control::UpdateLook() {
    const bool interactable = IsInteractable();
    // A control that is switched off under the finger springs back.
    if (!interactable) SetPressed(false);
    if (_disabledObject) _disabledObject->SetActive(!interactable);
    const bool greyed = !interactable && _greys && !_disabledObject;
    // Graphics are visited only when greying starts or ends.
    if (std::exchange(_greyed, greyed) == greyed) return;
    for (Graphic* graphic : Object().GetAllInChildren<Graphic>(true))
        graphic->Greyed = greyed;
}

float Control::Give() const {
    const bool moves = _pressing.IsRunning() || (_pressed && _pressScale != 1);
    return moves && _restScale.X != 0 ? Object().LocalScale().X / _restScale.X : 1;
}

void Control::OnEnable() {
    UpdateLook();
}

void Control::OnDisable() {
    SetPressed(false);
    // The release may just have begun a tween; finishing it at once leaves the object at its rest
    // scale.
    _pressing.Complete();
}

void Control::OnPointerDown(PointerEvent&) {
    if (!IsInteractable()) return;
    Engine::Input().Select(&Object());
    SetPressed(true);
}

void Control::OnPointerUp(PointerEvent&) {
    SetPressed(false);
}

void Control::SetPressed(bool pressed) {
    if (_pressed == pressed) return;
    _pressed = pressed;
    if (_pressScale == 1) return;
    // During a tween the scale is not the one at rest: pressing again at 0.97 would take that for
    // the rest size and shrink to 0.91.
    if (pressed && !_pressing.IsRunning()) _restScale = Object().LocalScale();
    _pressing.Kill();
    _pressing = Engine::Tweens().Scale(&Object(), pressed ? _restScale * _pressScale : _restScale,
                                       pressed ? PressSeconds : ReleaseSeconds);
    _pressing.With(pressed ? Ease::OutQuad : Ease::OutBack).Unscaled();
}

void Button::OnPointerClick(PointerEvent&) {
    if (IsInteractable()) CLICK.Invoke();
}

}  // namespace engine

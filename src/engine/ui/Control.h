#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"

namespace engine {

// The base of what the player operates: buttons, toggles, sliders, text fields. It is selected when it is
// pressed, gives way a little under the finger, and greys with all below it when it can't be used. If it has
// a "disabledObject", that appears instead.
class Control : public Component {
public:
    // Whether it can be used: its own switch and those of all groups above it are on.
    bool IsInteractable() const;
    void SetInteractable(bool interactable);
    bool IsPressed() const { return _pressed; }
    // Its size under the finger, as a part of its size at rest.
    float Give() const;

    // Called by the groups above when they have changed.
    void UpdateLook();

    // "interactable", "greys", "pressScale", "disabledObject"
    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    explicit Control(float pressScale, bool greys = true) : _greys(greys), _pressScale(pressScale) {}

private:
    void SetPressed(bool pressed);

    bool _interactable = true;
    bool _pressed = false;
    bool _greys;
    bool _greyed = false;

    Ref<SceneObject> _disabledObject;

    float _pressScale;  // 1: it does not move
    Vec2 _restScale;    // of the object, while a press changes it
    Tween _pressing;
};

class Button : public Control {
public:
    Button() : Control(0.94f) {}

    Event<> CLICK;

    void OnPointerClick(PointerEvent& event) override;
};

}  // namespace engine

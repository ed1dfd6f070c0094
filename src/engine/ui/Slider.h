#pragma once

#include "engine/ui/Control.h"

namespace engine {

// A value between two ends, set by dragging. With "interactable" off it is a progress bar, which
// lets touches pass. "fill" names the node that shows how much there is: an image in the mode "filled" is
// filled, anything else is stretched within its parent. "handle" names what moves with the value.
class Slider : public Control {
public:
    Slider() : Control(1, false) {}

    float Min() const { return _min; }
    float Max() const { return _max; }
    void SetRange(float min, float max);

    float Value() const { return _value; }
    void SetValue(float value) { Set(value, true); }
    void SetValueSilently(float value) { Set(value, false); }
    // The value between the ends, from 0 to 1.
    float Fraction() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }
    void SetFraction(float fraction) { SetValue(Lerp(_min, _max, fraction)); }

    Event<float> VALUE_CHANGED;

    // "min", "max", "wholeNumbers", "value", "vertical", "fill", "handle"
    void Bind(Binder& bind) override;
    bool TakesPointer() const override { return IsInteractable(); }
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

private:
    void Set(float value, bool tell);
    void Follow(const PointerEvent& event);
    void Show();

    float _min = 0, _max = 1, _value = 0;
    bool _whole = false;
    bool _vertical = false;
    Ref<SceneObject> _fill, _handle;
};

}  // namespace engine

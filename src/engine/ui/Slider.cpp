/*
 * Turns a touch into a fraction of the track, the fraction into a value, and the value into
 * anchors or a fill amount. Pointer events and the public setters all pass through Set, which
 * limits the value, redraws and then tells listeners.
 */
#include "engine/ui/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

namespace engine {

void Slider::Bind(Binder& bind) {
    Control::Bind(bind);
    bind("min", _min)("max", _max)("wholeNumbers", _whole)("value", _value)("vertical", _vertical);
    bind.Optional("fill", _fill).Optional("handle", _handle);
    Show();
}

void Slider::SetRange(float min, float max) {
    _min = min;
    _max = max;
    Set(_value, true);
    // Set returns early if the value stays, yet its fraction may not: 5 is half of 0 to 10 but a
    // quarter of 0 to 20.
    Show();
}

void Slider::Set(float value, bool tell) {
    // Clamped after rounding, so that rounding cannot leave the range: with ends 0 and 2.5, 2.5
    // rounds to 3 and comes back to 2.5. The ends are sorted because std::clamp needs them in
    // order.
    value = std::clamp(_whole ? std::round(value) : value, std::min(_min, _max), std::max(_min, _max));
    if (value == _value) return;
    _value = value;
    Show();
    if (tell) VALUE_CHANGED.Invoke(value);
}

void Slider::Show() {
    const Axis axis = _vertical ? Axis::Y : Axis::X;
    const float fraction = Fraction();
    const auto anchor = [&](SceneObject& object, float from) {
        UiRect& rect = *object.Rectangle();
        Vec2 min = rect.AnchorMin(), max = rect.AnchorMax();
        along(axis, min) = from;
        along(axis, max) = fraction;
        rect.SetAnchors(min, max);
    };
    Image* image = _fill ? _fill->Get<Image>() : nullptr;
    if (image && image->DrawMode == Image::Mode::Filled) {
        image->FillAmount = fraction;
    } else if (_fill) {
        anchor(*_fill, 0);
    }
    // Both anchors fall on the fraction, so the handle moves without being stretched.
    if (_handle) anchor(*_handle, fraction);
}

void Slider::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    Follow(event);
}

void Slider::OnDrag(PointerEvent& event) {
    Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable()) return;
    // The handle's middle can go as far as the rectangle that it moves in.
    const SceneObject* track = _handle ? _handle->Parent() : _fill ? _fill->Parent() : &Object();
    const Rect area = track->Rectangle()->Area();
    const Vec2 point = track->Rectangle()->FromScreen(event.Position);
    // On a track that begins at -100 and is 200 wide, a touch at 50 gives 0.75. Beyond the track
    // the clamp below holds the value at the end.
    const float fraction = _vertical ? (point.Y - area.Y) / area.Height : (point.X - area.X) / area.Width;
    SetFraction(std::clamp(fraction, 0.f, 1.f));
}

}  // namespace engine

/*
 * Shares one drag gesture between this view and _parentScrollRect. OnDrag tests each event with
 * IsEscaping and, when the answer changes, ends the drag on one side and begins it on the other.
 * _isParentScrolled records who holds the gesture.
 */
#include "sdk/support/overlay/ScrollRectNested.h"

#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"

namespace KelvorinSDK {

void ScrollRectNested::Bind(engine::Binder& bind) {
    ScrollView::Bind(bind);
    bind("_parentScrollRect", _parentScrollRect)("_minLimit", _minLimit)("_maxLimit", _maxLimit);
}

bool ScrollRectNested::IsEscaping(engine::Vec2 delta) {
    if (!HasMore()) return true;
    const engine::Vec2 at = NormalizedPosition();
    // With the default limits, a vertical view at at.Y = 0.9995 escapes for delta.Y = -3 but not
    // for +3; at 0.5 it does neither.
    return (Vertical && ((at.Y > _maxLimit.Y && delta.Y < 0) || (at.Y < _minLimit.Y && delta.Y > 0))) ||
           (Horizontal && ((at.X > _maxLimit.X && delta.X < 0) || (at.X < _minLimit.X && delta.X > 0)));
}

void ScrollRectNested::OnPotentialDrag(engine::PointerEvent& event) {
    _parentScrollRect->OnPotentialDrag(event);
    ScrollView::OnPotentialDrag(event);
}

void ScrollRectNested::OnDrag(engine::PointerEvent& event) {
    if (const bool isEscaping = IsEscaping(event.Delta); isEscaping != _isParentScrolled) {
        // Must run before the flag changes: it ends the drag on the side that still holds it.
        OnEndDrag(event);
        _parentScrollRect->StopMoving();
        _isParentScrolled = isEscaping;
        isEscaping ? _parentScrollRect->OnBeginDrag(event) : ScrollView::OnBeginDrag(event);
    }
    _isParentScrolled ? _parentScrollRect->OnDrag(event) : ScrollView::OnDrag(event);
}

void ScrollRectNested::OnEndDrag(engine::PointerEvent& event) {
    _isParentScrolled ? _parentScrollRect->OnEndDrag(event) : ScrollView::OnEndDrag(event);
    _isParentScrolled = false;
}

}  // namespace KelvorinSDK

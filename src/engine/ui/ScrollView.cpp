/*
 * Scrolls by shifting the content's anchored position within its parent, the viewport. No scroll
 * position is stored: Position reads it from where the content lies, so it still holds after other
 * code has moved the content. SetNormalizedPosition and Reveal both end in MoveTo, which raises
 * SCROLLED if the position changes.
 */
#include "engine/ui/ScrollView.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void ScrollView::Bind(Binder& bind) {
    ScrollArea::Bind(bind);
    bind("horizontal", Horizontal)("vertical", Vertical)("content", _content);
}

UiRect* ScrollView::Viewport() const {
    return _content ? _content->Object().Parent()->Rectangle() : nullptr;
}

double ScrollView::Position(Axis axis) {
    if (!_content) return 0;
    const Rect view = Viewport()->Area();
    const Rect content = _content->Area();
    const Vec2 at = _content->Object().LocalPosition().XY();
    return axis == Axis::X ? view.X - (at.X + content.X) : at.Y + content.Top() - view.Top();
}

double ScrollView::LastPosition(Axis axis) {
    if (!_content) return 0;
    return std::max(0.f, along(axis, _content->Size()) - along(axis, Viewport()->Size()));
}

void ScrollView::MoveTo(Axis axis, double position) {
    const double now = Position(axis);
    if (!_content || position == now) return;
    Vec2 anchored = _content->AnchoredPosition();
    // Scrolling on moves the content left or up: going from 50 to 80 takes 30 from x but adds 30
    // to y.
    along(axis, anchored) += float(axis == Axis::X ? now - position : position - now);
    _content->SetAnchoredPosition(anchored);
    SCROLLED.Invoke(NormalizedPosition());
}

Vec2 ScrollView::NormalizedPosition() {
    const auto fraction = [this](Axis axis) {
        const double last = LastPosition(axis);
        return last > 0 ? float(Position(axis) / last) : 0;
    };
    return {fraction(Axis::X), 1 - fraction(Axis::Y)};
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    // Laid out first, since LastPosition depends on the content's size.
    if (_content) _content->UpdateLayout();
    StopMoving();
    MoveTo(Axis::X, double(position.X) * LastPosition(Axis::X));
    MoveTo(Axis::Y, double(1 - position.Y) * LastPosition(Axis::Y));
}

void ScrollView::Reveal(const UiRect& part) {
    if (!_content) return;
    _content->UpdateLayout();
    StopMoving();
    const auto height = [&](float y) { return _content->Object().ToLocal(part.Object().ToWorld({0, y})).Y; };
    const double above = _content->Area().Top() - height(part.Area().Top());
    const double below = _content->Area().Top() - height(part.Area().Y) - Viewport()->Size().Y;
    // A part from 300 to 400 below the content's top, in a view of 200, gives 200 for below and
    // 300 for above: from 0 it scrolls to 200, from 500 back to 300, and anywhere between it
    // stays.
    const double wanted = std::min(std::max(Position(Axis::Y), below), above);
    MoveTo(Axis::Y, std::clamp(wanted, 0.0, LastPosition(Axis::Y)));
}

}  // namespace engine

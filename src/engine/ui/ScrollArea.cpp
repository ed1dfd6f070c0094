#include "engine/ui/ScrollArea.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr float KeptPerSecond = 0.135f;  // of the speed, while it glides
constexpr float SlowestGlide = 5;        // units a second
constexpr float SpringRate = 18;         // the higher, the faster it is back from beyond an end

// Beyond an end the content follows the finger less and less.
double Resist(double beyond, double size) {
    return (1 - 1 / (std::abs(beyond) * 0.55 / size + 1)) * size * (beyond < 0 ? -1 : 1);
}

}  // namespace

void ScrollArea::Bind(Binder& bind) {
    TouchArea::Bind(bind);
    bind("wheelStep", WheelStep);
}

Edges ScrollArea::Hidden() {
    const auto before = [&](Axis axis) { return float(std::max(Position(axis), 0.0)); };
    const auto behind = [&](Axis axis) { return float(std::max(LastPosition(axis) - Position(axis), 0.0)); };
    return {before(Axis::X), behind(Axis::Y), behind(Axis::X), before(Axis::Y)};
}

void ScrollArea::OnDisable() {
    TouchArea::OnDisable();
    _dragged = false;
    _velocity = {};
}

// A finger on a gliding list only stops it. Buttons that lie in front of the list still work.
void ScrollArea::OnPotentialDrag(PointerEvent& event) {
    constexpr float LooksStill = 200;  // units a second
    const bool isInside = event.Over && event.Over->IsChildOf(Object());
    if (isInside && _velocity.Length() > LooksStill) event.ClickTarget = nullptr;
    _velocity = {};
}

// A drag along the way that it does not scroll belongs to the scroll area around it, if there is one.
bool ScrollArea::HandsOn(PointerEvent& event) const {
    const Vec2 way = event.Position - event.PressPosition;
    if (Moves(std::abs(way.X) > std::abs(way.Y) ? Axis::X : Axis::Y)) return false;
    const SceneObject* parent = Object().Parent();
    const auto* around = parent ? parent->GetInParents<ScrollArea>() : nullptr;
    if (!around || event.DragTarget != Ref<SceneObject>(&Object())) return false;
    event.DragTarget = &around->Object();
    Input::Execute(&around->Object(), event, PointerKind::BeginDrag);
    return true;
}

void ScrollArea::OnBeginDrag(PointerEvent& event) {
    if (HandsOn(event)) return;
    if (!Horizontal && !Vertical) return;
    StopMoving();
    _dragged = true;
    _grabbed = Object().Rectangle()->FromScreen(event.Position);
    for (const Axis axis : {Axis::X, Axis::Y})
        _grabbedPosition[int(axis)] = _lastPosition[int(axis)] = Position(axis);
    BEGIN_DRAG.Invoke(event);
}

void ScrollArea::OnDrag(PointerEvent& event) {
    if (!_dragged) return;
    const Vec2 moved = Object().Rectangle()->FromScreen(event.Position) - _grabbed;
    for (const Axis axis : {Axis::X, Axis::Y}) {
        if (!Moves(axis)) continue;
        const double wanted = _grabbedPosition[int(axis)] + (axis == Axis::X ? -moved.X : moved.Y);
        const double inside = std::clamp(wanted, 0.0, LastPosition(axis));
        const double size = std::max(1.f, along(axis, Area().Size()));
        MoveTo(axis, inside + Resist(wanted - inside, size));
    }
}

void ScrollArea::OnEndDrag(PointerEvent& event) {
    if (!_dragged) return;
    _dragged = false;
    END_DRAG.Invoke(event);
}

void ScrollArea::OnScroll(PointerEvent& event) {
    const Axis axis = Vertical ? Axis::Y : Axis::X;
    if (!Moves(axis) || WheelStep == 0) {
        const SceneObject* parent = Object().Parent();
        if (auto* around = parent ? parent->GetInParents<ScrollArea>() : nullptr) around->OnScroll(event);
        return;
    }
    StopMoving();
    const double wanted = Position(axis) - double(event.Scroll.Y) * WheelStep;
    MoveTo(axis, std::clamp(wanted, 0.0, LastPosition(axis)));
}

void ScrollArea::OnLateUpdate() {
    const float seconds = Engine::Frame().UnscaledDelta();
    if (seconds <= 0) return;
    for (const Axis axis : {Axis::X, Axis::Y}) {
        if (_dragged) {
            // The speed of the last tenth of a second or so.
            const double position = Position(axis);
            const auto speed = float((position - _lastPosition[int(axis)]) / seconds);
            along(axis, _velocity) = Lerp(along(axis, _velocity), speed, std::min(1.f, seconds * 10));
            _lastPosition[int(axis)] = position;
        } else if (Moves(axis)) {
            Glide(axis, seconds);
        }
    }
}

void ScrollArea::Glide(Axis axis, float seconds) {
    float& velocity = along(axis, _velocity);
    const double position = Position(axis);
    const double end = std::clamp(position, 0.0, LastPosition(axis));
    if (std::abs(position - end) > 0.01) {
        // A spring without swing, back to the end.
        const double beyond = position - end;
        const double push = velocity + SpringRate * beyond;
        const double left = std::exp(-SpringRate * seconds);
        const double now = (beyond + push * seconds) * left;
        velocity = float((velocity - SpringRate * push * seconds) * left);
        const bool there = std::abs(now) < 0.5;
        if (there) velocity = 0;
        MoveTo(axis, there ? end : end + now);
    } else if (velocity != 0) {
        velocity *= std::pow(KeptPerSecond, seconds);
        if (std::abs(velocity) < SlowestGlide) velocity = 0;
        MoveTo(axis, position + double(velocity) * seconds);
    }
}

}  // namespace engine

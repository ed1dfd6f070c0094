#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Graphic.h"

namespace engine {

// The base of what scrolls under the finger: it follows a drag, glides on when it is let go, gives at the
// ends and springs back. Positions count from the left or the top, in canvas units. A child that takes
// the drags itself can hand them on by calling the pointer hooks.
class ScrollArea : public TouchArea {
public:
    // The directions in which the player can scroll; code can in any case.
    bool Horizontal = false, Vertical = false;
    float WheelStep = 120;  // for one notch

    Event<PointerEvent&> BEGIN_DRAG;
    Event<PointerEvent&> END_DRAG;

    // How much of the content lies beyond each edge.
    Edges Hidden();
    // Whether there is more content than fits in.
    bool HasMore() { return LastPosition(Axis::X) > 0 || LastPosition(Axis::Y) > 0; }

    // Whether it moves without a finger on it.
    virtual bool IsMoving() const { return !_dragged && _velocity != Vec2(); }
    Vec2 Velocity() const { return _velocity; }  // in units a second
    // Called while END_DRAG is raised, it also keeps the content from gliding on.
    virtual void StopMoving() { _velocity = {}; }

    void Bind(Binder& bind) override;  // "wheelStep"
    void OnDisable() override;
    void OnLateUpdate() override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

protected:
    virtual double Position(Axis axis) = 0;
    virtual double LastPosition(Axis axis) = 0;  // 0 when all of it is in view
    virtual void MoveTo(Axis axis, double position) = 0;

private:
    bool Moves(Axis axis) const { return axis == Axis::X ? Horizontal : Vertical; }
    bool HandsOn(PointerEvent& event) const;
    void Glide(Axis axis, float seconds);

    bool _dragged = false;
    Vec2 _grabbed;               // where the finger took hold, in the object's space
    double _grabbedPosition[2];  // where it had scrolled to then
    double _lastPosition[2];     // in the frame before
    Vec2 _velocity;
};

}  // namespace engine

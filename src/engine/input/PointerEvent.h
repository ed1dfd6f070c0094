#pragma once

#include <cstdint>

#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// What can happen to an object under a pointer. Each has its hook in Component, in the same order.
enum class PointerKind : uint8_t {
    Enter,
    Exit,
    Down,
    Up,
    Click,
    PotentialDrag,
    BeginDrag,
    Drag,
    EndDrag,
    Scroll
};

// A finger, or the mouse: one live record that follows it and goes with all its events. Whoever keeps a Ref
// to it can ask at any time where the pointer is. The targets may be changed while it is down, which
// hands the rest of the gesture over to another object.
class PointerEvent : public Tracked {
public:
    int Finger = 0;  // 0 is the mouse, or the first finger

    // On the screen, in pixels from the lower left corner.
    Vec2 Position;
    Vec2 Delta;  // since the last frame, so zero while the pointer rests
    Vec2 PressPosition;
    Vec2 Scroll;  // how far the wheel was turned; up is positive

    bool IsDown = false;
    bool IsDragging = false;
    bool IsCancelled = false;  // taken away by the system, as for a call, and not released: that is no tap

    Ref<SceneObject> Over;         // the front-most object under the pointer
    Ref<SceneObject> PressTarget;  // gets the up
    Ref<SceneObject> ClickTarget;  // gets a click if the pointer is released over it
    Ref<SceneObject> DragTarget;   // gets the drag events
};

}  // namespace engine

#pragma once

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace game {

class MapObjectBase;

// Turns what a finger does on a map object, or on the ground, into a tap, a hold or a drag, and tells the
// location's input, which knows what that means at the moment.
class MapObjectTouchController : public Component {
public:
    void OnCreate() override;
    void OnDisable() override;
    void OnPointerEnter(PointerEvent& pointer) override;
    void OnPointerDown(PointerEvent& pointer) override;
    void OnPointerUp(PointerEvent& pointer) override;
    void OnBeginDrag(PointerEvent& pointer) override;
    void OnDrag(PointerEvent& pointer) override;

    // Touches go to the object that this one lies in.
    void SetPassesOn() { _passesOn = true; }
    bool TakesPointer() const override { return !_passesOn; }

    // The object only lets the map be dragged.
    void SetNoTouch() { _isNoTouch = true; }
    bool IsNoTouch() const { return _isNoTouch; }

private:
    Routine FollowPress(Ref<PointerEvent> pointer);
    Routine WaitForHold(Ref<PointerEvent> pointer);
    void TapGround(PointerEvent& pointer);

    Ref<MapObjectBase> _mapObject;  // null on the ground
    bool _isNoTouch = false;
    bool _passesOn = false;
    bool _isPressed = false;  // and not dragged, held or released yet
    bool _isHeld = false;     // until the finger leaves
    int _presses = 0;
    Vec2 _dragPosition;
};

}  // namespace game

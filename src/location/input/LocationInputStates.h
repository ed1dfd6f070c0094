#pragma once

#include <array>
#include <memory>

#include "engine/base/Ref.h"
#include "location/input/LocationInputHandler.h"

namespace game {

// What touches do in one state of the location's input. Where a state says nothing, a touch does nothing, and
// a drag moves the map.
class LocationInputState {
public:
    explicit LocationInputState(LocationInputHandler& handler) : _handler(handler) {}
    virtual ~LocationInputState() = default;

    virtual LocationInputHandlerState State() const = 0;
    virtual bool IsHoldPressAvailable() const { return false; }

    virtual void OnPointerDown(PointerEvent&, MapObjectBase&) {}
    virtual void OnPointerClickUp() {}
    virtual void OnPointerUp(PointerEvent&, MapObjectBase&) {}
    virtual void OnPointerUpOnGround(PointerEvent&) {}
    virtual void OnBeginDrag(PointerEvent&) {}
    virtual void OnDrag(PointerEvent& pointer, MapObjectBase&) { _handler.CameraMove.Invoke(pointer); }
    virtual void OnDragGround(PointerEvent& pointer) { _handler.CameraMove.Invoke(pointer); }
    virtual void OnPointerEnter(MapObjectBase&) {}
    virtual void OnHoldPress(MapObjectBase&) {}
    virtual void OnPointerOverMapObject(PointerEvent&, MapObjectBase&) {}

    Ref<MapObjectBase> CurrentMapObject;  // the object that is touched or placed, or was last

protected:
    LocationInputHandler& _handler;
};

// One for each state, in the order of LocationInputHandlerState.
std::array<std::unique_ptr<LocationInputState>, 6> MakeLocationInputStates(LocationInputHandler& handler);

}  // namespace game

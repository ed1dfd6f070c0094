#pragma once

#include "editor/LocationItem.h"
#include "engine/base/Event.h"
#include "engine/input/PointerEvent.h"

namespace editor {

// The pointer over the location, in cells. Drags and the middle button move the camera, and the wheel brings
// it nearer, but for drags that paint.
class LocationInput : public Component {
public:
    bool Paints = false;

    Event<Vec2Int, LocationItem*> Click;  // with what was hit, if anything
    Event<Vec2Int> PositionChange;        // the pointer is over another cell
    // A drag that paints, for every cell; the number is that of the drag.
    Event<int, Vec2Int> Drag;

    void OnPointerEnter(PointerEvent&) override { _isOver = true; }
    void OnPointerExit(PointerEvent&) override { _isOver = false; }
    void OnPointerDown(PointerEvent&) override { ++_actionId; }
    void OnPointerClick(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;
    void OnUpdate() override;

private:
    void MoveCamera(Vec2 pixels);

    bool _isOver = false;
    int _actionId = 0;
    Vec2Int _lastDragPosition, _lastPointerPosition;
    Vec2 _pointer;
};

}  // namespace editor

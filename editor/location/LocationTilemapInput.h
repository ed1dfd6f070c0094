#pragma once

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

namespace editor {

using namespace engine;

// The pointer over the location, in cells. It sits above all that stands there, and so gets what the items
// leave.
class LocationTilemapInput : public Component {
public:
    Event<Vec2Int> PointerEnter;
    Event<> PointerExit;
    Event<Vec2Int> Click;
    Event<int, Vec2Int> Drag;  // every new cell that a drag crosses, with the number of the press
    Event<Vec2Int> PositionChange;
    Event<> Dismiss;            // a click of the right or the middle button
    Event<float, Vec2> Scroll;  // the notches of the wheel, and the point of the screen

    bool IsOver() const { return _pointerOver; }
    bool IsDragging() const { return _isDragging; }
    Vec2Int CellUnderPointer() const;

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent&) override { _isDragging = true; }
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent&) override { _isDragging = false; }
    void OnScroll(PointerEvent& event) override { Scroll.Invoke(event.Scroll.Y, event.Position); }
    void OnUpdate() override;

private:
    void FollowDismiss();

    bool _pointerOver = false, _isDragging = false;
    int _actionId = 0;
    int _lastDrag = 0;
    bool _isDismissing = false;
    Vec2 _dismissPosition, _lastDragPosition;
    Vec2Int _lastPointerPosition;
};

}  // namespace editor

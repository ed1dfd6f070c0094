#include "editor/location/LocationTilemapInput.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/world/IsoWorld.h"

namespace editor {
namespace {

Vec2Int CellAt(Vec2 screen) {
    const Vec2 place = IsoWorld::FromPlane(Camera::Main()->ScreenToWorld(screen));
    return {int(std::floor(place.X)), int(std::floor(place.Y))};
}

}  // namespace

Vec2Int LocationTilemapInput::CellUnderPointer() const {
    return CellAt(Engine::Input().PointerPosition());
}

void LocationTilemapInput::OnPointerEnter(PointerEvent& event) {
    if (std::exchange(_pointerOver, true)) return;
    _lastPointerPosition = CellAt(event.Position);
    PointerEnter.Invoke(_lastPointerPosition);
}

void LocationTilemapInput::OnPointerExit(PointerEvent&) {
    _pointerOver = false;
    PointerExit.Invoke();
}

void LocationTilemapInput::OnPointerDown(PointerEvent&) {
    Engine::Input().Select(nullptr);
    ++_actionId;
}

void LocationTilemapInput::OnPointerClick(PointerEvent& event) {
    Click.Invoke(CellAt(event.Position));
}

void LocationTilemapInput::OnDrag(PointerEvent& event) {
    const auto report = [&](Vec2Int cell) {
        if (_lastDrag == _actionId && cell == _lastDragPosition) return;
        _lastDrag = _actionId;
        _lastDragPosition = cell;
        Drag.Invoke(_actionId, cell);
    };
    if (_lastDrag != _actionId) report(CellAt(event.PressPosition));
    report(CellAt(event.Position));
}

// The same buttons move the map when they are dragged.
void LocationTilemapInput::FollowDismiss() {
    const Input& input = Engine::Input();
    if (input.WentDown(Key::MiddleMouse)) {
        _isDismissing = _pointerOver;
        _dismissPosition = input.PointerPosition();
    }
    if ((input.PointerPosition() - _dismissPosition).Length() > input.DragThreshold) _isDismissing = false;
    if (_isDismissing && !input.IsHeld(Key::MiddleMouse)) {
        _isDismissing = false;
        Dismiss.Invoke();
    }
}

void LocationTilemapInput::OnUpdate() {
    FollowDismiss();
    if (!_pointerOver) return;
    const Vec2Int cell = CellUnderPointer();
    if (cell != std::exchange(_lastPointerPosition, cell)) PositionChange.Invoke(cell);
}

}  // namespace editor

/*
 * Translates the pointer over the map into events about tiles. Enter, click and move give the tile
 * under the pointer, and a drag gives each tile it crosses, with a number that OnPointerDown
 * renews for each press. OnUpdate looks for what no pointer event tells: a new tile under the
 * pointer, and a dismissing click.
 */
#include "editor/location/LocationTilemapInput.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/world/IsoWorld.h"

namespace editor {
namespace {

Vec2 PlaceAt(Vec2 screen) {
    return IsoWorld::FromPlane(Camera::Main()->ScreenToWorld(screen));
}

Vec2Int CellOf(Vec2 place) {
    // Floor and not a plain cast, which would put -0.3 into tile 0 instead of -1.
    return {int(std::floor(place.X)), int(std::floor(place.Y))};
}

Vec2Int CellAt(Vec2 screen) {
    return CellOf(PlaceAt(screen));
}

// Every tile on the way from one place to another, each beside the one before.
template <class Function>
void ForEachCellBetween(Vec2 from, Vec2 to, Function function) {
    // The first tile isn't reported, so nothing is called when both places share one. An axis that
    // has reached its last value isn't moved again, so the walk ends.
    const Vec2Int last = CellOf(to);
    for (Vec2Int cell = CellOf(from); cell != last;) {
        const bool isRight = cell.X < last.X, isUp = cell.Y < last.Y;
        // Which border of the tile the line reaches first.
        const float x = std::abs((float(cell.X + isRight) - from.X) * (to.Y - from.Y));
        // Both ways are multiplied out, which avoids dividing by zero on a straight line. From
        // (0.5, 0.5) to (2.5, 1.2), x is 0.35 and y is 1, so the step goes right; then x is 1.05
        // and y still 1, so it goes up. The tiles are (1, 0), (1, 1) and (2, 1).
        const float y = std::abs((float(cell.Y + isUp) - from.Y) * (to.X - from.X));
        if (cell.Y == last.Y || (cell.X != last.X && x < y)) {
            cell.X += isRight ? 1 : -1;
        } else {
            cell.Y += isUp ? 1 : -1;
        }
        function(cell);
    }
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
    // The first drag event of a press also reports the tile where the button went down, which the
    // walk below leaves out.
    if (std::exchange(_lastDrag, _actionId) != _actionId) {
        _lastDragPosition = PlaceAt(event.PressPosition);
        Drag.Invoke(_actionId, CellOf(_lastDragPosition));
    }
    // A quick hand crosses several tiles within a frame.
    const Vec2 from = std::exchange(_lastDragPosition, PlaceAt(event.Position));
    ForEachCellBetween(from, _lastDragPosition, [&](Vec2Int cell) { Drag.Invoke(_actionId, cell); });
}

// A click of the right or the middle button dismisses, but a drag with them moves the map.
void LocationTilemapInput::FollowDismiss() {
    const Input& input = Engine::Input();
    if (input.WentDown(Key::MiddleMouse)) {
        _isDismissing = _pointerOver;
        _dismissPosition = input.PointerPosition();
    }
    // Once the pointer has gone too far, coming back doesn't make it a click again.
    if ((input.PointerPosition() - _dismissPosition).Length() > input.DragThreshold) _isDismissing = false;
    if (_isDismissing && !input.IsHeld(Key::MiddleMouse)) {
        _isDismissing = false;
        Dismiss.Invoke();
    }
}

void LocationTilemapInput::OnUpdate() {
    // Runs even when the pointer has left the map, or a release there would go unnoticed.
    FollowDismiss();
    if (!_pointerOver) return;
    const Vec2Int cell = CellUnderPointer();
    // The tile is worked out anew each frame, so a map that moves under a resting pointer counts
    // as well.
    if (cell != std::exchange(_lastPointerPosition, cell)) PositionChange.Invoke(cell);
}

}  // namespace editor

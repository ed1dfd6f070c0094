/*
 * Turns the pointer's events into cells and camera moves. A press numbers the drag that follows,
 * and a painting drag reports a cell only when it changes. Hover is compared each frame, so a
 * camera move under a still pointer counts too.
 */
#include "editor/LocationInput.h"

#include <algorithm>
#include <cmath>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace editor {
namespace {

// Floored, not cast: a cast goes towards zero and would put -0.3 in cell 0 instead of -1.
Vec2Int CellAt(Vec2 screen) {
    const Vec2 place = IsoWorld::FromPlane(Camera::Main()->ScreenToWorld(screen));
    return {int(std::floor(place.X)), int(std::floor(place.Y))};
}

}  // namespace

void LocationInput::OnPointerClick(PointerEvent& event) {
    Engine::Input().Select(nullptr);
    Click.Invoke(CellAt(event.Position), event.Over ? event.Over->GetInParents<LocationItem>() : nullptr);
}

void LocationInput::OnDrag(PointerEvent& event) {
    if (!Paints) return MoveCamera(event.Delta);
    const Vec2Int cell = CellAt(event.Position);
    if (cell == std::exchange(_lastDragPosition, cell)) return;
    Drag.Invoke(_actionId, cell);
}

void LocationInput::OnScroll(PointerEvent& event) {
    Camera& camera = *Camera::Main();
    camera.SetOrthographicSize(std::clamp(camera.OrthographicSize() - event.Scroll.Y * 0.8f, 3.f, 20.f));
}

void LocationInput::OnUpdate() {
    // Updated even when the pointer is outside, so the camera doesn't jump on its return.
    const Vec2 last = std::exchange(_pointer, Engine::Input().PointerPosition());
    if (!_isOver) return;
    if (Engine::Input().IsHeld(Key::MiddleMouse)) MoveCamera(_pointer - last);
    const Vec2Int cell = CellAt(_pointer);
    if (cell != std::exchange(_lastPointerPosition, cell)) PositionChange.Invoke(cell);
}

void LocationInput::MoveCamera(Vec2 pixels) {
    SceneObject& camera = Camera::Main()->Object();
    // A view 10 high on 1000 pixels gives 0.01, so a drag of 50 pixels moves the camera 0.5 the
    // other way.
    const float perPixel = Camera::Main()->View().Height / float(Engine::Renderer().ScreenSize().Y);
    camera.SetWorldPosition(camera.WorldPosition() - pixels * perPixel);
}

}  // namespace editor

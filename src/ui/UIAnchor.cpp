/*
 * Makes anchors that work out their place anew at each call to Position, so they follow what
 * moves. Each factory stores a function that returns a point in the world of the interface. Points
 * on the location pass through both cameras.
 */
#include "ui/UIAnchor.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiRect.h"

namespace game {

std::optional<Vec2> UIAnchor::FromLocation(Vec3 point) {
    const Camera* camera = Camera::Main();
    if (!camera) return std::nullopt;
    return Camera::Ui().ScreenToWorld(camera->WorldToScreen(point.XY()));
}

float UIAnchor::Scale() const {
    constexpr float Smallest = 0.55f;  // anything smaller is hard to tap
    const Camera* camera = _isOnLocation ? Camera::Main() : nullptr;
    if (!camera) return 1;
    // With an interface size of 5, a map camera of 8 gives 0.625, one of 20 is held at 0.55 and
    // one of 4 at 1.
    return std::clamp(Camera::Ui().OrthographicSize() / camera->OrthographicSize(), Smallest, 1.f);
}

UIAnchor UIAnchor::Location(Vec3 point) {
    return UIAnchor([point] { return FromLocation(point); }, true);
}

UIAnchor UIAnchor::Screen(Vec2 pixel) {
    return UIAnchor([pixel] { return std::optional(Camera::Ui().ScreenToWorld(pixel)); });
}

UIAnchor UIAnchor::Control(const SceneObject& control) {
    // Holds a Ref, so a control that is gone yields no position.
    return UIAnchor([control = Ref(&control)]() -> std::optional<Vec2> {
        if (!control) return std::nullopt;
        return control->WorldPosition().XY();
    });
}

UIAnchor UIAnchor::Above(const SceneObject& control) {
    return UIAnchor([control = Ref(&control)]() -> std::optional<Vec2> {
        if (!control) return std::nullopt;
        const Rect area = control->Rectangle()->Area();
        return control->ToWorld(Vec2{area.Center().X, area.Top()});
    });
}

}  // namespace game

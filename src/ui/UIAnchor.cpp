#include "ui/UIAnchor.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace game {

std::optional<Vec2> UIAnchor::FromLocation(Vec3 point) {
    const Camera* camera = Camera::Main();
    if (!camera) return std::nullopt;
    return Camera::Ui().ScreenToWorld(camera->WorldToScreen(point.XY()));
}

UIAnchor UIAnchor::Location(Vec3 point) {
    return UIAnchor([point] { return FromLocation(point); });
}

UIAnchor UIAnchor::Screen(Vec2 pixel) {
    return UIAnchor([pixel] { return std::optional(Camera::Ui().ScreenToWorld(pixel)); });
}

UIAnchor UIAnchor::Control(const SceneObject& control) {
    return UIAnchor([control = Ref(&control)]() -> std::optional<Vec2> {
        if (!control) return std::nullopt;
        return control->WorldPosition().XY();
    });
}

}  // namespace game

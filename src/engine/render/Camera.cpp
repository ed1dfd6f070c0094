/*
 * Keeps the renderer's list of enabled cameras and converts between world, screen and viewport
 * positions. OnEnable appends and OnDisable erases, so the end of the list holds the camera
 * enabled last, and Main and Ui search from there. The conversions all derive from View, which
 * follows from the object's position, the size and the screen's shape.
 */
#include "engine/render/Camera.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

constexpr Vec2 ReferenceView{27.32f, 15.36f};

Camera* LastOf(const std::vector<Camera*>& cameras, Camera::Subject subject) {
    const auto found = std::find_if(cameras.rbegin(), cameras.rend(),
                                    [&](const Camera* camera) { return camera->Draws() == subject; });
    return found != cameras.rend() ? *found : nullptr;
}

}  // namespace

Camera* Camera::Main() {
    return LastOf(Engine::Renderer()._cameras, Subject::World);
}

// The object is inactive while the fields are set, so that OnEnable finds the right subject.
// Listed as a world camera, it would be returned by Main and missed by the next call here.
Camera& Camera::Ui() {
    if (Camera* camera = LastOf(Engine::Renderer()._cameras, Subject::Ui)) return *camera;
    SceneObject& object = Engine::Scenes().SurvivingRoot().AddChild("UI camera");
    object.SetActive(false);
    Camera& camera = object.Add<Camera>();
    camera._subject = Subject::Ui;
    camera._standIn = true;
    object.SetActive(true);
    return camera;
}

void Camera::Bind(Binder& bind) {
    // The names stand in the order of Subject's values.
    bind("draws", _subject, {"world", "ui"})("size", _size)("order", _order)("background", Background);
}

void Camera::OnEnable() {
    std::vector<Camera*>& cameras = Engine::Renderer()._cameras;
    Camera* other = LastOf(cameras, _subject);
    cameras.push_back(this);
    if (other && other->_standIn) other->Object().Destroy();
}

void Camera::OnDisable() {
    std::erase(Engine::Renderer()._cameras, this);
}

float Camera::OrthographicSize() const {
    if (_size > 0) return _size;
    // On a 4:3 screen the width decides: 27.32 / 1.333 is 20.49, so half is about 10.25. On a 2:1
    // screen it would need only 13.66, so the height decides and half is 7.68.
    return std::max(ReferenceView.Y, ReferenceView.X / Aspect()) / 2;
}

float Camera::Aspect() const {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    return float(screen.X) / float(screen.Y);
}

Rect Camera::View() const {
    const Vec2 half{OrthographicSize() * Aspect(), OrthographicSize()};
    const Vec2 center = Object().WorldPosition().XY();
    return Rect::Between(center - half, center + half);
}

Affine Camera::ToScreen() const {
    const Rect view = View();
    // One scale serves both directions because the view has the screen's proportions. With 1080
    // pixels for 10.8 units it is 100, and the view's lower left corner lands on pixel 0, 0.
    const float scale = float(Engine::Renderer().ScreenSize().Y) / view.Height;
    return {{scale, 0}, {0, scale}, view.Min() * -scale};
}

Vec2 Camera::WorldToScreen(Vec2 world) const {
    return ToScreen().Apply(world);
}
Vec2 Camera::ScreenToWorld(Vec2 screen) const {
    return ToScreen().Inverse().Apply(screen);
}
Vec2 Camera::WorldToViewport(Vec2 world) const {
    const Rect view = View();
    return {(world.X - view.X) / view.Width, (world.Y - view.Y) / view.Height};
}
Vec2 Camera::ViewportToWorld(Vec2 viewport) const {
    const Rect view = View();
    return view.Min() + viewport * view.Size();
}

}  // namespace engine

/*
 * Decides which objects the pointer hits in the world. A collider is everywhere, or a polygon of
 * points, or takes the shape of a sprite, and both Bounds and Contains ask in this order. Raycast
 * walks the renderer's draw lists at the point and collects the objects whose collider contains
 * it.
 */
#include "engine/world/Collider.h"

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Collider::Bind(Binder& bind) {
    Drawable::Bind(bind);
    bind("points", _points)("everywhere", _everywhere);
}

void Collider::OnCreate() {
    // The sprite is looked up only here, and only if there is no other shape. Points that are set
    // later take precedence over it.
    if (!_points.empty() || _everywhere) return;
    _picture = Object().GetInParents<SpriteView>();
    if (!_picture) _picture = Object().GetInChildren<SpriteView>(true);
}

void Collider::SetPoints(std::vector<Vec2> points) {
    _points = std::move(points);
    Change();
}

Rect Collider::Bounds() const {
    constexpr float Far = 1e6f;
    if (_everywhere) return {-Far, -Far, 2 * Far, 2 * Far};
    if (_points.empty()) return _picture ? _picture->Bounds() : Rect();
    Vec2 min = Object().ToWorld(_points.front()), max = min;
    for (const Vec2 point : _points) {
        // Each corner is transformed by itself, since a turned shape has another box than its
        // turned box.
        const Vec2 at = Object().ToWorld(point);
        min = {std::min(min.X, at.X), std::min(min.Y, at.Y)};
        max = {std::max(max.X, at.X), std::max(max.Y, at.Y)};
    }
    return Rect::Between(min, max);
}

bool Collider::Contains(Vec2 world) const {
    if (_everywhere) return true;
    if (_points.empty()) return _picture && _picture->IsSolidAt(world);
    if (!Object().World().HasArea()) return false;
    // A ray to the right leaves the shape once more than it enters it.
    const Vec2 point = Object().ToLocal(world);
    bool inside = false;
    for (size_t i = 0, last = _points.size() - 1; i < _points.size(); last = i++) {
        const Vec2 a = _points[i], b = _points[last];
        // Only edges with one end above the ray and the other not above it count. This leaves out
        // level edges, which would divide by zero, and counts a corner at the ray's height
        // correctly. In a square from (0, 0) to (2, 2), the point (1, 1) crosses only the right
        // edge and is inside.
        if ((a.Y > point.Y) == (b.Y > point.Y)) continue;
        if (point.X < a.X + (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y)) inside = !inside;
    }
    return inside;
}

void Collider::Raycast(Vec2 screen, std::vector<Ref<SceneObject>>& hits) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vec2 world = camera->ScreenToWorld(screen);
    const auto visit = [&](const auto& self, DrawList& list) -> void {
        list.VisitAt(world, [&](Drawable& drawable) {
            // A group's members are visited in the group's place, so their hits keep the order of
            // drawing. The lambda gets itself as an argument to be able to recurse.
            if (auto* group = dynamic_cast<SortingGroup*>(&drawable)) return self(self, group->Members());
            const auto* collider = dynamic_cast<const Collider*>(&drawable);
            if (collider && collider->Contains(world)) hits.emplace_back(&drawable.Object());
        });
    };
    visit(visit, Engine::Renderer().World());
}

}  // namespace engine

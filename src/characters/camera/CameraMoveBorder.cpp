/*
 * Compares the edges of the camera's view with the location's bounds, to limit drags and flings
 * and to lead the camera back. A drag asks which part of its step may pass, a fling takes a factor
 * for its speed, and CheckBorder starts the easing once they are over. Clamp is the hard limit
 * behind them. The tests look at edges, but what moves is the camera's centre, so the targets
 * include half the view's size.
 */
#include "characters/camera/CameraMoveBorder.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace game {

CameraMoveBorder::CameraMoveBorder(Camera& camera, const CameraConfig& config)
    : _camera(&camera), _config(config) {}

// A view beyond a bound counts as in its zone too. Opposite flags are both set when the view is
// nearly as large as the bounds.
CameraMoveBorder::Zones CameraMoveBorder::GetZones() const {
    const Rect view = _camera->View(), &bounds = _config.Bounds;
    const float zone = _config.BorderCriticalOffset;
    return {view.X <= bounds.X + zone, view.Right() >= bounds.Right() - zone,
            view.Top() >= bounds.Top() - zone, view.Y <= bounds.Y + zone};
}

Vec2 CameraMoveBorder::CalculateResistance(Vec2 offset) const {
    const Zones zones = GetZones();
    // A view that reaches into the zones of both sides can still be dragged to one of them.
    const bool stopsX = zones.Left ? offset.X < 0 : zones.Right && offset.X > 0;
    const bool stopsY = zones.Top ? offset.Y > 0 : zones.Bottom && offset.Y < 0;
    return {stopsX ? 0 : offset.X, stopsY ? 0 : offset.Y};
}

// A fling fades out towards the left and lower borders, and stops at once at the others.
Vec2 CameraMoveBorder::GetResistanceVector() const {
    const Rect view = _camera->View(), &bounds = _config.Bounds;
    const Zones zones = GetZones();
    // With a critical offset of 2, a view 0.5 inside the left bound gets 0.25, and one beyond it
    // 0. StepMomentum multiplies this in at every step, so the slowing adds up.
    const auto fade = [&](float distance) {
        return std::clamp(distance / _config.BorderCriticalOffset, 0.f, 1.f);
    };
    return {zones.Left    ? fade(view.X - bounds.X)
            : zones.Right ? 0
                          : 1,
            zones.Top      ? 0
            : zones.Bottom ? fade(view.Y - bounds.Y)
                           : 1};
}

void CameraMoveBorder::CheckBorder() {
    const Rect view = _camera->View(), &bounds = _config.Bounds;
    const Zones zones = GetZones();
    const float depth = _config.RestDistance();
    const float time = _config.MoveBorderReturnTime;
    // Each axis that stops gliding calls this, so a return under way is left alone rather than
    // begun anew. With both zones reached, the left one decides.
    if ((zones.Left || zones.Right) && !_returnX.IsRunning()) {
        const float x =
            zones.Left ? bounds.X + view.Width / 2 + depth : bounds.Right() - view.Width / 2 - depth;
        _returnX = Engine::Tweens().MoveWorldX(&_camera->Object(), x, time).With(_config.MoveEaseType);
    }
    if ((zones.Top || zones.Bottom) && !_returnY.IsRunning()) {
        const float y =
            zones.Top ? bounds.Top() - view.Height / 2 - depth : bounds.Y + view.Height / 2 + depth;
        _returnY = Engine::Tweens().MoveWorldY(&_camera->Object(), y, time).With(_config.MoveEaseType);
    }
}

Vec2 CameraMoveBorder::CalculateRestrictionPosition(Vec2 position) const {
    return Within(position, 0);
}

Vec2 CameraMoveBorder::CalculateRestPosition(Vec2 position) const {
    return Within(position, _config.RestDistance());
}

Vec2 CameraMoveBorder::Within(Vec2 position, float distance) const {
    const Vec2 half = _camera->View().Size() / 2 + Vec2{distance, distance};
    const Rect& bounds = _config.Bounds;
    const auto within = [](float value, float low, float high) {
        // Bounds from 0 to 10, a view 4 wide and a distance of 1 allow centres from 3 to 7. A view
        // 9 wide would give 5.5 to 4.5, which std::clamp doesn't accept, so it is centred at 5.
        return low <= high ? std::clamp(value, low, high) : (low + high) / 2;
    };
    return {within(position.X, bounds.X + half.X, bounds.Right() - half.X),
            within(position.Y, bounds.Y + half.Y, bounds.Top() - half.Y)};
}

void CameraMoveBorder::Clamp() {
    // The size comes first, because the allowed position is worked out from the view that it
    // yields.
    _camera->SetOrthographicSize(std::min(_camera->OrthographicSize(), _config.WholeSize(_camera->Aspect())));
    const Vec3 position = _camera->Object().WorldPosition();
    const Vec2 allowed = CalculateRestrictionPosition(position.XY());
    if (allowed != position.XY()) _camera->Object().SetWorldPosition({allowed.X, allowed.Y, position.Z});
}

}  // namespace game

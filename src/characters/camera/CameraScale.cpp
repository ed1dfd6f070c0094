#include "characters/camera/CameraScale.h"

#include <algorithm>
#include <vector>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/MapObjectBase.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsDarkening.h"

namespace game {
namespace {

constexpr float ReferenceDpi = 240;  // of the screen that the speed is meant for
constexpr float DoubleTapTime = 0.2f;

float DistanceChange(const Touch& a, const Touch& b) {
    return (a.Position - b.Position).Length() - (a.Position - a.Delta - b.Position + b.Delta).Length();
}

// Fingers and wheel are meant for the window then, as over a list.
bool IsOnWindow(Vec2 screen) {
    return std::ranges::any_of(Engine::Input().RaycastAll(screen), [](const Ref<SceneObject>& hit) {
        return hit->GetInParents<BaseWindowView>() || hit->Get<DarkeningPanelView>();
    });
}

// Tooltips that hang over the map don't count.
bool IsOnUi(Vec2 screen) {
    const std::vector<Ref<SceneObject>> hits = Engine::Input().RaycastAll(screen);
    return !hits.empty() && hits.front()->Rectangle() && !hits.front()->GetInParents<MapDragAbove>();
}

// A double tap on a thing is meant for that, and doesn't zoom.
bool IsOnGround(const Touch& touch) {
    const std::vector<Ref<SceneObject>> hits = Engine::Input().RaycastAll(touch.Position);
    if (hits.empty()) return true;
    const SceneObject* pressed = Engine::Input().DragTarget(touch.Finger);  // null for one tap too many
    const auto* object = pressed ? pressed->GetInParents<MapObjectBase>() : nullptr;
    return pressed && !hits.front()->Rectangle() && (!object || object->IsCharacterCanMoveOnThisTile());
}

}  // namespace

bool IsOffMap(const Touch& touch) {
    const SceneObject* dragged = Engine::Input().DragTarget(touch.Finger);
    return dragged ? dragged->GetInParents<BaseWindowView>() != nullptr
                   : Engine::Input().IsResting(touch.Finger);
}

CameraScale::CameraScale(Camera& camera, const CameraConfig& config) : _camera(&camera), _config(config) {
    const float dpi = Engine::Renderer().Dpi();
    _zoomSpeed = config.ZoomSpeed * (dpi > 0 ? ReferenceDpi / dpi : 1);
}

void CameraScale::Scale() {
    const float wheel = Engine::Input().Wheel().Y;
    const Vec2 pointer = Engine::Input().PointerPosition();
    if (_zoomTween.IsRunning()) return;
    // A selected control keeps the map from zooming, but not when the wheel is turned over the map itself.
    if (Engine::Input().Selected() && (wheel == 0 || IsOnUi(pointer))) return;
    if (HasDoubleTap() && !_returnTween.IsRunning()) TweenOrtho(_config.CenterScale);

    float size = _camera->OrthographicSize();
    if (const auto touches = Engine::Input().Touches(); touches.size() == 2) {
        _isTapped = false;  // two fingers that leave one after the other are no double tap
        if (IsOnWindow(touches[0].Position) || std::ranges::any_of(touches, IsOffMap)) return;
        // A tap while the other thumb moves the map doesn't zoom.
        if (std::ranges::any_of(
                touches, [](const Touch& touch) { return Engine::Input().MayTapBesideDrag(touch.Finger); }))
            return;
        if (ReturnToBorder()) return;
        size -= DistanceChange(touches[0], touches[1]) * _zoomSpeed * Engine::Frame().Delta();
    } else {
        if (wheel == 0 || IsOnWindow(pointer)) return;
        size -= wheel * _zoomSpeed;
    }
    if (_lastScale != 0) _lastScale = _camera->OrthographicSize();
    _camera->SetOrthographicSize(size);
    MoveOnScale();
    _camera->SetOrthographicSize(std::clamp(size, _config.MinScale(), MaxScale()));
}

bool CameraScale::HasDoubleTap() {
    const auto touches = Engine::Input().Touches();
    bool isDouble = false;
    // In a hurried series each tap must hit the ground: the thing that is meant may be gone by the next one.
    if (!touches.empty() && touches[0].Phase == TouchPhase::Began)
        _isOnGround = (_isOnGround || _sinceTap >= DoubleTapTime) && IsOnGround(touches[0]);
    if (!touches.empty() && touches[0].Phase == TouchPhase::Ended) {
        isDouble = _isTapped && _isOnGround;
        _isTapped = !_isTapped && _isOnGround;
        _sinceTap = 0;
    }
    _sinceTap += Engine::Frame().Delta();
    if (_sinceTap >= DoubleTapTime) _isTapped = false;
    return isDouble;
}

float CameraScale::MaxScale() const {
    return std::min(_config.MaxScale(), _config.WholeSize(_camera->Aspect()));
}

bool CameraScale::ReturnToBorder() {
    if (_returnTween.IsRunning()) return true;
    if (std::ranges::none_of(Engine::Input().Touches(), &Touch::IsOver)) return false;
    if (!IsOutOfBorder()) return false;
    const float band = _config.BorderReturnValue;
    const bool isSmall = _camera->OrthographicSize() <= _config.MinScale() + band;
    TweenOrtho(isSmall ? _config.MinScale() + 1.1f * band : MaxScale() - 1.2f * band);
    return true;
}

void CameraScale::TweenOrtho(float size) {
    _returnTween = Engine::Tweens()
                       .To(_camera, &Camera::OrthographicSize, &Camera::SetOrthographicSize, size,
                           _config.BorderReturnTime)
                       .With(_config.EaseTypeScale);
}

bool CameraScale::IsOutOfBorder() const {
    const float size = _camera->OrthographicSize(), band = _config.BorderReturnValue;
    return size <= _config.MinScale() + band || size >= MaxScale() - band;
}

// Near a border the view moves along with the zoom.
void CameraScale::MoveOnScale() {
    if (IsOutOfBorder()) return;
    const float size = _camera->OrthographicSize();
    const float change = _lastScale != 0 ? _lastScale - size : 0;
    _lastScale = size;

    const Rect view = _camera->View(), &bounds = _config.Bounds;
    const float zone = _config.BorderCriticalOffset;
    Vec2 towards;
    if (view.Right() >= bounds.Right() - zone) {
        towards.X = bounds.Right() - zone - view.Width / 2;
    } else if (view.X <= bounds.X + zone) {
        towards.X = bounds.X + zone + view.Width / 2;
    }
    if (view.Y <= bounds.Y + zone) {
        towards.Y = bounds.Y + zone + view.Height / 2;
    } else if (view.Top() >= bounds.Top() - zone) {
        towards.Y = bounds.Top() - zone - view.Height / 2;
    }
    SceneObject& object = _camera->Object();
    object.SetWorldPosition(object.WorldPosition() + towards * (change * _config.ScaleMoveCoef));
}

void CameraScale::OnZoom(float size, float time, const std::function<void()>& completed) {
    _zoomTween.Kill();
    _zoomTween = Engine::Tweens().To(_camera, &Camera::OrthographicSize, &Camera::SetOrthographicSize,
                                     _config.CenterScale * size, time);
    _zoomTween.OnUpdate(whileAlive(this, [this] { MoveOnScale(); }));
    if (completed) _zoomTween.OnComplete(completed);
}

}  // namespace game

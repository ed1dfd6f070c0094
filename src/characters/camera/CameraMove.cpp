#include "characters/camera/CameraMove.h"

#include <algorithm>
#include <cmath>

#include "characters/camera/CameraScale.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/SafeArea.h"

namespace game {

CameraMoveBase::CameraMoveBase(Camera& camera, const CameraConfig& config)
    : _camera(&camera), _config(config), _border(camera, config) {}

void CameraMoveBase::Stop() {
    Engine::Tweens().Kill(&_camera->Object());
    _glidesX = _glidesY = false;
    _step = {};
}

void CameraMoveBase::Start() {
    _moveStarted = true;
    Stop();
}

void CameraMoveBase::Shift(Vec2 offset) {
    if (offset == Vec2()) {
        _step = _step * _config.MomentumFriction;  // a finger that comes to rest doesn't throw the map
        return;
    }
    _step = _border.CalculateResistance(offset);
    SceneObject& object = _camera->Object();
    object.SetWorldPosition(object.WorldPosition() + _step);
}

void CameraMoveBase::Finish() {
    _moveStarted = false;
    StartMomentum();
    if (!_glidesX && !_glidesY) _border.CheckBorder();
}

void CameraMoveBase::Settle() {
    if (_glidesX || _glidesY) StepMomentum();
    _border.Clamp();
}

void CameraMoveBase::StartMomentum() {
    _glidesX = _glidesY = std::max(std::abs(_step.X), std::abs(_step.Y)) >= _config.MinCameraMomentum;
    _step = _step * _config.MomentumMultiplier;
    _friction = _config.MomentumFriction;
}

void CameraMoveBase::StepMomentum() {
    const Vec2 step = _step;
    _step = _step * _friction * _border.GetResistanceVector();
    _friction = _friction < _config.MaxMomentumFriction ? _friction * _config.MomentumFrictionLoss
                                                        : _config.MaxMomentumFriction;
    const auto end = [this](bool& glides, float rest) {
        if (!glides || std::abs(rest) > _config.MinCameraMomentum) return;
        glides = false;
        _border.CheckBorder();
    };
    end(_glidesX, _step.X);
    end(_glidesY, _step.Y);
    SceneObject& object = _camera->Object();
    object.SetWorldPosition(object.WorldPosition() + step);
}

// --- the player ---

void LocationCameraMove::Move() {
    // While the camera is led, or a control of the user interface has the finger, drags are lost; not those
    // of a finger that was on the map before.
    if (_moveSequence.IsRunning() || (Engine::Input().Selected() && !_moveStarted)) {
        _delta = {};
        return;
    }
    const std::span<const Touch> touches = Engine::Input().Touches();
    const auto held = std::ranges::count_if(touches, [](const Touch& touch) { return !touch.IsOver(); });
    if (touches.size() > 1) {
        const auto first = touches.first(2);
        if (touches[1].Phase == TouchPhase::Began) _delta = {};
        if (held > 0 && std::ranges::any_of(first, &Touch::IsOver)) {
            _delta = {};
            return;
        }
        // The map follows the middle between the two fingers, so that a mere pinch doesn't move it.
        if (_delta != Vec2() && std::ranges::none_of(first, IsOffMap))
            _delta = (touches[0].Delta + touches[1].Delta) / 2;
    }
    const auto isNew = [](const Touch& touch) { return touch.IsOver() || touch.Phase == TouchPhase::Began; };
    // A drag also starts while another finger already lies on a control of the user interface.
    if (held > 0 && !_moveStarted && _delta != Vec2()) Start();
    if (held > 0 && std::ranges::all_of(touches, isNew)) {
        _delta = {};
        Start();
    } else if (held > 0 && _moveStarted) {
        const float perPixel = _camera->View().Height / float(Engine::Renderer().ScreenSize().Y);
        Shift(std::exchange(_delta, Vec2()) * -perPixel);
    } else if (held == 0 && !touches.empty() && _moveStarted) {
        _delta = {};
        Finish();
    }
    Settle();
}

void LocationCameraMove::OnDrag(PointerEvent& pointer) {
    // A finger that taps may tremble, and one that rests doesn't hold the map.
    if (pointer.IsDragging && pointer.Delta != Vec2()) _delta = pointer.Delta;
}

void LocationCameraMove::OnDragMapObject(PointerEvent& pointer, MapObjectBase&) {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    // As fast on every screen, at any frame rate.
    const float speed = _config.AutoMoveCameraSpeed * float(std::max(screen.X, screen.Y)) /
                        SafeArea::TARGET_WIDTH * std::min(Engine::Frame().Delta(), 0.1f);
    const auto pull = [&](float position, int size) {
        const float part = position / float(size);
        return part >= 1 - _config.ScreenBorder ? -speed : part <= _config.ScreenBorder ? speed : 0;
    };
    _delta = {pull(pointer.Position.X, screen.X), pull(pointer.Position.Y, screen.Y)};
}

// --- others ---

void LocationCameraMove::OnMove(Vec2 position, float time, const std::function<void()>& completed) {
    Stop();
    _delta = {};
    _moveSequence =
        Engine::Tweens().MoveWorld(&_camera->Object(), _border.CalculateRestPosition(position), time);
    if (completed) _moveSequence.OnComplete(completed);
}

void LocationCameraMove::SetCameraPosition(Vec2 position) {
    _camera->Object().SetWorldPosition(_border.CalculateRestPosition(position));
}

}  // namespace game

#pragma once

#include <memory>
#include <vector>

#include "characters/camera/CameraMove.h"
#include "characters/camera/CameraScale.h"
#include "core/managers/ManagersBinder.h"
#include "core/types/CharacterType.h"
#include "engine/base/Event.h"

namespace game {

class LocationCharacter;

enum class CameraControl { None, Default, Scenario, PredictedScenario };

// Leads the location's camera. There is one at a time, which LocationCameraBehaviourHandler chooses, and it
// lets go of everything when it ends.
class ICameraControl {
public:
    virtual ~ICameraControl() = default;
    virtual CameraControl Type() const = 0;
    virtual void FrameUpdate() {}
};

// Lets the player lead the camera, or a hint or window that shows the player something.
class RenovationCameraControl : public ICameraControl {
public:
    RenovationCameraControl(Camera& camera, const CameraConfig& config, ManagersContexts& context);
    CameraControl Type() const override { return CameraControl::Default; }
    void FrameUpdate() override;

private:
    LocationCameraMove _move;
    CameraScale _scale;
    Subscriptions _subscriptions;
};

// Tells where a character is, every frame, until the scenario says that this is enough.
class CameraCharacterFollower : public ManagersBinder {
public:
    using Callback = std::function<void(Vec2 position)>;

    CameraCharacterFollower(CharacterType character, ManagersContexts& context, Callback onUpdatePosition);

    // Does nothing when the character is not in the location.
    void Run();
    void Complete() { _subscriptions.Clear(); }

private:
    void OnTick();

    Ref<LocationCharacter> _character;
    Callback _onUpdatePosition;
    Subscriptions _subscriptions;
};

// Lets the scenario that is being played lead the camera.
class ScenarioCameraControl : public ManagersBinder, public ICameraControl {
public:
    ScenarioCameraControl(Camera& camera, const CameraConfig& config, ManagersContexts& context);
    // A move that is under way jumps to its end.
    ~ScenarioCameraControl() override;
    CameraControl Type() const override { return CameraControl::Scenario; }

private:
    void Move(Vec2 position, float time, const std::function<void()>& completed);
    void Zoom(float percent, float time, const std::function<void()>& completed);
    void Follow(CharacterType character);

    Ref<Camera> _camera;
    float _startSize;
    Tween _moveSequence, _zoomTween;
    std::vector<std::unique_ptr<CameraCharacterFollower>> _followers;
    Subscriptions _subscriptions;
};

// Keeps the camera on the hero, who is about to start a scenario.
class PredictedScenarioCameraControl : public ICameraControl {
public:
    PredictedScenarioCameraControl(Camera& camera, ManagersContexts& context);
    CameraControl Type() const override { return CameraControl::PredictedScenario; }

private:
    CameraCharacterFollower _follower;
};

}  // namespace game

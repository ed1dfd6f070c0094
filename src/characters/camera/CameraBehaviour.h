#pragma once

#include <functional>
#include <memory>

#include "characters/camera/CameraControls.h"
#include "engine/scene/Component.h"

namespace game {

struct Scenario;

// Decides who leads the camera.
class CameraBehaviourHandler {
public:
    virtual ~CameraBehaviourHandler() = default;
    virtual void FrameUpdate() = 0;
};

// The part of the main camera that moves it, every frame.
class CameraBehaviour : public Component {
public:
    void Initialize(std::unique_ptr<CameraBehaviourHandler> handler);

    void OnLateUpdate() override {
        if (_handler) _handler->FrameUpdate();
    }
    LateOrder GetLateOrder() const override { return LateOrder::Camera; }
    void OnDestroy() override { _handler.reset(); }

private:
    std::unique_ptr<CameraBehaviourHandler> _handler;
};

// In a location the player leads the camera, except while a story scene is played or about to be.
class LocationCameraBehaviourHandler : public ManagersBinder, public CameraBehaviourHandler {
public:
    LocationCameraBehaviourHandler(Camera& camera, const CameraConfig& config, ManagersContexts& context);

    void FrameUpdate() override;
    CameraControl Control() const { return _control ? _control->Type() : CameraControl::None; }

private:
    void SetDefault() { SetControl(CameraControl::Default); }
    void OnScenarioRan(const Scenario&) { SetScenario(); }
    void OnScenarioComplete(const Scenario&);
    void SetScenario() { SetControl(CameraControl::Scenario); }
    void OnFreeEnd();
    void PredictionActivated();
    void PredictionDeactivated();
    void SetControl(CameraControl type);

    Ref<Camera> _camera;
    CameraConfig _config;
    CameraMoveBorder _border;
    std::unique_ptr<ICameraControl> _control;
    Subscriptions _subscriptions;
};

}  // namespace game

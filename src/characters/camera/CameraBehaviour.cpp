/*
 * Chooses which control leads the location's camera and swaps it when scenarios, their free
 * periods or predictions begin and end. Events from the scenario director, the camera scenario
 * handler and the predictions arrive at small handlers, which all end in SetControl. A running
 * scenario outranks a prediction, and the player's control is what the camera falls back to. Each
 * frame the current control runs first and the border then clamps the result.
 */
#include "characters/camera/CameraBehaviour.h"

#include <utility>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "scenarios/acts/CameraScenarioHandler.h"

namespace game {

void CameraBehaviour::Initialize(std::unique_ptr<CameraBehaviourHandler> handler) {
    // A handler from an earlier call is destroyed here, together with its control.
    _handler = std::move(handler);
    Engine::Renderer().SetTargetFrameRate(60);
}

LocationCameraBehaviourHandler::LocationCameraBehaviourHandler(Camera& camera, const CameraConfig& config,
                                                               ManagersContexts& context)
    : ManagersBinder(context), _camera(&camera), _config(config), _border(camera, config) {
    SetDefault();
    using This = LocationCameraBehaviourHandler;
    CameraScenarioHandler& scenario = Scenarios().Camera();
    ScenarioTriggerPredictionContainer& predictions = TriggersManager().Predictions();
    _subscriptions.Add(Scenarios().Director().Ran(), on<&This::OnScenarioRan>(this));
    _subscriptions.Add(Scenarios().Director().Complete(), on<&This::OnScenarioComplete>(this));
    _subscriptions.Add(scenario.FreeEnd, on<&This::OnFreeEnd>(this));
    _subscriptions.Add(predictions.Activate, on<&This::PredictionActivated>(this));
    _subscriptions.Add(predictions.Deactivate, on<&This::PredictionDeactivated>(this));
    _subscriptions.Add(scenario.Free, on<&This::SetDefault>(this));
    _subscriptions.Add(Scenarios().Director().CompleteAll(), on<&This::SetDefault>(this));
}

void LocationCameraBehaviourHandler::FrameUpdate() {
    if (_control) _control->FrameUpdate();
    // Comes after the control, so that whatever moved the camera in this step, the view is back
    // within the border.
    if (_camera) _border.Clamp();
}

// A tutorial that follows a scene leaves the camera to the player.
void LocationCameraBehaviourHandler::OnScenarioComplete(const Scenario&) {
    if (!Scenarios().Director().IsStorySceneNext()) SetDefault();
}

// In a tutorial the player leads the camera all the time.
void LocationCameraBehaviourHandler::OnFreeEnd() {
    if (Scenarios().Director().Processing()) SetScenario();
}

void LocationCameraBehaviourHandler::PredictionActivated() {
    if (Control() == CameraControl::Scenario) return;
    // Without this, SetControl would return early when a prediction is already followed. Dropping
    // the control makes a new one, which looks up the main character again.
    _control.reset();
    SetControl(CameraControl::PredictedScenario);
}

void LocationCameraBehaviourHandler::PredictionDeactivated() {
    // The predicted scenario may have started by now, and then it keeps the camera.
    if (Control() != CameraControl::Scenario) SetDefault();
}

void LocationCameraBehaviourHandler::SetControl(CameraControl type) {
    if (Control() == type) return;
    std::exchange(_control, nullptr).reset();  // its callbacks may already set the next one
    // The old control's end can run a callback that calls SetControl again. If that has already
    // set the wanted type, building another would throw away a control that is in use.
    if (Control() == type || !_camera) return;
    if (type == CameraControl::Default) {
        _control = std::make_unique<RenovationCameraControl>(*_camera, _config, Managers());
    } else if (type == CameraControl::Scenario) {
        _control = std::make_unique<ScenarioCameraControl>(*_camera, _config, Managers());
    } else {
        _control = std::make_unique<PredictedScenarioCameraControl>(*_camera, Managers());
    }
}

}  // namespace game

/*
 * Holds the ways in which the location's camera can be led: by the player, by a scenario, or by
 * trailing the hero before a scenario. Each control subscribes to its sources when it is built and
 * stays in charge for as long as it exists. The player's control does its work in FrameUpdate,
 * while the others move the camera through tweens and through followers that run on the timer's
 * tick. Trail is the shared step with which a follower's position becomes camera movement.
 */
#include "characters/camera/CameraControls.h"

#include <algorithm>
#include <utility>

#include "characters/CharacterNPC.h"
#include "characters/LocationCharacterHandler.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/CameraScenarioHandler.h"

namespace game {
namespace {

// Lets the camera trail a moving target: each frame begins a new way there, which would take `seconds`.
void Trail(Camera& camera, Vec2 position, float seconds, Ease ease) {
    // The cap at 1 keeps a frame longer than `seconds` from carrying the camera past its target.
    const float part = Apply(ease, std::min(Engine::Frame().Delta() / seconds, 1.f));
    camera.Object().SetWorldPosition(Lerp(camera.Object().WorldPosition().XY(), position, part));
}

}  // namespace

// --- the player ---

RenovationCameraControl::RenovationCameraControl(Camera& camera, const CameraConfig& config,
                                                 ManagersContexts& context)
    : _move(camera, config), _scale(camera, config) {
    game::LocationManager& location = *context.LocationManager;
    // The listeners point at _move and _scale inside this object. _subscriptions is declared after
    // them and so is destroyed first.
    _subscriptions.Add(location.Input().CameraMove, on<&LocationCameraMove::OnDrag>(&_move));
    _subscriptions.Add(location.Input().CameraMapObjectMove,
                       on<&LocationCameraMove::OnDragMapObject>(&_move));
    _subscriptions.Add(location.CameraOptions().Move, on<&LocationCameraMove::OnMove>(&_move));
    _subscriptions.Add(location.CameraOptions().CancelMoveAction,
                       on<&LocationCameraMove::CancelMove>(&_move));
    _subscriptions.Add(location.CameraOptions().Zoom, on<&CameraScale::OnZoom>(&_scale));
    _subscriptions.Add(location.DataHandler().OnMainCharacterInitialized,
                       on<&LocationCameraMove::SetCameraPosition>(&_move));
}

// Moving comes last, since it keeps a view that has grown within the bounds.
void RenovationCameraControl::FrameUpdate() {
    _scale.Scale();
    _move.Move();
}

// --- a character ---

CameraCharacterFollower::CameraCharacterFollower(CharacterType character, ManagersContexts& context,
                                                 Callback onUpdatePosition)
    : ManagersBinder(context),
      _character(LocationManager().Characters().TryGet(character)),
      _onUpdatePosition(std::move(onUpdatePosition)) {}

void CameraCharacterFollower::Run() {
    if (!_character) return;
    // Unfollow leads to Complete, which drops both subscriptions, so the follower stays silent
    // from then on.
    _subscriptions.Add(Scenarios().Camera().Unfollow, on<&CameraCharacterFollower::Complete>(this));
    _subscriptions.Add(GlobalTimersManagers().TimerManager().TICK(),
                       on<&CameraCharacterFollower::OnTick>(this));
}

void CameraCharacterFollower::OnTick() {
    // Tested on each tick, since the character can leave the location after Run has found it.
    if (_character) _onUpdatePosition(_character->Object().WorldPosition().XY());
}

// --- a scenario ---

ScenarioCameraControl::ScenarioCameraControl(Camera& camera, const CameraConfig& config,
                                             ManagersContexts& context)
    : ManagersBinder(context), _camera(&camera), _startSize(config.CenterScale) {
    CameraScenarioHandler& scenario = Scenarios().Camera();
    // Moves asked for by hints or windows are carried out during a scenario too, by the same
    // method as the scenario's own.
    _subscriptions.Add(LocationManager().CameraOptions().Move, on<&ScenarioCameraControl::Move>(this));
    _subscriptions.Add(scenario.Move, on<&ScenarioCameraControl::Move>(this));
    _subscriptions.Add(scenario.Zoom, on<&ScenarioCameraControl::Zoom>(this));
    _subscriptions.Add(scenario.Follow, on<&ScenarioCameraControl::Follow>(this));
}

ScenarioCameraControl::~ScenarioCameraControl() {
    // Completing the move, rather than killing it, lets its callback run, so whoever waits for the
    // camera to arrive is not left waiting.
    _moveSequence.Complete();
}

void ScenarioCameraControl::Move(Vec2 position, float time, const std::function<void()>& completed) {
    if (!_camera) return;
    // One move at a time: the new one starts from wherever the old one has brought the camera.
    _moveSequence.Kill();
    _moveSequence = Engine::Tweens().MoveWorld(&_camera->Object(), position, time);
    // Set before the move can be completed below, so that an instant move reports its end as well.
    if (completed) _moveSequence.OnComplete(completed);
    if (time <= 0) _moveSequence.Complete();  // before a frame shows where it was
}

// The percentage refers to the size that suits the screen, not to the current one, so zooms do not
// add up: with a start size of 8, 50 percent gives 4 however often it is asked for. A smaller size
// shows less and so looks nearer.
void ScenarioCameraControl::Zoom(float percent, float time, const std::function<void()>& completed) {
    _zoomTween.Kill();
    _zoomTween = Engine::Tweens().To(_camera, &Camera::OrthographicSize, &Camera::SetOrthographicSize,
                                     percent / 100 * _startSize, time);
    if (completed) _zoomTween.OnComplete(completed);
    if (time <= 0) _zoomTween.Complete();
}

void ScenarioCameraControl::Follow(CharacterType character) {
    constexpr float lag = 0.1f;
    // Followers are held by pointer because their subscriptions refer to them, and they must stay
    // in place when the vector grows.
    _followers.push_back(
        std::make_unique<CameraCharacterFollower>(character, Managers(), [this](Vec2 position) {
            // While a character is followed, a move would pull the camera elsewhere, so each tick
            // ends the one under way.
            _moveSequence.Kill();
            if (_camera) Trail(*_camera, position, lag, DefaultEase);
        }));
    _followers.back()->Run();
}

// --- the hero, before a scenario ---

PredictedScenarioCameraControl::PredictedScenarioCameraControl(Camera& camera, ManagersContexts& context)
    : _follower(context.LocationManager->Characters().GetMain(), context,
                [camera = Ref<Camera>(&camera)](Vec2 position) {
                    // With linear easing a frame of 0.05 seconds covers a fifth of the distance
                    // that is left: from 10 units away to 8, then to 6.4. The camera slows down as
                    // it gets near.
                    constexpr float lag = 0.25f;
                    if (camera) Trail(*camera, position, lag, Ease::Linear);
                }) {
    _follower.Run();
}

}  // namespace game

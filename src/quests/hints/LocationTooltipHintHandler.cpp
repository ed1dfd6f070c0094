/*
 * Moves the camera to what a hint is about, then draws an arrow or mark there and takes it down
 * when the player or the game moves on. A move to a map object ends in ShowResourceTooltip, while
 * a move to a cell only calls back. Two references share the state: one for the object pointed at
 * now, one for the object that waits behind open windows. The game's events, subscribed to at
 * initialization, close the arrow, bring it back or forget it.
 */
#include "quests/hints/LocationTooltipHintHandler.h"

#include <utility>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "quests/hints/LocationFogHintHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/MapReach.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

constexpr float CameraMovementSpeed = 0.1f;  // seconds for a unit of the world

// Time grows with distance, so the speed stays the same: 30 units take 3 seconds. Needs a main
// camera, which both callers check first.
float CameraMovementTime(Vec2 target) {
    const Vec3 from = Camera::Main()->Object().WorldPosition();
    return (target - Vec2(from.X, from.Y)).Length() * CameraMovementSpeed;
}

}  // namespace

void LocationTooltipHintHandler::OnInitialize() {
    using Self = LocationTooltipHintHandler;
    Subscribe(Scenarios().Director().Ran(), on<&Self::OnScenarioRan>(this));
    Subscribe(TriggersManager().Predictions().Activate, on<&Self::CloseTooltip>(this));  // the HUD hides
    Subscribe(WindowsManager().OPEN(), on<&Self::OnWindowOpened>(this));
    Subscribe(WindowsManager().CLOSE(), on<&Self::OnWindowClosed>(this));
    Subscribe(WindowsManager().CLOSE_ALL(), on<&Self::OnAllWindowsClosed>(this));
    Subscribe(LocationManager().DataHandler().OnMapObjectUpgrade, on<&Self::OnMapObjectUpgrade>(this));
    Subscribe(LocationManager().Input().PointerMapObjectClick, on<&Self::OnMapObjectClick>(this));
    Subscribe(LocationManager().Loader().PreLoad(), on<&Self::ClearAll>(this));
}

// --- the camera ---

void LocationTooltipHintHandler::MoveToCell(Vec2Int cell, std::function<void()> completed) {
    // Without a main camera the callback is never called.
    if (!Camera::Main()) return;
    const Vec2 target = LocationInputHandler::GetTileWorldPosition({float(cell.X), float(cell.Y)});
    LocationManager().CameraOptions().MoveTo(target, CameraMovementTime(target), completed);
}

void LocationTooltipHintHandler::MoveToMapObject(MapObjectBase& object) {
    if (!Camera::Main()) return;
    const Vec2 foot = LocationInputHandler::GetTileWorldPosition(object.Position());
    const Vec3 top = object.GetTooltipPosition();
    // Aims halfway between foot and tooltip, so that both the object and its arrow are in view: a
    // foot at height 2 and a tooltip at 6 give 4.
    const Vec2 target = (foot + Vec2(top.X, top.Y)) / 2;
    LocationManager().CameraOptions().MoveTo(target, CameraMovementTime(target),
                                             whileAlive(this, [this, object = Ref<MapObjectBase>(&object)] {
                                                 // The object may have gone while the camera was on
                                                 // its way.
                                                 if (object) ShowResourceTooltip(*object);
                                             }));
}

// --- arrows and marks ---

// An arrow over the object and its bubble. If a tap there would hit something else, it is a mark on a part of
// the object that a tap can reach.
void LocationTooltipHintHandler::ShowResourceTooltip(const MapObjectBase& object) {
    if (WindowsManager().CurrentType() != WindowType::None) {
        // Nothing is drawn under a window; OnAllWindowsClosed comes back here with this object.
        _interrupted = &object;
        return;
    }
    // Has to come before the new state is set, since it clears the target and the tint.
    CloseTooltip();
    TooltipManager().BringToFront(object);
    const MapReach reach = ReachOf(object);
    // With no reachable point at all, the arrow still goes over the object.
    if (reach.Point && !reach.IsTipFree) {
        Open(TooltipType::UI_Window_HintPosition, UIAnchor::Location({reach.Point->X, reach.Point->Y}));
    } else {
        Open(TooltipType::UI_Window_HintResource, object);
    }
    _target = &object;
    _found.Pulsate(object.Object());
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialHintDebrisAnalytics(object.Type());
}

void LocationTooltipHintHandler::ShowLocationTooltip(Vec2 position) {
    // Unlike a map object, a bare position is not kept for later, so this hint is dropped while a
    // window is open.
    if (WindowsManager().CurrentType() != WindowType::None) return;
    CloseTooltip();
    Open(TooltipType::UI_Window_HintPosition, UIAnchor::Location({position.X, position.Y}));
}

void LocationTooltipHintHandler::ShowHintInMarket(const SceneObject& target) {
    ShowHintAt(UIAnchor::Control(target));
    // Set last, because ShowHintAt resets it on the way through CloseTooltip.
    _isInMarket = true;
}

void LocationTooltipHintHandler::ShowHintAt(UIAnchor target) {
    CloseHintTooltip();
    Open(TooltipType::UI_Window_HintResource, std::move(target));
    _isAtControl = true;
}

// The arrow's area is in the world of the UI camera, so the screen point is converted first.
// Arrows at positions and controls have no target and give null.
const MapObjectBase* LocationTooltipHintHandler::FindMeant(Vec2 screen) const {
    const TooltipMediator* arrow = _hintTooltip.Get();
    const bool isOnArrow = arrow && arrow->Area().Contains(Camera::Ui().ScreenToWorld(screen));
    return isOnArrow && _target && _target->Interactable() ? _target.Get() : nullptr;
}

void LocationTooltipHintHandler::Open(TooltipType type, UIAnchor anchor) {
    // Kept because closing needs the type along with the reference.
    _tooltipType = type;
    _hintTooltip = TooltipManager().Open(type, {.Anchor = std::move(anchor)});
}

// Leaves the waiting object alone: OnWindowOpened stores it just before calling this.
void LocationTooltipHintHandler::CloseTooltip() {
    TooltipManager().Close(_tooltipType, _hintTooltip);
    _hintTooltip = {};
    _target = {};
    _found.Clear();
    _isAtControl = _isInMarket = false;
}

void LocationTooltipHintHandler::CloseHintTooltip() {
    _interrupted = {};
    CloseTooltip();
    LocationManager().Hint().FogHint().Forget();
}

void LocationTooltipHintHandler::ClearAll() {
    // A move left running would open a new arrow when it ends.
    LocationManager().CameraOptions().CancelMove();
    CloseHintTooltip();
}

// An arrow at a map object comes back when all windows have closed. One at a control may point into the
// market or the world map, so it stays when these open.
void LocationTooltipHintHandler::OnWindowOpened(WindowType type) {
    // A second window finds no target and so keeps the object that the first one stored.
    if (_target) _interrupted = _target;
    if (_target || (type != WindowType::UI_Window_Market && type != WindowType::UI_Window_MainMap))
        CloseTooltip();
}

void LocationTooltipHintHandler::OnAllWindowsClosed() {
    // Emptied before the arrow is shown, as ShowResourceTooltip may store the object again. If a
    // scenario is active, the hint is given up for good.
    const Ref<const MapObjectBase> object = std::exchange(_interrupted, {});
    if (object && !Scenarios().Director().IsAnyActiveScenarioExist()) ShowResourceTooltip(*object);
}

void LocationTooltipHintHandler::OnMapObjectUpgrade(MapObjectBase& object) {
    const Ref<const MapObjectBase> done = &object;
    if (done == _interrupted) _interrupted = {};
    if (done == _target) CloseTooltip();
}

void LocationTooltipHintHandler::OnMapObjectClick(MapObjectBase&) {
    if (_isAtControl) return;  // the way to another island
    // Otherwise an older hint would return after the next window closes.
    _interrupted = {};
    CloseTooltip();
}

void LocationTooltipHintHandler::OnWindowClosed(WindowType type) {
    // Arrows at controls outside the market don't set this flag and outlive its closing.
    if (_isInMarket && type == WindowType::UI_Window_Market) CloseHintTooltip();
}

}  // namespace game

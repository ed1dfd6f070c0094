/*
 * Passes touches on the map to one of six state objects, which give them their meaning. The
 * handler switches between them, converts between screen, world and cells, and remembers the last
 * tap on an object. SetState is the one place where the present state changes: it also sets up the
 * layer above the map and then tells the listeners. The remembered tap is written on release,
 * dropped once a drag really moves, and used up by TakeSlippedAway.
 */
#include "location/input/LocationInputHandler.h"

#include <cmath>
#include <utility>

#include "core/log/Log.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputStates.h"
#include "location/objects/MapObjectBase.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

using HandlerState = LocationInputHandlerState;

const Records<HandlerState> records;

constexpr double SecondTapTime = 0.7;

// Without a main camera this gives the world's origin, so callers still get a valid cell.
Vec2 WorldAt(Vec2 screen) {
    const Camera* camera = Camera::Main();
    return camera ? camera->ScreenToWorld(screen) : Vec2();
}

}  // namespace

// Like any control, the tooltip under the finger has been selected, and that would hold the camera.
void MapDragAbove::OnPotentialDrag(PointerEvent&) {
    Engine::Input().Select(nullptr);
}

// Goes through the handler and not straight to the camera, so the present state still decides and
// the drag forgets the last tap.
void MapDragAbove::OnDrag(PointerEvent& pointer) {
    Context::Managers()->LocationManager->Input().OnDragGround(pointer);
}

// Touches are blocked until the first location is there.
LocationInputHandler::LocationInputHandler()
    : _states(MakeLocationInputStates(*this)), _state(_states[size_t(HandlerState::Block)].get()) {}

// Defined here because the header only declares LocationInputState, and the unique pointers need
// the whole type to delete it.
LocationInputHandler::~LocationInputHandler() = default;

// --- positions ---

Vec2 LocationInputHandler::CellToWorld(Vec2Int cell) {
    return IsoWorld::ToPlane({float(cell.X), float(cell.Y)});
}

Vec2Int LocationInputHandler::WorldToCell(Vec2 world) {
    const Vec2 tile = IsoWorld::FromPlane(world);
    // Rounds down and not towards zero: -0.5 gives cell -1, where a plain cast would give 0 and
    // join the cells on both sides of the axis.
    return {int(std::floor(tile.X)), int(std::floor(tile.Y))};
}

Vec2Int LocationInputHandler::ScreenToCell(Vec2 screen) {
    return WorldToCell(WorldAt(screen));
}

Vec2 LocationInputHandler::GetTileWorldPosition(const Vec3& position) {
    return CellToWorld({int(position.X), int(position.Y)});
}

Vec3 LocationInputHandler::GetTilePosition() {
    const Vec2Int cell = ScreenToCell(Engine::Input().PointerPosition());
    return {float(cell.X), float(cell.Y)};
}

// --- the state ---

HandlerState LocationInputHandler::State() const {
    return _state->State();
}

bool LocationInputHandler::IsHoldPressAvailable() const {
    return _state->IsHoldPressAvailable();
}

void LocationInputHandler::SetState(HandlerState state, MapObjectBase* object) {
    // An object passed along is ignored here too: the state keeps the one it has.
    if (_state->State() == state) return;
    // Once a scene has blocked the map, a window that is still open can't take it any more.
    if (_state->State() == HandlerState::Block && state != HandlerState::Normal) return;
    MVC::Log::Info(Channel::Renovation, "SetState {0}", NameOf(state));
    // The old state is still in force while the listeners of this event run.
    if (state != HandlerState::Normal && state != HandlerState::Block) PointerDeselect();
    // The enum's value is the index, so a new state needs its place in the array at the same
    // position.
    _state = _states[size_t(state)].get();
    const bool isPlacing = state == HandlerState::EditBuilding || state == HandlerState::CreateNewMapObject;
    if (isPlacing) _state->CurrentMapObject = object;
    SceneObject& above = UILayersManager().GetLayer(UILayer::LOCATION).Object();
    above.GetOrAdd<MapDragAbove>();
    // While an object is placed, touches go through the tooltips above it.
    above.GetOrAdd<CanvasGroup>().TakesTouches = !isPlacing;
    TooltipManager().ShowOffers(state == HandlerState::Normal);
    // Comes last, so listeners find the new state, its object and the layer above already in
    // place.
    OnStateChanged.Invoke(state);
}

void LocationInputHandler::Leave(HandlerState state) {
    if (State() == state) SetState(HandlerState::Normal);
}

void LocationInputHandler::Reset() {
    // The state objects outlive a location, so each must let go of the object it held there.
    for (const auto& state : _states)
        state->CurrentMapObject = nullptr;
    SetState(HandlerState::Normal);
}

// --- what the touch controllers report ---

void LocationInputHandler::OnPointerDown(PointerEvent& pointer, MapObjectBase& object) {
    _state->OnPointerDown(pointer, object);
}

void LocationInputHandler::OnPointerClickUp() {
    _state->OnPointerClickUp();
}

void LocationInputHandler::OnPointerUp(PointerEvent& pointer, MapObjectBase& object) {
    const Ref<MapObjectBase> tapped = &object;
    // Recorded before the state handles the tap, since that may move the camera: the world point
    // must be the one that was under the finger.
    _lastTap = {tapped, pointer.Position, WorldAt(pointer.Position), Engine::Frame().RealTime()};
    _state->OnPointerUp(pointer, object);
    if (tapped) PointerMapObjectClick.Invoke(object);  // the tap may have destroyed the object
}

void LocationInputHandler::OnPointerUpOnGround(PointerEvent& pointer) {
    _state->OnPointerUpOnGround(pointer);
}

void LocationInputHandler::OnDrag(PointerEvent& pointer, MapObjectBase& object) {
    ForgetTap(pointer);
    _state->OnDrag(pointer, object);
}

void LocationInputHandler::OnBeginDrag(PointerEvent& pointer) {
    _state->OnBeginDrag(pointer);
}

void LocationInputHandler::OnDragGround(PointerEvent& pointer) {
    ForgetTap(pointer);
    _state->OnDragGround(pointer);
}

void LocationInputHandler::OnPointerEnter(PointerEvent&, MapObjectBase& object) {
    _state->OnPointerEnter(object);
}

void LocationInputHandler::OnHoldPress(MapObjectBase& object) {
    _state->OnHoldPress(object);
}

void LocationInputHandler::OnPointerOverMapObject(PointerEvent& pointer, MapObjectBase& object) {
    _state->OnPointerOverMapObject(pointer, object);
}

bool LocationInputHandler::TapAbove() {
    if (State() != HandlerState::Normal) return false;
    // Deselects even under an open window; only the answer depends on the window.
    PointerDeselect();
    return !IsUnderWindow();
}

bool LocationInputHandler::IsUnderWindow() const {
    return WindowsManager().State() == StateWindowManager::Busy;
}

// Once the player drags the map, the object of the last tap is no longer meant.
void LocationInputHandler::ForgetTap(const PointerEvent& pointer) {
    // A drag event without movement leaves the tap valid, so a finger that rests is not taken for
    // one that drags.
    if (pointer.IsDragging && pointer.Delta != Vec2()) _lastTap = {};
}

MapObjectBase* LocationInputHandler::TakeSlippedAway(Vec2 screen) {
    const Tap tap = std::exchange(_lastTap, {});
    const bool isAgain = Engine::Frame().RealTime() - tap.Time < SecondTapTime &&
                         Engine::Input().IsOneSpot(screen, tap.Screen);
    // Projects the old screen point again with the camera as it is now. If it showed (2, 1) at the
    // tap and shows (3, 1) now, the distance is 1 and the camera has moved. An emptied record has
    // no object, so the answer is null whatever its time says.
    const bool hasMoved = (WorldAt(tap.Screen) - tap.World).Length() > 0.01f;
    return State() == HandlerState::Normal && isAgain && hasMoved ? tap.Object.Get() : nullptr;
}

}  // namespace game

/*
 * Turns tiles, map objects and controls into points of one interface layer, and answers what
 * guides ask about the map, the windows and the pointer. Map places go through the main camera to
 * pixels, controls through the interface camera, and both end in Screen, which puts the pixel into
 * the layer's own space. The free functions keep no state: they read the game's managers, or
 * change the map's camera and input state.
 */
#include "scenarios/guidance/GuidancePoints.h"

#include <algorithm>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/ISpeedUpUser.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/records/ActTargets.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"

namespace game {
namespace {

// Half-way between two tiles, given by their distance from the first one of the object.
Vec2 Between(const MapObjectBase& object, Vec2 a, Vec2 b) {
    const auto tile = [&](Vec2 distance) {
        return LocationInputHandler::GetTileWorldPosition(object.Position() + distance);
    };
    return (tile(a) + tile(b)) / 2;
}

}  // namespace

Vec2 GuidancePoints::Screen(Vec2 pixel) const {
    return _game.UILayersManager().GetLayer(_layer).Object().Rectangle()->FromScreen(pixel);
}

Vec2 GuidancePoints::World(Vec2 place) const {
    const Camera* camera = Camera::Main();
    return camera ? Screen(camera->WorldToScreen(place)) : Vec2();
}

Vec2 GuidancePoints::Control(const Component& control) const {
    const SceneObject& object = control.Object();
    // A control without a rectangle is pointed at by its origin.
    const Vec2 middle = object.Rectangle() ? object.Rectangle()->Area().Center() : Vec2();
    return Screen(Camera::Ui().WorldToScreen(object.ToWorld(middle)));
}

Vec2 GuidancePoints::Body(const MapObjectBase& object) const {
    const Vec3 size = object.Size();
    // Height counts half along each axis: with size (2, 2, 2) the far tile is (3, 3) instead of
    // (2, 2), which moves the middle up the body.
    return World(Between(object, {}, {size.X + size.Z / 2, size.Y + size.Z / 2}));
}

Vec2 GuidancePoints::Ground(const MapObjectBase& object) const {
    // Half-way between the two side corners; height plays no part.
    return World(Between(object, {0, object.Size().Y}, {object.Size().X, 0}));
}

Vec2 GuidancePoints::Side(const MapObjectBase& object) const {
    return World(Between(object, {}, {0, object.Size().Y}));
}

MapObjectBase* FindTarget(const ManagersGetters& game, const IActTargetData* target) {
    const LocationDataHandler& data = game.LocationManager().DataHandler();
    // A null target fails both casts and so ends in null, like a target of another kind.
    if (const auto* byId = dynamic_cast<const LocationIdTargetData*>(target)) return data.TryGet(byId->Id);
    if (const auto* byType = dynamic_cast<const LocationTypeTargetData*>(target))
        return data.TryGet(byType->Type);
    return nullptr;
}

bool IsProducing(const MapObjectBase& object) {
    const auto* producer = dynamic_cast<const ISpeedUpUser*>(&object);
    return producer && producer->GetTimeLeft() > 0;
}

bool IsUnder(const PointerEvent& pointer, const SceneObject& object) {
    return std::ranges::any_of(Engine::Input().RaycastAll(pointer.Position),
                               [&](const Ref<SceneObject>& hit) { return hit && hit->IsChildOf(object); });
}

bool IsOnTop(const ManagersGetters& game, const Component& control) {
    const auto* window = control.Object().GetInParents<BaseWindowView>();
    const WindowType top = game.WindowsManager().CurrentType();
    // Without a window on either side both must be missing: a control outside windows is on top
    // only while none is open, and one inside a window isn't while none is current.
    if (top == WindowType::None || !window) return top == WindowType::None && !window;
    return &game.WindowsManager().Provider().TryGet(top)->View() == window;
}

bool IsInView(Vec2 place) {
    constexpr float Margin = 0.15f;
    const Camera* camera = Camera::Main();
    // Without a camera there is nothing to move, so BringIntoView does nothing.
    if (!camera) return true;
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Vec2 pixel = camera->WorldToScreen(place);
    const float x = pixel.X / float(screen.X), y = pixel.Y / float(screen.Y);
    // The smallest distance to an edge decides. On a screen of 1000 by 2000 pixels x has to lie
    // from 150 to 850 and y from 300 to 1700; places off the screen give a negative distance.
    return std::min({x, y, 1 - x, 1 - y}) >= Margin;
}

void BringIntoView(const ManagersGetters& game, Vec2 place) {
    constexpr float Time = 0.5f;
    if (!IsInView(place)) game.LocationManager().CameraOptions().MoveTo(place, Time);
}

void OpenMap(const ManagersGetters& game) {
    // Replaces whatever state the map is in, also that of placing, so a caller that wants to keep
    // it has to ask IsPlacing first.
    game.LocationManager().Input().SetState(LocationInputHandlerState::Normal);
}

void CloseMap(const ManagersGetters& game) {
    // Outside a running scene the map's state is left alone, so the player keeps it.
    if (game.Scenarios().Director().Processing())
        game.LocationManager().Input().SetState(LocationInputHandlerState::Block);
}

bool IsPlacing(const ManagersGetters& game) {
    const LocationInputHandlerState state = game.LocationManager().Input().State();
    return state == LocationInputHandlerState::CreateNewMapObject ||
           state == LocationInputHandlerState::EditBuilding;
}

}  // namespace game

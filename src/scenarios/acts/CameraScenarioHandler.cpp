/*
 * Turns the camera acts of a scenario into events of the handler or, for a move or zoom that
 * nobody listens to, into calls on the location's camera options. The type of the act's record
 * decides which action runs. Moves and zooms are completed by a delay of their own and not by the
 * camera, so they hand it no callback. Following and the free camera are done at once as acts, but
 * stay in force until their group ends.
 */
#include "scenarios/acts/CameraScenarioHandler.h"

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/ScenariosManager.h"

namespace game {
namespace {

// While the player leads the camera, it doesn't listen to scenarios, so the move goes to CameraOptions() like
// anybody else's. An act takes its full time even if another move replaces its own.
class CameraMovementAction : public ScenarioActActionOf<CameraMovementData> {
    void OnRun() override {
        const Vec2 point = LocationInputHandler::CellToWorld(Cell() + Data->Offset);
        auto& wished = Scenarios().Camera().Move;
        auto& camera = wished.Count() > 0 ? wished : LocationManager().CameraOptions().Move;
        camera.Invoke(point, Data->Duration, nullptr);
        Engine::Tweens().Delay(this, Data->Duration, [this] { Complete(); });
    }
    // The cell is given directly, or is that of a map object found by id or by type. An object
    // that can't be found gives cell (0, 0), while an unknown kind of target throws.
    Vec2Int Cell() const {
        if (const auto* cell = dynamic_cast<const CameraMovementPositionTargetData*>(Data->Target.get()))
            return cell->Position;
        const auto* target = dynamic_cast<const CameraMovementMapObjectTargetData*>(Data->Target.get());
        if (!target) throw std::out_of_range("there is no such target of a camera");
        const LocationDataHandler& objects = LocationManager().DataHandler();
        const MapObjectBase* object = nullptr;
        if (const auto* id = dynamic_cast<const LocationIdTargetData*>(target->MapObject.get()))
            object = objects.TryGet(id->Id);
        if (const auto* type = dynamic_cast<const LocationTypeTargetData*>(target->MapObject.get()))
            object = objects.TryGet(type->Type);
        // The casts cut off the fraction, so an object at (7.8, 3.2) gives cell (7, 3).
        return object ? Vec2Int{int(object->Position().X), int(object->Position().Y)} : Vec2Int{};
    }
};

class CameraZoomAction : public ScenarioActActionOf<CameraZoomData> {
    void OnRun() override {
        if (auto& wished = Scenarios().Camera().Zoom; wished.Count() > 0) {
            wished.Invoke(Data->Size, Data->Duration, nullptr);
        } else {
            // The event takes percent, but the options take a factor: a Size of 200 is passed on
            // as 2.
            LocationManager().CameraOptions().ZoomTo(Data->Size / 100, Data->Duration);
        }
        Engine::Tweens().Delay(this, Data->Duration, [this] { Complete(); });
    }
};

struct CameraFollowAction : ScenarioActActionOf<CameraFollowData> {
    // Overrules the act's wish to wait. Nothing here would call Complete later, so Run has to do
    // it right after OnRun.
    static constexpr bool TakesTime = false;
    void OnRun() override { Scenarios().Camera().Follow.Invoke(Data->Character); }
    // The action stays in the handler's list after it is completed, so the camera follows through
    // the other acts of the group. Cancel comes here too, so a scene that breaks off also lets go
    // of the character.
    void OnGroupComplete() override { Scenarios().Camera().Unfollow.Invoke(); }
};

struct CameraFreeAction : ScenarioActActionOf<CameraFreeData> {
    static constexpr bool TakesTime = false;
    void OnRun() override { Scenarios().Camera().Free.Invoke(); }
    // Paired with Free above, at the end of the group or on Cancel.
    void OnGroupComplete() override { Scenarios().Camera().FreeEnd.Invoke(); }
};

const ScenarioHandlers<CameraScenarioHandler> handlers;

}  // namespace

void CameraScenarioHandler::OnRunAct(CameraDataPackage& data, const ScenarioAct& act) {
    RunActionFor<CameraMovementAction, CameraZoomAction, CameraFollowAction, CameraFreeAction>(
        data.Action, act, act.WaitForCompletion);
}

}  // namespace game

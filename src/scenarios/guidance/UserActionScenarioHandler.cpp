/*
 * Sends a scene's request to the player on to the action class that fits its data, and answers
 * whether the lesson's hints may be shown right now. Actions that have a trail receive the shared
 * one, and the last of them is remembered weakly. While it lives it decides about the hints
 * itself; after that the open window decides.
 */
#include "scenarios/guidance/UserActionScenarioHandler.h"

#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/guidance/UserActionDrags.h"
#include "scenarios/guidance/UserActionTaps.h"
#include "ui/WindowsManager.h"

namespace game {

static const ScenarioHandlers<UserActionScenarioHandler> handlers;

void UserActionScenarioHandler::OnInitialize() {
    // The end of a scene empties the trail but keeps the object, so an action that still holds the
    // pointer sees the emptied trail.
    Subscribe(Scenarios().Director().Complete(), on<&UserActionScenarioHandler::OnSceneEnded>(this));
}

void UserActionScenarioHandler::OnRunAct(UserActionDataPackage& data, const ScenarioAct& act) {
    const auto prepare = [this](auto& action) {
        if constexpr (requires { action.Trail; }) {
            action.Trail = _trail;
            _asked = action.weak_from_this();
        }
    };
    // Dynamite is placed like a building, but the lesson about it first looks for stones.
    const auto* building = dynamic_cast<const UserActionBuildingData*>(data.Action.get());
    if (building && building->MovableObject.Key == UILinkKey::HUD_Dynamit_MovableObject)
        return RunActionFor<UserActionDynamite>(data.Action, act, true, prepare);
    RunActionFor<UserActionClick, UserActionCraft, UserActionBuilding, UserActionPlant, UserActionHarvest,
                 UserActionScreenClick, UserActionCollectProduct, UserActionLongTap>(data.Action, act, true,
                                                                                     prepare);
}

bool UserActionScenarioHandler::IsLessonInSight(bool isOverWindows) const {
    // The cast relies on _asked being set only from actions with a Trail, so whatever gets a Trail
    // must be a GuidedAction.
    if (const auto asked = _asked.lock()) return static_cast<const GuidedAction&>(*asked).IsInSight();
    const WindowType window = WindowsManager().CurrentType();
    return isOverWindows || window == WindowType::None || window == WindowType::UI_Window_Dialogue;
}

}  // namespace game

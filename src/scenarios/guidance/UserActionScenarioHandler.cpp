#include "scenarios/guidance/UserActionDrags.h"
#include "scenarios/guidance/UserActionTaps.h"

namespace game {

// Asks the player to do something. The scene always waits for that.
class UserActionScenarioHandler : public ScenarioHandlerOf<UserActionDataPackage> {
protected:
    void OnRunAct(UserActionDataPackage& data, const ScenarioAct& act) override {
        RunActionFor<UserActionClick, UserActionCraft, UserActionBuilding, UserActionPlant, UserActionHarvest,
                     UserActionScreenClick, UserActionCollectProduct, UserActionLongTap>(data.Action, act,
                                                                                         true);
    }
};

static const ScenarioHandlers<UserActionScenarioHandler> handlers;

}  // namespace game

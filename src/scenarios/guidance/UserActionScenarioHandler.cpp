#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/guidance/UserActionDrags.h"
#include "scenarios/guidance/UserActionTaps.h"

namespace game {

// Asks the player to do something. The scene always waits for that.
class UserActionScenarioHandler : public ScenarioHandlerOf<UserActionDataPackage> {
protected:
    void OnInitialize() override {
        Subscribe(Scenarios().Director().Complete(), on<&UserActionScenarioHandler::OnSceneEnded>(this));
    }
    void OnRunAct(UserActionDataPackage& data, const ScenarioAct& act) override {
        const auto prepare = [this](auto& action) {
            if constexpr (requires { action.Trail; }) action.Trail = _trail;
        };
        RunActionFor<UserActionClick, UserActionCraft, UserActionBuilding, UserActionPlant, UserActionHarvest,
                     UserActionScreenClick, UserActionCollectProduct, UserActionLongTap>(data.Action, act,
                                                                                         true, prepare);
    }

private:
    void OnSceneEnded(const Scenario&) { _trail->clear(); }

    std::shared_ptr<GuidanceTrail> _trail = std::make_shared<GuidanceTrail>();
};

static const ScenarioHandlers<UserActionScenarioHandler> handlers;

}  // namespace game

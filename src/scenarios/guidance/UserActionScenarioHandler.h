#pragma once

#include <memory>

#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/GuidedAction.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

// Asks the player to do something. The scene always waits for that.
class UserActionScenarioHandler : public ScenarioHandlerOf<UserActionDataPackage> {
public:
    // Whether to show a lesson's arrows and bubbles. Beside a GuidedAction: while the player sees what to do,
    // or is doing it. Else: while no window but the dialogue is open, or always if `isOverWindows`.
    bool IsLessonInSight(bool isOverWindows) const;

protected:
    void OnInitialize() override;
    void OnRunAct(UserActionDataPackage& data, const ScenarioAct& act) override;

private:
    void OnSceneEnded(const Scenario&) { _trail->clear(); }

    std::shared_ptr<GuidanceTrail> _trail = std::make_shared<GuidanceTrail>();
    std::weak_ptr<ScenarioActAction> _asked;  // lives as long as the acts beside it
};

}  // namespace game

#pragma once

#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/StageActs.h"

namespace game {

// Holds the waits of the workshops, so that a tutorial can show how they are skipped, which costs nothing
// then.
class TutorialTimerScenarioHandler : public ScenarioHandlerOf<TutorialTimerDataPackage> {
public:
    bool Lock = false;

private:
    void OnRunAct(TutorialTimerDataPackage& data, const ScenarioAct& act) override {
        Lock = data.Lock;
        Complete(act.Id);
    }
    void OnSkipAct(TutorialTimerDataPackage& data, const ScenarioAct& act) override { OnRunAct(data, act); }
};

}  // namespace game

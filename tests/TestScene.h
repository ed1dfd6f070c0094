/*
 * Plays a scenario with a single waiting act and keeps the id of that act, so that End can
 * complete it by hand. The managers must be booted before one is constructed, and still be there
 * when End is called.
 */
#pragma once

#include <memory>

#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/DialogueScenarioHandler.h"
#include "scenarios/records/StageActs.h"

namespace game {

// A scene in which nothing happens, until it is told to end.
class TestScene {
public:
    explicit TestScene(ScenarioType type = ScenarioType::Default, int id = 999) {
        auto forever = std::make_shared<WaitWindowData>();
        auto wait = std::make_shared<WaitDataPackage>();
        wait->Action = forever;
        auto scenario = std::make_shared<Scenario>();
        scenario->Id = id;
        scenario->Location = LocationType::Location_01;
        scenario->Type = type;
        scenario->Acts.resize(1);
        scenario->Acts[0].Actor = ScenarioActor::Wait;
        scenario->Acts[0].Data = wait;
        // End finds the act by this id alone, so no pointer to the scenario has to be kept.
        _act = scenario->Acts[0].Id;
        Context::Managers()->Scenarios->Director().Play(scenario);
    }
    void End() { Context::Managers()->Scenarios->Dialogue().CompleteAct(_act); }

private:
    Guid _act;
};

}  // namespace game

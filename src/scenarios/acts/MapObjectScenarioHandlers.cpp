/*
 * Carries out the acts that upgrade map objects and those that block or release animals. The
 * targets are looked up in the location's data handler, and one that isn't there ends its act
 * without an error. An upgrade is completed when the object calls back, an animal's act as soon as
 * it has run.
 */
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/MapObjectWithTooltipReconstruct.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/MapActs.h"

namespace game {
namespace {

struct MapObjectUpgradeAction : ScenarioActActionOf<MapObjectUpgradeData> {
    Ref<MapObjectBase> Target;

    // Nothing is taken back from a player who has restored more already, or is just doing so.
    void OnRun() override {
        // Comes before the comparison, so that an upgrade under way counts with the state it leads
        // to.
        Target->FinishUpgrade();
        auto* ruin = dynamic_cast<MapObjectWithTooltipReconstruct*>(Target.Get());
        // If the act asks for state 2, a ruin in state 3 is left alone, while one in state 2 still
        // goes through UpgradeToState.
        if (ruin && ruin->CurrentStateId() > Data->State) return Complete();
        // Noted before the upgrade, so that the callback can tell a ruin restored just now from
        // one that was whole before.
        const bool isRuin = ruin && !ruin->IsReconstructed();
        // Wrapped because the object may call back when this action is already gone.
        const std::function<void()> done = whileAlive(this, [this] { Complete(); });
        Target->UpgradeToState(Data->State, [=](const Guid&, int, int) {
            if (isRuin && ruin->IsReconstructed()) ruin->CompleteFullReconstruction();
            done();
        });
    }
};

class MapObjectScenarioHandler : public ScenarioHandlerOf<MapObjectDataPackage> {
    void OnRunAct(MapObjectDataPackage& data, const ScenarioAct& act) override {
        MapObjectBase* target =
            data.Target ? LocationManager().DataHandler().TryGet(data.Target->Id) : nullptr;
        // Completed here, or the scenario would wait for this act for good.
        if (!target) return Complete(act.Id);
        // The lambda sets Target before OnRun, which uses it without a check.
        RunActionFor<MapObjectUpgradeAction>(data.Action, act, act.WaitForCompletion,
                                             [&](auto& action) { action.Target = target; });
    }
};

// --- animals ---

template <class Record, void (MapObjectBase::*Operation)()>
struct AnimalAction : ScenarioActActionOf<Record> {
    static constexpr bool TakesTime = false;

    void OnRun() override {
        // Looked up by the name of the animal's type, as the record holds no object id. If there
        // is none, nothing happens and the act still completes.
        if (MapObjectBase* animal = this->LocationManager().DataHandler().TryGet(NameOf(this->Data->Type)))
            (animal->*Operation)();
    }
};
using BlockAnimalAction = AnimalAction<BlockAnimalData, &MapObjectBase::BlockByScenario>;
using UnBlockAnimalAction = AnimalAction<UnBlockAnimalData, &MapObjectBase::UnBlockByScenario>;

class AnimalsScenarioHandler : public ScenarioHandlerOf<AnimalDataPackage> {
    void OnRunAct(AnimalDataPackage& data, const ScenarioAct& act) override {
        RunActionFor<BlockAnimalAction, UnBlockAnimalAction>(data.Action, act, act.WaitForCompletion);
    }
};

const ScenarioHandlers<MapObjectScenarioHandler, AnimalsScenarioHandler> handlers;

}  // namespace
}  // namespace game

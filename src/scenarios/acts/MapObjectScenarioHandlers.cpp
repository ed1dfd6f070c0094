#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/MapActs.h"

namespace game {
namespace {

struct MapObjectUpgradeAction : ScenarioActActionOf<MapObjectUpgradeData> {
    Ref<MapObjectBase> Target;

    void OnRun() override {
        Target->UpgradeToState(Data->State, whileAlive(this, [this](auto&&...) { Complete(); }));
    }
};

class MapObjectScenarioHandler : public ScenarioHandlerOf<MapObjectDataPackage> {
    void OnRunAct(MapObjectDataPackage& data, const ScenarioAct& act) override {
        MapObjectBase* target =
            data.Target ? LocationManager().DataHandler().TryGet(data.Target->Id) : nullptr;
        if (!target) return Complete(act.Id);
        RunActionFor<MapObjectUpgradeAction>(data.Action, act, act.WaitForCompletion,
                                             [&](auto& action) { action.Target = target; });
    }
};

// --- animals ---

template <class Record, void (MapObjectBase::*Operation)()>
struct AnimalAction : ScenarioActActionOf<Record> {
    static constexpr bool TakesTime = false;

    void OnRun() override {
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

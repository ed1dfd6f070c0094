/*
 * Foresees a story scene from the map objects that characters are about to finish. Each change of
 * those objects is checked against the triggers for removed objects and opened areas, and the
 * first trigger with a story scene brings in the black bars and locks the screen. That state ends
 * when no objects are left, or a short while after a scene has begun. One flag stands for bars,
 * lock and events together, and it falls only when the bars have gone.
 */
#include "scenarios/ScenarioTriggerPredictionContainer.h"

#include <algorithm>
#include <utility>

#include "characters/LocationCharacterHandler.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/tween/Tweens.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioLoader.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/records/ScenarioTriggers.h"
#include "ui/LockScreenManager.h"

namespace game {

void ScenarioTriggerPredictionContainer::Initialize(ManagersContexts& context) {
    InitializeBinder(context);
    _blackBars.InitializeBinder(context);
    Subscribe(Scenarios().Director().Ran(), on<&ScenarioTriggerPredictionContainer::OnScenarioRan>(this));
}

void ScenarioTriggerPredictionContainer::SetData(const ScenarioTriggers& triggers) {
    // Only the address is kept, so the triggers must outlive this object's use of them. It is set
    // before the subscription, because the listener reads through it.
    _triggers = &triggers;
    Subscribe(LocationManager().Characters().MapObjectsChanged,
              on<&ScenarioTriggerPredictionContainer::OnMapObjectsChanged>(this));
}

void ScenarioTriggerPredictionContainer::Dispose() {
    StopListening();
    _blackBars.Hide(0);
}

void ScenarioTriggerPredictionContainer::SetActive(bool isActive) {
    if (isActive == _isActive) return;
    if (!isActive) {
        // Once a scene has begun, the delay decides when the bars leave. Without this check, the
        // characters' work running out would take them away too soon.
        if (_handOver.IsRunning()) return;
        constexpr float hideTime = 0.25f;
        // The flag stays true while the bars fade, so the screen remains locked until OnHidden.
        _blackBars.Hide(hideTime, whileAlive(this, [this] { OnHidden(); }));
    } else if (!Scenarios().Director().Processing()) {
        constexpr float showTime = 0.5f;
        _isActive = true;
        _blackBars.Show(showTime);
        LockScreenManager().Lock(*this);
        Activate.Invoke();
    }
}

// The foreseen scene begins. These bars stay until its own cover them, so that they don't seem to jump.
void ScenarioTriggerPredictionContainer::OnScenarioRan(const Scenario&) {
    constexpr float time = 0.6f;
    if (_isActive) _handOver = Engine::Tweens().Delay(this, time, [this] { SetActive(false); });
}

void ScenarioTriggerPredictionContainer::OnHidden() {
    // Hiding can be asked for twice during the fade, since the flag is still true then. Only the
    // first call to get here unlocks, which keeps one Unlock for each Lock.
    if (!std::exchange(_isActive, false)) return;
    LockScreenManager().Unlock(*this);
    Deactivate.Invoke();
}

void ScenarioTriggerPredictionContainer::OnMapObjectsChanged(const std::vector<Ref<MapObjectBase>>& objects) {
    if (objects.empty()) return SetActive(false);
    if (_isActive) return;
    std::vector<Guid> ids;  // objects that this work removes; boulders take more than one stroke
    // An object counts only at its last state or beyond: with a maximum of 2, one at state 1 is
    // passed over and one at state 2 is taken.
    for (const Ref<MapObjectBase>& object : objects)
        if (object && object->CurrentStateId() >= object->GetMaximumDefaultState())
            ids.push_back(object->Id());
    for (const Guid& id : ids) {
        const IScenarioTrigger* trigger = FindTrigger(id, ids);
        if (!trigger) continue;
        MVC::Log::Info(Channel::Scenario, "[{0}Prediction] Triggered by {1}; Scenario: {2}",
                       trigger->Target() == TriggerTarget::MapObject ? "RemoveMapObjectTrigger"
                                                                     : "OpenLocationAreaTrigger",
                       id, Scenario::FileName(trigger->LocationId, trigger->ScenarioId));
        return SetActive(true);
    }
}

const IScenarioTrigger* ScenarioTriggerPredictionContainer::FindTrigger(const Guid& object,
                                                                        const std::vector<Guid>& all) const {
    const auto isIn = [](const Guid& id, const std::vector<Guid>& ids) { return Contains(ids, id); };
    // The zone that would open if all these objects went; a negative number matches no area below.
    const int zone = LocationManager().Zones().Triggers().TryPredictTrigger(object, all);
    const LocationType location = LocationManager().Loader().LoadedLocation();
    for (const auto& [target, triggers] : _triggers->Triggers) {
        for (const std::shared_ptr<IScenarioTrigger>& trigger : triggers) {
            if (const auto* onMap = dynamic_cast<const MapObjectScenarioTrigger*>(trigger.get())) {
                const auto* remove = dynamic_cast<const RemoveMapObjectTrigger*>(onMap->Data.get());
                if (!remove || !isIn(object, remove->Ids)) continue;
                // True when nothing in the trigger's list would remain. For a list of A, B and C
                // with C already gone, work on A and B passes, but work on A alone fails because B
                // is still on the map.
                const bool isLast = std::ranges::all_of(remove->Ids, [&](const Guid& id) {
                    return isIn(id, all) || !LocationManager().DataHandler().ContainsMapObject(id);
                });
                // The scene is checked last, since that may read its file.
                if (isLast && IsStoryScene(*trigger)) return trigger.get();
            } else if (const auto* area = dynamic_cast<const LocationAreaScenarioTrigger*>(trigger.get())) {
                if (zone >= 0 && area->AreaId == zone && area->Location == location && IsStoryScene(*trigger))
                    return trigger.get();
            }
        }
    }
    return nullptr;
}

bool ScenarioTriggerPredictionContainer::IsStoryScene(const IScenarioTrigger& trigger) const {
    // This also fills the loader's cache, so the scene needn't be read again when it starts. A
    // scene that can't be loaded counts as none.
    const auto scenario = Scenarios().Loader().TryLoadScenario(trigger.LocationId, trigger.ScenarioId);
    return scenario && scenario->Type == ScenarioType::Default;
}

}  // namespace game

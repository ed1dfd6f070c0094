#pragma once

#include <optional>
#include <string>
#include <utility>

#include "core/managers/BaseHandler.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/records/ScenarioTriggers.h"

namespace game {

class MapObjectBase;
struct Scenario;

// Starts scenarios when something happens in the game, each until it has been played to its end.
class ScenarioTriggersContainer : public BaseHandler {
public:
    // Starts to listen for these triggers.
    void SetData(const ScenarioTriggers& data);

    OneListener<LocationType, int> Triggered;  // the scenario's location and id

    // Starts a scene that a quest waits for, if an update has brought it too late: what it follows has
    // happened already.
    void CatchUp(LocationType location, int scenarioId);

    ScenarioTriggerPredictionContainer& Predictions() { return _predictions; }
    // The scenario that begins when this one has ended.
    std::optional<std::pair<LocationType, int>> After(const Scenario& scenario) const;

    void OnInitialize() override { _predictions.Initialize(Managers()); }
    void Dispose() override { _predictions.Dispose(); }

private:
    void OnQuestOpen(const std::string& questId) { OnQuest(questId, QuestTriggerCondition::Open); }
    void OnQuestCompleted(const std::string& questId) { OnQuest(questId, QuestTriggerCondition::Complete); }
    void OnQuest(const std::string& questId, QuestTriggerCondition condition);
    void OnMapObjectRemoved(MapObjectBase& object);
    void OnMapObjectUpgrade(MapObjectBase& object);
    void OnZoneOpened(int zone);
    void OnLocationInitialized();
    void OnLocationSeen();
    void OnScenarioComplete(const Scenario& scenario);
    void OnWindowOpened(WindowType window);

    // The first trigger of that class for which the function is true, unless its scenario has been played.
    template <class Trigger>
    const Trigger* Find(auto matches) const;
    template <class Trigger>
    void Fire(auto matches);

    ScenarioTriggers _data;
    ScenarioTriggerPredictionContainer _predictions;
};

}  // namespace game

#pragma once

#include "content/BaseAddressableManager.h"

namespace game {

class ScenarioTriggerPredictionContainer;
class ScenarioTriggersContainer;

// Watches for what starts scenarios, once the content is there that says so.
class TriggersManager : public BaseAddressableManager {
public:
    ScenarioTriggersContainer& Scenario() const { return *_scenario; }
    ScenarioTriggerPredictionContainer& Predictions() const;

    void InitializeHandlers() override;
    void AddressablesLoaded(std::function<void()> next) override;

private:
    ScenarioTriggersContainer* _scenario = nullptr;
};

}  // namespace game

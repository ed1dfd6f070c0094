#pragma once

#include "core/managers/BaseManager.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"

namespace game {

// Watches for the conditions that start scenarios.
class TriggersManager : public BaseManager {
public:
    ScenarioTriggerPredictionContainer& Predictions() { return _predictions; }

private:
    ScenarioTriggerPredictionContainer _predictions;
};

}  // namespace game

/*
 * Creates the container of scenario triggers when the handlers are set up, and fills it from a
 * settings file once the addressables are loaded. InitializeHandlers has to run first, since the
 * other two methods use the pointer that it sets.
 */
#include "scenarios/TriggersManager.h"

#include "content/AddressablesPath.h"
#include "core/data/LocalDataManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "scenarios/ScenarioTriggersContainer.h"

namespace game {

void TriggersManager::InitializeHandlers() {
    _scenario = &AddHandler(std::make_unique<ScenarioTriggersContainer>());
}

ScenarioTriggerPredictionContainer& TriggersManager::Predictions() const {
    return _scenario->Predictions();
}

void TriggersManager::AddressablesLoaded(std::function<void()> next) {
    guarded("scenario triggers", [this] {
        const auto text = Engine::Assets().ReadFile(std::string(AddressablesPath::ScenarioTriggers));
        if (!text) return;
        if (const auto data =
                LocalDataManager::Deserialize<ScenarioTriggers>(*text, LocalDataManager::ScenarioSettings))
            _scenario->SetData(*data);
    });
    // The returns above leave only the lambda, so a missing file still lets loading go on.
    next();
}

}  // namespace game

#include "scenarios/ScenariosManager.h"

#include "scenarios/ScenarioDirector.h"

namespace game {

void ScenariosManager::InitializeHandlers() {
    _director = &AddHandler(std::make_unique<ScenarioDirector>());
}

}  // namespace game

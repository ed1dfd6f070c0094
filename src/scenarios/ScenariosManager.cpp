#include "scenarios/ScenariosManager.h"

#include "scenarios/CameraScenarioHandler.h"
#include "scenarios/ScenarioDirector.h"

namespace game {

void ScenariosManager::InitializeHandlers() {
    _director = &AddHandler(std::make_unique<ScenarioDirector>());
    _camera = &AddHandler(std::make_unique<CameraScenarioHandler>());
}

}  // namespace game

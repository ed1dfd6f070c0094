#include "scenarios/ScenariosManager.h"

#include "scenarios/CameraScenarioHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/TutorialTimerScenarioHandler.h"

namespace game {

void ScenariosManager::InitializeHandlers() {
    _director = &AddHandler(std::make_unique<ScenarioDirector>());
    _tutorialTimer = &AddHandler(std::make_unique<TutorialTimerScenarioHandler>());
    _camera = &AddHandler(std::make_unique<CameraScenarioHandler>());
}

}  // namespace game

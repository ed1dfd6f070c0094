#pragma once

#include "core/managers/BaseManager.h"

namespace game {

class CameraScenarioHandler;
class ScenarioDirector;
class TutorialTimerScenarioHandler;

// Runs the played scenes.
class ScenariosManager : public BaseManager {
public:
    void InitializeHandlers() override;

    ScenarioDirector& Director() const { return *_director; }
    CameraScenarioHandler& Camera() const { return *_camera; }

    TutorialTimerScenarioHandler& TutorialTimer() const { return *_tutorialTimer; }

private:
    ScenarioDirector* _director = nullptr;
    CameraScenarioHandler* _camera = nullptr;
    TutorialTimerScenarioHandler* _tutorialTimer = nullptr;
};

}  // namespace game

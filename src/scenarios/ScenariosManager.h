#pragma once

#include "core/managers/BaseManager.h"

namespace game {

class CameraScenarioHandler;
class ScenarioDirector;

// Runs the played scenes.
class ScenariosManager : public BaseManager {
public:
    void InitializeHandlers() override;

    ScenarioDirector& Director() const { return *_director; }
    CameraScenarioHandler& Camera() const { return *_camera; }

private:
    ScenarioDirector* _director = nullptr;
    CameraScenarioHandler* _camera = nullptr;
};

}  // namespace game

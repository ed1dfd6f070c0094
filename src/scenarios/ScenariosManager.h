#pragma once

#include "core/managers/BaseManager.h"

namespace game {

class ScenarioDirector;

// Runs the played scenes.
class ScenariosManager : public BaseManager {
public:
    void InitializeHandlers() override;

    ScenarioDirector& Director() const { return *_director; }

private:
    ScenarioDirector* _director = nullptr;
};

}  // namespace game

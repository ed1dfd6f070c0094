/*
 * Gives access to the handlers behind scenarios, with forward declarations in place of their
 * headers, so users include only those they need.
 */
#pragma once

#include <memory>

#include "core/managers/BaseManager.h"

namespace game {

class CameraScenarioHandler;
class DialogueScenarioHandler;
class ScenarioActHandlersContainer;
class ScenarioDirector;
class ScenarioLoader;
class TutorialTimerScenarioHandler;
struct ScenarioActEventsBridge;

// Runs the played scenes.
class ScenariosManager : public BaseManager {
public:
    ScenariosManager();
    ~ScenariosManager() override;
    void InitializeHandlers() override;

    // These three dereference pointers that are null until InitializeHandlers has run.
    ScenarioDirector& Director() const { return *_director; }
    ScenarioLoader& Loader() const { return *_loader; }
    ScenarioActHandlersContainer& Acts() const { return *_acts; }

    // --- those of the actors that others deal with ---

    CameraScenarioHandler& Camera() const;
    DialogueScenarioHandler& Dialogue() const;
    TutorialTimerScenarioHandler& TutorialTimer() const;

private:
    // Made in the constructor, so it exists before the handlers that take a reference to it.
    std::unique_ptr<ScenarioActEventsBridge> _actEvents;
    ScenarioActHandlersContainer* _acts = nullptr;
    ScenarioDirector* _director = nullptr;
    ScenarioLoader* _loader = nullptr;
};

}  // namespace game

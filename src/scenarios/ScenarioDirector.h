#pragma once

#include <optional>

#include "core/managers/BaseHandler.h"

namespace game {

// Default: a story scene that keeps the player and all saving waiting.
enum class ScenarioType { Default = 0, SoftTutorial = 1 };

// Knows which scenario is running.
class ScenarioDirector : public BaseHandler {
public:
    void Dispose() override { _current.reset(); }

    bool Processing() const { return _current == ScenarioType::Default; }
    bool IsAnyActiveScenarioExist() const { return _current.has_value(); }
    // A story scene begins; any scenario has ended.
    Listeners<>& Ran() { return _ran; }
    Listeners<>& Complete() { return _complete; }
    // The last one has ended, and no other waits.
    Listeners<>& CompleteAll() { return _completeAll; }

    void Begin(ScenarioType type);
    void End();

private:
    std::optional<ScenarioType> _current;
    OneListener<> _ran;
    OneListener<> _complete;
    OneListener<> _completeAll;
};

}  // namespace game

#include "scenarios/ScenarioDirector.h"

#include "core/data/StorageManager.h"

namespace game {

void ScenarioDirector::Begin(ScenarioType type) {
    // What has changed until now is to be on the disk before the scenario changes more.
    if (type == ScenarioType::Default) StorageManager().Flush();
    _current = type;
    if (type == ScenarioType::Default) _ran.Invoke();
}

void ScenarioDirector::End() {
    _current.reset();
    _complete.Invoke();
    _completeAll.Invoke();
}

}  // namespace game

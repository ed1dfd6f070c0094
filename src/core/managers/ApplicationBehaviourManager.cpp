#include "core/managers/ApplicationBehaviourManager.h"

#include "core/data/StorageManager.h"

namespace game {

void ApplicationBehaviourManager::OnPause() {
    _pauseListener.Invoke();
    StorageManager().SaveToDisk();
}

void ApplicationBehaviourManager::OnQuit() {
    _quitListener.Invoke();
    StorageManager().SaveToDisk();
}

}  // namespace game

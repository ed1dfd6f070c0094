#include "core/managers/ApplicationBehaviourManager.h"

#include "core/data/StorageManager.h"
#include "engine/base/Console.h"

namespace game {

void ApplicationBehaviourManager::OnPause() {
    guarded("pause", [&] { _pauseListener.InvokeAll(); });
    StorageManager().SaveToDisk();
}

void ApplicationBehaviourManager::OnQuit() {
    guarded("quit", [&] { _quitListener.InvokeAll(); });
    StorageManager().SaveToDisk();
}

}  // namespace game

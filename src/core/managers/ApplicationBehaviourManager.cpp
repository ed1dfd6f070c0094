#include "core/managers/ApplicationBehaviourManager.h"

#include "core/data/StorageManager.h"

namespace game {

void ApplicationBehaviourManager::OnQuit() {
    _quitListener.Invoke();
    StorageManager().TrySave();
}

}  // namespace game

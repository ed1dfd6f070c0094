#include "core/managers/ApplicationBehaviourManager.h"

#include "core/data/StorageManager.h"
#include "engine/base/Console.h"
#include "net/NetManager.h"
#include "net/ProfileNetRequests.h"

namespace game {

void ApplicationBehaviourManager::OnPause() {
    guarded("pause", [&] { _pauseListener.InvokeAll(); });
    StorageManager().SaveToDisk();
}

void ApplicationBehaviourManager::OnQuit() {
    guarded("quit", [&] { _quitListener.InvokeAll(); });
    StorageManager().SaveToDisk();
    NetManager().Profile().FinishUpload();  // last: the program may be ended while it waits
}

}  // namespace game

#include "content/AddressablesManager.h"

#include "content/BaseAddressableManager.h"

namespace game {

void BaseAddressableManager::OnPostInitialize() {
    BaseManager::OnPostInitialize();
    AddressablesManager().AddLoadingToQueue(
        [this](std::function<void()> next) { AddressablesLoaded(std::move(next)); });
}

void AddressablesManager::LoadNextAddressablesFromQueue() {
    if (_addressableCallbackQueue.empty()) return;
    const LoadingStep step = std::move(_addressableCallbackQueue.front());
    _addressableCallbackQueue.pop_front();
    step(whileAlive(this, [this] { LoadNextAddressablesFromQueue(); }));
}

}  // namespace game

/*
 * Links the start-up download to the loading that the other managers do. A BaseAddressableManager
 * queues its AddressablesLoaded as a step under its type name, and the download's completion event
 * starts that queue. A step is handed `next`, so how far the queue gets depends on the step
 * calling it.
 */
#include "content/AddressablesManager.h"

#include "content/AddressablesCDNHandler.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesPath.h"
#include "content/BaseAddressableManager.h"
#include "engine/assets/Catalogue.h"
#include "engine/base/TypeName.h"

namespace game {

void BaseAddressableManager::OnPostInitialize() {
    BaseManager::OnPostInitialize();
    AddressablesManager().AddLoadingToQueue(
        {[this](std::function<void()> next) { AddressablesLoaded(std::move(next)); }, TypeName(*this)});
}

void AddressablesManager::InitializeHandlers() {
    BaseManager::InitializeHandlers();
    Engine::Catalogue().SetHost(AddressablesPath::ADDRESSABLES_LOAD_PATH());
    _loader = &AddHandler(std::make_unique<AddressablesLoaderHandler>());
    _addressablesCDN = &AddHandler(std::make_unique<AddressablesCDNHandler>());
}

void AddressablesManager::OnPostInitialize() {
    BaseManager::OnPostInitialize();
    // Needs the handler made in InitializeHandlers, which therefore has to run first.
    Subscribe(_addressablesCDN->OnCompleted(), on<&AddressablesManager::OnAddressablesLoaded>(this));
}

}  // namespace game

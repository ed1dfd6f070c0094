#pragma once

#include "core/managers/BaseManager.h"
#include "core/utils/ActionsQueue.h"

namespace game {

class AddressablesCDNHandler;
class AddressablesLoaderHandler;

// The game's content: downloads it at the start, then lets those who need it load theirs, and gives it out.
class AddressablesManager : public BaseManager {
public:
    AddressablesLoaderHandler& Loader() const { return *_loader; }
    AddressablesCDNHandler& AddressablesCDN() const { return *_addressablesCDN; }

    void InitializeHandlers() override;
    void OnPostInitialize() override;

    void AddLoadingToQueue(QuableAction step) { _addressableCallbackQueue.Enqueue(std::move(step)); }
    // The download is done: runs the steps.
    void OnAddressablesLoaded() { _addressableCallbackQueue.StartInvoking(); }

private:
    AddressablesLoaderHandler* _loader = nullptr;
    AddressablesCDNHandler* _addressablesCDN = nullptr;
    ActionsQueue _addressableCallbackQueue;
};

}  // namespace game

#pragma once

#include <deque>
#include <functional>

#include "core/managers/BaseManager.h"

namespace game {

class AddressablesCDNHandler;
class AddressablesLoaderHandler;

// The game's content: downloads it at the start, then lets those who need it load theirs, and gives it out.
class AddressablesManager : public BaseManager {
public:
    // A part of the loading. It calls `next` when it is done; those behind it wait for that.
    using LoadingStep = std::function<void(std::function<void()> next)>;

    AddressablesLoaderHandler& Loader() const { return *_loader; }
    AddressablesCDNHandler& AddressablesCDN() const { return *_addressablesCDN; }

    void InitializeHandlers() override;
    void OnPostInitialize() override;

    void AddLoadingToQueue(LoadingStep step) { _addressableCallbackQueue.push_back(std::move(step)); }
    // The download is done: runs the steps one after another, each once.
    void OnAddressablesLoaded() { LoadNextAddressablesFromQueue(); }

private:
    void LoadNextAddressablesFromQueue();

    AddressablesLoaderHandler* _loader = nullptr;
    AddressablesCDNHandler* _addressablesCDN = nullptr;
    std::deque<LoadingStep> _addressableCallbackQueue;
};

}  // namespace game

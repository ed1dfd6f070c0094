#pragma once

#include <deque>
#include <functional>

#include "core/managers/BaseManager.h"

namespace game {

// Downloads the game's content, then lets those who need it load theirs.
class AddressablesManager : public BaseManager {
public:
    // A part of the loading. It calls `next` when it is done.
    using LoadingStep = std::function<void(std::function<void()> next)>;

    void AddLoadingToQueue(LoadingStep step) { _addressableCallbackQueue.push_back(std::move(step)); }
    // Runs the steps one after another, each once.
    void OnAddressablesLoaded() { LoadNextAddressablesFromQueue(); }

private:
    void LoadNextAddressablesFromQueue();

    std::deque<LoadingStep> _addressableCallbackQueue;
};

}  // namespace game

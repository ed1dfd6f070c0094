#pragma once

#include <functional>

#include "core/managers/BaseManager.h"

namespace game {

// A manager that needs downloaded content before it is ready.
class BaseAddressableManager : public BaseManager {
public:
    void OnPostInitialize() override;

    // Loads the manager's content, once the download of the start-up is done. Must call `next` at its end,
    // also when something is missing: the managers behind this one wait for it.
    virtual void AddressablesLoaded(std::function<void()> next) = 0;
};

}  // namespace game

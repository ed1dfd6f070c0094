#pragma once

#include <memory>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/BaseManager.h"
#include "core/managers/ManagerTable.h"

namespace game {

// Owns the managers of the game from one boot to the next restart. Service objects reach them through
// the getters of ManagersBinder.
class ManagersContexts {
public:
    ManagersContexts();
    ~ManagersContexts();

    // Boots the managers in three passes, each over all of them before the next begins: data and handlers,
    // initialisation, post-initialisation. So a manager may rely on the data of every other one in its second
    // pass, and on the second pass of those before it.
    void Initialize();
    void Dispose();

    Listeners<>& OnInitialized() { return _onInitialized; }

#define MANAGER(getter, type) std::unique_ptr<game::type> getter;
    MANAGERS(MANAGER)
#undef MANAGER

private:
    OneListener<> _onInitialized;
    std::vector<BaseManager*> _managers;
};

}  // namespace game

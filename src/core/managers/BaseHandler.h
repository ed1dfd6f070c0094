#pragma once

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"

namespace game {

// A part of a manager, owned by it. Its hooks run in the order in which they stand here.
class BaseHandler : public ManagersBinder {
public:
    // For a handler that is made after the game has booted; the others are led by their manager.
    virtual void Initialize(ManagersContexts& context);
    void PostInitialize() { OnPostInitialize(); }

    virtual void InitializeData() {}
    virtual void OnInitialize() {}
    virtual void OnPostInitialize() {}
    virtual void Dispose() = 0;
};

}  // namespace game

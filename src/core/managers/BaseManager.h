#pragma once

#include <memory>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/BaseHandler.h"

namespace game {

// The base of managers and window mediators: owns their handlers, and calls the handlers' hooks in the order
// in which they were added.
class HandlersHolder : public ManagersListener {
public:
    // Gives the handler to this holder and returns it.
    template <class T>
    T& AddHandler(std::unique_ptr<T> handler) {
        T& result = *handler;
        _handlers.push_back(std::move(handler));
        return result;
    }

    void InitHandlers();
    void PostInitHandlers();
    void ResetHandlers();

private:
    std::vector<std::unique_ptr<BaseHandler>> _handlers;
};

// A long-lived service of the game, owned by the managers context and made of handlers. Override the
// hooks that are needed; they run in the order in which they stand here.
class BaseManager : public HandlersHolder {
public:
    virtual void InitializeData() {}
    virtual void InitializeHandlers() {}
    // Overrides begin with this one. It refuses to run outside the boot.
    virtual void Initialize();
    virtual void OnPostInitialize() {}
    virtual void OnDispose() {}

    // Raised once, at the end of the manager's part of the boot.
    Listeners<>& INITIALIZE() { return _initializeListener; }
    bool Initialized() const { return _initialized; }

    // The three passes of the boot, and the end.
    void PreInitializeObject(ManagersContexts& context);
    void InitializeObject();
    void PostInitializeObject();
    void Dispose();

private:
    OneListener<> _initializeListener;
    bool _initState = false;
    bool _initialized = false;
};

}  // namespace game

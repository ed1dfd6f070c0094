#pragma once

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"
#include "engine/base/Event.h"

namespace game {

// The base of managers and handlers, which listen to one another.
class ManagersListener : public ManagersBinder {
public:
    void StopListening() { _subscriptions.Clear(); }

protected:
    // Listens until this manager or handler is disposed.
    template <class Event>
    void Subscribe(Event& event, typename Event::Listener listener) {
        _subscriptions.Add(event, listener);
    }

private:
    Subscriptions _subscriptions;
};

// A part of a manager, owned by it. Its hooks run in the order in which they stand here.
class BaseHandler : public ManagersListener {
public:
    // Initialises a handler that was not given to AddHandler. For the others, their HandlersHolder does that.
    virtual void Initialize(ManagersContexts& context);
    void PostInitialize() { OnPostInitialize(); }

    virtual void InitializeData() {}
    virtual void OnInitialize() {}
    virtual void OnPostInitialize() {}
    virtual void Dispose() {}  // its subscriptions end with it
};

}  // namespace game

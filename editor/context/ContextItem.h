#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "core/events/OneListener.h"

namespace editor {

using namespace game;

class Handler;
class ManagersHub;

// Gives access to the editor's managers. Among others, the managers themselves, their handlers, and the
// mediators of windows and panels derive from it.
class ManagersInjector : public Tracked {
public:
    void Inject(ManagersHub& hub) { _hub = &hub; }
    ManagersHub& Hub() const { return *_hub; }

private:
    ManagersHub* _hub = nullptr;
};

// The handlers of one owner. Each pass goes over all of them before the next begins.
class HandlersHub {
public:
    HandlersHub() = default;
    HandlersHub(HandlersHub&&) = default;
    HandlersHub& operator=(HandlersHub&&) = default;
    ~HandlersHub();

    template <class T, class... Args>
    T& Add(Args&&... args) {
        auto handler = std::make_unique<T>(std::forward<Args>(args)...);
        T& result = *handler;
        _handlers.push_back(std::move(handler));
        return result;
    }
    void Initialize(ManagersHub& hub);
    void PostInitialize();
    void Dispose();

private:
    std::vector<std::unique_ptr<Handler>> _handlers;
};

// A manager or a handler. An owner's handlers are ready before itself, and end before it.
class ContextItem : public ManagersInjector {
public:
    void BindHandlers() { OnBindHandlers(); }
    void Initialize();
    void PostInitialize();
    void Dispose();

protected:
    HandlersHub Handlers;

    // Listens until the item ends.
    template <class Event>
    void Subscribe(Event& event, typename Event::Listener listener) {
        _subscriptions.Add(event, listener);
    }

    virtual void OnBindHandlers() {}  // makes its handlers
    virtual void OnInitialize() {}
    virtual void OnPostInitialize() {}
    virtual void OnDispose() {}

private:
    Subscriptions _subscriptions;
};

class Manager : public ContextItem {};
class Handler : public ContextItem {};

}  // namespace editor

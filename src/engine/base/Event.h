#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Delegate.h"

namespace engine {

// The base of all events of the main thread, whatever their arguments are. Subscriptions use it to remove
// listeners from any of them.
class EventBase : public Tracked {
public:
    using AnyCall = void (*)();
    virtual void RemoveListener(Handle target, AnyCall call) = 0;
};

// The listeners of one button, slider or engine notice. Plain and predictable: a listener added twice
// is called twice, and a call reaches exactly those who listened when it began.
template <class... Args>
class Event : public EventBase {
public:
    using Listener = Delegate<void(Args...)>;

    void Add(Listener listener) { _listeners.push_back(listener); }

    // Takes out the most recent equal listener.
    void Remove(Listener listener) {
        for (size_t i = _listeners.size(); i-- > 0;) {
            if (_listeners[i] == listener) {
                _listeners.erase(_listeners.begin() + ptrdiff_t(i));
                return;
            }
        }
    }

    void RemoveAll() { _listeners.clear(); }
    // Whether a call would reach nobody.
    bool IsEmpty() const {
        return std::ranges::none_of(_listeners, [](const Listener& listener) { return listener.IsAlive(); });
    }

    void Invoke(Args... args) {
        if (_listeners.empty()) return;
        const std::vector<Listener> snapshot = _listeners;
        for (const Listener& listener : snapshot) {
            listener(args...);
        }
        std::erase_if(_listeners, [](const Listener& listener) { return !listener.IsAlive(); });
    }

    void RemoveListener(Handle target, AnyCall call) override {
        Remove(Listener(target, reinterpret_cast<typename Listener::Call>(call)));
    }

private:
    std::vector<Listener> _listeners;
};

// The listeners that one object has added for a while (as long as its window shows, say). Clear removes them
// all, and so does the destructor.
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;
    ~Subscriptions() { Clear(); }

    template <class Event>
    void Add(Event& event, typename Event::Listener listener) {
        event.Add(listener);
        _entries.push_back(
            {&event, listener.Target(), reinterpret_cast<EventBase::AnyCall>(listener.Operation())});
    }

    bool IsEmpty() const { return _entries.empty(); }

    void Clear() {
        std::vector<Entry> entries = std::move(_entries);
        _entries.clear();
        for (const Entry& entry : entries) {
            if (entry.Event) entry.Event->RemoveListener(entry.Target, entry.Call);
        }
    }

private:
    struct Entry {
        Ref<EventBase> Event;
        Handle Target;
        EventBase::AnyCall Call;
    };
    std::vector<Entry> _entries;
};

}  // namespace engine

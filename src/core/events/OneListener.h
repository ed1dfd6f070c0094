#pragma once

#include <cstdint>
#include <exception>
#include <unordered_map>
#include <vector>

#include "core/Game.h"
#include "engine/base/Event.h"

namespace game {

// The slots of an event list, whatever its arguments are. A slot empties when its listener leaves, so
// that listeners may come and go while the list is being walked; empty slots are dropped afterwards.
class ListenerSlots : public EventBase {
public:
    // The number of listeners. One that was destroyed without leaving may still count.
    size_t Count() const { return _count; }
    void RemoveAll();
    void RemoveListener(Handle target, AnyCall call) override;

protected:
    struct Slot {
        Handle Target;
        AnyCall Call = nullptr;

        friend bool operator==(const Slot&, const Slot&) = default;
    };

    // False when the listener was there already and was the only one; nothing has changed then. Else it
    // now stands last.
    bool AddSlot(const Slot& slot);
    void RemoveSlot(const Slot& slot);
    bool ContainsSlot(const Slot& slot) const { return Find(slot) != None; }

    // Calls the function with each live slot that was there when the walk began.
    template <class Function>
    void Walk(Function&& function) {
        if (_count == 0) return;
        const Handle self = GetHandle();
        const size_t count = _slots.size();
        ++_walks;
        for (size_t i = 0; i < count && i < _slots.size(); ++i) {
            const Slot slot = _slots[i];
            if (!slot.Call) continue;
            try {
                function(slot);
            } catch (...) {
                if (Tracked::Find(self)) --_walks;
                throw;
            }
            if (!Tracked::Find(self)) return;  // a listener ended the list's owner
        }
        if (--_walks == 0) Compact();
    }

private:
    static constexpr size_t None = SIZE_MAX;
    static constexpr size_t IndexedFrom = 64;  // longer lists are searched through an index

    struct SlotHash {
        size_t operator()(const Slot& slot) const {
            return std::hash<Handle>()(slot.Target) * 31 + reinterpret_cast<uintptr_t>(slot.Call);
        }
    };

    size_t Find(const Slot& slot) const;
    void Compact();

    std::vector<Slot> _slots;
    size_t _count = 0;
    int _walks = 0;
    mutable std::unordered_map<Slot, size_t, SlotHash> _index;
};

// What the owner of an event shows to others: listeners can be added and removed, but not called.
template <class... Args>
class Listeners : public ListenerSlots {
public:
    using Listener = Delegate<void(Args...)>;

    // A listener that is there already moves behind the others.
    void Add(Listener listener) {
        if (listener && AddSlot(ToSlot(listener))) OnAdd(listener);
    }
    void Remove(Listener listener) {
        if (listener) RemoveSlot(ToSlot(listener));
    }
    bool Contains(Listener listener) const { return ContainsSlot(ToSlot(listener)); }

protected:
    virtual void OnAdd(const Listener&) {}

    static Slot ToSlot(const Listener& listener) {
        return {listener.Target(), reinterpret_cast<AnyCall>(listener.Operation())};
    }
    static Listener FromSlot(const Slot& slot) {
        return Listener(slot.Target, reinterpret_cast<typename Listener::Call>(slot.Call));
    }
};

// The event list of the game. Every listener is called once for each invoke, in the order in which they
// were added. Those who come during a call are called from the next one on; those who leave before
// their turn are not called. What a listener throws ends the call and reaches the caller.
template <class... Args>
class OneListener : public Listeners<Args...> {
public:
    void Invoke(Args... args) {
        this->Walk([&](const ListenerSlots::Slot& slot) { this->FromSlot(slot)(args...); });
    }
    // For what everybody waits for once: removes each listener before calling it. One that adds itself again
    // in its call waits for the next time.
    void InvokeOnce(Args... args) {
        this->Walk([&](const ListenerSlots::Slot& slot) {
            this->RemoveSlot(slot);
            this->FromSlot(slot)(args...);
        });
    }
    // For what must reach everybody: goes on when a listener throws, and throws the first error at the end.
    void InvokeAll(Args... args) {
        std::exception_ptr firstError;
        this->Walk([&](const ListenerSlots::Slot& slot) {
            try {
                this->FromSlot(slot)(args...);
            } catch (...) {
                if (!firstError) firstError = std::current_exception();
            }
        });
        if (firstError) std::rethrow_exception(firstError);
    }
};

// Remembers the last value, and hands it to every new listener at once.
template <class T>
class OneListenerValue : public Listeners<T> {
public:
    const T& Value() const { return _value; }

    void Invoke(T value) {
        _value = value;
        this->Walk([&](const ListenerSlots::Slot& slot) { this->FromSlot(slot)(value); });
    }

protected:
    void OnAdd(const typename Listeners<T>::Listener& listener) override { listener(_value); }

private:
    T _value{};
};

}  // namespace game

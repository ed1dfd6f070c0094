/*
 * Keeps listeners in calling order in one vector, where a removed listener leaves an empty slot
 * until Compact runs. Compact runs only when no walk is in progress, since it moves the slots that
 * a walk counts through. From 64 slots on, Find uses a hash index that must agree with the
 * positions in the vector.
 */
#include "core/events/OneListener.h"

#include <algorithm>

namespace game {

void ListenerSlots::RemoveAll() {
    _slots.clear();
    _index.clear();
    _count = 0;
}

void ListenerSlots::RemoveListener(Handle target, AnyCall call) {
    RemoveSlot({target, call});
}

bool ListenerSlots::AddSlot(const Slot& slot) {
    // Before the list grows, the slots of listeners that were destroyed without leaving are dropped.
    if (_walks == 0 && _slots.size() == _slots.capacity() && !_slots.empty()) Compact();
    const size_t place = Find(slot);
    if (place == None) {
        ++_count;
    } else {
        if (_count == 1) return false;
        // The old place is emptied and the listener appended below, so _count stays as it is.
        _slots[place] = {};
    }
    // An empty index is left alone: Find fills it from the slots when it is next needed.
    if (!_index.empty()) _index[slot] = _slots.size();
    _slots.push_back(slot);
    return true;
}

void ListenerSlots::RemoveSlot(const Slot& slot) {
    const size_t place = Find(slot);
    if (place == None) return;
    _slots[place] = {};
    if (!_index.empty()) _index.erase(slot);
    --_count;
    // An event that is rarely raised must not grow with every listener that came and went.
    if (_walks == 0 && _slots.size() > 16 && _count < _slots.size() / 2) Compact();
}

size_t ListenerSlots::Find(const Slot& slot) const {
    if (_slots.size() < IndexedFrom) {
        const auto found = std::ranges::find(_slots, slot);
        return found != _slots.end() ? size_t(found - _slots.begin()) : None;
    }
    if (_index.empty()) {
        for (size_t i = 0; i < _slots.size(); ++i) {
            if (_slots[i].Call) _index.emplace(_slots[i], i);
        }
    }
    const auto found = _index.find(slot);
    return found != _index.end() ? found->second : None;
}

void ListenerSlots::Compact() {
    const auto isGone = [](const Slot& slot) {
        // A slot without a target depends on no object, so only those with a target are checked
        // for one that is gone.
        return !slot.Call || (slot.Target != Handle() && !Tracked::Find(slot.Target));
    };
    // Erasing shifts the later slots, which makes every stored position useless.
    if (std::erase_if(_slots, isGone) > 0) _index.clear();
    // Listeners destroyed without leaving were still counted until here.
    _count = _slots.size();
}

}  // namespace game

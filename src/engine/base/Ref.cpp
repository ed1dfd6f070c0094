/*
 * Gives tracked objects a slot in one table, so that a handle can be checked after its object is
 * gone. A slot is taken at the first request for a handle, from the free list if it has one.
 * Expiring raises the slot's generation, which makes older handles fail in Find even when another
 * object reuses the slot.
 */
#include "engine/base/Ref.h"

#include <vector>

namespace engine {
namespace {

constexpr uint32_t Expired = UINT32_MAX;

struct Slot {
    Tracked* Object = nullptr;
    uint32_t Generation = 1;
    uint32_t NextFree = 0;
};

// Never destroyed: objects with static storage may expire after any other static object.
struct Table {
    std::vector<Slot> Slots = std::vector<Slot>(1);  // slot 0 is "none"
    uint32_t FirstFree = 0;
};

Table& GetTable() {
    static Table& table = *new Table;
    return table;
}

}  // namespace

Handle Tracked::GetHandle() const {
    // An expired object gets no new slot, which nobody would clear once its memory is gone.
    if (_slot == Expired) return {};
    Table& table = GetTable();
    if (_slot == 0) {
        if (table.FirstFree != 0) {
            _slot = table.FirstFree;
            table.FirstFree = table.Slots[_slot].NextFree;
        } else {
            _slot = uint32_t(table.Slots.size());
            table.Slots.emplace_back();
        }
        table.Slots[_slot].Object = const_cast<Tracked*>(this);
    }
    return {_slot, table.Slots[_slot].Generation};
}

Tracked* Tracked::Find(Handle handle) {
    const Slot& slot = GetTable().Slots[handle.Slot];
    return slot.Generation == handle.Generation ? slot.Object : nullptr;
}

void Tracked::Expire() {
    if (_slot != 0 && _slot != Expired) {
        Table& table = GetTable();
        Slot& slot = table.Slots[_slot];
        slot.Object = nullptr;
        ++slot.Generation;
        slot.NextFree = table.FirstFree;
        table.FirstFree = _slot;
    }
    _slot = Expired;
}

}  // namespace engine

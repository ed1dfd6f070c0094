#pragma once

#include <algorithm>
#include <vector>

#include "core/Game.h"

namespace game {

// How entries are chosen from the tables of the configuration.

// The entry with this number, or the last of those with the highest one. Null when there are no entries.
template <class Entry>
const Entry* EntryWithOrHighest(const std::vector<Entry>& entries, int Entry::*number, int wanted) {
    const Entry* highest = nullptr;
    for (const Entry& entry : entries) {
        if (entry.*number == wanted) return &entry;
        if (!highest || entry.*number >= highest->*number) highest = &entry;
    }
    return highest;
}

// The line of a table for the player's level.
template <class Entry>
const Entry* EntryForLevel(const std::vector<Entry>& entries, int level) {
    return EntryWithOrHighest(entries, &Entry::Level, level);
}

// The terms of one more thing of a kind of which there are `owned`: its price, upgrades and unlock level.
template <class Entry>
const Entry* EntryForNext(const std::vector<Entry>& entries, int owned) {
    return EntryWithOrHighest<Entry>(entries, &Entry::Number, owned + 1);
}

// A copy in the order that the entries give. Takes entries, and links to them.
template <class Entry>
std::vector<Entry> SortedByOrder(std::vector<Entry> entries) {
    std::ranges::stable_sort(entries, {}, [](const Entry& entry) {
        if constexpr (requires { entry.Order; }) {
            return entry.Order;
        } else {
            return entry->Order;
        }
    });
    return entries;
}

}  // namespace game

/*
 * Looks up an enumeration's names by value in a sorted list and values by name in a hash map; both
 * view characters that must outlive them.
 */
#include "core/records/Enum.h"

#include <algorithm>

namespace game {

EnumNames::EnumNames(std::vector<Entry> entries) : _entries(std::move(entries)) {
    for (const Entry& entry : _entries)
        _values.emplace(entry.Name, entry.Value);
}

std::string_view EnumNames::Find(int64_t value) const {
    // Finds the first value not below the wanted one, which may be another.
    const auto entry = std::ranges::lower_bound(_entries, value, {}, &Entry::Value);
    return entry != _entries.end() && entry->Value == value ? entry->Name : std::string_view();
}

std::optional<int64_t> EnumNames::Find(std::string_view name) const {
    const auto found = _values.find(name);
    return found == _values.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace game

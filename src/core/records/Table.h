#pragma once

#include <initializer_list>
#include <list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>

#include "core/Game.h"

namespace game {

// A map that remembers the order in which its keys came. A value that is replaced keeps its place, and
// references to values hold until the value is removed.
//
//     for (auto& [id, object] : save.MapObjects) ...
template <class Key, class Value>
class Table {
    using Entries = std::list<std::pair<const Key, Value>>;
    // What a key is looked up by: text needs no copy.
    using View = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = typename Entries::value_type;

    Table() = default;
    Table(std::initializer_list<value_type> entries) {
        for (const auto& [key, value] : entries)
            Set(key, value);
    }
    Table(const Table& other) : _entries(other._entries) { BuildIndex(); }
    Table(Table&& other) noexcept { swap(other); }
    Table& operator=(Table other) noexcept {
        swap(other);
        return *this;
    }

    size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

    // Null when there is no such key.
    Value* Find(View key) {
        const auto place = Search(key);
        return place == _entries.end() ? nullptr : &place->second;
    }
    const Value* Find(View key) const { return const_cast<Table*>(this)->Find(key); }
    bool Contains(View key) const { return Find(key) != nullptr; }

    // Adds an empty value when there is none.
    Value& operator[](View key) {
        Value* value = Find(key);
        return value ? *value : Add(key, Value());
    }
    Value& Set(View key, Value value) {
        Value* old = Find(key);
        if (!old) return Add(key, std::move(value));
        *old = std::move(value);
        return *old;
    }

    bool Remove(View key) {
        const auto place = Search(key);
        if (place == _entries.end()) return false;
        _index.erase(place->first);
        _entries.erase(place);
        return true;
    }
    // Removes each entry for which the function, called with key and value, is true.
    template <class Condition>
    void RemoveIf(Condition&& condition) {
        for (auto entry = _entries.begin(); entry != _entries.end();) {
            const auto current = entry++;
            if (!condition(current->first, current->second)) continue;
            _index.erase(current->first);
            _entries.erase(current);
        }
    }
    void Clear() {
        _index.clear();
        _entries.clear();
    }

    void swap(Table& other) noexcept {
        _entries.swap(other._entries);
        _index.swap(other._index);
    }

    // The same values under the same keys, in whatever order.
    friend bool operator==(const Table& a, const Table& b) {
        if (a.size() != b.size()) return false;
        for (const auto& [key, value] : a) {
            const Value* other = b.Find(key);
            if (!other || !(*other == value)) return false;
        }
        return true;
    }

private:
    static constexpr size_t IndexedFrom = 8;  // fewer entries are searched one by one

    auto Search(View key) {
        if (!_index.empty()) {
            const auto found = _index.find(key);
            return found == _index.end() ? _entries.end() : found->second;
        }
        auto entry = _entries.begin();
        while (entry != _entries.end() && !(entry->first == key))
            ++entry;
        return entry;
    }

    Value& Add(View key, Value value) {
        _entries.emplace_back(Key(key), std::move(value));
        if (_index.empty()) {
            BuildIndex();
        } else {
            _index.emplace(_entries.back().first, std::prev(_entries.end()));
        }
        return _entries.back().second;
    }

    void BuildIndex() {
        if (_entries.size() < IndexedFrom) return;
        for (auto entry = _entries.begin(); entry != _entries.end(); ++entry)
            _index.emplace(entry->first, entry);
    }

    Entries _entries;
    std::unordered_map<View, typename Entries::iterator> _index;  // empty, or with every entry
};

}  // namespace game

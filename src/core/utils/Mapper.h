#pragma once

#include <initializer_list>
#include <map>
#include <optional>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/log/Log.h"

namespace game {

// A table that may have a value for every key that is not in it. Without one, a missing key is an error in
// the log and gives an empty value.
template <class TKey, class TValue>
class Mapper {
public:
    Mapper() = default;
    explicit Mapper(TValue defaultValue, std::initializer_list<std::pair<const TKey, TValue>> maps = {})
        : _maps(maps), _defaultValue(std::move(defaultValue)) {}

    void Map(TKey key, TValue value) { _maps.insert_or_assign(std::move(key), std::move(value)); }
    bool Contains(const TKey& key) const { return _maps.contains(key); }

    TValue operator[](const TKey& key) const {
        const auto found = _maps.find(key);
        if (found != _maps.end()) return found->second;
        if (_defaultValue) return *_defaultValue;
        if constexpr (std::is_enum_v<TKey>) {
            MVC::Log::Error(Channel::Exceptions, "Mapper doesn't contains {0} key", int(key));
        } else {
            MVC::Log::Error(Channel::Exceptions, "Mapper doesn't contains {0} key", key);
        }
        return TValue();
    }

    std::vector<TKey> Keys() const {
        std::vector<TKey> keys;
        for (const auto& [key, value] : _maps)
            keys.push_back(key);
        return keys;
    }
    void Dispose() { _maps.clear(); }

private:
    std::map<TKey, TValue> _maps;
    std::optional<TValue> _defaultValue;
};

}  // namespace game

#pragma once

#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/Files.h"

namespace engine {

// Small values that belong to the device: they outlive restarts, resets and updates of the game. What is
// set is written at the end of the frame, and with Save at once.
class Preferences {
public:
    Preferences();
    ~Preferences();

    bool Has(std::string_view key) const { return _values.contains(key); }
    // A value of another type counts as missing.
    int GetInt(std::string_view key, int fallback = 0) const { return Get(key, fallback); }
    float GetFloat(std::string_view key, float fallback = 0) const { return Get(key, fallback); }
    std::string GetString(std::string_view key, std::string fallback = {}) const {
        return Get(key, std::move(fallback));
    }

    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void Delete(std::string_view key);

    // When it returns, every value is on the disk.
    void Save();

private:
    using Value = std::variant<int, float, std::string>;

    template <class T>
    T Get(std::string_view key, T fallback) const {
        const auto found = _values.find(key);
        const T* value = found != _values.end() ? std::get_if<T>(&found->second) : nullptr;
        return value ? *value : fallback;
    }
    void Set(std::string_view key, Value value);
    void Changed();
    void Write(Durable durable);

    std::map<std::string, Value, std::less<>> _values;
    bool _changed = false;
};

}  // namespace engine

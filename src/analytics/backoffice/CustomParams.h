#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/base/Json.h"

namespace game {

// The values that go with an event to the back office. It takes them by kind, each as a text: a line for each
// value, in the order in which they were first put.
class CustomParams {
public:
    // A value that is there already is replaced. Null is a text that is missing.
    void Put(std::string_view key, const Json& value);

    // 0 or an empty text when there is none. An int is cut from a longer value; only 1 is true.
    int64_t GetLong(std::string_view key) const;
    int GetInt(std::string_view key) const { return int(GetLong(key)); }
    bool GetBool(std::string_view key) const { return GetLong(key) == 1; }
    double GetDouble(std::string_view key) const;
    std::string GetString(std::string_view key) const { return ValueOf(_strings, key); }
    bool ContainsLong(std::string_view key) const { return Find(_longs, key); }  // also of ints and bools
    bool ContainsDouble(std::string_view key) const { return Find(_doubles, key); }
    bool ContainsString(std::string_view key) const { return Find(_strings, key); }
    size_t Size() const { return _doubles.size() + _longs.size() + _strings.size(); }

    // "LevelId=7bo_sep\n"
    std::string DoubleMap() const { return Write(_doubles); }
    std::string LongMap() const { return Write(_longs); }
    std::string StringMap() const { return Write(_strings); }

private:
    using Values = std::vector<std::pair<std::string, std::string>>;

    static const std::string* Find(const Values& values, std::string_view key);
    static std::string ValueOf(const Values& values, std::string_view key) {
        const std::string* value = Find(values, key);
        return value ? *value : std::string();
    }
    static void Set(Values& values, std::string_view key, std::string value);
    static std::string Write(const Values& values);

    Values _doubles, _longs, _strings;
};

}  // namespace game

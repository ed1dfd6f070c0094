#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Game.h"

namespace game {

// The values that go with an event to the back office. It takes them by kind, each as a text: a line for each
// value, in the order in which they were first put.
class CustomParams {
public:
    // A value that is there already is replaced.
    void Put(std::string_view key, int64_t value) { Set(_longs, key, std::to_string(value)); }
    void Put(std::string_view key, int value) { Put(key, int64_t(value)); }
    void Put(std::string_view key, double value);
    void Put(std::string_view key, std::string_view value) { Set(_strings, key, std::string(value)); }

    // "LevelId=7bo_sep\n"
    std::string DoubleMap() const { return Write(_doubles); }
    std::string LongMap() const { return Write(_longs); }
    std::string StringMap() const { return Write(_strings); }

private:
    using Values = std::vector<std::pair<std::string, std::string>>;

    static void Set(Values& values, std::string_view key, std::string value);
    static std::string Write(const Values& values);

    Values _doubles, _longs, _strings;
};

}  // namespace game

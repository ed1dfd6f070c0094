#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "core/Game.h"
#include "engine/base/Console.h"
#include "engine/base/Json.h"
#include "engine/base/TypeName.h"

namespace game {

// The names of an enumeration's values, as they are written in its declaration. Saved files use them as
// keys and many assets are called by them, so a value that is renamed here is renamed there.
class EnumNames {
public:
    struct Entry {
        int64_t Value;
        std::string_view Name;
    };

    explicit EnumNames(std::vector<Entry> entries);  // by ascending value

    std::span<const Entry> All() const { return _entries; }
    std::string_view Find(int64_t value) const;  // empty when the value has no name
    std::optional<int64_t> Find(std::string_view name) const;

private:
    std::vector<Entry> _entries;
    std::unordered_map<std::string_view, int64_t> _values;
};

struct EnumRange {
    int64_t First, Last;
};

// Where an enumeration's values lie. One that goes beyond says so beside its declaration:
//
//     constexpr auto enumRanges(GameValue) { return std::array{EnumRange{0, 7100}, EnumRange{80000, 80100}};
//     }
constexpr std::array<EnumRange, 1> enumRanges(...) {
    return {{{0, 1023}}};
}

// The table of an enumeration. It is built in the source file that lists the enumeration in `Records`
// (core/records/Define.h).
template <class Enum>
const EnumNames& enumNames();

template <class Enum>
std::string_view NameOf(Enum value) {
    return enumNames<Enum>().Find(int64_t(value));
}

// Nothing when no value has this name.
template <class Enum>
std::optional<Enum> ValueOf(std::string_view name) {
    const auto value = enumNames<Enum>().Find(name);
    return value ? std::optional(Enum(*value)) : std::nullopt;
}

// Lets components bind enumerations, whose values templates give by their names. An unknown name changes
// nothing: it may come from a newer version.
template <class Enum>
requires std::is_enum_v<Enum>
void ReadValue(const Json& json, Enum& value) {
    const auto known = ValueOf<Enum>(json.AsString());
    if (!known) Console::Error("There is no " + TypeName(typeid(Enum)) + " " + json.AsString());
    value = known.value_or(value);
}

// All values that have names, sorted by their numbers.
template <class Enum>
std::vector<Enum> ValuesOf() {
    std::vector<Enum> values;
    for (const EnumNames::Entry& entry : enumNames<Enum>().All())
        values.push_back(Enum(entry.Value));
    return values;
}

}  // namespace game

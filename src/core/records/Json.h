#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "core/records/TypeInfo.h"

namespace game {

// Records as JSON text. Every object carries an "$id"; one that is met again is written as a "$ref" to it,
// and both places lead to the same record again when it is read.

struct JsonRules {
    // A record of another class than its place says carries its "$type".
    bool TypeNames = false;
    // Members that are zero count as well: they are assigned, and written if the constructor sets something
    // else.
    bool KeepZeros = false;
    bool Indented = false;
    // Enumerations are written by their names. Both forms are always read.
    bool EnumNames = false;
    // A pointer to one of several kinds of record stays empty when that can't be read, instead of an error:
    // older versions get the newest content, too.
    bool SkipUnknown = false;
};

// Thrown when a text can't be read as the wanted record. Its message quotes nothing of the text, which may
// hold secrets.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Objects and lists may lie this deep in one another.
inline constexpr size_t MaxJsonDepth = 1000;

std::string WriteJson(const void* record, const TypeInfo& type, const JsonRules& rules);
// Fills the record. False when the text is empty or null. Throws JsonError; the record is then half read.
bool ReadJson(std::string_view text, void* record, const TypeInfo& type, const JsonRules& rules);

template <class T>
std::string WriteJson(const T& record, const JsonRules& rules = {}) {
    return WriteJson(&record, typeInfo<T>(), rules);
}

// Nothing when the text is empty or null. Throws JsonError.
template <class T>
std::optional<T> ReadJson(std::string_view text, const JsonRules& rules = {}) {
    std::optional<T> record(std::in_place);
    if (!ReadJson(text, &*record, typeInfo<T>(), rules)) record.reset();
    return record;
}

}  // namespace game

/*
 * Sorts the values of an event into three lists by kind and keeps each as text, ready to be
 * written out as lines. Put chooses the list; the getters look only in the list of their own kind.
 */
#include "analytics/backoffice/CustomParams.h"

#include <algorithm>
#include <cstdlib>

namespace game {

void CustomParams::Put(std::string_view key, const Json& value) {
    if (value.IsBool()) {
        Set(_longs, key, value.AsBool() ? "1" : "0");
    } else if (value.IsNumber()) {
        // A number that equals its whole part is a long: 7 goes to _longs, 2.5 to _doubles.
        Set(value == Json(value.AsInt()) ? _longs : _doubles, key, value.Write());
    } else {
        Set(_strings, key, value.AsString());
    }
}

int64_t CustomParams::GetLong(std::string_view key) const {
    // A missing key gives an empty text, which strtoll reads as 0.
    return std::strtoll(ValueOf(_longs, key).c_str(), nullptr, 10);
}

double CustomParams::GetDouble(std::string_view key) const {
    const std::string* value = Find(_doubles, key);
    return value ? Json::Parse(*value).AsDouble() : 0;
}

const std::string* CustomParams::Find(const Values& values, std::string_view key) {
    const auto found = std::ranges::find(values, key, [](const auto& entry) { return entry.first; });
    return found != values.end() ? &found->second : nullptr;
}

void CustomParams::Set(Values& values, std::string_view key, std::string value) {
    const auto found = std::ranges::find(values, key, [](const auto& entry) { return entry.first; });
    if (found == values.end()) {
        values.emplace_back(key, std::move(value));
    } else {
        // Replaced where it stands, so the order of the lines doesn't change.
        found->second = std::move(value);
    }
}

std::string CustomParams::Write(const Values& values) {
    std::string text;
    for (const auto& [key, value] : values)
        text += key + '=' + value + "bo_sep\n";
    return text;
}

}  // namespace game

#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Json.h"

namespace KelvorinSDK {

// Reads records from what a server sent:
//
//     void Read(const Json& json, Topic& topic) {
//         JsonFields{json}("title", topic.title)("questions", topic.questions);
//     }
//
// What is missing or null stays as it is, and null in a list is left out. A value of another type is an
// error, which throws.
class JsonFields {
public:
    explicit JsonFields(const engine::Json& json) : _json(json) { Require(json.IsObject()); }

    template <class T>
    const JsonFields& operator()(std::string_view name, T& field) const;

    static void Require(bool fits) {
        if (!fits) throw std::runtime_error("a value has another type than expected");
    }

private:
    const engine::Json& _json;
};

inline void Read(const engine::Json& json, engine::Json& value) {
    value = json;
}
inline void Read(const engine::Json& json, std::string& value) {
    JsonFields::Require(json.IsString());
    value = json.AsString();
}
inline void Read(const engine::Json& json, bool& value) {
    JsonFields::Require(json.IsBool());
    value = json.AsBool();
}
template <class T>
requires std::is_arithmetic_v<T> || std::is_enum_v<T>
void Read(const engine::Json& json, T& value) {
    JsonFields::Require(json.IsNumber());
    value = T(json.AsInt());
}
template <class T>
void Read(const engine::Json& json, std::vector<T>& values) {
    JsonFields::Require(json.IsArray());
    values.clear();
    for (const engine::Json& item : json.Items()) {
        if (!item.IsNull()) Read(item, values.emplace_back());
    }
}
template <class T>
void Read(const engine::Json& json, std::optional<T>& value) {
    Read(json, value.emplace());
}

template <class T>
const JsonFields& JsonFields::operator()(std::string_view name, T& field) const {
    const engine::Json* value = _json.Find(name);
    if (value && !value->IsNull()) Read(*value, field);
    return *this;
}

}  // namespace KelvorinSDK

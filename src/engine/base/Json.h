#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

// A JSON value that can be walked and changed. For templates, settings and other trees without a
// record of their own; members keep their order.
class Json {
public:
    using Array = std::vector<Json>;
    using Member = std::pair<std::string, Json>;
    using Object = std::vector<Member>;

    Json() = default;
    Json(bool value) : _value(value) {}
    Json(int value) : _value(int64_t(value)) {}
    Json(int64_t value) : _value(value) {}
    Json(double value) : _value(value) {}
    Json(const char* value) : _value(std::string(value)) {}
    Json(std::string_view value) : _value(std::string(value)) {}
    Json(std::string value) : _value(std::move(value)) {}
    Json(Array value) : _value(std::move(value)) {}
    Json(Object value) : _value(std::move(value)) {}

    // Throws std::runtime_error, whose text holds nothing of the input.
    static Json Parse(std::string_view text);
    std::string Write(bool indented = false) const;

    bool IsNull() const { return std::holds_alternative<std::monostate>(_value); }
    bool IsBool() const { return std::holds_alternative<bool>(_value); }
    bool IsNumber() const {
        return std::holds_alternative<int64_t>(_value) || std::holds_alternative<double>(_value);
    }
    bool IsString() const { return std::holds_alternative<std::string>(_value); }
    bool IsArray() const { return std::holds_alternative<Array>(_value); }
    bool IsObject() const { return std::holds_alternative<Object>(_value); }

    // The value, or the fallback when it is of another kind.
    bool AsBool(bool fallback = false) const;
    int64_t AsInt(int64_t fallback = 0) const;
    double AsDouble(double fallback = 0) const;
    const std::string& AsString() const;  // empty when it is no text

    // Empty for any other kind.
    const Array& Items() const;
    const Object& Members() const;
    Array& Items();  // turns null into an array
    Object& Members();

    // A null value when there is no such member.
    const Json& operator[](std::string_view name) const;
    // Adds the member when there is none.
    Json& operator[](std::string_view name);
    const Json* Find(std::string_view name) const;
    void Remove(std::string_view name);

    friend bool operator==(const Json&, const Json&) = default;

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object> _value;
};

// In quotes. What is no UTF-8 becomes question marks: it would make the whole file unreadable.
void AppendJsonText(std::string& out, std::string_view text);

}  // namespace engine

#include "engine/base/Json.h"

#include <simdjson.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace engine {
namespace {

constexpr size_t MaxDepth = 512;

const Json Null;

Json Convert(simdjson::dom::element element) {
    using simdjson::dom::element_type;
    switch (element.type()) {
        case element_type::OBJECT: {
            Json::Object members;
            for (const auto [name, value] : simdjson::dom::object(element)) {
                members.emplace_back(std::string(name), Convert(value));
            }
            return members;
        }
        case element_type::ARRAY: {
            Json::Array items;
            for (const simdjson::dom::element item : simdjson::dom::array(element)) {
                items.push_back(Convert(item));
            }
            return items;
        }
        case element_type::STRING:
            return std::string_view(element);
        case element_type::INT64:
            return int64_t(element);
        case element_type::UINT64:
            return double(uint64_t(element));
        case element_type::DOUBLE:
            return double(element);
        case element_type::BOOL:
            return bool(element);
        default:
            return {};
    }
}

// Where a comma, a colon or a quote is too much or missing, which the parser doesn't tell: " in line 12".
std::string PlaceOfMistake(std::string_view text) {
    // What can stand before a value, what after one, and what ends a plain one.
    constexpr std::string_view Before = "{[,:", After = "}],:", Other = "{}[],:\" \t\r\n";
    size_t end = 0;  // of the part without a mistake
    char last = ',';
    for (size_t at = 0; (at = text.find_first_not_of(" \t\r\n", at)) != text.npos; end = ++at) {
        const char first = text[at];
        const bool isEmpty = (last == '{' && first == '}') || (last == '[' && first == ']');
        bool isRight = isEmpty || (Before.find(last) == text.npos) == (After.find(first) != text.npos);
        if (first == '"') {
            while (++at < text.size() && text[at] != '"' && text[at] != '\n')
                at += text[at] == '\\';
            isRight = isRight && at < text.size() && text[at] == '"';
        } else if (Other.find(first) == text.npos) {
            at = std::min(text.find_first_of(Other, at), text.size()) - 1;
        }
        if (!isRight) return " in line " + std::to_string(std::ranges::count(text.substr(0, end), '\n') + 1);
        last = text[at];
    }
    return {};
}

void WriteNumber(std::string& out, auto value) {
    char buffer[32];
    out.append(buffer, std::to_chars(buffer, std::end(buffer), value).ptr);
}

void WriteValue(std::string& out, const Json& value, int indent) {
    const auto newLine = [&](int depth) {
        if (indent >= 0) out.append("\n").append(size_t(depth) * 2, ' ');
    };
    const int inner = indent < 0 ? -1 : indent + 1;
    if (value.IsObject()) {
        out += '{';
        for (const Json::Member& member : value.Members()) {
            if (&member != &value.Members().front()) out += ',';
            newLine(inner);
            AppendJsonText(out, member.first);
            out += indent < 0 ? ":" : ": ";
            WriteValue(out, member.second, inner);
        }
        if (!value.Members().empty()) newLine(indent);
        out += '}';
    } else if (value.IsArray()) {
        out += '[';
        for (const Json& item : value.Items()) {
            if (&item != &value.Items().front()) out += ',';
            newLine(inner);
            WriteValue(out, item, inner);
        }
        if (!value.Items().empty()) newLine(indent);
        out += ']';
    } else if (value.IsString()) {
        AppendJsonText(out, value.AsString());
    } else if (value.IsBool()) {
        out += value.AsBool() ? "true" : "false";
    } else if (value.IsNumber()) {
        const double number = value.AsDouble();
        if (value == Json(value.AsInt())) {
            WriteNumber(out, value.AsInt());
        } else if (std::isfinite(number)) {
            WriteNumber(out, number);
        } else {
            out += "null";
        }
    } else {
        out += "null";
    }
}

}  // namespace

void AppendJsonText(std::string& out, std::string_view text) {
    constexpr std::string_view Special = "\"\\\b\f\n\r\t", Letters = "\"\\bfnrt", Hex = "0123456789abcdef";
    const size_t start = out.size();
    out += '"';
    size_t done = 0;
    bool isAscii = true;
    for (size_t i = 0; i < text.size(); ++i) {
        const auto c = static_cast<unsigned char>(text[i]);
        isAscii &= c < 0x80;
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        out += text.substr(done, i - done);
        out += '\\';
        done = i + 1;
        if (const size_t found = Special.find(text[i]); found != Special.npos) {
            out += Letters[found];
        } else {
            out += {'u', '0', '0', Hex[c >> 4], Hex[c & 15]};
        }
    }
    out += text.substr(done);
    out += '"';
    if (isAscii || simdjson::validate_utf8(text.data(), text.size())) return;
    std::replace_if(
        out.begin() + ptrdiff_t(start), out.end(),
        [](char c) { return static_cast<unsigned char>(c) >= 0x80; }, '?');
}

Json Json::Parse(std::string_view text) {
    simdjson::dom::parser parser;
    simdjson::dom::element root;
    auto error = parser.allocate(std::max<size_t>(text.size(), 64), MaxDepth);
    if (!error) error = parser.parse(text.data(), text.size()).get(root);
    if (error)
        throw std::runtime_error("invalid JSON" + PlaceOfMistake(text) + ": " +
                                 simdjson::error_message(error));
    return Convert(root);
}

std::string Json::Write(bool indented) const {
    std::string out;
    WriteValue(out, *this, indented ? 0 : -1);
    return out;
}

bool Json::AsBool(bool fallback) const {
    const bool* value = std::get_if<bool>(&_value);
    return value ? *value : fallback;
}

int64_t Json::AsInt(int64_t fallback) const {
    if (const int64_t* value = std::get_if<int64_t>(&_value)) return *value;
    const double* value = std::get_if<double>(&_value);
    return value && std::abs(*value) < 9e18 ? int64_t(*value) : fallback;
}

double Json::AsDouble(double fallback) const {
    if (const int64_t* value = std::get_if<int64_t>(&_value)) return double(*value);
    const double* value = std::get_if<double>(&_value);
    return value ? *value : fallback;
}

const std::string& Json::AsString() const {
    static const std::string empty;
    const std::string* value = std::get_if<std::string>(&_value);
    return value ? *value : empty;
}

const Json::Array& Json::Items() const {
    static const Array empty;
    const Array* value = std::get_if<Array>(&_value);
    return value ? *value : empty;
}

const Json::Object& Json::Members() const {
    static const Object empty;
    const Object* value = std::get_if<Object>(&_value);
    return value ? *value : empty;
}

Json::Array& Json::Items() {
    if (IsNull()) _value = Array();
    return std::get<Array>(_value);
}

Json::Object& Json::Members() {
    if (IsNull()) _value = Object();
    return std::get<Object>(_value);
}

const Json* Json::Find(std::string_view name) const {
    for (const Member& member : Members()) {
        if (member.first == name) return &member.second;
    }
    return nullptr;
}

const Json& Json::operator[](std::string_view name) const {
    const Json* value = Find(name);
    return value ? *value : Null;
}

Json& Json::operator[](std::string_view name) {
    for (Member& member : Members()) {
        if (member.first == name) return member.second;
    }
    return Members().emplace_back(std::string(name), Json()).second;
}

void Json::Remove(std::string_view name) {
    std::erase_if(Members(), [&](const Member& member) { return member.first == name; });
}

}  // namespace engine

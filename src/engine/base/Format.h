#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/Guid.h"
#include "engine/base/Time.h"

namespace engine {

// One value to be put into a text. Made in the call of Format, and valid only there.
class FormatValue {
public:
    FormatValue(std::string_view text) : _value(text) {}
    FormatValue(const std::string& text) : _value(std::string_view(text)) {}
    FormatValue(const char* text) : _value(std::string_view(text)) {}
    FormatValue(bool value) : _value(value) {}
    FormatValue(std::signed_integral auto value) : _value(int64_t(value)) {}
    FormatValue(std::unsigned_integral auto value) : _value(uint64_t(value)) {}
    FormatValue(float value) : _value(value) {}
    FormatValue(double value) : _value(value) {}
    FormatValue(DateTime value) : _value(value) {}
    FormatValue(Duration value) : _value(value) {}
    FormatValue(const Guid& value) : _value(value) {}

    void AppendTo(std::string& text, std::string_view format) const;

private:
    std::variant<std::string_view, bool, int64_t, uint64_t, float, double, DateTime, Duration, Guid> _value;
};

std::string FormatList(std::string_view format, std::span<const FormatValue> values);

// Puts values into a text that mostly comes from a translation: "{0}" is the first, "{1,6}" is at least
// six characters wide (negative: filled up on the right), "{{" is a brace. What follows a colon says how a
// number or date is written:
//
//     D2  at least two digits        N0  groups of thousands, no decimals        F1  one decimal
//     X2  hexadecimal                0.##, 00, #,0, 0%  digit by digit           dates: see FormatDate
//
// Always with a decimal point, halves rounded away from zero. It never fails: what can't be filled in
// stays as it stands, and a format that does not suit its value is passed over.
template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
    const std::initializer_list<FormatValue> list = {FormatValue(values)...};
    return FormatList(format, {list.begin(), list.size()});
}

// Writes a date by a pattern such as "HH:mm:ss.FFF", "dd/MM/yy" or "d MMMM, HH:mm". Each run of a letter is
// a part of the date: y M d H h m s, t for AM and PM, f for a fraction and F for one without closing zeros
// (nor a point before nothing). Text between quotes and all else stands for itself. Names of months and
// days are those of the language, given by its code such as "ru" or "pt-BR".
std::string FormatDate(DateTime date, std::string_view pattern, std::string_view language = "en");

}  // namespace engine

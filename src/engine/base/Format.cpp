#include "engine/base/Format.h"

#include <unicode/dtfmtsym.h>
#include <unicode/locid.h>

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr int MaxPlaces = 99;

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

// A number as its decimal digits, the shortest that tell it from every other of its type. That is what
// people see, so that is what gets rounded: 1.005 becomes 1.01, whatever its binary form is.
class Decimal {
public:
    explicit Decimal(uint64_t value, bool negative = false) : _negative(negative) {
        const char* end = std::to_chars(_digits, std::end(_digits), value).ptr;
        _count = value == 0 ? 0 : int(end - _digits);
        _point = _count;
    }

    template <std::floating_point T>
    explicit Decimal(T value) : _negative(value < 0) {
        char buffer[40];
        const char* end =
            std::to_chars(buffer, std::end(buffer), std::fabs(value), std::chars_format::scientific).ptr;
        const char* exponent = std::find(buffer, const_cast<char*>(end), 'e');
        for (const char* c = buffer; c != exponent; ++c) {
            if (IsDigit(*c)) _digits[_count++] = *c;
        }
        int power = 0;
        std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, power);
        _point = power + 1;
        Trim();
    }

    bool IsNegative() const { return _negative && _count > 0; }
    int WholeDigits() const { return std::max(_point, 0); }
    int Decimals() const { return std::max(_count - _point, 0); }

    // The digit at a place left (1, 2, ...) or right (0, -1, ...) of the point.
    char At(int place) const {
        const int index = _point - place;
        return index >= 0 && index < _count ? _digits[index] : '0';
    }

    void Shift(int places) { _point += places; }

    void Round(int decimals) {
        const int keep = _point + decimals;
        if (keep >= _count) return;
        const bool up = keep >= 0 && _digits[keep] >= '5';
        _count = std::max(keep, 0);
        if (up) {
            int i = _count - 1;
            while (i >= 0 && _digits[i] == '9')
                --i;
            if (i >= 0) {
                ++_digits[i];
                _count = i + 1;
            } else {
                _digits[0] = '1';
                _count = 1;
                ++_point;
            }
        }
        Trim();
    }

private:
    void Trim() {
        while (_count > 0 && _digits[_count - 1] == '0')
            --_count;
        if (_count == 0) _point = 0;
    }

    char _digits[24];
    int _count = 0;
    int _point = 0;  // how many of the digits stand before it; may lie outside of them
    bool _negative = false;
};

void AppendWhole(std::string& text, const Decimal& number, int minDigits, bool groups) {
    for (int place = std::max(number.WholeDigits(), minDigits); place > 0; --place) {
        text += number.At(place);
        if (groups && place > 1 && place % 3 == 1) text += ',';
    }
}

void AppendDecimals(std::string& text, const Decimal& number, int minDecimals) {
    const int count = std::max(number.Decimals(), minDecimals);
    if (count > 0) text += '.';
    for (int i = 0; i < count; ++i)
        text += number.At(-i);
}

// "D2", "N0" and the like: a letter and perhaps a count.
bool AppendStandard(std::string& text, Decimal number, std::string_view format) {
    int count = -1;
    if (format.size() > 1) {
        const auto [end, error] = std::from_chars(format.data() + 1, format.data() + format.size(), count);
        if (error != std::errc() || end != format.data() + format.size() || count < 0) return false;
        count = std::min(count, MaxPlaces);
    }
    const char kind = char(format[0] & ~0x20);
    const int minWhole = kind == 'D' ? std::max(count, 1) : 1;
    int minDecimals = 0;
    if (kind == 'N' || kind == 'F') minDecimals = count < 0 ? 2 : count;
    if (kind != 'G') number.Round(minDecimals);
    if (std::string_view("DNFG").find(kind) == std::string_view::npos) return false;
    if (number.IsNegative()) text += '-';
    AppendWhole(text, number, minWhole, kind == 'N');
    AppendDecimals(text, number, minDecimals);
    return true;
}

// Digit by digit: 0 is a digit in any case, # one that is only written when it is needed.
bool AppendCustom(std::string& text, Decimal number, std::string_view format) {
    const size_t first = std::min(format.find_first_of("0#."), format.size());
    const size_t end = std::min(format.find_first_not_of("0#.,", first), format.size());
    const std::string_view digits = format.substr(first, end - first);
    if (digits.find_first_of("0#") == std::string_view::npos) return false;

    const std::string_view whole = digits.substr(0, digits.find('.'));
    const std::string_view decimals = digits.substr(std::min(whole.size() + 1, digits.size()));
    const std::string_view certain = whole.substr(std::min(whole.find('0'), whole.size()));
    const int minWhole = int(std::ranges::count_if(certain, [](char c) { return c != ','; }));
    const size_t lastZero = decimals.rfind('0');

    if (format.find('%') != std::string_view::npos) number.Shift(2);
    number.Round(std::min(int(decimals.size()), MaxPlaces));
    if (number.IsNegative()) text += '-';
    text += format.substr(0, first);
    AppendWhole(text, number, minWhole, whole.find(',') != std::string_view::npos);
    AppendDecimals(text, number, lastZero == std::string_view::npos ? 0 : int(lastZero) + 1);
    text += format.substr(end);
    return true;
}

void AppendHexadecimal(std::string& text, uint64_t value, std::string_view format) {
    char buffer[16];
    const char* end = std::to_chars(buffer, std::end(buffer), value, 16).ptr;
    std::string digits(buffer, size_t(end - buffer));
    if (format[0] == 'X')
        std::ranges::transform(digits, digits.begin(), [](char c) { return c >= 'a' ? char(c - 32) : c; });
    size_t width = 0;
    std::from_chars(format.data() + 1, format.data() + format.size(), width);
    text.append(std::min(width, size_t(MaxPlaces)) > digits.size() ? width - digits.size() : 0, '0');
    text += digits;
}

void AppendNumber(std::string& text, const Decimal& number, std::string_view format) {
    if (!format.empty() && (AppendStandard(text, number, format) || AppendCustom(text, number, format)))
        return;
    AppendStandard(text, number, "G");
}

struct Appender {
    std::string& Text;
    std::string_view Format;

    void operator()(std::string_view value) const { Text += value; }
    void operator()(bool value) const { Text += value ? "True" : "False"; }
    void operator()(int64_t value) const {
        if (IsHexadecimal()) return AppendHexadecimal(Text, uint64_t(value), Format);
        AppendNumber(Text, Decimal(value < 0 ? 0 - uint64_t(value) : uint64_t(value), value < 0), Format);
    }
    void operator()(uint64_t value) const {
        if (IsHexadecimal()) return AppendHexadecimal(Text, value, Format);
        AppendNumber(Text, Decimal(value), Format);
    }
    void operator()(std::floating_point auto value) const {
        if (std::isnan(value)) {
            Text += "NaN";
        } else if (std::isinf(value)) {
            Text += value < 0 ? "-Infinity" : "Infinity";
        } else {
            AppendNumber(Text, Decimal(value), Format);
        }
    }
    void operator()(DateTime value) const {
        Text += FormatDate(value, Format.empty() ? "MM/dd/yyyy HH:mm:ss" : Format);
    }
    void operator()(Duration value) const { Text += value.ToString(); }
    void operator()(const Guid& value) const { Text += Format == "N" ? value.ToDigits() : value.ToString(); }

    bool IsHexadecimal() const { return !Format.empty() && (Format[0] | 0x20) == 'x'; }
};

// "0", "1,6" or "0:D2", without the braces; false when it is none of these or there is no such value.
bool AppendPlaceholder(std::string& text, std::string_view content, std::span<const FormatValue> values) {
    const size_t colon = content.find(':');
    const std::string_view format =
        colon == std::string_view::npos ? std::string_view() : content.substr(colon + 1);
    const char* end = content.data() + std::min(colon, content.size());
    size_t index = 0;
    int width = 0;
    auto read = std::from_chars(content.data(), end, index);
    if (read.ec != std::errc() || index >= values.size()) return false;
    if (read.ptr != end && *read.ptr == ',') read = std::from_chars(read.ptr + 1, end, width);
    if (read.ec != std::errc() || read.ptr != end) return false;

    const size_t start = text.size();
    values[index].AppendTo(text, format);
    const size_t wanted = size_t(std::min(std::abs(int64_t(width)), int64_t(1000)));
    const size_t written = width == 0 ? 0 : CountCharacters(std::string_view(text).substr(start));
    if (written < wanted) text.insert(width < 0 ? text.size() : start, wanted - written, ' ');
    return true;
}

enum class Names { Month, ShortMonth, Day, ShortDay };

std::string FindName(Names names, int index, std::string_view language) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Locale locale = icu::Locale::createCanonical(std::string(language).c_str());
    const icu::DateFormatSymbols symbols(locale, error);
    if (U_FAILURE(error)) return {};
    const auto width = names == Names::Month || names == Names::Day ? icu::DateFormatSymbols::WIDE
                                                                    : icu::DateFormatSymbols::ABBREVIATED;
    const bool month = names == Names::Month || names == Names::ShortMonth;
    int32_t count = 0;
    // The form that stands beside the day's number, which differs from the bare name in some languages.
    const icu::UnicodeString* list = month
                                         ? symbols.getMonths(count, icu::DateFormatSymbols::FORMAT, width)
                                         : symbols.getWeekdays(count, icu::DateFormatSymbols::FORMAT, width);
    std::string name;
    const int at = month ? index - 1 : index + 1;  // ICU's weekdays begin at 1
    if (at >= 0 && at < count) list[at].toUTF8String(name);
    return name;
}

void AppendPadded(std::string& text, int value, size_t width) {
    const std::string digits = std::to_string(value);
    text.append(width > digits.size() ? width - digits.size() : 0, '0');
    text += digits;
}

}  // namespace

void FormatValue::AppendTo(std::string& text, std::string_view format) const {
    std::visit(Appender{text, format}, _value);
}

std::string FormatList(std::string_view format, std::span<const FormatValue> values) {
    std::string text;
    text.reserve(format.size() + 16);
    for (size_t i = 0; i < format.size(); ++i) {
        const char c = format[i];
        if ((c == '{' || c == '}') && i + 1 < format.size() && format[i + 1] == c) {
            text += c;
            ++i;
            continue;
        }
        const size_t end = c == '{' ? format.find('}', i) : std::string_view::npos;
        if (end != std::string_view::npos &&
            AppendPlaceholder(text, format.substr(i + 1, end - i - 1), values)) {
            i = end;
        } else {
            text += c;
        }
    }
    return text;
}

std::string FormatDate(DateTime date, std::string_view pattern, std::string_view language) {
    const CalendarDate parts = date.Calendar();
    const int halfDay = parts.Hour % 12 == 0 ? 12 : parts.Hour % 12;
    std::string text;
    for (size_t i = 0; i < pattern.size();) {
        const char c = pattern[i];
        size_t count = 1;
        if (c == '\'' || c == '"') {
            const size_t end = std::min(pattern.find(c, i + 1), pattern.size());
            text += pattern.substr(i + 1, end - i - 1);
            i = end + 1;
            continue;
        }
        while (i + count < pattern.size() && pattern[i + count] == c)
            ++count;
        i += count;
        switch (c) {
            case 'y':
                AppendPadded(text, count <= 2 ? parts.Year % 100 : parts.Year, count);
                break;
            case 'M':
                if (count < 3) {
                    AppendPadded(text, parts.Month, count);
                } else {
                    text += FindName(count == 3 ? Names::ShortMonth : Names::Month, parts.Month, language);
                }
                break;
            case 'd':
                if (count < 3) {
                    AppendPadded(text, parts.Day, count);
                } else {
                    text += FindName(count == 3 ? Names::ShortDay : Names::Day, date.DayOfWeek(), language);
                }
                break;
            case 'H':
                AppendPadded(text, parts.Hour, std::min<size_t>(count, 2));
                break;
            case 'h':
                AppendPadded(text, halfDay, std::min<size_t>(count, 2));
                break;
            case 'm':
                AppendPadded(text, parts.Minute, std::min<size_t>(count, 2));
                break;
            case 's':
                AppendPadded(text, parts.Second, std::min<size_t>(count, 2));
                break;
            case 't':
                text += std::string_view(parts.Hour < 12 ? "AM" : "PM").substr(0, count);
                break;
            case 'f':
            case 'F': {
                std::string fraction;
                AppendPadded(fraction, int(date.Ticks % Duration::TicksPerSecond), 7);
                fraction.resize(std::min<size_t>(count, 7));
                if (c == 'F') {
                    fraction.resize(fraction.find_last_not_of('0') + 1);
                    if (fraction.empty() && text.ends_with('.')) text.pop_back();
                }
                text += fraction;
                break;
            }
            default:
                text.append(count, c);
        }
    }
    return text;
}

}  // namespace engine

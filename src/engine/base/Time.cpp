#include "engine/base/Time.h"

#include <charconv>
#include <chrono>
#include <cstdio>
#include <cstdlib>

namespace engine {
namespace {

// Reads fixed-format text from left to right; after the first mismatch everything fails.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _text(text) {}

    bool Take(char c) {
        if (_text.empty() || _text.front() != c) return false;
        _text.remove_prefix(1);
        return true;
    }

    void Expect(char c) {
        if (!Take(c)) _failed = true;
    }

    int64_t Number(size_t digits) {
        if (_text.size() < digits) {
            _failed = true;
            return 0;
        }
        return Convert(digits);
    }

    int64_t Number() { return Convert(CountDigits()); }

    // The digits after a decimal point, as ticks of 100 ns; more than seven are cut off.
    int64_t Fraction() {
        const size_t count = CountDigits();
        if (count == 0) _failed = true;
        int64_t ticks = 0;
        for (size_t i = 0; i < 7; ++i) {
            ticks = ticks * 10 + (i < count ? _text[i] - '0' : 0);
        }
        _text.remove_prefix(count);
        return ticks;
    }

    bool Failed() const { return _failed; }
    bool Done() const { return !_failed && _text.empty(); }

private:
    size_t CountDigits() const {
        size_t count = 0;
        while (count < _text.size() && _text[count] >= '0' && _text[count] <= '9')
            ++count;
        return count;
    }

    int64_t Convert(size_t digits) {
        int64_t value = 0;
        const auto [end, error] = std::from_chars(_text.data(), _text.data() + digits, value);
        if (digits == 0 || error != std::errc() || end != _text.data() + digits || value < 0) {
            _failed = true;
            return 0;
        }
        _text.remove_prefix(digits);
        return value;
    }

    std::string_view _text;
    bool _failed = false;
};

void AppendFraction(std::string& text, int64_t ticks) {
    if (ticks == 0) return;
    char buffer[16];
    std::snprintf(buffer, sizeof buffer, ".%07d", int(ticks));
    std::string_view fraction = buffer;
    text += fraction.substr(0, fraction.find_last_not_of('0') + 1);
}

constexpr int64_t MaxDays = 3'652'059;  // up to the end of the year 9999

}  // namespace

std::string Duration::ToString() const {
    // Unsigned, since the smallest value has no positive twin.
    const uint64_t ticks = Ticks < 0 ? 0 - uint64_t(Ticks) : uint64_t(Ticks);
    const uint64_t seconds = ticks / uint64_t(TicksPerSecond);
    const uint64_t days = seconds / 86400;
    std::string text = Ticks < 0 ? "-" : "";
    if (days != 0) text += std::to_string(days) + ".";
    char buffer[40];
    std::snprintf(buffer, sizeof buffer, "%02d:%02d:%02d", int(seconds / 3600 % 24), int(seconds / 60 % 60),
                  int(seconds % 60));
    text += buffer;
    AppendFraction(text, int64_t(ticks % uint64_t(TicksPerSecond)));
    return text;
}

std::optional<Duration> Duration::Parse(std::string_view text) {
    Scanner scan(text);
    const bool negative = scan.Take('-');
    int64_t days = 0;
    int64_t hours = scan.Number();
    if (scan.Take('.')) {
        days = hours;
        hours = scan.Number(2);
    }
    scan.Expect(':');
    const int64_t minutes = scan.Number(2);
    scan.Expect(':');
    const int64_t seconds = scan.Number(2);
    const int64_t fraction = scan.Take('.') ? scan.Fraction() : 0;
    if (!scan.Done() || days > MaxDays * 2 || hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;
    const int64_t ticks =
        days * TicksPerDay + (hours * 3600 + minutes * 60 + seconds) * TicksPerSecond + fraction;
    return Duration{negative ? -ticks : ticks};
}

DateTime DateTime::From(const CalendarDate& date, DateKind kind) {
    using namespace std::chrono;
    const sys_days day = year(date.Year) / month(unsigned(date.Month)) / unsigned(date.Day);
    const int64_t seconds = int64_t(date.Hour) * 3600 + date.Minute * 60 + date.Second;
    return {UnixEpochTicks + day.time_since_epoch().count() * Duration::TicksPerDay +
                seconds * Duration::TicksPerSecond,
            kind};
}

CalendarDate DateTime::Calendar() const {
    using namespace std::chrono;
    const int64_t epochDay = UnixEpochTicks / Duration::TicksPerDay;
    const year_month_day date(sys_days(days(Ticks / Duration::TicksPerDay - epochDay)));
    const int64_t seconds = Ticks / Duration::TicksPerSecond % 86400;
    return {int(date.year()),         int(unsigned(date.month())), int(unsigned(date.day())),
            int(seconds / 3600 % 24), int(seconds / 60 % 60),      int(seconds % 60)};
}

std::string DateTime::ToString() const {
    const CalendarDate date = Calendar();
    char buffer[80];
    std::snprintf(buffer, sizeof buffer, "%04d-%02d-%02dT%02d:%02d:%02d", date.Year, date.Month, date.Day,
                  date.Hour, date.Minute, date.Second);
    std::string text = buffer;
    AppendFraction(text, Ticks % Duration::TicksPerSecond);
    if (Kind == DateKind::Utc) text += 'Z';
    if (Kind == DateKind::Local) {
        const int minutes = std::abs(OffsetMinutes);
        std::snprintf(buffer, sizeof buffer, "%c%02d:%02d", OffsetMinutes < 0 ? '-' : '+', minutes / 60,
                      minutes % 60);
        text += buffer;
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    Scanner scan(text);
    CalendarDate date;
    date.Year = int(scan.Number(4));
    scan.Expect('-');
    date.Month = int(scan.Number(2));
    scan.Expect('-');
    date.Day = int(scan.Number(2));
    int64_t fraction = 0;
    DateKind kind = DateKind::Unspecified;
    int64_t offsetMinutes = 0;
    if (scan.Take('T') || scan.Take(' ')) {
        date.Hour = int(scan.Number(2));
        scan.Expect(':');
        date.Minute = int(scan.Number(2));
        scan.Expect(':');
        date.Second = int(scan.Number(2));
        if (scan.Take('.')) fraction = scan.Fraction();
        const bool east = scan.Take('+');
        if (scan.Take('Z')) {
            kind = DateKind::Utc;
        } else if (east || scan.Take('-')) {
            kind = DateKind::Local;
            offsetMinutes = scan.Number(2) * 60;
            scan.Expect(':');
            offsetMinutes += scan.Number(2);
            if (!east) offsetMinutes = -offsetMinutes;
        }
    }
    using namespace std::chrono;
    const bool exists = (year(date.Year) / month(unsigned(date.Month)) / unsigned(date.Day)).ok();
    if (!scan.Done() || !exists || date.Year < 1 || date.Hour > 23 || date.Minute > 59 || date.Second > 59) {
        return std::nullopt;
    }
    DateTime result = From(date, kind) + Duration{fraction};
    result.OffsetMinutes = int16_t(offsetMinutes);
    const int64_t utc = result.ToUtc().Ticks;
    if (utc < 0 || utc >= MaxDays * Duration::TicksPerDay) return std::nullopt;
    return result;
}

}  // namespace engine

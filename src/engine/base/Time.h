#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A span of time in ticks of 100 nanoseconds.
struct Duration {
    int64_t Ticks = 0;

    static constexpr int64_t TicksPerMillisecond = 10'000;
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int64_t TicksPerDay = 86'400 * TicksPerSecond;

    static constexpr Duration Milliseconds(int64_t value) { return {value * TicksPerMillisecond}; }
    static constexpr Duration Seconds(double value) { return {int64_t(value * double(TicksPerSecond))}; }
    static constexpr Duration Minutes(double value) { return Seconds(value * 60); }
    static constexpr Duration Hours(double value) { return Seconds(value * 3600); }
    static constexpr Duration Days(double value) { return Seconds(value * 86400); }

    constexpr double TotalSeconds() const { return double(Ticks) / double(TicksPerSecond); }

    // "[-][d.]hh:mm:ss[.fffffff]"
    std::string ToString() const;
    static std::optional<Duration> Parse(std::string_view text);

    friend constexpr auto operator<=>(Duration, Duration) = default;
    friend constexpr Duration operator+(Duration a, Duration b) { return {a.Ticks + b.Ticks}; }
    friend constexpr Duration operator-(Duration a, Duration b) { return {a.Ticks - b.Ticks}; }
    friend constexpr Duration operator-(Duration a) { return {-a.Ticks}; }
};

enum class DateKind : uint8_t { Unspecified, Utc, Local };

struct CalendarDate {
    int Year = 1, Month = 1, Day = 1;
    int Hour = 0, Minute = 0, Second = 0;
};

// A date in ticks since the first of January of the year 1, and the clock it was read from. Dates are
// compared as moments: 9:00 in Tokyo is midnight in London.
struct DateTime {
    int64_t Ticks = 0;
    DateKind Kind = DateKind::Unspecified;
    int16_t OffsetMinutes = 0;  // from UTC, of a local date

    static constexpr int64_t UnixEpochTicks = 621'355'968'000'000'000;
    static constexpr DateTime Max() { return {3'155'378'975'999'999'999}; }

    static DateTime From(const CalendarDate& date, DateKind kind = DateKind::Unspecified);
    static constexpr DateTime FromUnix(int64_t seconds) {
        return {UnixEpochTicks + seconds * Duration::TicksPerSecond, DateKind::Utc};
    }

    constexpr DateTime ToUtc() const {
        return {Ticks - OffsetMinutes * 60 * Duration::TicksPerSecond, DateKind::Utc};
    }
    // The same moment on a clock that is this far ahead of UTC.
    constexpr DateTime ToLocal(Duration offset) const {
        const int64_t minutes = offset.Ticks / (60 * Duration::TicksPerSecond);
        return {ToUtc().Ticks + minutes * 60 * Duration::TicksPerSecond, DateKind::Local, int16_t(minutes)};
    }

    CalendarDate Calendar() const;
    constexpr DateTime StartOfDay() const { return *this - Duration{Ticks % Duration::TicksPerDay}; }
    // 0 is Sunday.
    constexpr int DayOfWeek() const { return int((Ticks / Duration::TicksPerDay + 1) % 7); }

    // ISO 8601: a fraction only when there is one, and "Z" for a UTC date or the offset of a local one.
    std::string ToString() const;
    // A date with an offset keeps it.
    static std::optional<DateTime> Parse(std::string_view text);

    friend constexpr bool operator==(DateTime a, DateTime b) { return a.ToUtc().Ticks == b.ToUtc().Ticks; }
    friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ToUtc().Ticks <=> b.ToUtc().Ticks; }
    friend constexpr Duration operator-(DateTime a, DateTime b) {
        return {a.ToUtc().Ticks - b.ToUtc().Ticks};
    }
    friend constexpr DateTime operator+(DateTime a, Duration b) {
        return {a.Ticks + b.Ticks, a.Kind, a.OffsetMinutes};
    }
    friend constexpr DateTime operator-(DateTime a, Duration b) { return a + -b; }
};

}  // namespace engine

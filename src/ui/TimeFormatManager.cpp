/*
 * Turns seconds into text for timers, dates and grouped numbers. Durations go through Split, which
 * spreads them over the wanted units, and then through Append, which joins the parts with colons
 * or letters. CountDown serves the countdown formats, while Format picks its units by flags. No
 * method keeps state between calls.
 */
#include "ui/TimeFormatManager.h"

#include <array>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <span>

#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"

namespace game {
namespace {

constexpr std::string_view ThinSpace = "\u202F";  // also keeps the line from breaking there

struct Unit {
    int64_t Seconds;
    LocalizationKey Letter;
};
constexpr Unit Units[] = {{604'800, LocalizationKeys::UI::SF_WEEK},
                          {86'400, LocalizationKeys::UI::SF_DAY},
                          {3'600, LocalizationKeys::UI::SF_HOUR},
                          {60, LocalizationKeys::UI::SF_MINUTE},
                          {1, LocalizationKeys::UI::SF_SECOND}};
// Indices into Units, Parts and the flag arrays below, so all of them must keep this order.
enum { Weeks, Days, Hours, Minutes, Seconds, UnitCount };

using Parts = std::array<int64_t, UnitCount>;

// Splits seconds into the wanted units, the largest first.
Parts Split(double time, std::span<const bool, UnitCount> wanted) {
    Parts parts{};
    // Drops the fraction: 59.9 counts as 59 seconds.
    auto left = int64_t(time);
    for (size_t i = 0; i < UnitCount; ++i) {
        // A unit that isn't wanted leaves its share in `left` for the smaller ones. With all
        // wanted, 3725 gives 1 hour, leaves 125, then gives 2 minutes and 5 seconds.
        if (!wanted[i]) continue;
        parts[i] = left / Units[i].Seconds;
        left %= Units[i].Seconds;
    }
    return parts;
}

bool IsDuration(double time) {
    // NaN fails both comparisons. The upper bound keeps the cast to int64_t in Split defined.
    return time >= 0 && time < double(INT64_MAX);
}
std::string Zero() {
    return "0" + std::string(Units[Seconds].Letter);
}

void Append(std::string& text, size_t unit, int64_t number, bool twoDigits, bool withLetters) {
    if (!text.empty()) text += withLetters ? ThinSpace : ":";
    if (twoDigits && number < 10) text += '0';
    text += std::to_string(number);
    if (withLetters) text += std::string(Units[unit].Letter);
}

// As FormatDynamicTimer tells, with or without weeks.
std::string CountDown(double timeInSeconds, bool withWeeks, bool withLetters, int maxCounter,
                      int minCounter) {
    if (!IsDuration(timeInSeconds)) return Zero();
    // Without weeks, 15 days stay 15 days instead of 2 weeks and 1 day.
    const bool units[] = {withWeeks, true, true, true, true};
    const Parts parts = Split(timeInSeconds, units);
    std::string text;
    int written = 0;
    for (int i = 0; i < UnitCount && written < maxCounter; ++i) {
        // Skips zeros only before the first written unit. 41 seconds with a `minCounter` of 2 give
        // "00:41", as two units remain at the minutes, and with 1 only the seconds. The seconds
        // are never skipped, so zero still yields a text.
        if (parts[i] == 0 && written == 0 && UnitCount - i > minCounter && i != Seconds) continue;
        // With letters the first number stays unpadded, with colons each one gets two digits.
        Append(text, i, parts[i], !withLetters || written > 0, withLetters);
        ++written;
    }
    return text;
}

}  // namespace

std::string TimeFormatManager::FormatDynamicTimer(double timeInSeconds, bool withLetters, int maxCounter,
                                                  int minCounter) const {
    return CountDown(timeInSeconds, true, withLetters, maxCounter, minCounter);
}

std::string TimeFormatManager::FormatLeft(double timeInSeconds, int maxCounter) const {
    return CountDown(timeInSeconds, false, true, maxCounter, 1);
}

std::string TimeFormatManager::Format(double timeInSeconds, bool isTimer, bool withLetters, bool withWeeks,
                                      bool withDays, bool withHours, bool withMinutes,
                                      bool withSeconds) const {
    if (!IsDuration(timeInSeconds)) return Zero();
    // Seconds are split off in any case, so that they are there if nothing else gets written.
    const bool asked[] = {withWeeks, withDays, withHours, withMinutes, true};
    const Parts parts = Split(timeInSeconds, asked);
    // Zero days and minutes are written when asked for, unlike weeks and hours. With all flags
    // set, 3725 gives "0d 1h 02m", and the limit of three cuts the seconds.
    const bool written[] = {withWeeks && parts[Weeks] != 0, isTimer && withDays,
                            isTimer && withHours && parts[Hours] != 0, isTimer && withMinutes,
                            isTimer && withSeconds};
    std::string text;
    int count = 0;
    for (int i = 0; i < UnitCount && count < 3; ++i) {
        if (!written[i] && !(i == Seconds && count == 0)) continue;
        // Minutes get two digits after a non-zero hour, seconds after a non-zero minute.
        Append(text, i, parts[i], i >= Minutes && parts[i - 1] > 0, withLetters);
        ++count;
    }
    return text;
}

std::string TimeFormatManager::DateFormatFromNow(double time) {
    return DateFormatFrom(Engine::Clock().DeviceLocal(), time);
}
std::string TimeFormatManager::TimeFormatFromNow(double time) {
    return TimeFormatFrom(Engine::Clock().DeviceLocal(), time);
}
std::string TimeFormatManager::DateFormatFrom(DateTime date, double time) {
    return FormatDate(date - Duration::Seconds(time), "dd/MM/yyyy");
}
std::string TimeFormatManager::TimeFormatFrom(DateTime date, double time) {
    return FormatDate(date - Duration::Seconds(time), "HH:mm");
}
std::string TimeFormatManager::DateTimeFormatFrom(DateTime date, double time) {
    return FormatDate(date - Duration::Seconds(time), "HH:mm:ss dd/MM/yy");
}

std::string TimeFormatManager::FormatWithThinSpace(double value) {
    if (value == 0) return "0";
    // Rounds halves away from zero: 0.5 becomes 1, while 0.4 gives an empty text.
    const int64_t rounded = std::llround(value);
    if (rounded == 0) return {};
    std::string text = std::to_string(std::abs(rounded));
    // At most two blanks: the first group takes all digits that are left.
    for (size_t groups = 1, end = text.size(); groups < 3 && end > 3; ++groups) {
        // Works from the right, so an inserted blank never shifts the places still to come.
        // 1234567 is cut at 4, then at 1. 1234567890 becomes "1234 567 890".
        end -= 3;
        text.insert(end, ThinSpace);
    }
    // The sign comes last, so that it isn't counted as a digit in the grouping.
    return rounded < 0 ? "-" + text : text;
}

}  // namespace game

#pragma once

#include <string>

#include "core/managers/BaseManager.h"
#include "engine/base/Time.h"

namespace game {

// Writes the durations that the player reads on timers and buttons, given in seconds: with the letters of the
// units ("1h 02m") or with colons ("01:02"). What is negative or no number is written as zero seconds.
class TimeFormatManager : public BaseManager {
public:
    // For countdowns: weeks to seconds, without the leading zeros while more than `minCounter` units remain,
    // and at most `maxCounter` units. 3725 with (2, 2) is "01:02", with (3, 2) "01:02:05".
    std::string FormatDynamicTimer(double timeInSeconds, bool withLetters, int maxCounter,
                                   int minCounter) const;
    std::string FormatTimer(double timeInSeconds, bool withLetters) const {
        return FormatDynamicTimer(timeInSeconds, withLetters, 2, 2);
    }

    // As all windows and buttons write it: the two largest units, from days on, "29d 04h", "1h 02m", "41s".
    std::string FormatLeft(double timeInSeconds, int maxCounter = 2) const;

    // Writes the units that are asked for, at most three of them, but no zero weeks or hours. What another
    // unit would hold is counted in the smaller ones: 2 h are 120 min. Without `isTimer` only weeks are
    // written. If nothing else is written, the seconds are.
    std::string Format(double timeInSeconds, bool isTimer, bool withLetters, bool withWeeks, bool withDays,
                       bool withHours, bool withMinutes, bool withSeconds) const;
    std::string FormatTimerFull(double timeInSeconds) const {
        return Format(timeInSeconds, true, true, true, true, true, true, true);
    }

    // The day or time of day that was `time` seconds before `date`, or before now by the device's clock.
    static std::string DateFormatFromNow(double time);                  // "31/12/2026"
    static std::string TimeFormatFromNow(double time);                  // "18:05"
    static std::string DateFormatFrom(DateTime date, double time);      // "31/12/2026"
    static std::string TimeFormatFrom(DateTime date, double time);      // "18:05"
    static std::string DateTimeFormatFrom(DateTime date, double time);  // "18:05:59 31/12/26"

    // A whole number in groups of thousands, "1 234 567". Zero is "0", what only rounds to zero is left out.
    static std::string FormatWithThinSpace(double value);
};

}  // namespace game

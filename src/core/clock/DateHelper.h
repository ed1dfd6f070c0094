#pragma once

#include <string>

#include "core/Game.h"
#include "engine/base/Time.h"

namespace game {

class ManagersContexts;

// Tells all game logic what time it is, and writes durations for timers. Durations are whole seconds.
class DateHelper {
public:
    static void Initialize(ManagersContexts& context);

    // The server's time; the device's while Defines::TIME_CHEAT is on.
    static DateTime TimeUtcNow();
    // Whether that is certain. Otherwise it is the device's time, which may be wrong or have been set:
    // what the player has must not end for good by that.
    static bool IsConfirmed();

    // The date as Unix time. Dates that it can't hold give the nearest that it can.
    static int TotalSeconds(DateTime time);
    // Whole seconds until then, between the whole seconds of both; zero or less when it is over.
    static int SecondsLeft(DateTime end);
    static DateTime StartOfDay(DateTime date) { return date.StartOfDay(); }
    static DateTime EndOfDay(DateTime date);  // its last tick

    static std::string ToHhmmss(int seconds);        // "25:01:01"
    static std::string Tommss(int seconds);          // "61:01"
    static std::string ToDayshhmmss(int seconds);    // "23:59:59", "1 day 00:00:00", "2 days 00:00:00"
    static std::string ToDaysOrHhmmss(int seconds);  // "24:00:00", then whole days, begun ones too: "2 days"
};

}  // namespace game

/*
 * Chooses between the server's clock and the device's, and does its arithmetic on whole Unix
 * seconds cut down to int. Initialize must come before the first question about the time, because
 * the server's clock is reached through the stored context. The formatting functions need no clock
 * and work from the seconds they are given.
 */
#include "core/clock/DateHelper.h"

#include <algorithm>
#include <limits>

#include "core/device/Defines.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "net/NetManager.h"

namespace game {
namespace {

constexpr int Day = 86'400;

ManagersContexts* managers = nullptr;

int64_t UnixSeconds(DateTime time) {
    return (time.ToUtc().Ticks - DateTime::UnixEpochTicks) / Duration::TicksPerSecond;
}

int ToInt(int64_t value) {
    using Limits = std::numeric_limits<int>;
    // Clamped, since a plain cast would wrap: a date after January 2038 gives 2147483647 instead
    // of a negative number.
    return int(std::clamp<int64_t>(value, Limits::min(), Limits::max()));
}

}  // namespace

void DateHelper::Initialize(ManagersContexts& context) {
    managers = &context;
}

DateTime DateHelper::TimeUtcNow() {
    return Defines::TIME_CHEAT ? Engine::Clock().DeviceUtc() : managers->NetManager->Time().Utc();
}

bool DateHelper::IsConfirmed() {
    return Defines::TIME_CHEAT || managers->NetManager->Time().IsConfirmed();
}

int DateHelper::TotalSeconds(DateTime time) {
    return ToInt(UnixSeconds(time));
}

int DateHelper::SecondsLeft(DateTime end) {
    // Each side is cut to whole seconds before subtracting: from 9.9 to 10.2 gives 10 - 9 = 1,
    // although only 0.3 seconds remain.
    return ToInt(UnixSeconds(end) - UnixSeconds(TimeUtcNow()));
}

DateTime DateHelper::EndOfDay(DateTime date) {
    return date.StartOfDay() + Duration{Duration::TicksPerDay - 1};
}

std::string DateHelper::ToHhmmss(int seconds) {
    return Format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string DateHelper::Tommss(int seconds) {
    return Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

std::string DateHelper::ToDayshhmmss(int seconds) {
    const int days = seconds / Day;
    // 90000 seconds is 1 day with 3600 left, giving "1 day 01:00:00".
    std::string time = ToHhmmss(seconds % Day);
    if (days < 1) return time;
    return Format(days == 1 ? "{0} day {1}" : "{0} days {1}", days, time);
}

std::string DateHelper::ToDaysOrHhmmss(int seconds) {
    // Rounds up to whole days: 86401 gives 86400 / 86400 + 1 = 2, and 172800 gives 172799 / 86400
    // + 1 = 2 as well.
    if (seconds > Day) return Format("{0} days", (seconds - 1) / Day + 1);
    return ToHhmmss(seconds);
}

}  // namespace game

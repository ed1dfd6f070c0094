/*
 * Fetches the current time from a server and keeps its distance from the device's clock in
 * milliseconds, so that later readings need only the clock and that number. Ask sends the request;
 * OnAnswer keeps the difference in memory and in the preferences, while Retry schedules another
 * request after a failed one. Diff and ServerTimeReady call Restore first, which falls back on the
 * stored difference as long as this run has none of its own. The other conversions to server time
 * go through Diff.
 */
#include "sdk/publisher/TimeKeeper.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Delegate.h"
#include "engine/device/Preferences.h"
#include "engine/tween/Tweens.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/RESTRequest.h"

namespace Ambercrest {
namespace {

constexpr std::string_view TimeDiffKey = "time_diff";
constexpr float RetryInterval = 2;  // seconds
constexpr int MaxAttempts = 10;
constexpr double Unknown = std::numeric_limits<double>::quiet_NaN();

struct State : Tracked {
    void Ask();
    void OnAnswer(const std::string& answer);
    void Retry(const RequestError& error);
    void Restore();

    int Attempts = 0;
    Once<> TimeReady;
    double TimeDiff = Unknown;
};

State& GetState() {
    return Engine::Resident<State>();
}

std::optional<double> ReadNumber(std::string_view text) {
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || !std::isfinite(number)) return std::nullopt;
    // White space may follow the number, but nothing else: "1500\n" is read as 1500, while
    // "1500ms" is refused.
    if (text.substr(size_t(end - text.data())).find_first_not_of(" \r\n\t") != std::string_view::npos)
        return {};
    return number;
}

void State::Ask() {
    TimeReady = {};
    TimeDiff = Unknown;
    // Otherwise Restore would bring back the old difference while the new request is still under
    // way.
    Engine::Preferences().Delete(TimeDiffKey);
    RESTRequest::Get(Config::Host("time") + "/")
        .OnTrue(whileAlive(this, [this](const std::string& answer) { OnAnswer(answer); }))
        .OnFalse(whileAlive(this, [this](const RequestError& error) { Retry(error); }));
}

void State::OnAnswer(const std::string& answer) {
    const auto time = ReadNumber(answer);
    if (!time) {
        Console::Error("Unable to parse timestamp from response " + answer);
        return;
    }
    // Positive when the server is ahead: 10500 from the server against 10000 here gives 500.
    TimeDiff = *time - TimeKeeper::Local();
    Engine::Preferences().SetString(TimeDiffKey, Json(TimeDiff).Write());
    TimeReady.Complete();
}

void State::Retry(const RequestError& error) {
    Console::Warning("Unable to retrieve UTC time: " + error.Message);
    // The tenth failure is the last, as 10 < 10 no longer holds.
    if (++Attempts < MaxAttempts) Engine::Tweens().Delay(this, RetryInterval, [this] { Ask(); }).Unscaled();
}

// Until the server has answered in this run, takes the clock's error that an earlier run has found out.
void State::Restore() {
    if (!std::isnan(TimeDiff)) return;
    if (const auto kept = ReadNumber(Engine::Preferences().GetString(TimeDiffKey))) {
        TimeDiff = *kept;
        // A difference from an earlier run counts as ready too, without waiting for the server.
        TimeReady.Complete();
    }
}

}  // namespace

void TimeKeeper::Reset() {
    GetState().Ask();
}

IOnce<> TimeKeeper::ServerTimeReady() {
    GetState().Restore();
    return GetState().TimeReady;
}

double TimeKeeper::Local() {
    const Duration time = Engine::Clock().DeviceUtc() - DateTime::FromUnix(0);
    return double(time.Ticks) / double(Duration::TicksPerMillisecond);
}

double TimeKeeper::Diff() {
    GetState().Restore();
    return GetState().TimeDiff;
}

double TimeKeeper::Server() {
    return Local() + Diff();
}

int64_t TimeKeeper::LocalInt64() {
    return std::llrint(Local());
}

int64_t TimeKeeper::ServerInt64() {
    return LocalToServerInt64(LocalInt64());
}

int64_t TimeKeeper::LocalToServerInt64(int64_t localTime) {
    const double diff = Diff();
    // Rounding something that is not a number to an integer gives no defined result, hence the
    // check. With a difference of 250.4, 1000 becomes 1250.
    return std::isnan(diff) ? localTime : localTime + std::llrint(diff);
}

}  // namespace Ambercrest

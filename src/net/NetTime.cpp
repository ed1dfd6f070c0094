#include "net/NetTime.h"

#include <algorithm>
#include <utility>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/data/StorageManager.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"

namespace game {
namespace {

const Records<ServerTimeData> records;

// How often the time is noted. It reaches the disk with the next save of anything else.
constexpr Duration Interval = Duration::Minutes(1);
// Smaller differences are no error: the server's answer was on its way, and no two clocks run alike.
constexpr Duration Tolerance = Duration::Seconds(10);

}  // namespace

NetTime::NetTime() : _lastSavedTime(Engine::Clock().SteadyUtc()), _savedTimeSinceStartup(_lastSavedTime) {}

void NetTime::InitializeData() {
    BaseDataHandler::InitializeData();
    Recall();
    MVC::Log::Info(Channel::Info, "Local UTC: {0}; Local NOW: {1}", _lastSavedTime, Now());
}

void NetTime::OnPostInitialize() {
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(), on<&NetTime::OnSecond>(this));
}

void NetTime::Recall() {
    ServerTimeData& saved = Data();
    const Duration passed{(Engine::Clock().Microseconds() - saved.Uptime) * 10};
    if (!saved.Boot.empty() && saved.Boot == Engine::Device().Boot && passed >= Duration())
        return Set(saved.Time + passed);
    // No saved date is later than this, so a device's clock that is behind it is certainly wrong.
    const DateTime latest = saved.Time == DateTime() ? DateTime() : saved.Time + Interval;
    if (std::exchange(saved.IsConfirmed, false)) saved.Since = latest;
    Set(std::max(Utc(), latest));
}

void NetTime::Set(DateTime time) {
    _lastSavedTime = time;
    _savedTimeSinceStartup = Engine::Clock().SteadyUtc();
    Data().Time = time;
    Data().Uptime = Engine::Clock().Microseconds();
    Data().Boot = Engine::Device().Boot;
    DataUpdated();
}

void NetTime::OnSecond() {
    if (Utc() - _lastSavedTime >= Interval) Set(Utc());
}

DateTime NetTime::Utc() const {
    return _lastSavedTime + (Engine::Clock().SteadyUtc() - _savedTimeSinceStartup);
}

DateTime NetTime::Now() const {
    return Utc().ToLocal(Engine::Clock().LocalOffset());
}

void NetTime::Parse(DateTime serverTime) {
    MVC::Log::Info(Channel::Info, "Server UTC: {0} Local UTC: {1}; Local NOW: {2}; TIME CHEAT: {3}",
                   serverTime, _lastSavedTime, Now(), Defines::TIME_CHEAT);
    if (Defines::TIME_CHEAT) return;
    TimeCorrection correction(Data().Since, Utc(), serverTime.ToUtc());
    Set(serverTime.ToUtc());
    Data().IsConfirmed = true;
    if (std::max(correction.By(), -correction.By()) > Tolerance) {
        StorageManager().CorrectDates(correction);
        _corrected.Invoke(correction);
    }
    Data().Since = correction.Earliest();
    DataUpdated(true);
}

}  // namespace game

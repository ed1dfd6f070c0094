#include "net/NetTime.h"

#include <algorithm>
#include <sstream>

#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"

namespace game {
namespace {

// The last time that the server told, how long the device had been running then, and the name of that run.
constexpr std::string_view Key = "ServerTime";

}  // namespace

NetTime::NetTime() : _lastSavedTime(Engine::Clock().SteadyUtc()), _savedTimeSinceStartup(_lastSavedTime) {
    Recall();
    MVC::Log::Info(Channel::Info, "Local UTC: {0}; Local NOW: {1}", _lastSavedTime, Now());
}

void NetTime::Recall() {
    std::istringstream saved(Engine::Preferences().GetString(Key));
    std::string text, boot;
    int64_t uptime = 0;
    saved >> text >> uptime >> boot;
    const std::optional<DateTime> known = DateTime::Parse(text);
    if (!known) return;
    const int64_t passed = Engine::Clock().Microseconds() - uptime;
    _isConfirmed = !boot.empty() && boot == Engine::Device().Boot && passed >= 0;
    // A clock that is behind what the server has said before is certainly wrong.
    _lastSavedTime = _isConfirmed ? *known + Duration{passed * 10} : std::max(_lastSavedTime, *known);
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
    _lastSavedTime = serverTime.ToUtc();
    _savedTimeSinceStartup = Engine::Clock().SteadyUtc();
    _isConfirmed = true;
    Engine::Preferences().SetString(Key, Format("{0} {1} {2}", _lastSavedTime.ToString(),
                                                Engine::Clock().Microseconds(), Engine::Device().Boot));
}

}  // namespace game

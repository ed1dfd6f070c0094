#include "net/NetTime.h"

#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"

namespace game {

NetTime::NetTime() : _lastSavedTime(Engine::Clock().SteadyUtc()), _savedTimeSinceStartup(_lastSavedTime) {
    MVC::Log::Info(Channel::Info, "Local UTC: {0}; Local NOW: {1}", _lastSavedTime, Now());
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
    _lastSavedTime = serverTime;
    _savedTimeSinceStartup = Engine::Clock().SteadyUtc();
}

}  // namespace game

#pragma once

#include "core/Game.h"
#include "engine/base/Time.h"

namespace game {

// The server's clock: the time that came with the last authorisation and what has passed since then.
// Setting the device's clock does not move it. The game asks for the time through DateHelper.
class NetTime {
public:
    NetTime();

    DateTime Utc() const;
    DateTime Now() const;  // local

    void Parse(DateTime serverTime);

private:
    DateTime _lastSavedTime;
    DateTime _savedTimeSinceStartup;  // the device's steady clock at that moment
};

}  // namespace game

#pragma once

#include "core/Game.h"
#include "engine/base/Time.h"

namespace game {

// The server's clock: the time that came with the last authorisation and what has passed since then, also
// while the game was closed. Setting the device's clock does not move it. Only when the device was switched
// off meanwhile does its clock count, until the next authorisation.
//
// The game asks for the time through DateHelper.
class NetTime {
public:
    NetTime();

    DateTime Utc() const;
    DateTime Now() const;  // local

    void Parse(DateTime serverTime);
    // Whether it is the server's time, and not the device's.
    bool IsConfirmed() const { return _isConfirmed; }

private:
    void Recall();

    DateTime _lastSavedTime;
    DateTime _savedTimeSinceStartup;  // the device's steady clock at that moment
    bool _isConfirmed = false;
};

}  // namespace game

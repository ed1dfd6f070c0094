#pragma once

#include "core/managers/BaseManager.h"
#include "net/NetTime.h"

namespace game {

// Talks to the game server: the session, the queue of requests that wait for it, and the server's clock.
class NetManager : public BaseManager {
public:
    NetTime& Time() { return _time; }

private:
    NetTime _time;
};

}  // namespace game

#pragma once

#include "core/Game.h"
#include "core/events/OneListener.h"

namespace game {

// Something whose wait the player can end or shorten for a price: a production, a crop, the delivery. Windows
// show the price as it sinks.
class ISpeedUpUser {
public:
    virtual ~ISpeedUpUser() = default;

    virtual int GetSkipCost() const = 0;
    virtual int GetTimeLeft() const = 0;  // seconds

    virtual Listeners<>& OnSecondTickCallback() = 0;  // every second of the wait
    virtual Listeners<>& OnProductionComplete() = 0;  // the wait is over
};

}  // namespace game

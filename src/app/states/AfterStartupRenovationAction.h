#pragma once

#include "core/actions/ActionBase.h"

namespace game {

// Shows one after another what waits for the player on coming into a location: each child decides whether its
// window is due, and lasts until that has closed. While the player stays, all but the offers come again every
// hour.
class AfterStartupRenovationAction : public ActionBase {
public:
    explicit AfterStartupRenovationAction(bool isArrival = true) : _isArrival(isArrival) {}

private:
    bool Do() override;
    void OnComplete() override;
    void OnLeaving();

    bool _isArrival;
    Subscriptions _leaving;
};

}  // namespace game

#pragma once

#include "core/actions/ActionBase.h"

namespace game {

// Shows one after another what waits for the player on coming into a location, at the start of the game and
// after each journey: each child decides whether its window is due, and lasts until that has closed.
class AfterStartupRenovationAction : public ActionBase {
    bool Do() override;
};

}  // namespace game

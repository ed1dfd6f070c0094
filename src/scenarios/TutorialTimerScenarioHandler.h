#pragma once

#include "core/managers/BaseHandler.h"

namespace game {

// Holds the waits of the workshops, so that a tutorial can show how they are skipped, which costs nothing
// then.
class TutorialTimerScenarioHandler : public BaseHandler {
public:
    bool Lock = false;
};

}  // namespace game

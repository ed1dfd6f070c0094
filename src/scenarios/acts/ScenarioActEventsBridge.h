#pragma once

#include "core/events/OneListener.h"
#include "engine/base/Guid.h"

namespace game {

struct ScenarioAct;

// Between the director, who says which act is to be played, and those who play it.
struct ScenarioActEventsBridge {
    OneListener<ScenarioAct&> Started;
    OneListener<ScenarioAct&> Skipped;
    OneListener<const Guid&> Completed;  // by the act's id
    OneListener<> GroupCompleted;        // all acts that were played together are done
};

}  // namespace game

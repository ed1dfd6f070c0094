#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Reports what happens in the game to the analytics services.
class AnalyticsManager : public BaseManager {};

}  // namespace game

#pragma once

#include "core/Game.h"

namespace game {

// What the marketing service decides for this player at its start.
class MirabeamSdkInitialize {
public:
    static inline int IdABGroup = 1;  // the test group, for which the server has a configuration of its own
};

}  // namespace game

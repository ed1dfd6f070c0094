#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The hidden debug console.
class ConsoleLogHandlerManager : public BaseManager {};

}  // namespace game

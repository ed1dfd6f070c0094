#pragma once

#include <string_view>

#include "core/Game.h"

namespace game {

// The log of the start-up path: each line tells the seconds since the first one.
class LogExtension {
public:
    static void Info(std::string_view message);
};

}  // namespace game

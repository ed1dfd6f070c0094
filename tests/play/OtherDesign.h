#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Random.h"

namespace game {

// The game's configuration as another designer could have made it: some amounts, prices, times or queues are
// others each time. Tells which.
std::string DesignOtherwise(std::string_view configuration, engine::Random& random,
                            const std::function<void(const std::string&)>& tell);

}  // namespace game

#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// JSON for the log, without the values of tokens, passwords and other secrets. The text may be damaged.
std::string HideSecrets(std::string_view json);

}  // namespace game

#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Downloads the game's content, then lets those who need it load theirs.
class AddressablesManager : public BaseManager {};

}  // namespace game

#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Messages to the player, from the server and from the game itself.
class InboxManager : public BaseManager {};

}  // namespace game

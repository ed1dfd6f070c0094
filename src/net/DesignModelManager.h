#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The game's configuration: downloads it, keeps a copy, and answers for it.
class DesignModelManager : public BaseManager {};

}  // namespace game

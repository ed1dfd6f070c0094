#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Runs the played scenes.
class ScenariosManager : public BaseManager {};

}  // namespace game

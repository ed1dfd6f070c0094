#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Test groups and offer messages from the marketing service.
class MirabeamSdkManager : public BaseManager {};

}  // namespace game

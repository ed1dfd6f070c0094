#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Tells whether there is room for a download.
class DeviceStorageManager : public BaseManager {};

}  // namespace game

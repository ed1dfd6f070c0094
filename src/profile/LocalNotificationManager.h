#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Schedules the notes that the device shows while the game is closed.
class LocalNotificationManager : public BaseManager {};

}  // namespace game

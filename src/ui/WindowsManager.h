#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Opens and closes windows: one at a time, the others wait in a queue.
class WindowsManager : public BaseManager {};

}  // namespace game

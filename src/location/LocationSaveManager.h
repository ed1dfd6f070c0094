#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Keeps one save for each location.
class LocationSaveManager : public BaseManager {};

}  // namespace game

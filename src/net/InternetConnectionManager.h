#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Knows whether there is a connection.
class InternetConnectionManager : public BaseManager {};

}  // namespace game

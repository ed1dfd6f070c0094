#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Asks for a rating at a good moment, and not too often.
class RateUsManager : public BaseManager {};

}  // namespace game

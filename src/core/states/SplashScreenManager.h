#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The screens that cover a change of scene.
class SplashScreenManager : public BaseManager {};

}  // namespace game

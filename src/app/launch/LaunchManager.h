#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Leads from the icon to the start menu: hands the launch flow to the action manager.
class LaunchManager : public BaseManager {};

}  // namespace game

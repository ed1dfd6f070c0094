#pragma once

#include "core/managers/ManagersBinder.h"
#include "core/types/LocationType.h"
#include "engine/base/Time.h"

namespace game {

// How long until everything in the location is made and has grown, by what is saved of it: the location need
// not be loaded. Zero when nothing is under way.
Duration TimeUntilProductionEnds(const ManagersGetters& game, LocationType location);

}  // namespace game

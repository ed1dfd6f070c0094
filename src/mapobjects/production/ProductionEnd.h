#pragma once

#include <vector>

#include "core/managers/ManagersBinder.h"
#include "core/types/LocationType.h"
#include "engine/base/Time.h"
#include "net/records/Amounts.h"

namespace game {

// How long until everything in the location is made and has grown, by what is saved of it: the location need
// not be loaded. Zero when nothing is under way.
Duration TimeUntilProductionEnds(const ManagersGetters& game, LocationType location);

// Sends the workers home from the workshops of other locations that are done by now; what they made waits
// there. Says when the next one will be done, or gives the first of all dates when nobody works there.
DateTime ReleaseWorkersElsewhere(const ManagersGetters& game);

// Empties the buildings of a location that is never loaded again, and sends their workers home. What has been
// ordered there was paid for, and is given as if it were made.
std::vector<ResourceAmountModel> TakeProduction(const ManagersGetters& game, LocationType location);

}  // namespace game

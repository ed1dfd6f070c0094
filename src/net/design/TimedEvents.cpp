/*
 * Names the settings of the two timed events as records.
 */
#include "net/design/TimedEvents.h"

#include "core/records/Define.h"

namespace game {

static const Records<TopScoreSettings, TreasureMapEventSettings> records;

}  // namespace game

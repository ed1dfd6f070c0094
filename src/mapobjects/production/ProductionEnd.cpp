#include "mapobjects/production/ProductionEnd.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "location/LocationManager.h"
#include "location/player/LocationSaveDataHandler.h"
#include "mapobjects/production/Producer.h"

namespace game {

Duration TimeUntilProductionEnds(const ManagersGetters& game, LocationType location) {
    DateTime last;
    for (const auto& [id, saved] :
         game.LocationManager().LocationSaveData().GetLocationDataSave(location).MapObjects) {
        if (saved.IsDestroyed || !saved.Data) continue;
        const auto object = MapObjectBase::Read(game.Managers(), saved);
        if (const auto* producer = dynamic_cast<const Producer*>(object.get()))
            last = std::max(last, producer->WorkEnd());
    }
    return std::max(last - DateHelper::TimeUtcNow(), Duration());
}

}  // namespace game

#include "mapobjects/production/ProductionEnd.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "location/LocationManager.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationSaveManager.h"
#include "mapobjects/production/Producer.h"
#include "net/design/DesignModelExtension.h"

namespace game {

Duration TimeUntilProductionEnds(const ManagersGetters& game, LocationType location) {
    DateTime last;
    for (const auto& [id, saved] :
         game.LocationManager().LocationSaveData().GetLocationDataSave(location).MapObjects) {
        if (saved.IsDestroyed || !saved.Data) continue;
        const auto object = MapObjectBase::Read(game.Managers(), id, saved);
        if (const auto* producer = dynamic_cast<const Producer*>(object.get()))
            last = std::max(last, producer->WorkEnd());
    }
    return std::max(last - DateHelper::TimeUtcNow(), Duration());
}

std::vector<ResourceAmountModel> TakeProduction(const ManagersGetters& game, LocationType location) {
    std::vector<ResourceAmountModel> all;
    LocationDataSave* save = game.LocationSaveManager().GetData(location);
    if (!save) return all;
    for (auto& [id, saved] : save->MapObjects) {
        if (saved.IsDestroyed || !saved.Data) continue;
        const auto object = MapObjectBase::Read(game.Managers(), id, saved);
        auto* producer = dynamic_cast<Producer*>(object.get());
        const auto products = producer ? producer->TakeAll() : std::vector<ResourceAmountModel>();
        if (products.empty()) continue;
        for (const ResourceAmountModel& product : products)
            Combine(all, product);
        saved.Data = object->GetData();
        game.LocationSaveManager().SaveMapObject(location, id);
    }
    return all;
}

}  // namespace game

/*
 * Answers questions about production from the saves, so that it works for locations that aren't
 * loaded. Each function walks the saved objects of a location, has MapObjectBase::Read build a
 * temporary object from a record, and asks that object through Producer or as a workshop. The
 * temporary object keeps its own copy of the state. What it changes therefore reaches the save
 * only once GetData is put back into the record, followed by SaveMapObject.
 */
#include "mapobjects/production/ProductionEnd.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationSaveManager.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"

namespace game {

Duration TimeUntilProductionEnds(const ManagersGetters& game, LocationType location) {
    // Starts as the first of all dates, which is also what an idle producer gives, so any real end
    // wins in the maximum.
    DateTime last;
    for (const auto& [id, saved] :
         game.LocationManager().LocationSaveData().GetLocationDataSave(location).MapObjects) {
        if (saved.IsDestroyed || !saved.Data) continue;
        const auto object = MapObjectBase::Read(game.Managers(), id, saved);
        if (const auto* producer = dynamic_cast<const Producer*>(object.get()))
            last = std::max(last, producer->WorkEnd());
    }
    // An end that has already passed would give a negative time: done at 10:00 and asked at 10:05,
    // the answer is zero and not minus five minutes.
    return std::max(last - DateHelper::TimeUtcNow(), Duration());
}

DateTime ReleaseWorkersElsewhere(const ManagersGetters& game) {
    DateTime next;
    for (const LocationType location : game.LocationManager().Management().GetActiveLocations()) {
        if (location == game.LocationManager().Loader().LoadedLocation()) continue;
        for (auto& [id, saved] : game.LocationSaveManager().GetData(location)->MapObjects) {
            // The type is looked up before anything is read, so that no object is built for
            // records that are no workshops.
            const bool isWorkshop =
                bool(game.DesignModelManager().GameObjectsSettings.GetCraftingBuildingSettings(saved.Type));
            if (!isWorkshop || saved.IsDestroyed) continue;
            const auto object = MapObjectBase::Read(game.Managers(), id, saved);
            auto* workshop = dynamic_cast<MapObjectBuildingCraft*>(object.get());
            if (!workshop) continue;
            if (workshop->FinishWork()) {
                saved.Data = workshop->GetData();
                game.LocationSaveManager().SaveMapObject(location, id);
            }
            const DateTime end = workshop->WorkEnd();
            // The empty date is kept out on both sides. As an end it means an idle workshop, which
            // would otherwise win as the earliest; in next it means that none was found yet. Idle,
            // 12:00 and 11:30 give 11:30.
            if (end != DateTime() && (next == DateTime() || end < next)) next = end;
        }
    }
    return next;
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
        // TakeAll emptied only the temporary object. Without writing it back, the next call would
        // hand out the same products again.
        saved.Data = object->GetData();
        game.LocationSaveManager().SaveMapObject(location, id);
    }
    return all;
}

}  // namespace game

/*
 * Puts locked treasures on free places of the loaded map, in random order, until the limit, the
 * player's level or the waiting time stops it. Each pass first counts the occupied places anew and
 * saves that number, which IsCanGenerateTreasureLock then reads together with the time when the
 * last treasure appeared.
 */
#include "location/player/LocationTreasureLockHandler.h"

#include <algorithm>
#include <utility>

#include "core/clock/DateHelper.h"
#include "core/utils/Randomizer.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/finds/MapObjectTreasureLock.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {

bool LocationTreasureLockHandler::IsCanGenerateTreasureLock() const {
    const auto& rules = DesignModelManager().GameObjectsSettings.Settings()->TreasureLockedCommon;
    return Data().AmountTreasure < rules.MaxAmountOnLocation &&
           GameValuesManager().Level().Value() >= rules.UnlockLevel &&
           Data().StartTime + rules.SpawnTime <= DateHelper::TimeUtcNow();
}

void LocationTreasureLockHandler::LocationPostInitialize() {
    MapObjects fields = LocationManager().DataHandler().MapTreasureLockFieldPool().Get(
        MapTreasureLockField::TreasureLockField_1);
    // This comes before the count, so places in the fog don't use up the limit.
    std::erase_if(fields, [](const auto& field) { return !field || !field->Interactable(); });  // fog
    Randomizer::Randomize(fields);
    const auto isFree = [](const Ref<MapObjectBase>& object) {
        const auto* field = dynamic_cast<const MapObjectTreasureLockField*>(object.Get());
        return field && field->IsCanGenerateTreasureLock();
    };
    // Of 6 places with 4 free, 2 are taken.
    const int taken = int(fields.size()) - int(std::ranges::count_if(fields, isFree));
    if (std::exchange(Data().AmountTreasure, taken) != taken) DataUpdated();
    for (const Ref<MapObjectBase>& field : fields) {
        // Asked again for each place, because a new treasure changes both the count and StartTime:
        // with any SpawnTime above zero, one call adds one treasure at most.
        if (!IsCanGenerateTreasureLock()) return;
        if (!isFree(field)) continue;
        static_cast<MapObjectTreasureLockField&>(*field).GenerateTreasureLock();
        Data().StartTime = DateHelper::TimeUtcNow();
        ++Data().AmountTreasure;
        DataUpdated();
    }
}

void LocationTreasureLockHandler::TreasureLockCollectedSuccessful() {
    Data().AmountTreasure = std::max(Data().AmountTreasure - 1, 0);
    DataUpdated();
}

}  // namespace game

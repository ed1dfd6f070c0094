#include "location/player/LocationTreasureLockHandler.h"

#include <algorithm>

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
    Randomizer::Randomize(fields);
    for (const Ref<MapObjectBase>& object : fields) {
        if (!IsCanGenerateTreasureLock()) return;
        auto* field = dynamic_cast<MapObjectTreasureLockField*>(object.Get());
        if (!field || !field->IsCanGenerateTreasureLock()) continue;
        field->GenerateTreasureLock();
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

/*
 * Settles what a player leaves behind in a location that closes. TakeEarned collects task rewards
 * and the products of the location and its parts, and moves the player's own objects to the
 * storage. TakeGathered swaps gathered resources for their rewards and reports this to
 * LocationManagementHandler. Both convert through TryExchange, and both ask IsExchanged first, so
 * that task rewards and swaps are left out once the exchange is done.
 */
#include "location/player/ClosedLocation.h"

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/production/ProductionEnd.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {

bool ClosedLocation::IsLeft() const {
    const LocationType loaded = LocationManager().Loader().LoadedLocation();
    // A player in a sub-location hasn't left, so the parent of the loaded location is compared
    // too.
    return loaded != _location && LocationManagementHandler::GetParentSubLocation(loaded) != _location;
}

// Whether what was gathered there has been exchanged. Then the challenge's rewards have been given as well.
bool ClosedLocation::IsExchanged() const {
    const auto waiting = LocationManager().Management().GetLocationsWithNotReceivedRewards();
    return !Contains(waiting, _location);
}

std::vector<ResourceAmountModel> ClosedLocation::TakeEarned() {
    std::vector<ResourceAmountModel> earned;
    if (!IsExchanged()) earned = LocationManager().ResourceTask().TakeRewardsOfClosed(_location);
    std::vector<LocationType> parts = LocationManagementHandler::GetSubLocationsByParent(_location);
    // The location itself comes after its sub-locations and is treated the same way.
    parts.push_back(_location);
    for (const LocationType part : parts) {
        // A product that has no reward for closing is handed over as it is.
        for (const ResourceAmountModel& product : TakeProduction(*this, part))
            if (!TryExchange(product, earned)) Combine(earned, product);
        StoreBelongings(part);
    }
    return earned;
}

void ClosedLocation::StoreBelongings(LocationType part) const {
    LocationDataSave* save = LocationSaveManager().GetData(part);
    if (!save) return;
    std::vector<Guid> stored;
    for (const auto& [id, object] : save->MapObjects) {
        if (!object.IsPlayerMapObject || object.IsDestroyed || object.IsContent) continue;
        const auto settings =
            DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(object.Type);
        // Objects without a storage stay in the save.
        if (!settings || !settings->Storage) continue;
        LocationManager().LocationStorage().Add({object.Type, id, object.StateId, object.Data});
        stored.push_back(id);
    }
    // The entries are removed only now, because taking them out of the map inside the loop over it
    // could break the iteration. SaveMapObject follows each removal, so that it sees the save
    // without the object.
    for (const Guid& id : stored) {
        save->MapObjects.Remove(id);
        LocationSaveManager().SaveMapObject(part, id);
    }
}

ClosedLocation::Exchange ClosedLocation::TakeGathered() {
    Exchange exchange;
    if (IsExchanged()) return exchange;
    AllGameValuesHandler& values = GameValuesManager().All();
    for (const Link<Resource>& resource :
         DesignModelManager().GameObjectsSettings.GetLocationResources(NameOf(_location))) {
        const GameValue value = GameValueOf(resource->AssetName);
        const ResourceAmountModel gathered{
            .Order = int(exchange.Given.size()), .Resource = value, .Amount = values.Get(value)};
        // What can't be exchanged stays with the player and isn't listed as given.
        if (gathered.Amount < 1 || !TryExchange(gathered, exchange.Received)) continue;
        exchange.Given.push_back(gathered);
        values.Remove(value, gathered.Amount);
    }
    // This is reported even when nothing could be exchanged.
    LocationManager().Management().RewardsForCloseLocationReceived(_location);
    return exchange;
}

bool ClosedLocation::TryExchange(const ResourceAmountModel& gathered,
                                 std::vector<ResourceAmountModel>& received) const {
    const Link<Resource> settings =
        DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(gathered.Resource), true);
    // The received list is still unchanged here, so the caller can keep the resource as it is.
    if (!settings || settings->Location != NameOf(_location) || settings->LocationCloseRewards.empty())
        return false;
    // Rewards are paid per piece: 4 gathered with a reward of 3 each give 12.
    for (const ResourceAmountModel& each : DesignModelExtension::ToModel(settings->LocationCloseRewards)) {
        Combine(received, {.Order = int(received.size()),
                           .Resource = each.Resource,
                           .Amount = gathered.Amount * each.Amount});
    }
    return true;
}

}  // namespace game

#include "mapobjects/production/ProductionEnd.h"

#include <algorithm>
#include <utility>

#include "core/clock/DateHelper.h"
#include "location/LocationManager.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationSaveManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/farm/MapObjectAnimalBase.h"
#include "mapobjects/farm/MapObjectPlant.h"
#include "mapobjects/farm/MapObjectPlantTree.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "mapobjects/production/MapObjectBuildingTreasure.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"

namespace game {
namespace {

using Catalogue = GameObjectsDesignModelSettings;

// Reads and writes the records as the objects do.
struct Reader : MapObjectBase {
    using MapObjectBase::ReadData;
    using MapObjectBase::WriteData;
};

// When each kind will be done. Never, which is the first of all dates, for one that is at rest.

DateTime endOfCraft(const Catalogue& catalogue, const MapObjectItemDataSave& saved) {
    const auto data = Reader::ReadData<MapObjectBuildingCraftData>(saved.Data);
    Duration time;
    for (const GameValue product : data.ResourcesOnCraft)
        time = time + EntryOrEmpty(catalogue.GetResourcesSettings(NameOf(product))).ProduceTime;
    return time == Duration() ? DateTime() : data.StartTime + time;
}

DateTime endOfPlant(const Catalogue& catalogue, const MapObjectItemDataSave& saved) {
    const auto data = Reader::ReadData<MapObjectPlantData>(saved.Data);
    return data.StartTime + EntryOrEmpty(catalogue.GetPlantSettings(saved.Type)).ProduceTime;
}

DateTime endOfTree(const Catalogue& catalogue, const MapObjectItemDataSave& saved) {
    const auto data = Reader::ReadData<MapObjectPlantTreeData>(saved.Data);
    auto stages = EntryOrEmpty(catalogue.GetPlantTreeSettings(saved.Type)).GrowStages;
    std::ranges::stable_sort(stages, {}, &TreeGrowStage::Index);
    if (data.GrowIndex < 0 || data.GrowIndex >= int(stages.size())) return {};
    const Duration time = stages[size_t(data.GrowIndex)].GrowTime;
    return time == Duration() ? DateTime() : data.StartTime + time;
}

DateTime endOfAnimal(const Catalogue& catalogue, const MapObjectItemDataSave& saved) {
    const auto data = Reader::ReadData<MapObjectAnimalData>(saved.Data);
    const Animal& settings = EntryOrEmpty(catalogue.GetAnimalSettings(saved.Type));
    const int missing = settings.ProductStack - data.ReadyProducts;
    if (!data.InProgress || missing == 0) return {};
    return data.StartTime + Duration{settings.ProduceTime.Ticks * missing};
}

struct Kind {
    std::string_view Prefix;  // of its types
    DateTime (*End)(const Catalogue& catalogue, const MapObjectItemDataSave& saved);
};

constexpr Kind Kinds[] = {{"Building_Craft", endOfCraft},
                          {"PlantTree_", endOfTree},
                          {"Plant_", endOfPlant},
                          {"Animal_", endOfAnimal}};

}  // namespace

Duration TimeUntilProductionEnds(const ManagersGetters& game, LocationType location) {
    const Catalogue& catalogue = game.DesignModelManager().GameObjectsSettings;
    DateTime last;
    for (const auto& [id, saved] :
         game.LocationManager().LocationSaveData().GetLocationDataSave(location).MapObjects) {
        if (saved.IsDestroyed || !saved.Data) continue;
        const auto* kind = std::ranges::find_if(
            Kinds, [&](const Kind& each) { return saved.Type.starts_with(each.Prefix); });
        if (kind != std::end(Kinds)) last = std::max(last, kind->End(catalogue, saved));
    }
    return std::max(last - DateHelper::TimeUtcNow(), Duration());
}

// --- taking all of it ---

namespace {

using Products = std::vector<ResourceAmountModel>;

bool takeFromWorkshop(const ManagersGetters& game, const Guid& id, MapObjectItemDataSave& saved,
                      Products& products) {
    auto data = Reader::ReadData<MapObjectBuildingCraftData>(saved.Data);
    if (!data.ResourcesOnCraft.empty()) ReleaseWorkers(game, id, saved.Type, data);
    for (auto* queue : {&data.ResourcesCrafted, &data.ResourcesOnCraft}) {
        for (const GameValue product : std::exchange(*queue, {}))
            products.push_back({.Resource = product, .Amount = 1});
    }
    saved.Data = Reader::WriteData(data);
    return !products.empty();
}

bool takeFromTreasure(const ManagersGetters& game, const Guid&, MapObjectItemDataSave& saved,
                      Products& products) {
    auto data = Reader::ReadData<MapObjectBuildingTreasureData>(saved.Data);
    const auto terms = game.LocationManager().MapObjectSettings().GetBuildingPriceBySerialNumber(
        saved.Type, data.SerialNumber);
    if (terms && saved.StateId < int(terms->Upgrades.size())) return false;
    const Link<TreasureBuilding> settings =
        game.DesignModelManager().GameObjectsSettings.GetTreasureBuildingSettings(saved.Type);
    if (!settings) return false;
    data.CatchUp(*settings);
    const int ready = std::exchange(data.ReadyProductsAmount, 0);
    if (ready <= 0) return false;
    products.push_back({.Resource = DesignModelExtension::ToGameValue(settings->Product),
                        .Amount = ready * settings->ProductAmount});
    data.ProductCapacityAmount = settings->ProductCapacity;  // it makes no more
    saved.Data = Reader::WriteData(data);
    return true;
}

}  // namespace

std::vector<ResourceAmountModel> TakeProduction(const ManagersGetters& game, LocationType location) {
    Products all;
    LocationDataSave* save = game.LocationSaveManager().GetData(location);
    if (!save) return all;
    for (auto& [id, saved] : save->MapObjects) {
        if (saved.IsDestroyed || !saved.Data) continue;
        const auto take = saved.Type.starts_with("Building_Craft")      ? takeFromWorkshop
                          : saved.Type.starts_with("Building_Treasure") ? takeFromTreasure
                                                                        : nullptr;
        Products products;
        if (!take || !take(game, id, saved, products)) continue;
        for (const ResourceAmountModel& product : products)
            Combine(all, product);
        game.LocationSaveManager().SaveMapObject(location, id);
    }
    return all;
}

}  // namespace game

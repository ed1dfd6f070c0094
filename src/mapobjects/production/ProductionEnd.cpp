#include "mapobjects/production/ProductionEnd.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "location/LocationManager.h"
#include "location/player/LocationSaveDataHandler.h"
#include "mapobjects/farm/MapObjectAnimalBase.h"
#include "mapobjects/farm/MapObjectPlant.h"
#include "mapobjects/farm/MapObjectPlantTree.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/DesignModelManager.h"

namespace game {
namespace {

using Catalogue = GameObjectsDesignModelSettings;

// Reads the records as the objects do.
struct Reader : MapObjectBase {
    using MapObjectBase::ReadData;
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

}  // namespace game

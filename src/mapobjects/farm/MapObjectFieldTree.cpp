/*
 * Supplies the tree side of a plot, where one tree can be harvested several times before it gives
 * way to its remains. After a harvest OnCollectProducts keeps the tree as long as it has a state
 * left, and otherwise puts the debris from the tree's settings in its place. The plot's saved id
 * then names the debris, and the removal event for that id frees the plot. The chosen tree type is
 * kept in the input handler, apart from the one for crops.
 */
#include "mapobjects/farm/MapObjectFieldTree.h"

#include <string_view>

#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/farm/MapObjectPlantBase.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "windows/data/FarmWindowsData.h"

namespace game {
namespace {

const Records<MapObjectFieldTreeData> records;
const Components<MapObjectFieldTree> components;

}  // namespace

std::string MapObjectFieldTree::CurrentPlantType() const {
    const MapPlantTree type = InputHandler().CurrentPlantTreeType;
    return type == MapPlantTree::PlantTree_None ? "" : std::string(NameOf(type));
}

void MapObjectFieldTree::SetCurrentPlantType(const std::string& type) const {
    InputHandler().CurrentPlantTreeType = ToMapObjectType<MapPlantTree>(type);
}

std::string MapObjectFieldTree::CurrentPlantResourceName() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantTreeSettings(CurrentPlantType()))
        .DesignName;
}

ResourceAmountModel MapObjectFieldTree::Price(const std::string& plantType) const {
    const Tree& tree = EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantTreeSettings(plantType));
    return DesignModelExtension::ToModel(tree.PriceResource, tree.PriceResourceAmount);
}

std::vector<PlantData> MapObjectFieldTree::AvailablePlants() const {
    std::vector<PlantData> plants;
    for (const auto& tree : LocationManager().MapObjectSettings().GetAvailableTreesForFieldTree(Type())) {
        Duration time;
        // The time offered is that of the whole growth, so stages of 2 and 3 hours are shown as 5
        // hours.
        for (const TreeGrowStage& stage : tree->GrowStages)
            time = time + stage.GrowTime;
        plants.push_back({tree->AssetName, DesignModelExtension::ToGameValue(tree->Product),
                          tree->UnlockLevel, Price(tree->AssetName), time, tree->RequiredExplorationPoints});
    }
    return plants;
}

// --- from the tree to the empty plot ---

void MapObjectFieldTree::OnCollectProducts() {
    MapObjectBase* content = ContentMapObject();
    if (!content) return;
    // Collecting comes first because it can use up the tree's last state, which the test further
    // down depends on.
    content->CollectProducts();
    if (const auto* tree = dynamic_cast<const MapObjectPlantBase*>(content))
        SendProductionCompleteAnalytics(tree->CurrentProduct());
    DataHandler().OnFieldCollectContent.Invoke(*this, *content);
    // A tree with a state left stays in the plot and bears again, so the saved id doesn't change.
    if (content->IsAnyMapStateExist()) return;

    // The settings are looked up by the old content's type, so this has to happen before
    // SetContent replaces it.
    const Tree& tree =
        EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantTreeSettings(content->Type()));
    const Vec3 position(float(int(Position().X)), float(int(Position().Y)));
    // A tree without debris in its settings leaves the plot empty at once, with nothing to clear
    // away.
    SetContent(tree.Debris ? DataHandler().CreateNewContentMapObject(tree.Debris->AssetName, position,
                                                                     *_contentTransform)
                           : nullptr);
    SaveProgress();
}

void MapObjectFieldTree::OnContentCreatedSuccessful() {
    // This runs on loading and again after each planting. Without the clearing, the handler would
    // be added once more each time. It compares ids when the event comes, so the same subscription
    // also serves the debris that later replaces the tree.
    _subscriptions.Clear();
    _subscriptions.Add(DataHandler().OnMapObjectRemoved, on<&MapObjectFieldTree::OnMapObjectRemoved>(this));
}

// The plot is empty when the tree's remains are cleared away, not when the tree itself goes.
void MapObjectFieldTree::OnMapObjectRemoved(MapObjectBase& object) {
    // The event reports removals from the whole map, so the id picks out this plot's own content.
    if (object.Id() != _data.PlantGuid || dynamic_cast<MapObjectPlantBase*>(&object)) return;
    SetContent(nullptr);
    SaveProgress();
}

}  // namespace game

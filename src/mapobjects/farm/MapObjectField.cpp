/*
 * Supplies the crop side of a plot: which crop is being planted, what it costs, which ones the
 * field offers and how a ripe one is harvested. The chosen crop is kept in the location's input
 * handler and not in the field, so one choice serves each field that the finger passes. What is
 * saved is the id of the crop alone; the crop keeps its own start time.
 */
#include "mapobjects/farm/MapObjectField.h"

#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/farm/MapObjectPlantBase.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "windows/data/FarmWindowsData.h"

namespace game {
namespace {

const Records<MapObjectFieldData> records;
const Components<MapObjectField> components;

}  // namespace

std::string MapObjectField::CurrentPlantType() const {
    const MapPlant type = InputHandler().CurrentPlantType;
    return type == MapPlant::Plant_None ? "" : std::string(NameOf(type));
}

void MapObjectField::SetCurrentPlantType(const std::string& type) const {
    InputHandler().CurrentPlantType = ToMapObjectType<MapPlant>(type);
}

std::string MapObjectField::CurrentPlantResourceName() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantSettings(CurrentPlantType()))
        .DesignName;
}

ResourceAmountModel MapObjectField::Price(const std::string& plantType) const {
    const Plant& plant = EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantSettings(plantType));
    return DesignModelExtension::ToModel(plant.PriceResource, plant.PriceResourceAmount);
}

std::vector<PlantData> MapObjectField::AvailablePlants() const {
    std::vector<PlantData> plants;
    for (const auto& plant : LocationManager().MapObjectSettings().GetAvailablePlantsForField(Type()))
        plants.push_back({plant->AssetName, DesignModelExtension::ToGameValue(plant->Product),
                          plant->UnlockLevel, Price(plant->AssetName), plant->ProduceTime});
    return plants;
}

// In the first location, an empty field that comes out of the fog holds ripe wheat.
void MapObjectField::FogUnFaded() {
    if (IsInUse() || LocationManager().Management().CurrentLocationType() != LocationType::Location_01)
        return;
    // This overload takes no payment. It can also leave the field empty, in which case the cast
    // below yields null and nothing is ripened.
    CreateContent("Plant_1");
    if (auto* wheat = dynamic_cast<MapObjectPlantBase*>(ContentMapObject())) wheat->Ripen();
}

void MapObjectField::OnCollectProducts() {
    auto* plant = dynamic_cast<MapObjectPlantBase*>(ContentMapObject());
    // States advance on ticks, so a crop whose time has just run out may still be in an earlier
    // state. Without catching up here the sickle would pass over it.
    if (plant) plant->RipenIfDue();
    if (!plant || !plant->IsPlantGrown()) return;
    // Listeners get the crop while it is still in its ripe state, since CollectProducts moves it
    // on.
    DataHandler().OnFieldCollectContent.Invoke(*this, *plant);
    plant->CollectProducts();
    SendProductionCompleteAnalytics(plant->CurrentProduct());
    // The crop is let go last, because the analytics above still ask it for its product.
    SetContent(nullptr);
    SaveProgress();
}

}  // namespace game

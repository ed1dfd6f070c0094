#include "mapobjects/pets/MapObjectBuildingAdventureCamp.h"

#include <algorithm>
#include <memory>

#include "characters/LocationPetHandler.h"
#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/player/LocationSaveDataHandler.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TooltipType.h"
#include "windows/data/PetWindowsData.h"

namespace game {

static const Records<AdventureCampData> records;
static const Components<MapObjectBuildingAdventureCamp> components;

const AdventureCampBuilding& MapObjectBuildingAdventureCamp::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetAdventureCampBuildingSettings(Type()));
}

// --- slots ---

bool MapObjectBuildingAdventureCamp::IsSlotAvailable() const {
    return LocationManager().PetHandler().GetActiveAndCompletedTasksCount() < _data.SlotsCount;
}

std::optional<ResourceAmountModel> MapObjectBuildingAdventureCamp::SlotPrice() const {
    const auto& prices = Settings().QueueCellPrices;
    const auto price = std::ranges::find(prices, _data.SlotsCount + 1, &QueueCellPrice::Number);
    if (_data.SlotsCount >= Settings().MaxQueueCapacity || price == prices.end()) return std::nullopt;
    return DesignModelExtension::ToModel(price->PriceResource, price->PriceResourceAmount);
}

bool MapObjectBuildingAdventureCamp::BuySlot() {
    const auto price = SlotPrice();
    AllGameValuesHandler& values = GameValuesManager().All();
    if (!price || !values.IsEnough(price->Resource, price->Amount)) return false;
    values.Remove(price->Resource, price->Amount);
    ++_data.SlotsCount;
    SaveProgress();
    return true;
}

// --- its life ---

void MapObjectBuildingAdventureCamp::InitData(const SavedState& data) {
    _data = ReadBuilding<AdventureCampData>(data);
    _data.SlotsCount = std::max(_data.SlotsCount, Settings().StartQueueCapacity);
    // The pets are the same in all locations, so slots that were bought in one count in all.
    for (const LocationType location : ValuesOf<LocationType>()) {
        for (const auto& [id, saved] :
             LocationManager().LocationSaveData().GetLocationDataSave(location).MapObjects) {
            if (saved.Type == Type())
                _data.SlotsCount =
                    std::max(_data.SlotsCount, ReadData<AdventureCampData>(saved.Data).SlotsCount);
        }
    }
}

void MapObjectBuildingAdventureCamp::FogUnFaded() {
    MapObjectBuildingBase::FogUnFaded();
    Listen();
}

void MapObjectBuildingAdventureCamp::CompleteFullReconstruction() {
    MapObjectBuildingBase::CompleteFullReconstruction();
    UpdateReadyCloud();
}

void MapObjectBuildingAdventureCamp::OnDispose() {
    _readyCloud.Show(*this, std::nullopt);
    MapObjectBuildingBase::OnDispose();
}

void MapObjectBuildingAdventureCamp::Listen() {
    if (!Interactable()) return;
    _subscriptions.Add(LocationManager().PetHandler().OnPetsResourceCollected,
                       on<&MapObjectBuildingAdventureCamp::UpdateReadyCloud>(this));
    UpdateReadyCloud();
}

void MapObjectBuildingAdventureCamp::UpdateReadyCloud() {
    const bool isAnyBack = IsReconstructed() && LocationManager().PetHandler().IsAnyTaskCompleted();
    _readyCloud.Show(*this, isAnyBack ? std::optional(CloudInformationType::Tooltip_Ready) : std::nullopt);
}

void MapObjectBuildingAdventureCamp::OnPointerUp(PointerEvent*) {
    if (!IsReconstructed()) return ShowUpgradeWindow();
    WindowsManager().Open(WindowType::UI_Window_AdventureCamp,
                          std::make_shared<WindowAdventureCampData>(this));
}

}  // namespace game

#include "mapobjects/production/MapObjectBuildingCraft.h"

#include <algorithm>
#include <memory>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "core/utils/FormulasUtility.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/TutorialTimerScenarioHandler.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/ProductReadyTooltip.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {
namespace {

const Records<MapObjectBuildingCraftData> records;
const Components<MapObjectBuildingCraft> components;

}  // namespace

// --- what the configuration says ---

const CraftingBuilding& MapObjectBuildingCraft::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetCraftingBuildingSettings(Type()));
}

GameValue MapObjectBuildingCraft::WorkerType() const {
    return DesignModelExtension::ToGameValue(Settings().WorkerResource);
}

int MapObjectBuildingCraft::RequiredWorkersAmount() const {
    return Settings().RequiredWorkersAmount;
}

std::string MapObjectBuildingCraft::CharacterSkin() const {
    return Settings().CharacterSkin;
}

std::string MapObjectBuildingCraft::CurrentCharacterAnimation() const {
    if (!IsWorking()) return {};
    const auto& all = Settings().CraftResourceAnimations;
    const auto animation = std::ranges::find_if(all, [&](const CraftBuildingResourceAnimation& entry) {
        return DesignModelExtension::ToGameValue(entry.Resource) == _data.ResourcesOnCraft.front();
    });
    return animation != all.end() ? animation->CharacterAnimation : "";
}

Duration MapObjectBuildingCraft::ProduceTime(GameValue product) const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(product));
    return settings ? settings->ProduceTime : Duration();
}

GameValue MapObjectBuildingCraft::Booster() const {
    if (!IsWorking()) return GameValue::None;
    const auto settings =
        DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(_data.ResourcesOnCraft.front()));
    return settings ? DesignModelExtension::ToGameValue(settings->Booster) : GameValue::None;
}

// --- its life ---

void MapObjectBuildingCraft::InitData(const SavedState& data) {
    _data = ReadBuilding<MapObjectBuildingCraftData>(data);
    _data.CraftSlotsAmount = std::max(_data.CraftSlotsAmount, Settings().StartQueueCapacity);
}

void MapObjectBuildingCraft::PostInit() {
    if (FinishWork()) SaveProgress();
    UpdateCraftedResources();
    UpdateAnimationForOneFrame(whileAlive(this, [this] { UpdatePlayAnimation(); }));
}

void MapObjectBuildingCraft::OnDispose() {
    StopTicking();
    MapObjectBuildingBase::OnDispose();
}

bool MapObjectBuildingCraft::IsInUse() const {
    return IsWorking() || !_data.ResourcesCrafted.empty();
}

bool MapObjectBuildingCraft::IsMapObjectUpgraded() const {
    return _data.CraftSlotsAmount > Settings().StartQueueCapacity;
}

// --- making ---

int MapObjectBuildingCraft::GetTimeLeft() const {
    if (!IsWorking()) return 0;
    const auto seconds = int64_t(ProduceTime(_data.ResourcesOnCraft.front()).TotalSeconds());
    return DateHelper::SecondsLeft(_data.StartTime + Duration::Seconds(double(seconds)));
}

DateTime MapObjectBuildingCraft::WorkEnd() const {
    DateTime end = IsWorking() ? _data.StartTime : DateTime();
    for (const GameValue product : _data.ResourcesOnCraft)
        end = end + ProduceTime(product);
    return end;
}

std::vector<ResourceAmountModel> MapObjectBuildingCraft::TakeAll() {
    if (IsWorking()) ReleaseWorkers();
    std::vector<ResourceAmountModel> products;
    for (auto* queue : {&_data.ResourcesCrafted, &_data.ResourcesOnCraft})
        for (const GameValue product : std::exchange(*queue, {}))
            products.push_back({.Resource = product, .Amount = 1});
    return products;
}

// The workers that were hired go, even if the configuration asks for others by now. Older saves don't tell
// which they were.
void MapObjectBuildingCraft::ReleaseWorkers() const {
    const bool isTold = _data.WorkerType != GameValue::None;
    LocationManager().Workers().ReleaseWorkers(Id(), isTold ? _data.WorkersAmount : RequiredWorkersAmount(),
                                               isTold ? _data.WorkerType : WorkerType());
}

// A tutorial may hold the time, so that the player can learn to skip it.
bool MapObjectBuildingCraft::IsTimeLocked() const {
    return Scenarios().TutorialTimer().Lock;
}

void MapObjectBuildingCraft::OnSecondsTick() {
    const int timeLeft = GetTimeLeft();
    if (timeLeft <= 0 && IsTimeLocked()) return;
    if (timeLeft < 0) {
        CompleteCraft(false);
    } else {
        _onSecondTickCallback.Invoke();
    }
}

bool MapObjectBuildingCraft::FinishWork() {
    const size_t before = _data.ResourcesOnCraft.size();
    while (IsWorking() && NextEnd() <= DateHelper::TimeUtcNow())
        FinishNext(NextEnd());
    if (_data.ResourcesOnCraft.size() == before) return false;
    if (!IsWorking()) ReleaseWorkers();
    return true;
}

DateTime MapObjectBuildingCraft::NextEnd() const {
    return _data.StartTime + ProduceTime(_data.ResourcesOnCraft.front());
}

void MapObjectBuildingCraft::FinishNext(DateTime end) {
    _data.ResourcesCrafted.push_back(_data.ResourcesOnCraft.front());
    _data.ResourcesOnCraft.erase(_data.ResourcesOnCraft.begin());
    _data.StartTime = end;
}

// The next product begins when this one was due, even if that is noticed later; after a skip, at once.
void MapObjectBuildingCraft::CompleteCraft(bool isSkipped) {
    FinishNext(isSkipped ? DateHelper::TimeUtcNow() : NextEnd());
    StopTicking();
    SaveProgress();
    _onProductionComplete.Invoke();
    if (!IsWorking()) ReleaseWorkers();
    UpdateCraftedResources();
}

void MapObjectBuildingCraft::UpdateCraftedResources() {
    UpdateTooltip();
    TryEnableNextCraft();
    UpdatePlayAnimation();
}

void MapObjectBuildingCraft::TryEnableNextCraft() {
    if (!IsWorking()) return;
    OnNewCraftStarted.Invoke(_data.ResourcesOnCraft.front());
    _onSecondTickCallback.Invoke();
    StartTicking(*this, on<&MapObjectBuildingCraft::OnSecondsTick>(this));
}

void MapObjectBuildingCraft::UpdateTooltip() {
    TooltipManager().Close(TooltipType::UI_Window_ProductReady, _mediator);
    _mediator = {};
    if (_data.ResourcesCrafted.empty()) return;
    ProductReadyTooltipData data;
    data.Anchor = *this;
    data.OnTap = whileAlive(this, [this] { CollectProducts(); });
    data.Products = _data.ResourcesCrafted;
    data.Type = Type();
    _mediator = TooltipManager().Open(TooltipType::UI_Window_ProductReady, data);
}

void MapObjectBuildingCraft::UpdatePlayAnimation() {
    if (!IsReconstructed()) return;
    if (IsWorking()) {
        PlayActionAnimation();
    } else if (!_data.ResourcesCrafted.empty()) {
        PlayDoneAnimation();
    } else {
        PlayIdleAnimation();
    }
}

// --- ordering ---

bool MapObjectBuildingCraft::IsWorkerEnough() const {
    return IsWorking() || LocationManager().Workers().WorkersCount(WorkerType()) >= RequiredWorkersAmount();
}

MapObjectBuildingCraft::Missing MapObjectBuildingCraft::MissingFor(const Resource& product) const {
    Missing missing = DesignModelExtension::ToModel(product.CraftResources);
    std::erase_if(missing, [this](const ResourceAmountModel& amount) {
        return GameValuesManager().All().IsEnough(amount.Resource, amount.Amount);
    });
    return missing;
}

bool MapObjectBuildingCraft::CanCraft(GameValue product) const {
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(product));
    return settings && MissingFor(*settings).empty() && IsWorkerEnough() &&
           int(_data.ResourcesOnCraft.size()) < _data.CraftSlotsAmount;
}

bool MapObjectBuildingCraft::TryAddCraft(GameValue product, const std::function<void()>& onWorkersNotEnough,
                                         const std::function<void(const Missing&)>& onNotEnoughResources,
                                         const std::function<void()>& onCraftAdded) {
    AllGameValuesHandler& values = GameValuesManager().All();
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(product));
    if (!settings) return false;
    const auto ingredients = DesignModelExtension::ToModel(settings->CraftResources);
    if (const Missing missing = MissingFor(*settings); !missing.empty()) {
        onNotEnoughResources(missing);
        return false;
    }
    if (!IsWorkerEnough()) {
        onWorkersNotEnough();
        return false;
    }

    if (!IsWorking()) {
        _data.WorkerType = WorkerType();
        _data.WorkersAmount = RequiredWorkersAmount();
        LocationManager().Workers().HireWorkers(Id(), _data.WorkersAmount, _data.WorkerType);
    }
    for (const ResourceAmountModel& amount : ingredients) {
        values.Remove(amount.Resource, amount.Amount);
        DataHandler().OnResourceSpendCallback.Invoke(*this, amount.Resource, amount.Amount);
    }
    _data.ResourcesOnCraft.push_back(product);
    DataHandler().OnCraftResourceAdded.Invoke(product);
    onCraftAdded();
    OnNewCraftAdded.Invoke(product);
    if (_data.ResourcesOnCraft.size() == 1) {
        _data.StartTime = DateHelper::TimeUtcNow();
        TryEnableNextCraft();
    }
    UpdatePlayAnimation();
    SaveProgress();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Craft_Resource_Crafted);
    AnalyticsManager().AnalyticsHandler().ProductionStart(DesignName(), product, settings->CraftResources, 1);
    return true;
}

// --- slots and skips ---

bool MapObjectBuildingCraft::IsQueueCapacityFull() const {
    return _data.CraftSlotsAmount >= Settings().MaxQueueCapacity;
}

ResourceAmountModel MapObjectBuildingCraft::GetSlotBuyData() const {
    std::vector<QueueCellPrice> prices = Settings().QueueCellPrices;
    if (prices.empty()) return {};
    std::ranges::stable_sort(prices, {}, &QueueCellPrice::Number);
    const int next = _data.CraftSlotsAmount - Settings().StartQueueCapacity;
    const QueueCellPrice& price = prices[size_t(std::clamp(next, 0, int(prices.size()) - 1))];
    return {.Resource = DesignModelExtension::ToGameValue(price.PriceResource),
            .Amount = price.PriceResourceAmount};
}

void MapObjectBuildingCraft::AddSlot(const std::function<void()>& onSlotAdded) {
    if (IsQueueCapacityFull()) return;
    const ResourceAmountModel price = GetSlotBuyData();
    const std::string id = DesignName() + "_" + std::to_string(_data.CraftSlotsAmount + 1);
    GameValuesManager().All().Remove(price.Resource, price.Amount,
                                     AnalyticsEventsConstant::PM_BUILDING_ADD_CELLS, id, 1, true, true);
    ++_data.CraftSlotsAmount;
    SaveProgress();
    onSlotAdded();
}

int MapObjectBuildingCraft::GetSkipCost() const {
    if (!IsWorking() || IsTimeLocked()) return 0;
    const GameValue product = _data.ResourcesOnCraft.front();
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(product));
    return FormulasUtility::GetValueByTimeDependence(settings ? settings->BoosterAmount : 0, GetTimeLeft(),
                                                     int(ProduceTime(product).TotalSeconds()));
}

void MapObjectBuildingCraft::SkipCraft() {
    if (!IsWorking()) return;
    const std::string product =
        AnalyticsManager().AnalyticsDataHandler().GetResourceName(_data.ResourcesOnCraft.front());
    GameValuesManager().All().Remove(Booster(), GetSkipCost(), AnalyticsEventsConstant::PM_TIME_BOOST,
                                     product, 1, true, true);
    CompleteCraft(true);
}

// --- the player ---

void MapObjectBuildingCraft::OnPointerUp(PointerEvent*) {
    if (!IsReconstructed()) return ShowUpgradeWindow();
    if (!_data.ResourcesCrafted.empty()) return CollectProducts();
    if (IsJustTaken()) return;
    WindowsManager().Open(WindowType::UI_Window_Craft,
                          std::make_shared<WindowCraftBuildingData>(
                              this, LocationManager().MapObjectSettings().GetCraftingResources(Type())));
    _onSecondTickCallback.Invoke();
}

void MapObjectBuildingCraft::OnCollectProducts() {
    if (_data.ResourcesCrafted.empty()) return;
    Taken();
    const ResourceAmountModel reward{.Resource = _data.ResourcesCrafted.front(), .Amount = 1};
    FlyingEffectsManager().RewardsEffect().PlayEffects(
        {&reward, 1},
        {LocationOpenType::MapObjectBuildingCraft,
         AnalyticsManager().AnalyticsDataHandler().GetResourceName(reward.Resource)},
        *this);
    OnCraftCollected();
}

void MapObjectBuildingCraft::OnCraftCollected() {
    if (_data.ResourcesCrafted.empty()) return;
    const GameValue product = _data.ResourcesCrafted.front();
    _data.ResourcesCrafted.erase(_data.ResourcesCrafted.begin());
    DataHandler().OnResourceCollectedCallback.Invoke(*this, product, 1);
    UpdateTooltip();
    UpdatePlayAnimation();
    SaveProgress();
    AnalyticsManager().AnalyticsHandler().ProductionComplete(DesignName(), product, 1);
}

}  // namespace game

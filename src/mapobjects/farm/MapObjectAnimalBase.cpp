/*
 * Runs an animal's production from feed to product to collection, with its progress kept in _data.
 * TryStartTimer takes feed and starts the ticking; when the time is up, TimerTick calls
 * UpdateProduction, which counts the product and tries to start the next. Production pauses when
 * the stack is full or no feed is found, and a collection or a new feeder sets it going again.
 * Once the capacity is reached and nothing is left to collect, OnCollectProducts moves the animal
 * to its next state.
 */
#include "mapobjects/farm/MapObjectAnimalBase.h"

#include <algorithm>
#include <memory>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/farm/MapObjectBuildingFarm.h"
#include "mapobjects/farm/MapObjectFeed.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/TutorialTimerScenarioHandler.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/ProductReadyTooltip.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {
namespace {

const Records<MapObjectAnimalData> records;
const Components<MapObjectAnimalStatic> components;

}  // namespace

void MapObjectAnimalBase::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind("_buildingType", _buildingType);
}

// --- what the configuration says ---

const Animal& MapObjectAnimalBase::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetAnimalSettings(Type()));
}

GameValue MapObjectAnimalBase::ProductType() const {
    return DesignModelExtension::ToGameValue(Settings().Product);
}

std::string MapObjectAnimalBase::FeedType() const {
    return Settings().Feed ? Settings().Feed->AssetName : "";
}

std::vector<GameValue> MapObjectAnimalBase::GetReadyProducts() const {
    // One entry however many are ready: three waiting products still give a list of one. The
    // number is in _data.ReadyProducts.
    return _data.ReadyProducts > 0 ? std::vector{ProductType()} : std::vector<GameValue>();
}

// Only looks for a feeder; TryStartTimer is what uses it up.
MapObjectFeed* MapObjectAnimalBase::FindFeed() const {
    for (const Ref<MapObjectBase>& object :
         DataHandler().MapFeedPool().Get(ToMapObjectType<MapFeed>(FeedType()))) {
        auto* feed = dynamic_cast<MapObjectFeed*>(object.Get());
        if (feed && !feed->IsDestroyed()) return feed;
    }
    return nullptr;
}

// Gives a restored building or null. If the template names a type, only that type counts, even
// when none of it is restored. Otherwise the first restored building with the same feed is the
// home.
MapObjectBase* MapObjectAnimalBase::AnchoredBuilding() const {
    const auto find = [this](const std::string& type) -> MapObjectBase* {
        for (const Ref<MapObjectBase>& object :
             DataHandler().MapBuildingPool().Get(ToMapObjectType<MapBuilding>(type)))
            if (object && !object->IsDestroyed() && object->IsReconstructed()) return object.Get();
        return nullptr;
    };
    if (!_buildingType.empty()) return find(_buildingType);
    for (const auto& building : DesignModelManager().GameObjectsSettings.GetAnimalBuildingSettings()) {
        if (!building->Feed || building->Feed->AssetName != FeedType()) continue;
        if (MapObjectBase* home = find(building->AssetName)) return home;
    }
    return nullptr;
}

// --- its life ---

void MapObjectAnimalBase::InitData(const SavedState& data) {
    _data = ReadData<MapObjectAnimalData>(data);
    // Without saved data the animal is new, so its first product counts from now.
    if (!data) _data.StartTime = DateHelper::TimeUtcNow();
}

// The fog does nothing to animals.
void MapObjectAnimalBase::SetFogController() {
    SetState(CurrentStateId());
}

// While a location loads, the animal's building and its feeders may come after it.
void MapObjectAnimalBase::PostInit() {
    // Both handlers ignore what happens before the location is loaded. The first attempt to start
    // is then made by Initialized, when the building can be found.
    _subscriptions.Add(DataHandler().OnMapObjectApplyOnGrid,
                       on<&MapObjectAnimalBase::OnMapObjectApplyOnGrid>(this));
    _subscriptions.Add(DataHandler().OnMapObjectUpgrade, on<&MapObjectAnimalBase::OnMapObjectUpgrade>(this));
    if (LocationManager().Loader().IsLoaded()) {
        TryStartAnimal();
    } else {
        _subscriptions.Add(LocationManager().Loader().Initialized(),
                           on<&MapObjectAnimalBase::TryStartAnimal>(this));
    }
}

// An animal doesn't start while it is being placed: the player may put it back.
void MapObjectAnimalBase::TryStartAnimal() {
    // Several events lead here, but what follows may run only once, or PostInitAnimal and the
    // subscription below would be repeated.
    if (_isStarted || MapObjectMode() == game::MapObjectMode::New) return;
    // An animal of the player needs no building. Another one stays inactive until a later event
    // finds its building restored.
    _isStarted = IsPlayerMapObject() || AnchoredBuilding();
    Object().SetActive(_isStarted);
    if (!_isStarted) return;
    ShowTooltip(false);
    PostInitAnimal();
    // An animal saved in the middle of a product goes on ticking without eating again.
    TryStartTimer();
    FinishIfPastCapacity();
    _subscriptions.Add(DesignModelManager().SERVER_DATA_CHANGED(),
                       on<&MapObjectAnimalBase::FinishIfPastCapacity>(this));
}

void MapObjectAnimalBase::OnMapObjectUpgrade(MapObjectBase& object) {
    // The upgraded object may be the building that this animal waits for.
    if (!_isStarted && &object != this && LocationManager().Loader().IsLoaded()) TryStartAnimal();
}

void MapObjectAnimalBase::OnMapObjectApplyOnGrid(MapObjectBase& object) {
    if (!LocationManager().Loader().IsLoaded()) return;
    if (!_isStarted) return TryStartAnimal();
    if (object.Type() != FeedType()) return;
    // Only the hunger sign goes away; a sign for ready products stays.
    if (_tooltipType == TooltipType::UI_Window_NoFeed) CloseTooltip();
    if (_data.InProgress) return;
    // The time spent hungry must not count. With 60 seconds per product and 100 seconds of hunger,
    // the old StartTime would leave -40 seconds, and the product would be made at once.
    _data.StartTime = DateHelper::TimeUtcNow();
    SaveProgress();
    TryStartTimer();
}

void MapObjectAnimalBase::OnDispose() {
    StopTicking();
    CloseTooltip();
}

// --- making ---

int MapObjectAnimalBase::GetTimeLeft() const {
    const double left = (_data.StartTime + Settings().ProduceTime - DateHelper::TimeUtcNow()).TotalSeconds();
    // The lower bound keeps a StartTime in the far past within the range of int.
    return int(std::max(left, -1e9));
}

// When the stack will be full, or an empty time if nothing is being made. The product under way is
// among the missing ones and StartTime is its beginning, so each counts in full: with a stack of
// 3, one ready and 10 minutes each, it is StartTime plus 20 minutes.
DateTime MapObjectAnimalBase::WorkEnd() const {
    const int missing = Settings().ProductStack - _data.ReadyProducts;
    if (!_data.InProgress || missing <= 0) return {};
    return _data.StartTime + Duration{Settings().ProduceTime.Ticks * missing};
}

void MapObjectAnimalBase::TryStartTimer() {
    // Both limits hold: the products of a whole life, and those that can wait at one time.
    if (_data.ProductionCount >= Settings().ProductCapacity || _data.ReadyProducts >= Settings().ProductStack)
        return;
    if (!_data.InProgress) {
        MapObjectFeed* feed = FindFeed();
        if (!feed) {
            ShowTooltip(true);
            SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Drag_Animal_Hungry);
            return;
        }
        feed->UseFeed();
        // Saved right after the feed is used, so that a reload continues this product and doesn't
        // take feed again.
        _data.InProgress = true;
        SaveProgress();
        ResourceAmount eaten;
        eaten.Resource = Settings().Feed->Resource;
        eaten.Amount = 1;
        AnalyticsManager().AnalyticsHandler().ProductionStart(DesignName(), ProductType(), {&eaten, 1}, 1);
    }
    StartTicking(*this, on<&MapObjectAnimalBase::TimerTick>(this));
}

// The animal leaves when its last product is taken. If a newer configuration gives it a shorter life than it
// has had, it gets one more product for that.
void MapObjectAnimalBase::FinishIfPastCapacity() {
    const int capacity = Settings().ProductCapacity;  // none, if the configuration has forgotten it
    // Products that still wait come first, since collecting the last of them ends the life anyway.
    // Otherwise, if the capacity drops from 10 to 6 when 8 are made, this makes a ninth;
    // TryStartTimer then refuses a tenth, and taking the ninth finishes the animal.
    if (IsDestroyed() || capacity <= 0 || _data.ProductionCount < capacity || _data.ReadyProducts > 0) return;
    Stop();
    UpdateProduction();
}

// Also catches up with what was made while the game was closed. The next one begins when this one was due.
void MapObjectAnimalBase::TimerTick() {
    // With 60 seconds per product and a StartTime 150 seconds ago, the time left is -90, then -30,
    // then 30: two products are made and the third is under way, if feed and stack allow it.
    for (;;) {
        _onSecondTickCallback.Invoke();
        if (GetTimeLeft() > 0) return;
        // Must come before UpdateProduction, which saves StartTime and may begin the next product
        // from it.
        _data.StartTime = _data.StartTime + Settings().ProduceTime;
        UpdateProduction();
        // Still false if the next product couldn't begin, for want of feed or because a limit is
        // reached.
        if (!_data.InProgress) return Stop();
    }
}

// StartTime now marks the moment of stopping. OnCollectProducts relies on it: if the player
// collects 100 seconds later and a product takes 60, the next one is due at once.
void MapObjectAnimalBase::Stop() {
    StopTicking();
    _data.StartTime = DateHelper::TimeUtcNow();
    SaveProgress();
}

void MapObjectAnimalBase::UpdateProduction() {
    // Cleared first, so that TryStartTimer has to take feed for the next product.
    _data.InProgress = false;
    ++_data.ProductionCount;
    ++_data.ReadyProducts;
    SaveProgress();
    _onProductionComplete.Invoke();
    TryStartTimer();
    _onAnimalDataUpdated.Invoke();
    // Comes last because TryStartTimer may just have put up the hunger sign; the sign for ready
    // products replaces it.
    ShowTooltip(false);
}

// --- collecting ---

void MapObjectAnimalBase::OnCollectProducts() {
    if (_data.ReadyProducts <= 0 || IsDestroyed()) return;
    Taken();
    const ResourceAmountModel reward{.Resource = ProductType(), .Amount = Settings().ProductAmount};
    FlyingEffectsManager().RewardsEffect().PlayEffects(
        {&reward, 1}, {LocationOpenType::MapObjectAnimal, DesignName()}, *this);
    --_data.ReadyProducts;
    SaveProgress();
    // Closes the old sign before TryStartTimer, because the hunger sign isn't opened while another
    // one is there.
    ShowTooltip(false);
    // The next product counts from when the animal stopped, not from now.
    if (!_data.InProgress) TryStartTimer();
    DataHandler().OnResourceCollectedCallback.Invoke(*this, reward.Resource, reward.Amount);
    // The rest happens only at the end of its life, with the last product taken.
    if (_data.ProductionCount < Settings().ProductCapacity || _data.ReadyProducts > 0) return;

    StopTicking();
    CloseTooltip();
    DataHandler().OnAnimalCollectFull.Invoke(*this);
    if (Settings().Treasure) {
        // The animal may be between two tiles.
        const Vec2Int tile = ToCell(Position() + Vec3{0.5f, 0.5f});
        DataHandler().CreateAndApplyNewMapObject(Settings().Treasure->AssetName,
                                                 {float(tile.X), float(tile.Y)}, 0, false);
        Engine::Input().EndTapSeries();  // one tap too many was meant for the animal
    }
    UpgradeToState(CurrentStateId() + 1);
    AnalyticsManager().AnalyticsHandler().ProductionComplete(DesignName(), reward.Resource, reward.Amount);
}

// --- tooltips ---

void MapObjectAnimalBase::CloseTooltip() {
    // Can be called when nothing is open. Both fields are reset together, since _tooltipType tells
    // what _tooltip shows.
    if (_tooltip) TooltipManager().Close(_tooltipType, _tooltip);
    _tooltip = {};
    _tooltipType = {};
}

// With true it opens the hunger sign, unless some sign is open already. With false it starts
// afresh from ReadyProducts, so a hunger sign is closed as well and nothing is shown if nothing is
// ready.
void MapObjectAnimalBase::ShowTooltip(bool isNoFeed) {
    if (isNoFeed) {
        if (_tooltip) return;
        _tooltipType = TooltipType::UI_Window_NoFeed;
        TooltipData data{.Anchor = *this, .OnTap = whileAlive(this, [this] {
                                              if (InputHandler().TapAbove()) OnPointerUp(nullptr);
                                          })};
        if (Settings().Feed && Settings().Feed->Resource) data.Icon = Settings().Feed->Resource->AssetName;
        _tooltip = TooltipManager().Open(_tooltipType, data);
        return;
    }
    CloseTooltip();
    if (_data.ReadyProducts <= 0) return;
    _tooltipType = TooltipType::UI_Window_ProductReady;
    ProductReadyTooltipData data;
    data.Anchor = *this;
    data.OnTap = whileAlive(this, [this] { CollectProducts(); });
    // One entry for each waiting product, unlike GetReadyProducts.
    data.Products.assign(size_t(_data.ReadyProducts), ProductType());
    data.Type = Type();
    _tooltip = TooltipManager().Open(_tooltipType, data);
}

// --- the player ---

void MapObjectAnimalBase::OnPointerUp(PointerEvent*) {
    if (IsDestroyed()) return;
    // Collecting goes before everything else, even if the animal is hungry too. So an open sign
    // further down can only be the one for hunger.
    if (_data.ReadyProducts > 0) return CollectProducts();
    if (IsJustTaken()) return;
    if (_tooltip) return OpenFeedWindow(*this, FeedType());  // it says that it is hungry
    auto data = std::make_shared<WindowMapObjectProductSpeedUpData>(this);
    data->Product = ProductType();
    data->ProductAmount = Settings().ProductAmount;
    data->Booster = DesignModelExtension::ToGameValue(Settings().Booster);
    data->OnSkip = [this](const auto&) { SpeedUpProduction(); };
    data->StagesTotal = Settings().ProductCapacity;
    data->StagesLeft = Settings().ProductCapacity - _data.ProductionCount;
    WindowsManager().Open(WindowType::UI_Window_MapObjectProductSpeedUp, data);
    // Gives listeners the current time at once, without waiting for the next tick.
    _onSecondTickCallback.Invoke();
}

int MapObjectAnimalBase::GetSkipCost() const {
    // At a cost of 0 the balance check in SpeedUpProduction passes even without a booster.
    return Scenarios().TutorialTimer().Lock ? 0 : 1;
}

void MapObjectAnimalBase::SpeedUpProduction() {
    // The animal may have stopped while the window was open.
    if (!IsTicking()) return;
    const GameValue booster = DesignModelExtension::ToGameValue(Settings().Booster);
    AllGameValuesHandler& values = GameValuesManager().All();
    if (values.Get(booster) < GetSkipCost()) {
        WindowsManager().CloseAll();
        LocationManager().Hint().SpeedUpHint(booster, LocationOpenType::MapObjectAnimal);
        return;
    }
    const AnalyticsDataHandler& names = AnalyticsManager().AnalyticsDataHandler();
    values.Remove(booster, GetSkipCost(), names.Scene() + "_" + DesignName(),
                  names.GetResourceName(ProductType()), 1, true, true);
    // An earlier start brings the end nearer. With 50 minutes left, a boost of 30 leaves 20. With
    // 20 left, the product is finished, and the spare 10 minutes are lost because Stop sets
    // StartTime to now.
    _data.StartTime = _data.StartTime - Settings().BoostTime;
    SaveProgress();
    _onSecondTickCallback.Invoke();
    if (GetTimeLeft() > 0) return;
    // Stop has to come first: UpdateProduction may start the ticking for the next product, which a
    // later Stop would end.
    Stop();
    UpdateProduction();
}

void MapObjectAnimalBase::OnHoldPress() {
    OfferMove();
    OnHoldPostPress();
}

}  // namespace game

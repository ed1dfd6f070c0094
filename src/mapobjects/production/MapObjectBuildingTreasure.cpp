/*
 * Makes a product each time ProduceTime has passed, piles them up to ProductStack, and ends for
 * good once ProductCapacity of them were made and the last is taken. Two counters carry this:
 * ReadyProductsAmount falls with each collecting, ProductCapacityAmount only grows. Time is turned
 * into products by CatchUp, which works from StartTime, so that loading, ticking and TakeAll all
 * count alike. Whatever adds products while the building is in play then calls OnProduced, which
 * renews timer and tooltip and saves.
 */
#include "mapobjects/production/MapObjectBuildingTreasure.h"

#include <algorithm>
#include <cstdint>
#include <memory>

#include "analytics/AnalyticsEventsConstant.h"
#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "core/types/LocationOpenType.h"
#include "core/utils/FormulasUtility.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/finds/Opening.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/ProductReadyTooltip.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {
namespace {

const Records<MapObjectBuildingTreasureData> records;
const Components<MapObjectBuildingTreasure> components;

}  // namespace

const TreasureBuilding& MapObjectBuildingTreasure::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetTreasureBuildingSettings(Type()));
}

int MapObjectBuildingTreasure::StateBelowSkin() const {
    // A state past the normal ones is a skin. It counts as the fully built state, so that a skin
    // changes nothing about when the building ends.
    return CurrentStateId() > LastNormalState ? MaxBuildingUpgradableState() : CurrentStateId();
}

std::vector<GameValue> MapObjectBuildingTreasure::GetReadyProducts() const {
    if (!IsReconstructed() || _data.ReadyProductsAmount == 0) return {};
    // One entry, however many are ready.
    return {DesignModelExtension::ToGameValue(Settings().Product)};
}

// --- its life ---

void MapObjectBuildingTreasure::InitData(const SavedState& data) {
    _data = ReadBuilding<MapObjectBuildingTreasureData>(data);
}

void MapObjectBuildingTreasure::PostInit() {
    // Comes before the return below, so a ruin listens too; FinishIfPastCapacity turns back by
    // itself as long as it is one.
    _subscriptions.Add(DesignModelManager().SERVER_DATA_CHANGED(),
                       on<&MapObjectBuildingTreasure::FinishIfPastCapacity>(this));
    if (!IsReconstructed()) return;
    // What was made while the game was closed must be counted first: the timer depends on the room
    // that is left, the tooltip on the number that is ready, and the last step acts only if
    // nothing is.
    if (_data.CatchUp(Settings())) SaveProgress();
    TryStartTimer();
    UpdateProductTooltip();
    FinishIfPastCapacity();
}

void MapObjectBuildingTreasure::CompleteFullReconstruction() {
    MapObjectBuildingBase::CompleteFullReconstruction();
    // Without this, the first tick would count all the time since the old StartTime and could fill
    // the stack at once.
    _data.StartTime = DateHelper::TimeUtcNow();
    TryStartTimer();
    SaveProgress();
}

void MapObjectBuildingTreasure::FogUnFaded() {
    MapObjectBuildingBase::FogUnFaded();
    // UpdateProductTooltip does nothing while the building lies in fog, so products that were
    // ready before are shown only now.
    UpdateProductTooltip();
}

void MapObjectBuildingTreasure::OnDispose() {
    StopTicking();
    MapObjectBuildingBase::OnDispose();
}

// --- making ---

int MapObjectBuildingTreasureData::Room(const TreasureBuilding& settings) const {
    // The tighter limit counts. With a stack of 5 and 3 ready there is room for 2, but with 19
    // made of a capacity of 20 only for 1. It can be negative after the configuration has lowered
    // a limit, so callers test for more than 0 or less than 1.
    return std::min(settings.ProductStack - ReadyProductsAmount,
                    settings.ProductCapacity - ProductCapacityAmount);
}

std::vector<ResourceAmountModel> MapObjectBuildingTreasure::TakeAll() {
    if (!IsReconstructed()) return {};
    // Products that fell due since the last tick are counted before the stack is emptied. With 3
    // ready and a ProductAmount of 10, the result is 30.
    _data.CatchUp(Settings());
    const int ready = std::exchange(_data.ReadyProductsAmount, 0);
    if (ready <= 0) return {};
    _data.ProductCapacityAmount = Settings().ProductCapacity;  // it makes no more
    return {{.Resource = DesignModelExtension::ToGameValue(Settings().Product),
             .Amount = ready * Settings().ProductAmount}};
}

// A building that was never set going has had all the time since the year 1, more than an int has seconds.
bool MapObjectBuildingTreasureData::CatchUp(const TreasureBuilding& settings) {
    const int64_t time = settings.ProduceTime.Ticks;
    // Also keeps the division below from dividing by zero when there are no settings.
    if (time <= 0) return false;
    const int64_t due = (DateHelper::TimeUtcNow() - StartTime).Ticks / time;
    // The smaller value is taken while both are 64 bits wide; only then does it surely fit an int.
    // A clock that was set back gives a negative number, which ends in the next line.
    const int made = int(std::min<int64_t>(due, Room(settings)));
    if (made < 1) return false;
    ProductCapacityAmount += made;
    ReadyProductsAmount += made;
    // Moves on by whole products only, so that a started one keeps its progress. With 10 minutes
    // for each and 25 gone, 2 are made, the start moves by 20, and 5 minutes already count for the
    // next.
    StartTime = StartTime + Duration{made * time};
    return true;
}

void MapObjectBuildingTreasure::TryStartTimer() {
    // It ticks only while there is room, which is why TrySkipTime and OnPointerUp can take
    // IsTicking to mean that something is being made.
    if (_data.Room(Settings()) > 0) StartTicking(*this, on<&MapObjectBuildingTreasure::OnSecondsTick>(this));
}

// The building ends when its last product is taken. If a newer configuration gives it a shorter life than it
// has had, it gets one more product for that.
void MapObjectBuildingTreasure::FinishIfPastCapacity() {
    if (StateBelowSkin() != MaxBuildingUpgradableState() || IsUpgrading()) return;  // a ruin, or emptied
    const int capacity = Settings().ProductCapacity;  // none, if the configuration has forgotten it
    if (capacity <= 0 || _data.ProductCapacityAmount < capacity || _data.ReadyProductsAmount > 0) return;
    // Say 15 were made and the capacity drops from 20 to 10 with nothing ready: this gives 16 made
    // and 1 ready. Taking that one leads OnCollectProducts to its usual end, so the ending itself
    // needs no second path.
    ++_data.ProductCapacityAmount;
    _data.ReadyProductsAmount = 1;
    OnProduced();
}

int MapObjectBuildingTreasure::GetTimeLeft() const {
    const double left = (_data.StartTime + Settings().ProduceTime - DateHelper::TimeUtcNow()).TotalSeconds();
    return int(std::max(left, -1.0));
}

// Several products may be due, since the game may have stayed in memory overnight.
void MapObjectBuildingTreasure::OnSecondsTick() {
    if (_data.CatchUp(Settings())) OnProduced();
    // Called whether or not something was finished, since a countdown has to move every second.
    _onSecondTickCallback.Invoke();
}

void MapObjectBuildingTreasure::OnProduced() {
    _onProductionComplete.Invoke();
    // Always stopped first; TryStartTimer sets it going again only if there is still room, so a
    // full stack stays at rest.
    StopTicking();
    TryStartTimer();
    UpdateProductTooltip();
    SaveProgress();
}

void MapObjectBuildingTreasure::UpdateProductTooltip() {
    if (!Interactable()) return;  // it lies in fog
    const std::vector<GameValue> products(size_t(_data.ReadyProductsAmount),
                                          DesignModelExtension::ToGameValue(Settings().Product));
    // An open tooltip gets the new list instead of being closed and opened again. The cast relies
    // on _mediator being set only below, from this same type of tooltip.
    if (!products.empty() && _mediator)
        return static_cast<ProductReadyTooltipMediator*>(_mediator.Get())->UpdateProducts(products);
    TooltipManager().Close(TooltipType::UI_Window_ProductReady, _mediator);
    if (products.empty()) return;
    ProductReadyTooltipData data;
    data.Anchor = *this;
    data.OnTap = whileAlive(this, [this] { CollectProducts(); });
    data.Products = products;
    data.Type = Type();
    _mediator = TooltipManager().Open(TooltipType::UI_Window_ProductReady, data);
}

// --- skipping ---

// The price falls with the square of the time that is left.
int MapObjectBuildingTreasure::GetSkipCost() const {
    const int left = GetTimeLeft(), whole = int(Settings().ProduceTime.TotalSeconds());
    // The second call works on the result of the first, which gives the square: with half the time
    // left, a price of 100 goes to about 50 and then to about 25.
    const int price = FormulasUtility::GetValueByTimeDependence(Settings().BoosterAmount, left, whole);
    return FormulasUtility::GetValueByTimeDependence(price, left, whole);
}

void MapObjectBuildingTreasure::TrySkipTime() {
    if (!IsTicking()) return;
    const GameValue booster = DesignModelExtension::ToGameValue(Settings().Booster);
    AllGameValuesHandler& values = GameValuesManager().All();
    if (values.IsEnough(booster, GetSkipCost())) {
        values.Remove(booster, GetSkipCost(), AnalyticsEventsConstant::PM_BUILDING_TREASURE, DesignName(), 1,
                      true, true);
        // Counted by hand, since by the clock nothing is due yet. The start is set to now, so the
        // next product takes its full time.
        ++_data.ProductCapacityAmount;
        ++_data.ReadyProductsAmount;
        _data.StartTime = DateHelper::TimeUtcNow();
        OnProduced();
    } else {
        WindowsManager().CloseAll();
        LocationManager().Hint().SpeedUpHint(booster, LocationOpenType::MapObjectBuildingTreasure);
    }
}

// --- the player ---

void MapObjectBuildingTreasure::OnPointerUp(PointerEvent*) {
    if (!IsReconstructed()) return ShowUpgradeWindow();
    // Ready products go before the skip window, so a tap collects even while the next one is being
    // made.
    if (_data.ReadyProductsAmount > 0) return CollectProducts();
    if (IsDestroyed() || IsUpgrading() || IsJustTaken() || !IsTicking()) return;
    auto data = std::make_shared<WindowMapObjectProductSpeedUpData>(this);
    data->Product = DesignModelExtension::ToGameValue(Settings().Product);
    data->ProductAmount = Settings().ProductAmount;
    data->Booster = DesignModelExtension::ToGameValue(Settings().Booster);
    data->OnSkip = [this](const auto&) { TrySkipTime(); };
    WindowsManager().Open(WindowType::UI_Window_MapObjectProductSpeedUp, data);
    // Fills the window's countdown without waiting for a tick. It may also finish a product that
    // has just fallen due.
    OnSecondsTick();
}

void MapObjectBuildingTreasure::OnCollectProducts() {
    if (_data.ReadyProductsAmount <= 0 || IsDestroyed() || IsUpgrading()) return;
    Taken();
    const GameValue product = DesignModelExtension::ToGameValue(Settings().Product);
    GameValuesManager().All().Add(product, Settings().ProductAmount, true);
    DataHandler().OnResourceCollectedCallback.Invoke(*this, product, Settings().ProductAmount);
    // A full stack makes nothing, yet StartTime stayed where it was. Without a new start, all that
    // idle time would count and the freed place could fill at once. The test must come before the
    // decrement, while the stack still shows as full.
    if (_data.ReadyProductsAmount >= Settings().ProductStack) _data.StartTime = DateHelper::TimeUtcNow();
    --_data.ReadyProductsAmount;
    TryStartTimer();
    UpdateProductTooltip();
    // Both are needed: an empty stack alone only means waiting for the next product, and a used-up
    // capacity may still leave some to collect.
    if (_data.ReadyProductsAmount == 0 && _data.ProductCapacityAmount >= Settings().ProductCapacity) {
        const Link<Decor> decor = Settings().Decor;
        ShowOpening(*this);
        Engine::Input().EndTapSeries();  // a tap too many was meant for the building
        UpgradeToState(StateBelowSkin() + 1);
        // The decor takes over the place and the flip of the building, if one is configured.
        if (decor) DataHandler().CreateAndApplyNewMapObject(decor->AssetName, Position(), 0, Flip());
    }
    SaveProgress();
}

}  // namespace game

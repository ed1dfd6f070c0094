/*
 * Takes resources one by one and adds the worth of each to a fill value; when that reaches 100,
 * the building pays out and begins to rest. The rest is kept only as its start: whether it still
 * lasts, and for how long, is worked out from StartTime and the configured cooldown whenever
 * someone asks. The ticking therefore decides nothing. It passes the seconds on to the window and
 * notices the end. Payout and skip both go through UpdateCooldownTimer, which stores the new
 * start, saves, and brings listeners and animation up to date.
 */
#include "mapobjects/production/MapObjectBuildingExchange.h"

#include <algorithm>
#include <memory>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "core/types/LocationOpenType.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/WindowsManager.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {
namespace {

const Records<MapObjectBuildingExchangeData> records;
const Components<MapObjectBuildingExchange> components;

constexpr float MaxFillValue = 100;

}  // namespace

// --- what the configuration says ---

const ExchangeBuilding& MapObjectBuildingExchange::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetExchangeBuildingSettings(Type()));
}

GameValue MapObjectBuildingExchange::Booster() const {
    return DesignModelExtension::ToGameValue(Settings().Booster);
}

ResourceAmountModel MapObjectBuildingExchange::RewardResource() const {
    return {.Resource = DesignModelExtension::ToGameValue(Settings().ResourceDrop),
            .Amount = Settings().ResourceDropAmount};
}

std::vector<GameValue> MapObjectBuildingExchange::ExchangeableResources() const {
    // A copy, since sorting in place would reorder the configuration itself. Entries of equal
    // worth keep their configured order.
    std::vector<Link<Resource>> resources = Settings().ExchangeResources;
    std::ranges::stable_sort(resources, {}, [](const Link<Resource>& entry) { return entry->ExchangeValue; });
    std::vector<GameValue> values;
    std::ranges::transform(resources, std::back_inserter(values), DesignModelExtension::ToGameValue);
    return values;
}

// --- its life ---

void MapObjectBuildingExchange::InitData(const SavedState& data) {
    _data = ReadBuilding<MapObjectBuildingExchangeData>(data);
}

void MapObjectBuildingExchange::PostInit() {
    // A rest that ended while the game was closed needs no ticking and no catching up, as
    // StartTime alone tells that it is over.
    if (IsReconstructed() && IsCooldownTimerActive())
        StartTicking(*this, on<&MapObjectBuildingExchange::OnSecondTick>(this));
    UpdateAnimationForOneFrame(whileAlive(this, [this] { UpdatePlayAnimation(); }));
}

void MapObjectBuildingExchange::OnDispose() {
    StopTicking();
    MapObjectBuildingBase::OnDispose();
}

void MapObjectBuildingExchange::UpdatePlayAnimation() {
    if (IsCooldownTimerActive()) {
        PlayDoneAnimation();
    } else {
        PlayIdleAnimation();
    }
}

// --- the rest ---

int MapObjectBuildingExchange::GetTimeLeft() const {
    const double left = (_data.StartTime + Settings().Cooldown - DateHelper::TimeUtcNow()).TotalSeconds();
    // The cast drops the fraction: with 0.6 seconds left this gives 0, and the rest already counts
    // as over.
    return int(std::max(left, -1.0));  // before the first rest, StartTime is the year 1: too far for an int
}

void MapObjectBuildingExchange::UpdateCooldownTimer(DateTime start) {
    // Must come first, because everything below asks IsCooldownTimerActive, which reads it.
    _data.StartTime = start;
    OnCooldownToggle.Invoke(IsCooldownTimerActive());
    SaveProgress();
    StartTicking(*this, on<&MapObjectBuildingExchange::OnSecondTick>(this));
    // Not left to the first tick: if a skip has used up the rest, this stops the ticking and tells
    // the window at once.
    OnSecondTick();
    UpdatePlayAnimation();
}

void MapObjectBuildingExchange::OnSecondTick() {
    if (IsCooldownTimerActive()) return _onSecondTickCallback.Invoke();
    StopTicking();
    OnCooldownToggle.Invoke(false);
    // While it rested the window last heard of a full scale; now it gets what was carried over.
    OnExchangeFillValueChange.Invoke(_data.ExchangeFillValue);
    UpdatePlayAnimation();
}

void MapObjectBuildingExchange::TrySkipCooldown() {
    if (!IsCooldownTimerActive()) return;
    AllGameValuesHandler& values = GameValuesManager().All();
    if (!values.IsEnough(Booster(), 1)) {
        WindowsManager().CloseAll();
        LocationManager().Hint().SpeedUpHint(Booster(), LocationOpenType::MapObjectBuildingExchange);
        return;
    }
    const AnalyticsDataHandler& names = AnalyticsManager().AnalyticsDataHandler();
    values.Remove(Booster(), 1, names.Scene() + "_" + DesignName(),
                  names.GetResourceName(RewardResource().Resource), 1, true, true);
    // An earlier start means an earlier end. With a cooldown of 60 minutes, 20 of them gone, and a
    // BoostTime of 30, 40 minutes left become 10.
    UpdateCooldownTimer(_data.StartTime - Settings().BoostTime);
}

// --- swapping ---

void MapObjectBuildingExchange::TryAddFillAmount(GameValue resource) {
    GameValuesManager().All().Remove(resource, 1);
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(resource));
    if (settings) _data.ExchangeFillValue += float(settings->ExchangeValue);
    DataHandler().OnResourceSpendCallback.Invoke(*this, resource, 1);
    OnExchangeFillValueChange.Invoke(_data.ExchangeFillValue);
    if (_data.ExchangeFillValue >= MaxFillValue) {
        SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Exchange_Progressbar_Filled);
        // What goes beyond the full scale is kept for the next round: 95 and a worth of 12 make
        // 107, so 7 stay. One call pays out once at most.
        _data.ExchangeFillValue -= MaxFillValue;
        CollectProducts();
        UpdateCooldownTimer(DateHelper::TimeUtcNow());
        OnExchangeFilled.Invoke();
    }
    SaveProgress();
}

void MapObjectBuildingExchange::OnCollectProducts() {
    // Only reports the reward. Nothing here adds it to what the player has; that is left to the
    // window.
    const ResourceAmountModel reward = RewardResource();
    DataHandler().OnResourceCollectedCallback.Invoke(*this, reward.Resource, reward.Amount);
    AnalyticsManager().AnalyticsHandler().MachinesComplete(DesignName(), ExchangeableResources(),
                                                           reward.Amount);
}

void MapObjectBuildingExchange::OnPointerUp(PointerEvent*) {
    if (!IsReconstructed()) return ShowUpgradeWindow();
    WindowsManager().Open(WindowType::UI_Window_Exchange, std::make_shared<WindowExchangeData>(this));
    // Called right after opening, so that the listener needn't wait for the next tick, and also
    // when the building doesn't rest and no tick would come.
    _onSecondTickCallback.Invoke();
}

}  // namespace game

/*
 * Runs the airship's round: loading for ActiveTime, then away for ReturnTime. The profile block
 * holds the status and the start of the current phase, and the time left is worked out from these,
 * so the round goes on while the game is closed. CheckTime() changes phases as time passes,
 * CompleteOrder() loads items, and CompleteDeliveryManual() sends the ship off early.
 * CreateDelivery() replaces the request and its rewards, while Activate() only opens the present
 * one for loading.
 */
#include "location/orders/LocationDeliveryHandler.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/utils/FormulasUtility.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/orders/RequestRules.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowDelayedRewardData.h"
#include "windows/data/WindowRewardData.h"

namespace game {

Link<DeliverySettings> LocationDeliveryHandler::Settings() const {
    const Link<GameObjectsSettings> all = DesignModelManager().GameObjectsSettings.Settings();
    return {&all->DeliverySettings, all.Document()};
}

// --- what it is like ---

int LocationDeliveryHandler::CompletedProposes() const {
    return int(std::ranges::count_if(DeliveryProposes(), &DeliveryOrderData::IsComplete));
}

std::vector<ResourceAmountModel> LocationDeliveryHandler::RewardOf(
    const ResourceAmountModel& required) const {
    std::vector<ResourceAmountModel> rewards;
    AddRewards(rewards, required, Settings()->Coefficient, DesignModelManager());
    return rewards;
}

std::vector<GameValue> LocationDeliveryHandler::NecessaryResourcesType() const {
    std::vector<GameValue> values;
    for (const DeliveryOrderData& propose : DeliveryProposes()) {
        for (const DeliveryItemData& item : propose.ItemsData) {
            if (!std::ranges::count(values, item.RequiredResource.Resource))
                values.push_back(item.RequiredResource.Resource);
        }
    }
    return values;
}

GameValue LocationDeliveryHandler::SkipResourceType() const {
    return DesignModelExtension::ToGameValue(Settings()->SkipTimerResource);
}

GameValue LocationDeliveryHandler::BoosterResourceType() const {
    return DesignModelExtension::ToGameValue(Settings()->Booster);
}

int LocationDeliveryHandler::GetTimeLeft() const {
    // The start time is that of the current phase, so the status decides which length is added.
    // CheckTime() relies on the result falling below zero.
    return DateHelper::SecondsLeft(Data().DeliveryCreateStartTime +
                                   (IsOrderOnCooldown() ? Settings()->ReturnTime : Settings()->ActiveTime));
}

int LocationDeliveryHandler::GetSkipCost() const {
    // Makes sense only while the ship is away, as the time left is set against the whole
    // ReturnTime.
    return FormulasUtility::GetValueByTimeDependence(Settings()->SkipTimerResourceAmount, GetTimeLeft(),
                                                     int(Settings()->ReturnTime.TotalSeconds()));
}

std::vector<ResourceAmountModel> LocationDeliveryHandler::GetCurrentDeliveryReward() const {
    std::vector<ResourceAmountModel> rewards;
    // The number of full crates counts, not which ones: with the first and third full, tiers 1 and
    // 2 are paid. The minimum guards against fewer tiers than crates.
    for (int i = 0; i < std::min(CompletedProposes(), int(Rewards().size())); ++i)
        rewards.insert(rewards.end(), Rewards()[size_t(i)].begin(), Rewards()[size_t(i)].end());
    return rewards;
}

// Whether the airship has left by itself with full crates. Until the time is certain, the player can go on
// loading.
bool LocationDeliveryHandler::IsDeliveryCompleted() const {
    return Data().DeliveryStatus == DeliveryStatus::Active && GetTimeLeft() <= 0 &&
           DateHelper::IsConfirmed() && !GetCurrentDeliveryReward().empty();
}

// --- coming and going ---

void LocationDeliveryHandler::PostInit() {
    // A second call only refreshes; subscribing again would double the ticks.
    if (std::exchange(_isStarted, true)) return OnSecondTick();
    // A default start time means that no delivery has been created yet.
    if (Data().DeliveryCreateStartTime == DateTime())
        CreateDelivery(DeliveryStatus::Active, DateHelper::TimeUtcNow());
    Subscribe(GameValuesManager().All().UIChanged(), on<&LocationDeliveryHandler::OnValueChanged>(this));
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
              on<&LocationDeliveryHandler::OnSecondTick>(this));
    OnSecondTick();
}

void LocationDeliveryHandler::OnSecondTick() {
    CheckTime();
    if (IsOrderOnCooldown()) OnSkipPriceUpdate.Invoke(GetSkipCost());
    _onSecondTickCallback.Invoke();
}

void LocationDeliveryHandler::CheckTime() {
    if (IsOrderOnCooldown()) {
        if (GetTimeLeft() >= 0) return;
        // Starts from the planned return, not from now: with 4 hours away and 20 of loading, a
        // look 5 hours after departure finds 19 hours left. If the loading time has run out as
        // well, the check below deals with it in the same call.
        Activate(Data().DeliveryCreateStartTime + Settings()->ReturnTime);
    }
    // Past this point the loading time is over. A delivery with a reward to pay is left as it is,
    // so that TryShowDelayedReward() can still hand it out.
    if (GetTimeLeft() >= 0) return;
    // Boxes that were loaded are lost with it, but not by a clock that may be wrong.
    if (GetCurrentDeliveryReward().empty() && DateHelper::IsConfirmed()) Renew();
    ForceResourceCheck();
    _onProductionComplete.Invoke();
}

void LocationDeliveryHandler::Activate(DateTime time) {
    // The request and its rewards stay: CreateDelivery() made them when the ship left.
    Data().DeliveryStatus = DeliveryStatus::Active;
    Data().DeliveryCreateStartTime = time;
    DataUpdated(true);
    OnDeliveryActivated.Invoke();
    OnDeliveryUpdated.Invoke();
    ForceResourceCheck();
    _onProductionComplete.Invoke();  // nobody has to pay for the wait any more
}

// The airship keeps its timetable while nobody looks.
void LocationDeliveryHandler::Renew() {
    // Keeps the round above zero, since it is a divisor below.
    constexpr Duration Shortest = Duration::Seconds(1);
    const Duration active = std::max(Settings()->ActiveTime, Shortest);
    const Duration away = std::max(Settings()->ReturnTime, Shortest);
    const int64_t round = (active + away).Ticks;
    // Takes the start time for the start of loading, so Renew() must be called while the status is
    // Active.
    const DateTime left = Data().DeliveryCreateStartTime + active;
    const int64_t since = std::max((DateHelper::TimeUtcNow() - left).Ticks, int64_t(0));
    // Drops whole rounds. With 20 hours of loading and 4 away, 50 hours after departure make 2
    // rounds of 24 and 2 hours more: the ship last left at 48 and stays away for another 2. At 55
    // the rest is 7, so it has been loading since 52.
    const DateTime lastLeft = left + Duration{since / round * round};
    if (since % round < away.Ticks) {
        CreateDelivery(DeliveryStatus::Cooldown, lastLeft);
    } else {
        CreateDelivery(DeliveryStatus::Active, lastLeft + away);
    }
    OnDeliveryUpdated.Invoke();
    if (!IsOrderOnCooldown()) OnDeliveryActivated.Invoke();
}

void LocationDeliveryHandler::CreateDelivery(DeliveryStatus status, DateTime time) {
    const Link<DeliverySettings> settings = Settings();
    LocationDeliveryData& data = Data();
    data.DeliveryProposes.clear();
    const DeliveryPack* pack =
        NextPreset(settings->Packs, GameValuesManager().Level().Value(), data.LevelOrder, data.MaxDeliveryId);
    const Supplies supplies(*this);
    // Tried on a copy, so that DrawRequest() below gets the supplies untouched. All
    // MAX_AMOUNT_ORDER crates ask for the same items, hence the factor.
    if (pack && !Supplies(supplies).Take(DesignModelExtension::ToModel(pack->Items), MAX_AMOUNT_ORDER)) {
        pack = nullptr;  // the pack waits until the player can make what it asks for
        // Takes back the step of NextPreset(), so that the pack comes up again next time; this
        // round gets a drawn request.
        --data.MaxDeliveryId;
    }
    std::vector<ResourceAmountModel> items;
    if (pack) {
        items = DesignModelExtension::ToModel(pack->Items);
        std::ranges::stable_sort(items, {}, &ResourceAmountModel::Order);
        data.Rewards = {DesignModelExtension::ToModel(pack->RewardsTier1),
                        DesignModelExtension::ToModel(pack->RewardsTier2),
                        DesignModelExtension::ToModel(pack->RewardsTier3)};
    } else {
        items = DrawRequest(settings->GenerationAmountOfTasks, settings->GenerationCohorts, supplies,
                            MAX_AMOUNT_ORDER);
        data.Rewards = {DrawRewardTier(settings->GenerationRewardTier1),
                        DrawRewardTier(settings->GenerationRewardTier2),
                        DrawRewardTier(settings->GenerationRewardTier3)};
    }
    DeliveryOrderData propose;
    for (const ResourceAmountModel& item : items)
        propose.ItemsData.push_back({.RequiredResource = item});
    data.DeliveryProposes.assign(MAX_AMOUNT_ORDER, propose);
    data.DeliveryStatus = status;
    data.DeliveryCreateStartTime = time;
    ++data.AnalyticsDeliveryId;
    // Counts the boosters used for this delivery; it is a member and no part of the profile data.
    _ticketsCount = 0;
    DataUpdated();
}

// --- loading ---

void LocationDeliveryHandler::ForceResourceCheck() {
    // Looks for a single open item that the player can pay for in full; boosters don't count.
    // False is reported too, so that a sign shown earlier can go away.
    const AllGameValuesHandler& values = GameValuesManager().All();
    const bool canBeLoaded =
        !IsOrderOnCooldown() && std::ranges::any_of(DeliveryProposes(), [&](const auto& propose) {
            return std::ranges::any_of(propose.ItemsData, [&](const DeliveryItemData& item) {
                return !item.IsComplete &&
                       values.IsEnough(item.RequiredResource.Resource, item.RequiredResource.Amount);
            });
        });
    OnDeliveryCanBeLoad.Invoke(canBeLoaded);
}

// Checks everything before it changes anything, so false means that nothing was paid or loaded.
// Both indexes start at 0 and must not be negative.
bool LocationDeliveryHandler::CompleteOrder(int propose, int item, bool isBoosterUsed) {
    if (IsOrderOnCooldown() || propose >= int(DeliveryProposes().size())) return false;
    std::vector<DeliveryItemData>& items = Data().DeliveryProposes[size_t(propose)].ItemsData;
    if (item >= int(items.size()) || items[size_t(item)].IsComplete) return false;
    const ResourceAmountModel required = items[size_t(item)].RequiredResource;
    // One booster pays for an item of any amount. The reward still follows the required resource,
    // so an item of 12 gives the same either way.
    const ResourceAmountModel price =
        isBoosterUsed ? ResourceAmountModel{.Resource = BoosterResourceType(), .Amount = 1} : required;
    AllGameValuesHandler& values = GameValuesManager().All();
    if (!values.IsEnough(price.Resource, price.Amount)) return false;

    items[size_t(item)].IsComplete = true;
    _ticketsCount += isBoosterUsed;
    values.Remove(price.Resource, price.Amount);
    const std::vector<ResourceAmountModel> rewards = RewardOf(required);
    MapObjectBase* mast =
        LocationManager().DataHandler().TryGet(NameOf(MapBuilding::Building_DeliveryPlatform));
    for (const ResourceAmountModel& reward : rewards) {
        values.Add(reward.Resource, reward.Amount, true);
        if (mast)
            LocationManager().DataHandler().OnResourceCollectedCallback.Invoke(*mast, reward.Resource,
                                                                               reward.Amount);
    }
    DataUpdated(true);
    OnDeliveryUpdated.Invoke();
    ForceResourceCheck();
    // Filling the last crate reports only the first of these two. The other comes after any load
    // that leaves at least one crate full, but not all.
    if (IsAllProposalsCompleted()) {
        OnDeliveryProposesCompleteAll.Invoke();
    } else if (CompletedProposes() > 0) {
        OnDeliveryProposesComplete.Invoke();
    }
    return true;
}

// --- sending it off ---

void LocationDeliveryHandler::CompleteDeliveryManual() {
    if (IsOrderOnCooldown() || DeliveryProposes().empty()) return;
    // A copy, since CreateDelivery() overwrites the request, rewards and ids that the analytics
    // below still need; it resets the tickets as well.
    const LocationDeliveryData sent = Data();
    const int tickets = _ticketsCount;
    // Without a full crate the ship leaves with no reward window, and single loaded items are
    // gone.
    if (const auto rewards = GetCurrentDeliveryReward(); !rewards.empty()) {
        WindowsManager().CloseAll();
        WindowsManager().Open(WindowType::UI_Window_Rewards,
                              std::make_shared<WindowRewardData>(
                                  rewards, RewardSource{LocationOpenType::LocationDelivery,
                                                        std::to_string(sent.AnalyticsDeliveryId)}));
    }
    CreateDelivery(DeliveryStatus::Cooldown, DateHelper::TimeUtcNow());
    DataUpdated(true);
    OnDeliveryUpdated.Invoke();
    OnSecondTick();
    ForceResourceCheck();
    OnDeliverySend.Invoke();

    std::vector<GameValue> resources;
    // One crate speaks for all, as CreateDelivery() fills them alike; the check at the top makes
    // sure that there is one.
    for (const DeliveryItemData& item : sent.DeliveryProposes.front().ItemsData)
        resources.push_back(item.RequiredResource.Resource);
    int experience = 0;
    for (const auto& tier : sent.Rewards) {
        for (const ResourceAmountModel& reward : tier)
            if (reward.Resource == GameValue::XP) experience += reward.Amount;
    }
    AnalyticsManager().AnalyticsHandler().DeliveryComplete(std::to_string(sent.MaxDeliveryId), resources,
                                                           tickets, experience);
}

void LocationDeliveryHandler::SkipCooldown() {
    if (!IsOrderOnCooldown()) return;
    // Paid before Activate(), as the cost comes from the time that is left of the cooldown.
    GameValuesManager().All().Remove(SkipResourceType(), GetSkipCost(),
                                     AnalyticsEventsConstant::PM_TIME_BOOST,
                                     AnalyticsEventsConstant::PM_DELIVERY, 1, true, true);
    // From now, so the player gets the full loading time, whereas CheckTime() starts from the
    // planned return.
    Activate(DateHelper::TimeUtcNow());
    OnSecondTick();
}

// --- its windows ---

bool LocationDeliveryHandler::TryShowDelayedReward() {
    if (!IsDeliveryCompleted()) return false;
    // The reward has to be read before Renew(), which replaces the delivery. Renew() counts on
    // from the planned departure, so the ship may be away or already back.
    WindowsManager().Open(
        WindowType::UI_Window_DelayedReward,
        std::make_shared<WindowDelayedRewardData>(
            GetCurrentDeliveryReward(),
            RewardSource{LocationOpenType::LocationDelivery, std::to_string(Data().AnalyticsDeliveryId)}));
    Renew();
    ForceResourceCheck();
    DataUpdated(true);
    return true;
}

void LocationDeliveryHandler::ShowWindow() {
    // A waiting reward takes the place of the delivery window, which then isn't opened by this
    // call.
    if (TryShowDelayedReward()) return;
    WindowsManager().Open(WindowType::UI_Window_Delivery);
}

}  // namespace game

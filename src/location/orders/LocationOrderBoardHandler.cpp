/*
 * Keeps the board's slots filled, prices the orders and settles them when the player sends one.
 * Nearly every change ends in Update, which adds missing slots, replaces sent or expired orders,
 * works out which orders are ready and runs a one-second tick while some slot is waiting. The
 * player's actions only mark an order as complete or removed and then call Update. A new order is
 * the next preset for the level if the supplies allow it, else a drawn one.
 */
#include "location/orders/LocationOrderBoardHandler.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/utils/FormulasUtility.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Random.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectKinds.h"
#include "location/orders/RequestRules.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowRewardData.h"

namespace game {
namespace {

// Takes the list by value, so the caller's stays as it is. Entries with the same Order keep their
// places.
std::vector<ResourceAmountModel> SortedByOrder(std::vector<ResourceAmountModel> amounts) {
    std::ranges::stable_sort(amounts, {}, &ResourceAmountModel::Order);
    return amounts;
}

// For a weight in percent. It counts from 0, so that a weight of 0 still comes up once in a hundred times.
bool IsDrawn(int weight) {
    // A weight of 30 passes for the numbers 0 to 30, which is 31 in 100.
    return weight >= Random::Shared().Int(0, 100);
}

}  // namespace

void LocationOrderBoardHandler::OnInitialize() {
    using This = LocationOrderBoardHandler;
    // Both subscriptions lead to UpdateNotes, the second one only for values that matter to the
    // board.
    Subscribe(LocationManager().Loader().Initialized(), on<&This::UpdateNotes>(this));
    Subscribe(GameValuesManager().All().Changed(), on<&This::OnValueChanged>(this));
}

Link<OrderBoardSettings> LocationOrderBoardHandler::Settings() const {
    const Link<GameObjectsSettings> all = DesignModelManager().GameObjectsSettings.Settings();
    return {&all->OrderBoardSettings, all.Document()};
}

// Null for a slot that doesn't exist. The pointer leads into the saved list, so it must not be
// used after something has added or replaced an order.
const OrderBoardData* LocationOrderBoardHandler::Find(int slot) const {
    return slot >= 0 && slot < int(Orders().size()) ? &Orders()[size_t(slot)] : nullptr;
}

GameValue LocationOrderBoardHandler::OrderBoardSkipValue() const {
    return DesignModelExtension::ToGameValue(Settings()->SkipTimerResource);
}

Duration LocationOrderBoardHandler::SendOutTimer() const {
    return Settings()->SendOutTimer;
}

// --- the slots ---

// When a location loads, the saved orders may be long out of date.
void LocationOrderBoardHandler::UpdateNotes() {
    Update(false);
    // Raised even when no order was replaced, because the player's amounts may have changed. If
    // Update did replace one, listeners hear this twice.
    OnOrderUpdated.Invoke();
}

// New orders depend on what stands on the map, so nothing happens before all of it is there.
void LocationOrderBoardHandler::OnValueChanged(GameValue value, int) {
    if (!LocationManager().Loader().IsLoaded()) return;
    const bool isAskedFor = std::ranges::any_of(Orders(), [&](const OrderBoardData& order) {
        return std::ranges::count(order.RequiredResources, value, &ResourceAmountModel::Resource) > 0;
    });
    // A new level can bring more slots, so it counts even when no order asks for it.
    if (value == GameValue::Level || isAskedFor) UpdateNotes();
}

void LocationOrderBoardHandler::Update(bool isForced) {
    std::vector<OrderBoardData>& orders = Data().OrderData;
    // Slots are only ever added, never taken away, so a slot number that was valid once stays
    // valid.
    while (int(orders.size()) < LocationManager().MapObjectSettings().OrderBoardMaxAmount()) {
        orders.push_back(CreateOrder());
        isForced = true;
    }
    for (size_t i = 0; i < orders.size(); ++i) {
        // An order that was thrown away stays in its slot as a placeholder until its wait is over.
        // With a wait of 60 seconds, it is replaced by the first Update that finds 0 or less left.
        if (orders[i].IsComplete || (orders[i].IsRemoved && TimeLeft(int(i)) <= 0)) {
            // The old order is still in the list while the new one is made, so IsOnBoard also
            // steers the draw away from what was just sent or removed.
            orders[i] = CreateOrder();
            isForced = true;
        }
        // The check for an empty request is needed because nothing is missing from it either, and
        // it would otherwise count as ready.
        orders[i].IsReady = !orders[i].IsRemoved && !orders[i].RequiredResources.empty() &&
                            IsResourceEnoughForComplete(int(i)).empty();
    }
    OnOrderReady.Invoke(std::ranges::any_of(orders, &OrderBoardData::IsReady));
    if (std::ranges::any_of(orders, &OrderBoardData::IsRemoved)) {
        // Update runs often, and without this test each run would add another subscription to the
        // tick.
        if (_ticking.IsEmpty())
            _ticking.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                         on<&LocationOrderBoardHandler::OnSecondTick>(this));
    } else {
        _ticking.Clear();
    }
    // Readiness is worked out anew each time, so a change in it alone is no reason to save. Only a
    // new order or a caller that changed one gets past here.
    if (!isForced) return;
    OnOrderUpdated.Invoke();
    DataUpdated(true);
}

void LocationOrderBoardHandler::OnSecondTick() {
    Update(false);
    OnSecondTickCallback.Invoke();
}

// --- what the player does ---

std::vector<ResourceAmountModel> LocationOrderBoardHandler::IsResourceEnoughForComplete(int slot) const {
    // Empty as well for a slot that doesn't exist or an order that asks for nothing, so callers
    // have to test for those themselves.
    std::vector<ResourceAmountModel> missing;
    if (const OrderBoardData* order = Find(slot)) {
        std::ranges::copy_if(order->RequiredResources, std::back_inserter(missing), [&](const auto& amount) {
            return !GameValuesManager().All().IsEnough(amount.Resource, amount.Amount);
        });
    }
    return missing;
}

void LocationOrderBoardHandler::Complete(int slot) {
    const OrderBoardData* found = Find(slot);
    if (!found || found->IsRemoved || found->RequiredResources.empty() ||
        !IsResourceEnoughForComplete(slot).empty())
        return;
    // Each Remove below can raise Changed, which leads back through OnValueChanged into Update,
    // and that may replace orders or grow the list. The pointer from Find would not survive this,
    // but the copy does.
    const OrderBoardData order = *found;  // the list changes with the amounts
    for (const ResourceAmountModel& amount : order.RequiredResources)
        GameValuesManager().All().Remove(amount.Resource, amount.Amount);
    Pay(order.Reward, order.Order);
    // The order carries only the chances. Which drop it gives is decided now, when it is sent, and
    // the drop gets a reward window of its own.
    if (const auto* drop =
            Randomizer::GetWeightedElement(order.AdditionalDrop, &ResourceDropChanceModel::Weight))
        Pay(drop->Resources, order.Order);
    OnOrderCompleted.Invoke();
    // Set after payment, so that the order keeps its slot while the events above are handled. The
    // Update that follows then puts another one there.
    Data().OrderData[size_t(slot)].IsComplete = true;
    Update(true);

    // Works on the copy, since the slot already holds another order. Experience from the
    // additional drop isn't counted, and a reward without any is reported as 0.
    const auto experience = std::ranges::find(order.Reward, GameValue::XP, &ResourceAmountModel::Resource);
    AnalyticsManager().AnalyticsHandler().OrderBoardComplete(
        std::to_string(order.Order), order.RequiredResources,
        experience != order.Reward.end() ? experience->Amount : 0);
}

void LocationOrderBoardHandler::Pay(std::span<const ResourceAmountModel> rewards, int order) {
    LocationDataHandler& map = LocationManager().DataHandler();
    // Without a board on the map nobody is told of the collected resources, but the window still
    // opens.
    if (MapObjectBase* board = map.TryGet(NameOf(MapBuilding::Building_OrderBoard)))
        for (const ResourceAmountModel& reward : rewards)
            map.OnResourceCollectedCallback.Invoke(*board, reward.Resource, reward.Amount);
    WindowsManager().Open(WindowType::UI_Window_Rewards,
                          std::make_shared<WindowRewardData>(
                              SortedByOrder({rewards.begin(), rewards.end()}),
                              RewardSource{LocationOpenType::LocationOrderBoard, std::to_string(order)}));
}

void LocationOrderBoardHandler::Remove(int slot) {
    if (!Find(slot) || Find(slot)->IsRemoved) return;
    OrderBoardData& order = Data().OrderData[size_t(slot)];
    // The request and the reward stay in the record; IsRemoved is what keeps it from being
    // completed.
    order.IsRemoved = true;
    // A removed order that asked for an ad is replaced at once.
    order.RemoveOrderStartTime =
        order.Type == NameOf(OrderType::Order_Ads) ? DateTime() : DateHelper::TimeUtcNow();
    Update(true);
}

// In seconds, and 0 for a slot that isn't waiting, so 0 alone doesn't tell whether an order is
// there.
int LocationOrderBoardHandler::TimeLeft(int slot) const {
    const OrderBoardData* order = Find(slot);
    if (!order || !order->IsRemoved) return 0;
    const Duration wait = Settings()->DeletedOrderTimer;
    return DateHelper::SecondsLeft(order->RemoveOrderStartTime + wait);
}

int LocationOrderBoardHandler::SkipPrice(int slot) const {
    // The price follows from the time left as measured against the whole wait, so it has to be
    // asked for anew as the seconds pass.
    return FormulasUtility::GetValueByTimeDependence(Settings()->SkipTimerResourceAmount, TimeLeft(slot),
                                                     int(Settings()->DeletedOrderTimer.TotalSeconds()));
}

void LocationOrderBoardHandler::Skip(int slot) {
    if (!Find(slot) || !Find(slot)->IsRemoved) return;
    // The price must be taken before the start time is reset below, because it depends on the time
    // that is left.
    GameValuesManager().All().Remove(OrderBoardSkipValue(), SkipPrice(slot),
                                     AnalyticsEventsConstant::PM_TIME_BOOST,
                                     AnalyticsEventsConstant::PM_ORDERBOARD, 1, true, true);
    // An empty start time puts the end of the wait far in the past, so Update fills the slot at
    // once.
    Data().OrderData[size_t(slot)].RemoveOrderStartTime = {};
    Update(true);
}

int LocationOrderBoardHandler::AmountCompleteOrdersForAds() const {
    const Link<OrderBoardSettings> settings = Settings();
    const auto* film = EntryForLevel(settings->GenerationVideoAds, GameValuesManager().Level().Value());
    // The upper bound is left out of the draw, hence the added 1: with 3 and 5 the result is 3, 4
    // or 5. It is 0 when nothing is configured for the level.
    return film ? Random::Shared().Int(film->MinTasks, film->MaxTasks + 1) : 0;
}

ResourceAmountModel LocationOrderBoardHandler::RewardsAds() const {
    const Link<OrderBoardSettings> settings = Settings();
    const auto* film = EntryForLevel(settings->GenerationVideoAds, GameValuesManager().Level().Value());
    return film ? DesignModelExtension::ToModel(film->RewardResource, film->RewardResourceAmount)
                : ResourceAmountModel();
}

// --- new orders ---

OrderBoardData LocationOrderBoardHandler::CreateOrder() {
    const Link<OrderBoardSettings> settings = Settings();
    const int level = GameValuesManager().Level().Value();
    ++Data().CounterOrdersForGenerateAds;
    OrderBoardData order{.Type = std::string(NameOf(OrderType::Order_Default)), .Level = level};
    // NextPreset starts over when the level has changed, and moves the saved index on as it hands
    // out a preset.
    const OrderBoardOrder* preset =
        NextPreset(settings->Orders, level, Data().LevelOrder, Data().OrderIdxPreset);
    if (preset && !Supplies(*this).Take(DesignModelExtension::ToModel(preset->RequiredResources))) {
        preset = nullptr;  // the preset waits until the player can make what it asks for
        // Gives the turn back. If the index was 2, NextPreset made it 3, and it is 2 again, so the
        // next new order tries the same preset first.
        --Data().OrderIdxPreset;
    }
    if (preset) {
        order.Order = preset->Order;
        order.Character = preset->Character;
        order.RequiredResources = DesignModelExtension::ToModel(preset->RequiredResources);
        order.Reward = SortedByOrder(DesignModelExtension::ToModel(preset->Reward));
        order.AdditionalDrop = DesignModelExtension::ToModel(preset->AdditionalDrop);
    } else {
        Generate(order);
    }
    return order;
}

// Compares only which resources are asked for, not their amounts or sequence: 2 of A with 3 of B
// is the same as 5 of B with 1 of A.
bool LocationOrderBoardHandler::IsOnBoard(const std::vector<ResourceAmountModel>& required) const {
    const auto isSame = [](const ResourceAmountModel& one, const ResourceAmountModel& other) {
        return one.Resource == other.Resource;
    };
    return std::ranges::any_of(Orders(), [&](const OrderBoardData& order) {
        return std::ranges::is_permutation(order.RequiredResources, required, isSame);
    });
}

void LocationOrderBoardHandler::Generate(OrderBoardData& order) const {
    const Link<OrderBoardSettings> settings = Settings();
    // Tries to find a request that isn't on the board yet.
    for (int tries = 0; tries < 10 && (tries == 0 || IsOnBoard(order.RequiredResources)); ++tries) {
        // After ten draws the last one is kept, even if the board has the same already. It can
        // also be empty when the supplies allow nothing.
        order.RequiredResources =
            DrawRequest(settings->GenerationAmountOfTasks, settings->GenerationCohorts, Supplies(*this));
    }

    if (const auto* characters = EntryForLevel(settings->GenerationCharacters, order.Level)) {
        const auto* drawn = Randomizer::GetWeightedElement(characters->CharacterWeights,
                                                           &OrderBoardGenerationCharacterWeight::Weight);
        if (drawn) order.Character = drawn->Character;
    }

    for (const ResourceAmountModel& amount : order.RequiredResources)
        AddRewards(order.Reward, amount, settings->Coefficient, DesignModelManager());
    const auto* energy = EntryForLevel(settings->GenerationEnergy, order.Level);
    if (energy && IsDrawn(energy->Weight)) {
        // Order is the number of rewards so far, which places this one behind them.
        Combine(order.Reward, {.Order = int(order.Reward.size()),
                               .Resource = DesignModelExtension::ToGameValue(energy->Resource),
                               .Amount = energy->ResourceAmount});
    }
    const auto* drops = EntryForLevel(settings->GenerationAdditionalDrops, order.Level);
    // Only the chances are stored here; Complete draws from them.
    if (drops && IsDrawn(drops->Weight))
        order.AdditionalDrop = DesignModelExtension::ToModel(drops->ResourceDropChances);
}

}  // namespace game

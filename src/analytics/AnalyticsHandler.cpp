/*
 * Turns what happens in the game into analytics events. A method lists the parts of its event:
 * shared groups such as Head and Tail, single values of its own, or numbered places for resources.
 * Make reads the shared values from _data at that moment and appends everything in the order
 * listed, and Send passes the result to _sink. Rewards and spendings come in through OnRewarded
 * and OnSpent, which fan out into product movements and, for some resources, a further event. A
 * change of location is timed from StartLoadingLocation until the splash screen hides.
 */
#include "analytics/AnalyticsHandler.h"

#include <algorithm>
#include <string>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/backoffice/BackOffice.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "core/device/AppUtils.h"
#include "core/device/Defines.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/store/Store.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "ui/splash/SplashScreenManager.h"

namespace game {
namespace {

using E = AnalyticsEventsConstant;

// A value that many events tell.
struct Standard {
    // Views one of the constants, so a table of these costs no allocation.
    std::string_view Key;
    AnalyticsValue (*Read)(const AnalyticsDataHandler& data);
};

// Makes a plain function out of a getter named at compile time, so that its address can stand in a
// constexpr table. Read<&Data::CDN> calls data.CDN() and turns the int into an AnalyticsValue on
// return.
template <auto Get>
AnalyticsValue Read(const AnalyticsDataHandler& data) {
    return (data.*Get)();
}
// The same for an amount. The resource has to be a template argument, because the function in a
// Standard is given nothing but the data.
template <GameValue Value>
AnalyticsValue Balance(const AnalyticsDataHandler& data) {
    return data.GetResourceAmount(Value);
}

using Data = AnalyticsDataHandler;

// A table even for a single value, since Part takes standard values as arrays. Events can then
// list one value in the same way as a whole group.
constexpr Standard QuestID[] = {{E::P_QUEST_ID, Read<&Data::QuestID>}};
constexpr Standard Scene[] = {{E::P_SCENE, Read<&Data::Scene>}};
constexpr Standard MaxPayment[] = {{E::P_MAX_PAYMENT, Read<&Data::MaxPayment>}};
constexpr Standard TotalWorkers[] = {{E::P_TOTAL_WORKERS, Read<&Data::TotalWorkers>}};
constexpr Standard EnergyBalance[] = {{E::P_ENERGY_BALANCE, Balance<GameValue::Energy>}};

// The start of Head, for events that bring a quest of their own or leave out some of what follows
// in Head. QuestGet, for one, would otherwise tell two quests.
constexpr Standard Progress[] = {{E::P_CDN, Read<&Data::CDN>},
                                 {E::P_LEVEL, Balance<GameValue::Level>},
                                 {E::P_EXPERIENCE, Balance<GameValue::XP>},
                                 {E::P_EPISODE_ID, Read<&Data::EpisodeID>}};
// Copies the entries by index, so it depends on the order within Progress. An entry added there
// does not appear here by itself, and one moved there changes what these indices pick.
constexpr Standard Head[] = {Progress[0], Progress[1], Progress[2],  Progress[3],
                             QuestID[0],  Scene[0],    MaxPayment[0]};
// Energy is not among them. Events that tell it list it separately, because some of them report it
// as it was before or after a change.
constexpr Standard Balances[] = {
    {E::P_GEM_BALANCE, Balance<GameValue::Hard>},
    {E::P_COINS_BALANCE, Balance<GameValue::Soft>},
    {E::P_RILLAS_FERTILIZER_BALANCE, Balance<GameValue::Resource_4003>},
    {E::P_ANIMAL_TREAT_BALANCE, Balance<GameValue::Resource_4001>},
    {E::P_ICE_CUBE_BALANCE, Balance<GameValue::Resource_4002>},
    {E::P_MIRACLE_TREE_JUICE_BALANCE, Balance<GameValue::Resource_4004>},
    {E::P_TNT_BOOSTER_BALANCE, Balance<GameValue::Dynamite>},
    {E::P_DELIVERY_VOUCHER_BALANCE, Balance<GameValue::Resource_4011>},
};
// Kept apart from Head because an event's own values go between the two.
constexpr Standard Tail[] = {{E::P_ABGROUP, Read<&Data::ABGroup>},
                             {E::P_DESIGN_MODEL_ID, Read<&Data::DesignModelID>}};

// The resources whose coming and going is reported, and what each is called when it moves. One without such
// a name is only reported when it is won.
struct TrackedResource {
    // Compared after a resource has been turned into what it becomes on arrival. A resource that
    // turns into one listed here therefore needs no entry.
    GameValue Value;
    // The key that holds the amount in RewardCollect.
    std::string_view RewardKey;
    // The ProductType of a product movement. It can differ from the reward key: dynamite is "TNT"
    // here and "TNTbooster" there.
    std::string_view ProductName;
};
// The order matters too, as RewardCollect writes its amounts in it.
constexpr TrackedResource TrackedResources[] = {
    {GameValue::Hard, E::P_GEMS, "Gems"},
    {GameValue::Soft, E::P_COINS, "Coins"},
    {GameValue::Energy, E::P_ENERGY, "Energy"},
    {GameValue::Resource_4003, E::P_RILLAS_FERTILIZER, "RillasFertilizer"},
    {GameValue::Resource_4001, E::P_ANIMAL_TREAT, "AnimalTreat"},
    {GameValue::Resource_4002, E::P_ICE_CUBE, "IceCube"},
    {GameValue::Resource_4004, E::P_MIRACLE_TREE_JUICE, "MiracleTreeJuice"},
    {GameValue::Dynamite, E::P_TNT_BOOSTER, "TNT"},
    {GameValue::Resource_4011, E::P_DELIVERY_VOUCHER, ""},
};

// For names and ids that may contain spaces. What stands in for a space is up to
// AnalyticsHelper::ReplaceWhitespace.
std::string OneWord(std::string_view text) {
    return AnalyticsHelper::ReplaceWhitespace(text);
}

// Picks one GameValue from each entry with the given function. Order and duplicates are kept,
// because Slots numbers its places by position.
template <class List, class Value>
std::vector<GameValue> GameValuesOf(const List& list, Value value) {
    std::vector<GameValue> result;
    for (const auto& entry : list)
        result.push_back(value(entry));
    return result;
}
// Passes two arguments and so reaches the template above, not itself. The amounts are dropped, as
// the numbered places tell names and balances only.
std::vector<GameValue> GameValuesOf(std::span<const ResourceAmountModel> list) {
    return GameValuesOf(list, [](const ResourceAmountModel& amount) { return amount.Resource; });
}
// ResourceAmount holds its resource in another form, which has to be translated before _data can
// be asked about it.
std::vector<GameValue> GameValuesOf(std::span<const ResourceAmount> list) {
    return GameValuesOf(list, [](const ResourceAmount& amount) {
        return DesignModelExtension::ToGameValue(amount.Resource);
    });
}

}  // namespace

// A piece of what an event tells: standard values, or its own.
class AnalyticsHandler::Part {
public:
    using Values = Json::Object;

    // Not explicit, so that Head or Tail can stand by itself in a list of parts. Only a view is
    // kept, so the array has to outlive the part; the tables above last as long as the program.
    template <size_t Count>
    Part(const Standard (&standard)[Count]) : _standard(standard) {}
    // Lets a pair in braces become a part with one value. The key is copied into a string of its
    // own.
    Part(std::string_view key, AnalyticsValue value) : _values{{std::string(key), std::move(value)}} {}
    // Explicit, so a ready list of values has to be wrapped in Part by name, as Slots and
    // RewardCollect do.
    explicit Part(Values values) : _values(std::move(values)) {}

    // Each constructor fills one of the two members, so a part adds either standard values or its
    // own. Nothing here looks for an equal key: listing a value that Head already holds would add
    // it a second time.
    void AddTo(AnalyticsEvent& event, const AnalyticsDataHandler& data) const {
        for (const Standard& value : _standard)
            event.Parameters.emplace_back(value.Key, value.Read(data));
        event.Parameters.insert(event.Parameters.end(), _values.begin(), _values.end());
    }

private:
    std::span<const Standard> _standard;
    Values _values;
};

// The order in the braces becomes the order in the event. Standard values are read here, whereas
// the values in pairs were read by the caller while it built the list. Nothing is sent yet, which
// lets a caller choose where the event goes.
AnalyticsEvent AnalyticsHandler::Make(std::string_view name, std::initializer_list<Part> parts) const {
    AnalyticsEvent event{std::string(name), {}};
    // The elements of an initializer_list are const, so the values are copied out of a part and
    // cannot be moved.
    for (const Part& part : parts)
        part.AddTo(event, _data);
    return event;
}

// For events that go to both services. Those for the back office alone combine Make with
// SendToBackOffice.
void AnalyticsHandler::Send(std::string_view name, std::initializer_list<Part> parts) {
    _sink.Send(Make(name, parts));
}

// Some events have a fixed number of places for resources: first "Drop_1" and so on with their names, then
// "DropBalance_1" and so on.
AnalyticsHandler::Part AnalyticsHandler::Slots(std::string_view name, std::string_view balance, size_t count,
                                               std::span<const GameValue> resources) const {
    // Adds twice as many values as count, however long the list is. With 2 drops and a count of 5,
    // Drop_1 and Drop_2 hold names, Drop_3 to Drop_5 hold "Empty", and DropBalance_3 to
    // DropBalance_5 are 0. Resources beyond count are left out.
    Part::Values values;
    // The index starts at 0 and the keys at 1. Comparing it with the size keeps the span from
    // being read past its end, also when it is empty.
    for (size_t i = 0; i < count; ++i) {
        values.emplace_back(Format("{0}_{1}", name, i + 1), i < resources.size()
                                                                ? OneWord(_data.GetResourceName(resources[i]))
                                                                : std::string(E::EMPTY));
    }
    // A loop of its own, because all the names have to stand before the first balance.
    for (size_t i = 0; i < count; ++i) {
        // What the player has of the resource now, not how much of it the event moved.
        values.emplace_back(Format("{0}_{1}", balance, i + 1),
                            i < resources.size() ? _data.GetResourceAmount(resources[i]) : 0);
    }
    return Part(std::move(values));
}

// Built with Make and handed to the back office directly, so neither the log nor the publisher
// gets it. It tells only the user and the device, without Head and Tail.
void AnalyticsHandler::UsersEventsAppOpen() {
    _sink.SendToBackOffice(Make(E::USERS_EVENT_APP_OPEN, {{E::P_GAME_USER_ID, _data.GameUserId()},
                                                          {"DeviceId", AppUtils::GetUniqueDeviceID()}}));
}

// The points on the way come from _helper, which has to have noted them before. Only the end of
// loading is passed in. The event has no Scene, so it lists the quest and the largest payment
// itself in place of Head.
void AnalyticsHandler::LoadingStage(DateTime loadingTimeEnd) {
    const auto time = [this](LoadingPoint point) { return _helper.GetTime(point); };
    Send(E::LOADING_STAGE, {Progress,
                            QuestID,
                            {E::P_PRIVACY_POLICY_OPEN, time(LoadingPoint::PrivacyPolicyOpen)},
                            {E::P_PRIVACY_POLICY_CLOSE, time(LoadingPoint::PrivacyPolicyClose)},
                            {E::P_MIRABEAM_ABTESST_STEP, time(LoadingPoint::MirabeamABTest)},
                            {E::P_LOAD_DESIGN_MODEL_FROM_SERVER, time(LoadingPoint::DesignModelLoaded)},
                            {E::P_CHECK_GAME_FORCE_UPDATE, time(LoadingPoint::CheckGameForceUpdate)},
                            {E::P_INITIALIZE_LOCATION, time(LoadingPoint::InitializeLocation)},
                            {E::P_LOAD_COMPLETE, _helper.GetTime(loadingTimeEnd)},
                            MaxPayment,
                            {E::P_FIRST_LAUNCH, int(_data.FirstLaunch())},
                            Balances,
                            Tail});
}

// Scene is read when the event is built and tells where the player is by then, so the location
// left behind has to be passed in.
void AnalyticsHandler::LoadingTransition(LocationType previousLocation, int secondsDuration) {
    Send(E::LOADING_TRANSITION, {Progress,
                                 QuestID,
                                 MaxPayment,
                                 Scene,
                                 {E::P_PREVIOUS_SCENE, _data.GetLocationName(previousLocation)},
                                 {E::P_LOCATION_NAME, _data.GetLocationType()},
                                 {E::P_DURATION, secondsDuration},
                                 Tail});
}

// Notes the time and the location being left, and leaves the sending to StopLoadingLocation. The
// subscription points to this handler, which must not be destroyed before the splash screen hides.
void AnalyticsHandler::StartLoadingLocation(LocationType previousLocation) {
    // StopLoadingLocation has to read the same clock, or the difference would not be a duration.
    _startTime = Engine::Clock().SteadyUtc();
    _previousLocationName = previousLocation;
    SplashScreenManager().SPLASH_HIDED().Add(on<&AnalyticsHandler::StopLoadingLocation>(this));
}

void AnalyticsHandler::StopLoadingLocation() {
    // Unsubscribes first, so that the splash screen hiding on a later occasion does not report
    // this change again.
    SplashScreenManager().SPLASH_HIDED().Remove(on<&AnalyticsHandler::StopLoadingLocation>(this));
    // The cast drops the fraction: 7.9 seconds are sent as 7.
    LoadingTransition(_previousLocationName, int((Engine::Clock().SteadyUtc() - _startTime).TotalSeconds()));
}

// Loading any other location sends nothing.
void AnalyticsHandler::LocationLoaded() {
    if (LocationManager().Management().CurrentLocationType() == LocationType::Location_01)
        ReefHollowBalance();
}

void AnalyticsHandler::ReefHollowBalance() {
    // Asks the location for the number of objects of a type, unlike the balances, which come from
    // _data. For the animals, the bigger or rarer kind has the number of the plain one plus ten,
    // as in Animal_2 and Animal_12.
    const auto count = [this](std::string_view type) {
        return LocationManager().DataHandler().CountOf(type);
    };
    Send(E::REEF_HOLLOW_BALANCE, {Head,
                                  Balances,
                                  TotalWorkers,
                                  {E::P_JELLYFISH_BALANCE, count("Animal_1")},
                                  {E::P_GIANT_JELLYFISH_BALANCE, count("Animal_11")},
                                  {E::P_OYSTER_BALANCE, count("Animal_2")},
                                  {E::P_KING_OYSTER_BALANCE, count("Animal_12")},
                                  {E::P_SEAHORSE_BALANCE, count("Animal_3")},
                                  {E::P_WILD_SEAHORSE_BALANCE, count("Animal_13")},
                                  {E::P_FIELDS_BALANCE, count("Field_1")},
                                  {E::P_ADVANCED_FIELDS_BALANCE, count("Field_2")},
                                  Tail});
}

// The level is read while the event is built, so Head tells the new one only if the profile has it
// by the time of this call.
void AnalyticsHandler::LevelUp() {
    Send(E::LEVEL_UP, {Head, Balances, TotalWorkers, Tail});
}

// The quest comes from the caller, because the standard value would tell the first open quest,
// which can be another one.
void AnalyticsHandler::QuestGet(std::string_view questId) {
    Send(E::QUEST_GET, {Progress, {E::P_QUEST_ID, questId}, Scene, MaxPayment, EnergyBalance, Tail});
}

// Laid out like QuestGet, with the experience gained placed before Tail.
void AnalyticsHandler::QuestComplete(std::string_view questId, int expReward) {
    Send(E::QUEST_COMPLETE, {Progress,
                             {E::P_QUEST_ID, questId},
                             Scene,
                             MaxPayment,
                             EnergyBalance,
                             {E::P_EXP_REWARD, expReward},
                             Tail});
}

void AnalyticsHandler::Tutorial(double tutorialId) {
    Send(E::TUTORIAL, {Head, {E::P_TUTORIAL_ID, tutorialId}, Tail});
}

// Sends a product movement for each reward and then one event for all of them. The rewards are
// handed on as they are: ProductMovement and RewardCollect each turn a resource into what it
// becomes, and doing so here as well could apply the factor twice.
void AnalyticsHandler::SendRewardAnalytics(std::span<const ResourceAmountModel> rewards,
                                           LocationOpenType openType, std::string_view triggerId,
                                           ProductMovementAction action) {
    // Worked out once, so that the movements and the reward event tell the same source.
    const std::string source = _helper.GetTriggerSourceId(openType);
    for (const ResourceAmountModel& reward : rewards)
        ProductMovement(reward.Resource, reward.Amount, action, source, triggerId);
    RewardCollect(rewards, source, triggerId);
}

// Sends one event that has a place for each tracked resource. Without a tracked resource among the
// rewards, and so also for an empty list, it sends nothing.
void AnalyticsHandler::RewardCollect(std::span<const ResourceAmountModel> rewards,
                                     std::string_view triggerSourceId, std::string_view triggerId) {
    // A reward that turns into another resource on arrival is reported as that one.
    std::vector<ResourceAmountModel> collected(rewards.begin(), rewards.end());
    // Works on the copy, since the caller's list is const. If a resource turns into 10 coins, a
    // reward of 3 becomes 30 coins.
    for (ResourceAmountModel& reward : collected) {
        const auto [value, amount] =
            DesignModelManager().GameObjectsSettings.GetInstantResource(reward.Resource);
        reward.Resource = value;
        reward.Amount *= amount;
    }
    Part::Values amounts;
    bool isAnyTracked = false;
    for (const TrackedResource& tracked : TrackedResources) {
        const auto found = std::ranges::find(collected, tracked.Value, &ResourceAmountModel::Resource);
        // Goes by presence, not by amount: a tracked resource with an amount of 0 is enough for
        // the event to be sent.
        isAnyTracked |= found != collected.end();
        // Adds the key even for what was not won, so the event has the same keys each time.
        amounts.emplace_back(tracked.RewardKey, found != collected.end() ? found->Amount : 0);
    }
    if (!isAnyTracked) return;
    Send(E::REWARD_COLLECT, {Head,
                             Part(std::move(amounts)),
                             {E::P_TRIGGER_SOURCE_ID, triggerSourceId},
                             {E::P_TRIGGER_ID, triggerId},
                             Tail});
}

// Coins and gems have an event of their own besides the movement; other resources have the
// movement alone. Here value is what was paid and amount how many were bought: 2 pieces for 300
// coins give a PurchasePrice of 300 and a PurchaseAmount of 2.
void AnalyticsHandler::SendSpendAnalytics(GameValue key, int value, int amount,
                                          std::string_view triggerSourceId, std::string_view triggerId) {
    // The number is passed on with the sign it has. That it was spent is told by the action.
    ProductMovement(key, value, ProductMovementAction::Spend, triggerSourceId, triggerId);
    if (key == GameValue::Hard) GemsSpend(value, triggerSourceId, triggerId);
    if (key == GameValue::Soft) CoinSpend(value, amount, triggerSourceId, triggerId);
}

void AnalyticsHandler::OnRewarded(std::span<const ResourceAmountModel> rewards, const RewardSource& source) {
    SendRewardAnalytics(rewards, source.OpenType, source.TriggerId, source.Action);
}

// Mind the names: spending.Amount becomes the parameter value, and spending.Quantity the parameter
// amount. Both are ints, so the compiler would not notice a swap.
void AnalyticsHandler::OnSpent(const GameValueSpending& spending) {
    SendSpendAnalytics(spending.Key, spending.Amount, spending.Quantity, spending.TriggerSourceId,
                       spending.TriggerId);
}

// Tells the back office alone that a resource came or went. One that is not tracked, or has no
// product name, is left out; delivery vouchers are of the second sort.
void AnalyticsHandler::ProductMovement(GameValue productType, int amount, ProductMovementAction action,
                                       std::string_view triggerSourceId, std::string_view triggerId) {
    // Converts before the search, because the table lists what resources turn into. Type, amount
    // and balance below then all concern the same resource. With a factor of 5, an amount of 2 is
    // sent as 10.
    const auto [value, factor] = DesignModelManager().GameObjectsSettings.GetInstantResource(productType);
    const auto tracked = std::ranges::find(TrackedResources, value, &TrackedResource::Value);
    if (tracked == std::end(TrackedResources) || tracked->ProductName.empty()) return;
    // The balance, the user cost and the level are read now. They include the movement only if it
    // was booked before this call.
    _sink.SendToBackOffice(
        Make("EventsProductMovement", {{"ProductType", tracked->ProductName},
                                       {"ProductAmount", amount * factor},
                                       {"ProductBalance", _data.GetResourceAmount(value)},
                                       {"Action", NameOf(action)},
                                       {"TriggerId", OneWord(triggerId)},
                                       {"TriggerSourceId", OneWord(triggerSourceId)},
                                       {"UserCost", _data.UserCost()},
                                       {"LevelId", _data.GetResourceAmount(GameValue::Level)},
                                       {"BundleVer", _data.CDN()},
                                       {"IsDepositorClient", int(_data.IsDepositorClient())},
                                       {"SecondaryLevelId", _data.GetResourceAmount(GameValue::XP)}}));
}

// Tells the number bought along with the price. The spaces in both trigger texts are replaced
// here, so callers can pass them as they are.
void AnalyticsHandler::CoinSpend(int purchasePrice, int purchaseAmount, std::string_view triggerSourceId,
                                 std::string_view triggerId) {
    Send(E::COINS_SPEND, {Head,
                          {E::P_TRIGGER_SOURCE_ID, OneWord(triggerSourceId)},
                          {E::P_TRIGGER_ID, OneWord(triggerId)},
                          {E::P_PURCHASE_AMOUNT, purchaseAmount},
                          {E::P_PURCHASE_PRICE, purchasePrice},
                          Tail});
}

// Has no place for the number bought, which is why SendSpendAnalytics passes it to CoinSpend only.
void AnalyticsHandler::GemsSpend(int purchasePrice, std::string_view triggerSourceId,
                                 std::string_view triggerId) {
    Send(E::GEMS_SPEND, {Head,
                         {E::P_TRIGGER_SOURCE_ID, OneWord(triggerSourceId)},
                         {E::P_TRIGGER_ID, OneWord(triggerId)},
                         {E::P_PURCHASE_PRICE, purchasePrice},
                         Tail});
}

// Expects the energy to be taken already, since adding it to the present balance gives the balance
// before. With 40 left after spending 5, EnergyBalance is 45. Only the first five drops are told.
void AnalyticsHandler::EnergySpend(int energySpend, std::span<const ResourceAmountModel> drops,
                                   std::string_view triggerSourceId, std::string_view triggerId) {
    Send(E::ENERGY_SPEND, {Head,
                           {E::P_TRIGGER_SOURCE_ID, OneWord(triggerSourceId)},
                           {E::P_TRIGGER_ID, OneWord(triggerId)},
                           {E::P_ENERGY_BALANCE, energySpend + _data.GetResourceAmount(GameValue::Energy)},
                           {E::P_ENERGY_SPEND, energySpend},
                           Slots("Drop", "DropBalance", 5, GameValuesOf(drops)),
                           Tail});
}

// The balance is sent as it is at the call, without the amount being added or taken off as
// EnergySpend and MachinesComplete do with energy.
void AnalyticsHandler::TNTBoosterSpend(int amount) {
    Send(E::TNT_BOOSTER_SPEND, {Head,
                                {E::P_TNT_BOOSTER_BALANCE, _data.GetResourceAmount(GameValue::Dynamite)},
                                {E::P_TNT_AMOUNT, amount},
                                Tail});
}

// The name of the event is taken from the places, not from the events. Unlike TNTBoosterSpend it
// tells no balance.
void AnalyticsHandler::TNTLocationSpend(int amount) {
    Send(E::PM_TNT_LOCATION, {Head, {E::P_TNT_AMOUNT, amount}, Tail});
}

// ProductBalance is that of the feed, read at the call.
void AnalyticsHandler::FeedsSpend(GameValue feedName, int feedsAmount) {
    Send(E::FEEDS_SPEND, {Head,
                          {E::P_FEED_NAME, _data.GetResourceName(feedName)},
                          {E::P_FEEDS_AMOUNT, feedsAmount},
                          {E::P_PRODUCT_BALANCE, _data.GetResourceAmount(feedName)},
                          Tail});
}

// The numbered places hold the names and present balances of the ingredients, not how much of each
// is needed. A sixth ingredient would not be told.
void AnalyticsHandler::ProductionStart(std::string_view buildingName, GameValue productName,
                                       std::span<const ResourceAmount> requiredResources, int productAmount) {
    Send(E::PRODUCTION_START, {Head,
                               {E::P_BUILDING_NAME, OneWord(buildingName)},
                               {E::P_PRODUCT_NAME, _data.GetResourceName(productName)},
                               {E::P_PRODUCT_BALANCE, _data.GetResourceAmount(productName)},
                               {E::P_PRODUCTS_AMOUNT, productAmount},
                               Slots("Resource", "ResourceBalance", 5, GameValuesOf(requiredResources)),
                               TotalWorkers,
                               {E::P_WORKERS_AVALIABLE, _data.WorkersAvailable()},
                               Tail});
}

// The balance includes the new products only if they were credited before this call.
void AnalyticsHandler::ProductionComplete(std::string_view productionSource, GameValue productName,
                                          int productsAmount) {
    Send(E::PRODUCTION_COMPLETE, {Head,
                                  {E::P_PRODUCTION_SOURCE, OneWord(productionSource)},
                                  {E::P_PRODUCT_NAME, _data.GetResourceName(productName)},
                                  {E::P_PRODUCT_BALANCE, _data.GetResourceAmount(productName)},
                                  {E::P_PRODUCTS_AMOUNT, productsAmount},
                                  Tail});
}

// The number of places, five here and three for a delivery, belongs to the layout of the event:
// changing it adds or removes keys.
void AnalyticsHandler::OrderBoardComplete(std::string_view taskID,
                                          std::span<const ResourceAmountModel> requiredResources,
                                          int expReward) {
    Send(E::ORDER_BOARD_COMPLETE, {Head,
                                   {E::P_OB_TASK_ID, taskID},
                                   Slots("Product", "ProductBalance", 5, GameValuesOf(requiredResources)),
                                   {E::P_EXP_REWARD, expReward},
                                   Tail});
}

// Takes plain resources, so Slots can use the list without GameValuesOf. A fourth one is not told.
void AnalyticsHandler::DeliveryComplete(std::string_view taskID, std::span<const GameValue> requiredResources,
                                        int tickets, int expReward) {
    Send(E::DELIVERY_COMPLETE, {Head,
                                {E::P_DELIVERY_TASK_ID, taskID},
                                Slots("Product", "ProductBalance", 3, requiredResources),
                                {E::P_TICKETS, tickets},
                                {E::P_EXP_REWARD, expReward},
                                Tail});
}

// With one required resource, Product_2 and Product_3 are "Empty" and their balances 0.
void AnalyticsHandler::RenovationBuilding(std::string_view buildingName, int stage,
                                          std::span<const ResourceAmountModel> requiredResources,
                                          int expReward) {
    Send(E::RENOVATION_BUILDING, {Head,
                                  {E::P_BUILDING_NAME, OneWord(buildingName)},
                                  {E::P_STAGE, stage},
                                  Slots("Product", "ProductBalance", 3, GameValuesOf(requiredResources)),
                                  {E::P_EXP_REWARD, expReward},
                                  Tail});
}

// EnergyBalance is the present balance less energyAmount: with 40 and an amount of 15, 25 is sent.
// EnergySpend goes the other way and adds.
void AnalyticsHandler::MachinesComplete(std::string_view buildingName,
                                        std::span<const GameValue> requiredResources, int energyAmount) {
    Send(E::MACHINES_COMPLETE,
         {Head,
          {E::P_BUILDING_NAME, OneWord(buildingName)},
          {E::P_ENERGY_BALANCE, _data.GetResourceAmount(GameValue::Energy) - energyAmount},
          Slots("Resource", "ResourceBalance", 5, requiredResources),
          Tail});
}

// The price is the one in the bank's configuration, found by the product's id, whereas
// EventsPurchase tells the price that the product itself carries. SequenceNumber counts the
// payments known at the call, so it includes this one only if it was recorded before.
void AnalyticsHandler::Purchases(const Product& product, LocationOpenType openType) {
    Send(E::PURCHASES, {Head,
                        {E::P_BUNDLE, product.Id},
                        {E::P_PRICE, _data.TryGetPurchasePrice(product.Id)},
                        {E::P_SEQUENCE_NUMBER, _data.SequenceNumber()},
                        {E::P_TRIGGER_SOURCE_ID, _helper.GetTriggerSourceId(openType)},
                        Tail});
}

// Goes to BackOffice without passing through _sink. It therefore needs its own platform check, and
// the purchase does not show up in the sink's record.
void AnalyticsHandler::EventsPurchase(const Product& product) {
    if (Defines::WINDOWS) return;
    BackOffice::Purchase(product.PriceValue(), product.Currency, product.Id, product.TransactionId);
}

// The texts are sent as given, without OneWord, and the price is not looked up but comes from the
// caller.
void AnalyticsHandler::PromoWindowOpen(std::string_view windowName, std::string_view assetName, double price,
                                       std::string_view triggerSourceId) {
    Send(E::PROMO_WINDOW_OPEN, {Head,
                                {E::P_WINDOW_NAME, windowName},
                                {E::P_ASSET_NAME, assetName},
                                {E::P_PRICE, price},
                                {E::P_TRIGGER_SOURCE_ID, triggerSourceId},
                                Tail});
}

// The same values as PromoWindowOpen, except for the trigger source.
void AnalyticsHandler::PromoAvailable(std::string_view windowName, std::string_view assetName, double price) {
    Send(E::PROMO_AVAILABLE,
         {Head, {E::P_WINDOW_NAME, windowName}, {E::P_ASSET_NAME, assetName}, {E::P_PRICE, price}, Tail});
}

// Takes the action first but sends the window first. Both are texts, so arguments in the wrong
// order would still compile.
void AnalyticsHandler::FaceBookLogin(std::string_view action, std::string_view window) {
    Send(E::FACEBOOK_LOGIN, {Head, {E::P_WINDOW_NAME, window}, {E::P_ACTION, action}, Tail});
}

// Head already tells the player's present level, so the event holds it beside the one from the
// server.
void AnalyticsHandler::FaceBookConflictProgress(int serverLvl, int result) {
    Send(E::CONFLICT_PROGRESS, {Head, {E::P_LEVEL_SERVER, serverLvl}, {E::P_RESULT, result}});
}

}  // namespace game

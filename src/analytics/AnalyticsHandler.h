#pragma once

#include <initializer_list>
#include <span>
#include <string_view>
#include <vector>

#include "analytics/AnalyticsEvent.h"
#include "core/managers/ManagersBinder.h"
#include "core/types/LocationOpenType.h"
#include "core/types/LocationType.h"
#include "engine/base/Time.h"
#include "net/records/Amounts.h"

namespace engine {
struct Product;
}

namespace game {

class AnalyticsDataHandler;
class AnalyticsHelper;
struct GameValueSpending;
struct ResourceAmount;
struct RewardSource;

// Reports what happens in the game: one operation for each kind of event, called by whoever lets it happen.
// What an event tells, and in which order, is a list in its operation.
class AnalyticsHandler : public ManagersBinder {
public:
    AnalyticsHandler(ManagersContexts& context, const AnalyticsDataHandler& data,
                     const AnalyticsHelper& helper, AnalyticsSink& sink)
        : ManagersBinder(context), _data(data), _helper(helper), _sink(sink) {}

    // --- start and travel ---

    void UsersEventsAppOpen();
    void LoadingStage(DateTime loadingTimeEnd);
    void LoadingTransition(LocationType previousLocation, int secondsDuration);
    // Reports the transition when the splash screen has gone.
    void StartLoadingLocation(LocationType previousLocation);
    // Everything stands on the map. At home the player's possessions are reported.
    void LocationLoaded();
    void ReefHollowBalance();

    // --- progress ---

    void LevelUp();
    void QuestGet(std::string_view questId);
    void QuestComplete(std::string_view questId, int expReward);
    void Tutorial(double tutorialId);

    // --- what is won and spent ---

    // Whatever flies to the HUD, and whatever is taken from the GameValuesManager, reports itself by these
    // two.
    void OnRewarded(std::span<const ResourceAmountModel> rewards, const RewardSource& source);
    void OnSpent(const GameValueSpending& spending);

    // Reports the rewards by a ProductMovement for each, and a RewardCollect for all.
    void SendRewardAnalytics(std::span<const ResourceAmountModel> rewards, LocationOpenType openType,
                             std::string_view triggerId, ProductMovementAction action);
    void RewardCollect(std::span<const ResourceAmountModel> rewards, std::string_view triggerSourceId,
                       std::string_view triggerId);
    // Ids come from AnalyticsEventsConstant.
    void SendSpendAnalytics(GameValue key, int value, int amount, std::string_view triggerSourceId,
                            std::string_view triggerId);
    void ProductMovement(GameValue productType, int amount, ProductMovementAction action,
                         std::string_view triggerSourceId, std::string_view triggerId);
    void CoinSpend(int purchasePrice, int purchaseAmount, std::string_view triggerSourceId,
                   std::string_view triggerId);
    void GemsSpend(int purchasePrice, std::string_view triggerSourceId, std::string_view triggerId);
    // To be called after the energy was taken.
    void EnergySpend(int energySpend, std::span<const ResourceAmountModel> drops,
                     std::string_view triggerSourceId, std::string_view triggerId);
    void TNTBoosterSpend(int amount);
    void TNTLocationSpend(int amount);
    void FeedsSpend(GameValue feedName, int feedsAmount);

    // --- work on the map ---

    void ProductionStart(std::string_view buildingName, GameValue productName,
                         std::span<const ResourceAmount> requiredResources, int productAmount);
    void ProductionComplete(std::string_view productionSource, GameValue productName, int productsAmount);
    void OrderBoardComplete(std::string_view taskID, std::span<const ResourceAmountModel> requiredResources,
                            int expReward);
    void DeliveryComplete(std::string_view taskID, std::span<const GameValue> requiredResources, int tickets,
                          int expReward);
    void RenovationBuilding(std::string_view buildingName, int stage,
                            std::span<const ResourceAmountModel> requiredResources, int expReward);
    void MachinesComplete(std::string_view buildingName, std::span<const GameValue> requiredResources,
                          int energyAmount);

    // --- offers, purchases and logins ---

    // What was paid for with real money: for the events, and for the back office's own books.
    void Purchases(const Product& product, LocationOpenType openType);
    void EventsPurchase(const Product& product);

    void PromoWindowOpen(std::string_view windowName, std::string_view assetName, double price,
                         std::string_view triggerSourceId);
    void PromoAvailable(std::string_view windowName, std::string_view assetName, double price);
    void FaceBookLogin(std::string_view action, std::string_view window);
    // What the player chose when the progress here and on the server disagreed.
    void FaceBookConflictProgress(int serverLvl, int result);

private:
    class Part;
    AnalyticsEvent Make(std::string_view name, std::initializer_list<Part> parts) const;
    void Send(std::string_view name, std::initializer_list<Part> parts);
    Part Slots(std::string_view name, std::string_view balance, size_t count,
               std::span<const GameValue> resources) const;
    void StopLoadingLocation();

    const AnalyticsDataHandler& _data;
    const AnalyticsHelper& _helper;
    AnalyticsSink& _sink;
    DateTime _startTime;  // of the journey that is going on
    LocationType _previousLocationName = LocationType::Location_None;
};

}  // namespace game

#pragma once

#include "net/design/Orders.h"
#include "net/records/Amounts.h"
#include "net/records/LocationDataSave.h"

namespace game {

// How far the player is in the locations, beyond what stands on their maps: which of them are open, and the
// deliveries, orders and tasks that are under way.

enum class LocationManagementStatus : int { Locked, Unlocked, Opened, ProcessOfClosing, Closed };

struct LocationManagementItem {
    std::string CurrentSubLocation = "Location_None";
    LocationManagementStatus Status = LocationManagementStatus::Locked;
    DateTime StartTime;  // when it began to close
    bool IsRewardsForCloseLocationReceived = false;

    static constexpr auto members() {
        return fields<&LocationManagementItem::CurrentSubLocation, &LocationManagementItem::Status,
                      &LocationManagementItem::StartTime,
                      &LocationManagementItem::IsRewardsForCloseLocationReceived>;
    }
};

// Locations are named by their LocationType.
struct LocationManagementData {
    std::string CurrentLocation = "Location_01";
    int LastOpenedLocationId = 1;
    Table<std::string, LocationManagementItem> ManagementData = {
        {"Location_01", {.Status = LocationManagementStatus::Opened}}};

    static constexpr auto members() {
        using T = LocationManagementData;
        return fields<&T::CurrentLocation, &T::LastOpenedLocationId, &T::ManagementData>;
    }
};

enum class DeliveryStatus : int { None, Active, Cooldown };

// A box that the airship asks for.
struct DeliveryItemData {
    ResourceAmountModel RequiredResource;
    bool IsComplete = false;

    static constexpr auto members() {
        return fields<&DeliveryItemData::RequiredResource, &DeliveryItemData::IsComplete>;
    }
};

// A crate of the airship, with its boxes.
struct DeliveryOrderData {
    std::vector<DeliveryItemData> ItemsData;

    bool IsComplete() const;

    static constexpr auto members() {
        return describe(fields<&DeliveryOrderData::ItemsData>, &DeliveryOrderData::IsComplete, "IsComplete");
    }
};

struct LocationDeliveryData {
    int LevelOrder = 0;  // the player's level for which `MaxDeliveryId` counts
    int MaxDeliveryId = 0;
    int AnalyticsDeliveryId = 0;
    game::DeliveryStatus DeliveryStatus = game::DeliveryStatus::None;
    std::vector<DeliveryOrderData> DeliveryProposes;
    std::vector<std::vector<ResourceAmountModel>> Rewards;  // three tiers; each complete proposal adds one
    DateTime DeliveryCreateStartTime;

    bool IsComplete() const;

    static constexpr auto members() {
        using T = LocationDeliveryData;
        return describe(fields<&T::LevelOrder, &T::MaxDeliveryId, &T::AnalyticsDeliveryId, &T::DeliveryStatus,
                               &T::DeliveryProposes, &T::Rewards, &T::DeliveryCreateStartTime>,
                        &T::IsComplete, "IsComplete");
    }
};

enum class OrderType : int { Order_None, Order_Default, Order_Ads };

// An order on the board.
struct OrderBoardData {
    std::string Type;  // an OrderType
    int Order = 0;     // 0 when it was not written but drawn
    int Level = 0;
    std::string Character;
    bool IsRemoved = false;
    DateTime RemoveOrderStartTime;
    bool IsComplete = false;
    bool IsReady = false;  // the player has all that it asks for
    std::vector<ResourceAmountModel> RequiredResources;
    std::vector<ResourceAmountModel> Reward;
    std::vector<ResourceDropChanceModel> AdditionalDrop;

    static constexpr auto members() {
        using T = OrderBoardData;
        return fields<&T::Type, &T::Order, &T::Level, &T::Character, &T::IsRemoved, &T::RemoveOrderStartTime,
                      &T::IsComplete, &T::IsReady, &T::RequiredResources, &T::Reward, &T::AdditionalDrop>;
    }
};

struct LocationOrderBoardData {
    int LevelOrder = 0;  // the player's level for which `OrderIdxPreset` counts
    int OrderIdxPreset = 0;
    int CounterOrdersForGenerateAds = 0;
    std::vector<OrderBoardData> OrderData;

    static constexpr auto members() {
        return fields<&LocationOrderBoardData::LevelOrder, &LocationOrderBoardData::OrderIdxPreset,
                      &LocationOrderBoardData::CounterOrdersForGenerateAds,
                      &LocationOrderBoardData::OrderData>;
    }
};

struct DailySubTaskData {
    int Order = 0;
    DailyTaskType Type = DailyTaskType::Collect;
    Guid ResourceId;  // of the configured entry
    int ResourceAmount = 0;
    int CompletedResourceAmount = 0;  // or completed orders
    std::string BuildingAssetName;
    int OrderBoardTasksAmount = 0;
    bool IsComplete = false;

    int Needed() const {
        return Type == DailyTaskType::OrderBoardTasks ? OrderBoardTasksAmount : ResourceAmount;
    }

    static constexpr auto members() {
        using T = DailySubTaskData;
        return fields<&T::Order, &T::Type, &T::ResourceId, &T::ResourceAmount, &T::CompletedResourceAmount,
                      &T::BuildingAssetName, &T::OrderBoardTasksAmount, &T::IsComplete>;
    }
};

struct DailyTaskData {
    DailyTaskData();  // starts now, by the device's clock

    int Order = 0;
    int Level = 0;
    std::string Character;
    bool IsComplete = false;
    bool IsReady = false;
    bool IsRewardCollected = false;
    DateTime StartTime;  // the task lasts until the end of this day
    std::vector<ResourceAmountModel> Rewards;
    std::vector<DailySubTaskData> SubTasks;

    static constexpr auto members() {
        using T = DailyTaskData;
        return fields<&T::Order, &T::Level, &T::Character, &T::IsComplete, &T::IsReady, &T::IsRewardCollected,
                      &T::StartTime, &T::Rewards, &T::SubTasks>;
    }
};

struct LocationDailyTaskData {
    int LevelOrder = 0;  // the player's level for which `OrderIdxPreset` counts
    int OrderIdxPreset = 0;
    game::DailyTaskData DailyTaskData;
    std::vector<ResourceAmountModel> DelayedRewards;  // of earlier days

    static constexpr auto members() {
        return fields<&LocationDailyTaskData::LevelOrder, &LocationDailyTaskData::OrderIdxPreset,
                      &LocationDailyTaskData::DailyTaskData, &LocationDailyTaskData::DelayedRewards>;
    }
};

struct ResourceTaskData {
    std::shared_ptr<ResourceTaskItems> ResourcesTasks = std::make_shared<ResourceTaskItems>();
    bool IsResourcesTaskRewardsCollected = false;

    static constexpr auto members() {
        return fields<&ResourceTaskData::ResourcesTasks, &ResourceTaskData::IsResourcesTaskRewardsCollected>;
    }
};

struct LocationsResourceTaskData {
    Table<std::string, ResourceTaskData> ResourceTasksData;  // by main location

    static constexpr auto members() { return fields<&LocationsResourceTaskData::ResourceTasksData>; }
};

}  // namespace game

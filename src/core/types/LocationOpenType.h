#pragma once

#include "core/records/Enum.h"

namespace game {

// Where a reward, a purchase or a window came from. It decides how the icons of a reward fly, and is reported
// to analytics.
// clang-format off
enum class LocationOpenType {
    None, WindowBankSoft, WindowBankHard,
    WindowBankOffer, WindowEnergyBank, WindowDelivery,
    WindowInventory, WindowMoreTNT, WindowQuestCards,
    WindowQuestDescriptions, WindowGiftBox, WindowLandExpansionRedeem,
    WindowExplorationPoints, WindowLevelUp, WindowEnergyFastBuy,
    WindowUpgradeMapObject, WindowTreasureTime, WindowWorkerShop,
    WindowMarket, WindowMarketBuildings, WindowMarketExpPoints,
    WindowMarketAnimals, WindowMarketWorkers, WindowMarketDecoration,
    WindowMarketFences, WindowFeedObject, WindowAdventureCampSelect,
    WindowDelayedReward, WindowExchange, WindowDiscord,
    WindowStarterPack, WindowEventTasks, MapObjectDebris,
    MapObjectDebrisNoMoreEnergy, MapObjectTreasure, MapObjectTrader,
    MapObjectPlant, MapObjectPlantTree, MapObjectField,
    MapObjectFieldDrop, MapObjectBuildingCraft, MapObjectBuildingCollection,
    MapObjectBuildingExchange, MapObjectTreasureTime, MapObjectTreasureLock,
    MapObjectAnimal, MapObjectBuildingTreasure, MapObjectDynamiteStatic,
    MapObjectRescueWheel, CharacterStrategyPet, LocationDailyBonus,
    LocationDailyTask, LocationDelivery, LocationResourceTask,
    LocationOrderBoard, SoftIcon, HardIcon,
    EnergyIcon, TNTIcon, ClosedLocationRewardAction,
    AdventureChallengeRewardAction, RestorePurchase, Inbox,
    JoinUsRewardAction, StarterPackIcon, StarterPackSessionStart,
    StarterPackLocationChange, PromoPackIcon, PromoPackSessionStart,
    PromoPackLocationChange,
};
// clang-format on

// What has happened to a product, for analytics.
enum class ProductMovementAction { Spend, Transaction, Received, Rewarded };

}  // namespace game

#pragma once

#include "net/design/DesignEntity.h"

namespace game {

// Buildings, and what they make: goods, adventures, collections, workers.

struct Decor;
struct Feed;

// What the button says that restores a thing.
enum class BuildingKeyType : int { Build, Repair, LetsGo };

enum class BuildingUpgradeType : int {
    Common,
    ProgressBar,  // has no window
};

// A step of restoration.
struct BuildingUpgrade : DesignEntity {
    BuildingUpgradeType UpgradeType = BuildingUpgradeType::Common;
    int Order = 0;  // the state that it leads to
    std::vector<ResourceAmount> UpgradeResources;
    Link<Resource> RewardResource;
    int RewardAmount = 0;

    static constexpr auto members() {
        using T = BuildingUpgrade;
        return describe(
            base<DesignEntity>(),
            fields<&T::UpgradeType, &T::Order, &T::UpgradeResources, &T::RewardResource, &T::RewardAmount>);
    }
};

// The terms of the first, second... building of a kind.
struct BuildingPrice : DesignEntity {
    int Number = 0;  // from 1
    int UnlockLevel = 0;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    Link<Resource> ExplorationPointResource;
    int RequiredExplorationPoints = 0;
    std::vector<BuildingUpgrade> Upgrades;

    static constexpr auto members() {
        using T = BuildingPrice;
        return describe(base<DesignEntity>(),
                        fields<&T::Number, &T::UnlockLevel, &T::PriceResource, &T::PriceResourceAmount,
                               &T::ExplorationPointResource, &T::RequiredExplorationPoints, &T::Upgrades>);
    }
};

struct Building : MovableAndSellableGameObject {
    std::vector<BuildingPrice> Prices;
    BuildingKeyType KeyType = BuildingKeyType::Repair;

    static constexpr auto members() {
        return describe(base<MovableAndSellableGameObject>(),
                        fields<&Building::Prices, always(&Building::KeyType)>);
    }
};

// A building that only stands there.
struct CommonBuilding : Building {};

struct PetBuilding : Building {};

// A farm. It keeps the animals that eat the same feed.
struct AnimalBuilding : Building {
    Link<game::Feed> Feed;

    static constexpr auto members() { return describe(base<Building>(), fields<&AnimalBuilding::Feed>); }
};

// The price of one more place in a queue.
struct QueueCellPrice : DesignEntity {
    int Number = 0;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&QueueCellPrice::Number, &QueueCellPrice::PriceResource,
                                                     &QueueCellPrice::PriceResourceAmount>);
    }
};

// A product of a workshop.
struct CraftBuildingResourceAnimation : DesignEntity {
    Link<game::Resource> Resource;
    std::string CharacterAnimation;  // of the worker who makes it

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&CraftBuildingResourceAnimation::Resource,
                                                     &CraftBuildingResourceAnimation::CharacterAnimation>);
    }
};

// A workshop. It makes what the player orders, one after the other.
struct CraftingBuilding : Building {
    int ResourceForesightLevels = 0;  // also shows what opens within this many levels
    int StartQueueCapacity = 0;
    int MaxQueueCapacity = 0;
    Link<Resource> WorkerResource;
    int RequiredWorkersAmount = 0;
    std::string CharacterSkin;
    std::vector<QueueCellPrice> QueueCellPrices;  // for each place beyond the first ones, by number
    std::vector<CraftBuildingResourceAnimation> CraftResourceAnimations;  // everything that it makes

    static constexpr auto members() {
        using T = CraftingBuilding;
        return describe(base<Building>(),
                        fields<&T::ResourceForesightLevels, &T::StartQueueCapacity, &T::MaxQueueCapacity,
                               &T::WorkerResource, &T::RequiredWorkersAmount, &T::CharacterSkin,
                               &T::QueueCellPrices, &T::CraftResourceAnimations>);
    }
};

// Turns what is handed in into its product.
struct ExchangeBuilding : Building {
    std::string CharacterSkin;
    std::string CharacterAnimation;
    Link<Resource> ResourceDrop;
    int ResourceDropAmount = 0;
    Duration Cooldown;
    Link<Resource> Booster;
    Duration BoostTime;  // per unit
    std::vector<Link<Resource>> ExchangeResources;

    static constexpr auto members() {
        using T = ExchangeBuilding;
        return describe(
            base<Building>(),
            fields<&T::CharacterSkin, &T::CharacterAnimation, &T::ResourceDrop, &T::ResourceDropAmount,
                   &T::Cooldown, &T::Booster, &T::BoostTime, &T::ExchangeResources>);
    }
};

// A house in which workers live. They are the player's as soon as it is restored.
struct WorkerBuilding : Building {
    Link<Resource> WorkerResource;
    int WorkersCapacity = 0;

    static constexpr auto members() {
        return describe(base<Building>(),
                        fields<&WorkerBuilding::WorkerResource, &WorkerBuilding::WorkersCapacity>);
    }
};

// Makes its product over time, until it is exhausted.
struct TreasureBuilding : Building {
    Link<Resource> Product;
    int ProductAmount = 0;
    Duration ProduceTime;
    int ProductStack = 0;     // how many can wait to be collected
    int ProductCapacity = 0;  // in all its life
    Link<Resource> Booster;
    int BoosterAmount = 0;
    Link<game::Decor> Decor;  // what is left of it

    static constexpr auto members() {
        using T = TreasureBuilding;
        return describe(base<Building>(),
                        fields<&T::Product, &T::ProductAmount, &T::ProduceTime, &T::ProductStack,
                               &T::ProductCapacity, &T::Booster, &T::BoosterAmount, &T::Decor>);
    }
};

// A set of things. Whoever has one of each can hand them in for a reward.
struct Collection : GameObject {
    std::vector<Link<Resource>> Resources;
    Link<Resource> RewardResource;
    int RewardResourceAmount = 0;
    std::string LocalizationKey;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&Collection::Resources, &Collection::RewardResource,
                               &Collection::RewardResourceAmount, &Collection::LocalizationKey>);
    }
};

// The museum, where collections are handed in.
struct CollectionBuilding : Building {
    std::vector<Link<Collection>> Collections;

    static constexpr auto members() {
        return describe(base<Building>(), fields<&CollectionBuilding::Collections>);
    }
};

// A journey that a pet can go on.
struct Adventure : DesignEntity {
    Link<Resource> RequiredResource;
    int RequiredResourceAmount = 0;
    Link<Resource> RewardResource;
    int RewardResourceAmount = 0;
    Duration Timer;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&Adventure::RequiredResource, &Adventure::RequiredResourceAmount,
                   &Adventure::RewardResource, &Adventure::RewardResourceAmount, &Adventure::Timer>);
    }
};

// The camp from which pets go on adventures.
struct AdventureCampBuilding : Building {
    int StartQueueCapacity = 0;
    int MaxQueueCapacity = 0;
    std::vector<QueueCellPrice> QueueCellPrices;  // found by their numbers, the first place being 1
    std::vector<Adventure> Adventures;

    static constexpr auto members() {
        using T = AdventureCampBuilding;
        return describe(
            base<Building>(),
            fields<&T::StartQueueCapacity, &T::MaxQueueCapacity, &T::QueueCellPrices, &T::Adventures>);
    }
};

// Becomes another building once it is restored.
struct EvolutionBuilding : Building {
    std::string BuildingAssetName;
    int BuildingState = 0;

    static constexpr auto members() {
        return describe(base<Building>(),
                        fields<&EvolutionBuilding::BuildingAssetName, &EvolutionBuilding::BuildingState>);
    }
};

// Leads to another location.
struct PortalBuilding : Building {
    std::string Location;

    static constexpr auto members() { return describe(base<Building>(), fields<&PortalBuilding::Location>); }
};

enum class BuildingSkinType : int { Limited, Unlimited };

// Another look for a building.
struct BuildingSkin : DesignEntity {
    int SkinId = 0;
    Link<Resource> SkinResource;  // opens it
    std::string BuildingAssetName;
    BuildingSkinType SkinType = BuildingSkinType::Limited;
    engine::Duration Duration;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&BuildingSkin::SkinId, &BuildingSkin::SkinResource, &BuildingSkin::BuildingAssetName,
                   &BuildingSkin::SkinType, &BuildingSkin::Duration>);
    }
};

enum class BonusActionType : int { ResourceDrop, RemoveDebris };

struct Pet : GameObject {
    Link<Resource> ShardToUnlock;
    int ShardToUnlockAmount = 0;
    Link<Resource> SpendResource;  // spending the amount below makes the pet's ability ready
    int SpendResourceAmount = 0;
    BonusActionType BonusAction = BonusActionType::ResourceDrop;
    std::vector<ResourceDropChance> ResourceDrop;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&Pet::ShardToUnlock, &Pet::ShardToUnlockAmount, &Pet::SpendResource,
                               &Pet::SpendResourceAmount, &Pet::BonusAction, &Pet::ResourceDrop>);
    }
};

// Workers to hire for a while.
struct WorkersShopItem : DesignEntity {
    std::string Name;  // "Workers_S", its picture
    int Order = 0;
    Link<Resource> WorkerResource;
    int WorkerResourceAmount = 0;
    Duration ActivePeriod;
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;

    static constexpr auto members() {
        using T = WorkersShopItem;
        return describe(base<DesignEntity>(),
                        fields<&T::Name, &T::Order, &T::WorkerResource, &T::WorkerResourceAmount,
                               &T::ActivePeriod, &T::PriceResource, &T::PriceResourceAmount>);
    }
};

// Buildings of the kinds that the market can offer: those of the whole catalogue, or of one tab.
struct IAllBuildings {
    std::vector<Link<AnimalBuilding>> AnimalBuildings;
    std::vector<Link<CraftingBuilding>> CraftingBuildings;
    std::vector<Link<ExchangeBuilding>> ExchangeBuildings;
    std::vector<Link<WorkerBuilding>> WorkerBuildings;
    std::vector<Link<TreasureBuilding>> TreasureBuildings;
    std::vector<Link<PetBuilding>> PetBuildings;
    std::vector<Link<CollectionBuilding>> CollectionBuildings;
    std::vector<Link<AdventureCampBuilding>> AdventureCampBuildings;

    static constexpr auto members() {
        using T = IAllBuildings;
        return fields<&T::AnimalBuildings, &T::CraftingBuildings, &T::ExchangeBuildings, &T::WorkerBuildings,
                      &T::TreasureBuildings, &T::PetBuildings, &T::CollectionBuildings,
                      &T::AdventureCampBuildings>;
    }
};

}  // namespace game

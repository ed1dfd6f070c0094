#pragma once

#include "net/design/Buildings.h"

namespace game {

// What lies about a location: debris, decorations, treasures, traders.

// One step of clearing debris away.
struct DebrisState : DesignEntity {
    int Order = 0;
    Link<Resource> RemovalRequirement;
    int RemovalResourceAmount = 0;  // also its hit points
    Duration RemovalTime;
    Link<Resource> GuaranteedDrop;
    int GuaranteedDropAmount = 0;
    std::string AnimationName;  // of the character who clears it
    std::vector<ResourceDropChance> ResourceDrop;

    static constexpr auto members() {
        using T = DebrisState;
        return describe(
            base<DesignEntity>(),
            fields<&T::Order, &T::RemovalRequirement, &T::RemovalResourceAmount, &T::RemovalTime,
                   &T::GuaranteedDrop, &T::GuaranteedDropAmount, &T::AnimationName, &T::ResourceDrop>);
    }
};

struct Debris : GameObject {
    std::vector<DebrisState> States;

    static constexpr auto members() { return describe(base<GameObject>(), fields<&Debris::States>); }
};

struct Dynamite : GameObject {
    int ExplosionArea = 0;  // in cells
    int Damage = 0;         // shared by all debris in reach
    Duration ExplosionTimer;
    Link<Resource> CostResource;
    int CostResourceAmount = 0;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&Dynamite::ExplosionArea, &Dynamite::Damage, &Dynamite::ExplosionTimer,
                               &Dynamite::CostResource, &Dynamite::CostResourceAmount>);
    }
};

// A step of restoration, for all but buildings.
struct Upgrade : DesignEntity {
    int Order = 0;  // the state that it leads to
    BuildingKeyType KeyType = BuildingKeyType::Repair;
    Link<Resource> RewardResource;
    int RewardAmount = 0;
    std::vector<ResourceAmount> UpgradeResources;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&Upgrade::Order, always(&Upgrade::KeyType), &Upgrade::RewardResource,
                               &Upgrade::RewardAmount, &Upgrade::UpgradeResources>);
    }
};

struct Decor : MovableAndSellableGameObject {
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    int UnlockLevel = 0;
    Link<Resource> ExplorationPointResource;
    int RequiredExplorationPoints = 0;
    std::vector<Upgrade> Upgrades;

    static constexpr auto members() {
        using T = Decor;
        return describe(base<MovableAndSellableGameObject>(),
                        fields<&T::PriceResource, &T::PriceResourceAmount, &T::UnlockLevel,
                               &T::ExplorationPointResource, &T::RequiredExplorationPoints, &T::Upgrades>);
    }
};

struct DecorBridge : GameObject {
    std::vector<Upgrade> Upgrades;

    static constexpr auto members() { return describe(base<GameObject>(), fields<&DecorBridge::Upgrades>); }
};

struct DecorRoad : MovableAndSellableGameObject {
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    int UnlockLevel = 0;
    Link<Resource> ExplorationPointResource;
    int RequiredExplorationPoints = 0;
    int AmountOfStates = 0;

    static constexpr auto members() {
        using T = DecorRoad;
        return describe(
            base<MovableAndSellableGameObject>(),
            fields<&T::PriceResource, &T::PriceResourceAmount, &T::UnlockLevel, &T::ExplorationPointResource,
                   &T::RequiredExplorationPoints, &T::AmountOfStates>);
    }
};

// A small animal that wanders about the map.
struct DecorWander : MovableAndSellableGameObject {
    int MoveRadius = 0;  // in cells

    static constexpr auto members() {
        return describe(base<MovableAndSellableGameObject>(), fields<&DecorWander::MoveRadius>);
    }
};

// What the player's first, second... expansion into closed land costs.
struct LandExpansion : DesignEntity {
    int Number = 0;
    Link<Resource> ExplorationPointsResource;
    int ExplorationPointsResourceAmount = 0;
    std::vector<ResourceAmount> UnlockResources;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&LandExpansion::Number, &LandExpansion::ExplorationPointsResource,
                   &LandExpansion::ExplorationPointsResourceAmount, &LandExpansion::UnlockResources>);
    }
};

enum class TreasureBonusType : int {
    LimitedAmount,  // lasts for `Value` clearances
    Timer,          // lasts for `Value` seconds
};

// Makes the clearing of debris cheaper.
struct TreasureStateBonus : GameObject {
    TreasureBonusType Type = TreasureBonusType::LimitedAmount;
    int Value = 0;
    int PercentAmount = 0;

    static constexpr auto members() {
        return describe(base<GameObject>(), fields<&TreasureStateBonus::Type, &TreasureStateBonus::Value,
                                                   &TreasureStateBonus::PercentAmount>);
    }
};

// What a treasure gives when it is opened in this state.
struct TreasureState : DesignEntity {
    int Order = 0;
    Link<TreasureStateBonus> Bonus;
    std::vector<ResourceDropChance> ResourceDrop;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TreasureState::Order, &TreasureState::Bonus, &TreasureState::ResourceDrop>);
    }
};

struct Treasure : GameObject {
    std::vector<Upgrade> Upgrades;
    std::vector<TreasureState> States;

    static constexpr auto members() {
        return describe(base<GameObject>(), fields<&Treasure::Upgrades, &Treasure::States>);
    }
};

// A treasure that can be bought while its time runs.
struct TreasureTime : GameObject {
    Link<Resource> PriceResource;
    int PriceResourceAmount = 0;
    Duration ActiveTime;
    std::vector<ResourceAmount> ResourceDrop;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&TreasureTime::PriceResource, &TreasureTime::PriceResourceAmount,
                               &TreasureTime::ActiveTime, &TreasureTime::ResourceDrop>);
    }
};

// A treasure that appears by itself and wants a key.
struct TreasureLocked : GameObject {
    Link<Resource> UnlockResource;
    int UnlockResourceAmount = 0;
    std::vector<ResourceDropChance> ResourceDrop;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&TreasureLocked::UnlockResource, &TreasureLocked::UnlockResourceAmount,
                               &TreasureLocked::ResourceDrop>);
    }
};

struct RescueWheelSegment : DesignEntity {
    int Order = 0;
    int Value = 0;  // progress
    int Weight = 0;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&RescueWheelSegment::Order, &RescueWheelSegment::Value, &RescueWheelSegment::Weight>);
    }
};

// A wheel that the player pays to spin. When the progress of the spins has filled its bar, it gives the
// rewards.
struct RescueWheel : GameObject {
    Link<Resource> RequiredResource;
    int RequiredResourceAmount = 0;
    int ProgressBar = 0;
    std::vector<ResourceAmount> Rewards;
    std::vector<RescueWheelSegment> Segments;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&RescueWheel::RequiredResource, &RescueWheel::RequiredResourceAmount,
                               &RescueWheel::ProgressBar, &RescueWheel::Rewards, &RescueWheel::Segments>);
    }
};

enum class TraderProposalType : int { Common, Temporary };

// What a trader gives for some resource.
struct TraderProposal : DesignEntity {
    int Order = 0;
    TraderProposalType Type = TraderProposalType::Common;
    Link<Resource> RequiredResource;
    int RequiredResourceAmount = 0;
    Duration Timer;  // of a temporary one
    std::vector<ResourceAmount> Rewards;

    static constexpr auto members() {
        using T = TraderProposal;
        return describe(base<DesignEntity>(), fields<&T::Order, &T::Type, &T::RequiredResource,
                                                     &T::RequiredResourceAmount, &T::Timer, &T::Rewards>);
    }
};

// A travelling merchant. Each of his proposals can be taken once.
struct Trader : GameObject {
    std::string Location;
    std::vector<ResourceAmount> SpecialRewards;  // when no proposal is open any more
    std::vector<TraderProposal> Proposals;

    static constexpr auto members() {
        return describe(base<GameObject>(),
                        fields<&Trader::Location, &Trader::SpecialRewards, &Trader::Proposals>);
    }
};

enum class GiftBoxType : int { Building, Animal, Decor, Treasure };

// A resource that puts something on the map.
struct GiftBox : DesignEntity {
    Link<game::Resource> Resource;
    GiftBoxType Type = GiftBoxType::Building;
    std::string AssetName;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&GiftBox::Resource, &GiftBox::Type, &GiftBox::AssetName>);
    }
};

}  // namespace game

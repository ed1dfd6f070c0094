#pragma once

#include "net/design/MapFeatures.h"

namespace game {

// What the player is asked for: deliveries, the orders of the board, daily tasks, and the challenge of each
// location. First come the ones written for the player's level, then they are drawn from tables.

// Most tables for drawing have an entry for each level of the player, with choices and their weights.
struct AmountOfTasksWeight {
    int AmountOfTasks = 0;
    int Weight = 0;

    static constexpr auto members() {
        return fields<&AmountOfTasksWeight::AmountOfTasks, &AmountOfTasksWeight::Weight>;
    }
};
struct GenerationAmountOfTasks {
    int Level = 0;
    std::vector<AmountOfTasksWeight> TasksWeights;

    static constexpr auto members() {
        return fields<&GenerationAmountOfTasks::Level, &GenerationAmountOfTasks::TasksWeights>;
    }
};

// A choice of the draw: resources that open at these levels.
struct CohortWeight {
    int MinCohortLevel = 0;
    int MaxCohortLevel = 0;
    int Weight = 0;

    static constexpr auto members() {
        return fields<&CohortWeight::MinCohortLevel, &CohortWeight::MaxCohortLevel, &CohortWeight::Weight>;
    }
};
struct GenerationCohort {
    int Level = 0;
    std::vector<CohortWeight> CohortsWeights;

    static constexpr auto members() {
        return fields<&GenerationCohort::Level, &GenerationCohort::CohortsWeights>;
    }
};

// A visit of the airship that was written for one level: what it asks for, and the rewards.
struct DeliveryPack : DesignEntity {
    int Order = 0;
    int Level = 0;
    std::vector<ResourceAmount> Items;
    std::vector<ResourceAmount> RewardsTier1;
    std::vector<ResourceAmount> RewardsTier2;
    std::vector<ResourceAmount> RewardsTier3;

    static constexpr auto members() {
        using T = DeliveryPack;
        return describe(
            base<DesignEntity>(),
            fields<&T::Order, &T::Level, &T::Items, &T::RewardsTier1, &T::RewardsTier2, &T::RewardsTier3>);
    }
};

struct DeliveryGenerationRewardAmountWeight {
    int Amount = 0;
    int Weight = 0;

    static constexpr auto members() {
        return fields<&DeliveryGenerationRewardAmountWeight::Amount,
                      &DeliveryGenerationRewardAmountWeight::Weight>;
    }
};

struct DeliveryGenerationReward : DesignEntity {
    int Order = 0;
    Link<game::Resource> Resource;
    std::vector<DeliveryGenerationRewardAmountWeight> AmountWeights;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&DeliveryGenerationReward::Order, &DeliveryGenerationReward::Resource,
                               &DeliveryGenerationReward::AmountWeights>);
    }
};

// A set of rewards that can be drawn for a crate.
struct DeliveryGenerationRewardTier : DesignEntity {
    int Weight = 0;
    std::vector<DeliveryGenerationReward> Rewards;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&DeliveryGenerationRewardTier::Weight, &DeliveryGenerationRewardTier::Rewards>);
    }
};

// The board has as many places as the highest number that is open.
struct OrderBoardCell {
    int Number = 0;
    int UnlockLevel = 0;

    static constexpr auto members() { return fields<&OrderBoardCell::Number, &OrderBoardCell::UnlockLevel>; }
};

// An order that was written for one level.
struct OrderBoardOrder : DesignEntity {
    int Order = 0;
    int Level = 0;
    std::string Character;
    std::vector<ResourceAmount> RequiredResources;
    std::vector<ResourceAmount> Reward;
    std::vector<ResourceDropChance> AdditionalDrop;

    static constexpr auto members() {
        using T = OrderBoardOrder;
        return describe(base<DesignEntity>(), fields<&T::Order, &T::Level, &T::Character,
                                                     &T::RequiredResources, &T::Reward, &T::AdditionalDrop>);
    }
};

struct OrderBoardGenerationCharacterWeight {
    std::string Character;
    int Weight = 0;

    static constexpr auto members() {
        return fields<&OrderBoardGenerationCharacterWeight::Character,
                      &OrderBoardGenerationCharacterWeight::Weight>;
    }
};
struct OrderBoardGenerationCharacter {
    int Level = 0;
    std::vector<OrderBoardGenerationCharacterWeight> CharacterWeights;

    static constexpr auto members() {
        return fields<&OrderBoardGenerationCharacter::Level,
                      &OrderBoardGenerationCharacter::CharacterWeights>;
    }
};

struct OrderBoardGenerationEnergy : DesignEntity {
    int Level = 0;
    int Weight = 0;  // the chance in percent
    Link<game::Resource> Resource;
    int ResourceAmount = 0;

    static constexpr auto members() {
        using T = OrderBoardGenerationEnergy;
        return describe(base<DesignEntity>(),
                        fields<&T::Level, &T::Weight, &T::Resource, &T::ResourceAmount>);
    }
};

struct OrderBoardGenerationAdditionalDrop : DesignEntity {
    int Level = 0;
    int Weight = 0;  // the chance in percent
    std::vector<ResourceDropChance> ResourceDropChances;

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&OrderBoardGenerationAdditionalDrop::Level, &OrderBoardGenerationAdditionalDrop::Weight,
                   &OrderBoardGenerationAdditionalDrop::ResourceDropChances>);
    }
};

// For orders that are paid by watching a video. The game makes none.
struct OrderBoardGenerationVideoAd : DesignEntity {
    int Level = 0;
    int MinTasks = 0;
    int MaxTasks = 0;
    Link<Resource> RewardResource;
    int RewardResourceAmount = 0;

    static constexpr auto members() {
        using T = OrderBoardGenerationVideoAd;
        return describe(
            base<DesignEntity>(),
            fields<&T::Level, &T::MinTasks, &T::MaxTasks, &T::RewardResource, &T::RewardResourceAmount>);
    }
};

enum class DailyTaskType : int { Collect, Spend, SpendToCraft, OrderBoardTasks };

struct DailySubTask : DesignEntity {
    int Order = 0;
    DailyTaskType Type = DailyTaskType::Collect;
    Link<game::Resource> Resource;
    int ResourceAmount = 0;
    std::string BuildingAssetName;
    int OrderBoardTasksAmount = 0;

    static constexpr auto members() {
        using T = DailySubTask;
        return describe(base<DesignEntity>(), fields<&T::Order, &T::Type, &T::Resource, &T::ResourceAmount,
                                                     &T::BuildingAssetName, &T::OrderBoardTasksAmount>);
    }
};

struct DailyTask : DesignEntity {
    int Order = 0;
    int Level = 0;
    std::string Character;
    std::vector<ResourceAmount> Rewards;
    std::vector<DailySubTask> SubTasks;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&DailyTask::Order, &DailyTask::Level, &DailyTask::Character,
                               &DailyTask::Rewards, &DailyTask::SubTasks>);
    }
};

// What daily tasks are drawn from: three sub-tasks, and one reward of each tier.
struct DailyTaskGenerationLevel : DesignEntity {
    int Level = 0;
    std::vector<std::string> Characters;
    std::vector<DailySubTask> SubTasks;
    std::vector<ResourceAmount> RewardsTier1;
    std::vector<ResourceAmount> RewardsTier2;
    std::vector<ResourceAmount> RewardsTier3;

    static constexpr auto members() {
        using T = DailyTaskGenerationLevel;
        return describe(base<DesignEntity>(), fields<&T::Level, &T::Characters, &T::SubTasks,
                                                     &T::RewardsTier1, &T::RewardsTier2, &T::RewardsTier3>);
    }
};

// One task of a location's challenge.
struct ResourceTaskProposal : DesignEntity {
    int Order = 0;  // from 0, without gaps
    std::string Icon;
    std::vector<Link<Debris>> RequiredDebris;
    int RequiredDebrisAmount = 0;
    Link<Resource> RewardResource;
    int RewardResourceAmount = 0;

    static constexpr auto members() {
        using T = ResourceTaskProposal;
        return describe(base<DesignEntity>(),
                        fields<&T::Order, &T::Icon, &T::RequiredDebris, &T::RequiredDebrisAmount,
                               &T::RewardResource, &T::RewardResourceAmount>);
    }
};

// The challenge of a location: to clear certain amounts of some kinds of debris.
struct ResourceTask : DesignEntity {
    std::string Location;
    std::vector<ResourceTaskProposal> CommonProposals;
    std::vector<ResourceAmount> SpecialProposals;  // granted when all is done

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&ResourceTask::Location, &ResourceTask::CommonProposals, &ResourceTask::SpecialProposals>);
    }
};

}  // namespace game

/*
 * Describes design data for progression as plain structs that hold no logic beyond members(). That
 * function lists the fields at compile time, so the records code can go through a struct without
 * knowing its type. Structs derived from DesignEntity pass its fields on through
 * base<DesignEntity>(). Parts of an entry, such as the unlocks of a milestone, are held by value,
 * while a Link points to an entity that is described elsewhere.
 */
#pragma once

#include "net/design/Farming.h"

namespace game {

// Levels, daily bonuses, milestones, notifications, and what quests give.

struct GameLevelUp : DesignEntity {
    int Level = 0;
    Link<Resource> RequiredResource;
    int RequiredResourceAmount = 0;  // to leave this level
    std::vector<ResourceAmount> Rewards;
    std::vector<ResourceAmount> AdditionalRewards;

    // A new field has to be named here too, or code that goes through members() won't see it.
    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&GameLevelUp::Level, &GameLevelUp::RequiredResource, &GameLevelUp::RequiredResourceAmount,
                   &GameLevelUp::Rewards, &GameLevelUp::AdditionalRewards>);
    }
};

struct DailyBonus : DesignEntity {
    int Day = 0;
    // A link alone carries no amount, unlike the entries of Rewards.
    Link<Resource> FinalReward;
    std::vector<ResourceAmount> Rewards;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&DailyBonus::Day, &DailyBonus::FinalReward, &DailyBonus::Rewards>);
    }
};

// What a milestone opens; each of the four may be missing.
struct ExplorationPointUnlock : DesignEntity {
    int Order = 0;
    // The field has the name of its type, so the type needs game::. The plain name would change
    // its meaning inside the struct, which C++ doesn't allow.
    Link<game::Resource> Resource;
    Link<game::CraftingBuilding> CraftingBuilding;
    Link<game::WorkerBuilding> WorkerBuilding;
    Link<game::Plot> Plot;

    static constexpr auto members() {
        using T = ExplorationPointUnlock;
        return describe(base<DesignEntity>(),
                        fields<&T::Order, &T::Resource, &T::CraftingBuilding, &T::WorkerBuilding, &T::Plot>);
    }
};

// A milestone on the player's way of exploration.
struct ExplorationPoints : DesignEntity {
    int Order = 0;
    int Points = 0;
    std::vector<ResourceAmount> Reward;
    std::vector<ExplorationPointUnlock> Unlock;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&ExplorationPoints::Order, &ExplorationPoints::Points,
                                                     &ExplorationPoints::Reward, &ExplorationPoints::Unlock>);
    }
};

// The values count from 0 for EnergyRecovery to 7 for LeaderboardEventEnd. One inserted in the
// middle would shift the numbers of those after it.
enum class LocalNotificationType : int {
    EnergyRecovery,
    Production,
    DeliverySent,
    DeliveryCountdown,
    LocationClose,
    GameAbsence,
    LeaderboardEventStart,
    LeaderboardEventEnd,
};

// The keys of its texts.
struct LocalNotificationMessage {
    std::string Title;
    std::string Body;

    // There is no base to describe, since a message is not a DesignEntity of its own.
    static constexpr auto members() {
        return fields<&LocalNotificationMessage::Title, &LocalNotificationMessage::Body>;
    }
};

struct LocalNotification : DesignEntity {
    // A new object starts as EnergyRecovery, so a type that was never set can't be told from that
    // one.
    LocalNotificationType Type = LocalNotificationType::EnergyRecovery;
    int UnlockLevel = 0;
    Duration Time;
    std::string Location;
    std::vector<LocalNotificationMessage> Messages;  // one of them is drawn

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&LocalNotification::Type, &LocalNotification::UnlockLevel, &LocalNotification::Time,
                   &LocalNotification::Location, &LocalNotification::Messages>);
    }
};

struct QuestReward : DesignEntity {
    // A plain string and not a Link, so whoever needs the quest has to look it up by this id.
    std::string QuestId;
    Duration TooltipTimer;
    std::vector<ResourceAmount> Rewards;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&QuestReward::QuestId, &QuestReward::TooltipTimer, &QuestReward::Rewards>);
    }
};

}  // namespace game

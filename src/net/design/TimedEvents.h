#pragma once

#include "net/design/DesignEntity.h"

namespace game {

// The two events that come and go by their schedules: a race for places in a league, and a wheel of tasks.

// One time that an event takes place.
struct ScheduleEntity : DesignEntity {
    int OrdinalId = 0;
    DateTime StartTime;
    engine::Duration Duration;

    bool IsRunning(DateTime now) const { return StartTime <= now && now < StartTime + Duration; }

    static constexpr auto members() {
        return describe(
            base<DesignEntity>(),
            fields<&ScheduleEntity::OrdinalId, &ScheduleEntity::StartTime, &ScheduleEntity::Duration>);
    }
};

// A scenario of a location.
struct EventScenario {
    std::string LocationType;
    int ScenarioId = 0;

    static constexpr auto members() {
        return fields<&EventScenario::LocationType, &EventScenario::ScenarioId>;
    }
};

enum class TopScoreRewardType : int { Common, Rare, Epic, Unique };

struct TopScoreLeagueReward : DesignEntity {
    int PlaceFrom = 0;
    int PlaceTo = 0;  // included
    TopScoreRewardType Type = TopScoreRewardType::Common;
    std::vector<ResourceAmount> Items;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TopScoreLeagueReward::PlaceFrom, &TopScoreLeagueReward::PlaceTo,
                               &TopScoreLeagueReward::Type, &TopScoreLeagueReward::Items>);
    }
};

// A league of the race for places. The best of each race go up to the next league, the last go down.
struct TopScoreLeague : DesignEntity {
    int Order = 0;  // from 0, where everybody begins
    int PromotePlaces = 0;
    int DemotePlaces = 0;
    std::vector<TopScoreLeagueReward> Rewards;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TopScoreLeague::Order, &TopScoreLeague::PromotePlaces,
                               &TopScoreLeague::DemotePlaces, &TopScoreLeague::Rewards>);
    }
};

enum class TopScoreTargetType : int { OrderBoard, Resource };

struct TopScoreResourceTargetScore : DesignEntity {
    Link<game::Resource> Resource;
    int Score = 0;  // per unit

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TopScoreResourceTargetScore::Resource, &TopScoreResourceTargetScore::Score>);
    }
};

// What earns score.
struct TopScoreTarget : DesignEntity {
    std::string DesignName;
    TopScoreTargetType Type = TopScoreTargetType::OrderBoard;
    int TargetScore = 0;  // per order
    std::vector<TopScoreResourceTargetScore> TargetResources;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TopScoreTarget::DesignName, &TopScoreTarget::Type,
                               &TopScoreTarget::TargetScore, &TopScoreTarget::TargetResources>);
    }
};

struct TopScoreEventSchedule : ScheduleEntity {
    Guid TargetId;

    static constexpr auto members() {
        return describe(base<ScheduleEntity>(), fields<&TopScoreEventSchedule::TargetId>);
    }
};

struct TopScoreRange : DesignEntity {
    int Min = 0;
    int Max = 0;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&TopScoreRange::Min, &TopScoreRange::Max>);
    }
};

// The race for places.
struct TopScoreSettings : DesignEntity {
    bool Enabled = false;
    game::IconStack IconStack = game::IconStack::Right;
    int IconPriority = 0;
    int RequiredLevel = 0;
    int GroupSize = 0;
    int MinBotScore = 0;
    int MaxBotScore = 0;
    std::vector<EventScenario> EventScenarios;
    std::vector<TopScoreEventSchedule> Schedule;
    std::vector<TopScoreLeague> Leagues;
    std::vector<TopScoreTarget> Targets;
    std::vector<TopScoreRange> PowerRanges;
    std::vector<TopScoreRange> LevelRanges;

    static constexpr auto members() {
        using T = TopScoreSettings;
        return describe(base<DesignEntity>(),
                        fields<&T::Enabled, &T::IconStack, &T::IconPriority, &T::RequiredLevel, &T::GroupSize,
                               &T::MinBotScore, &T::MaxBotScore, &T::EventScenarios, &T::Schedule,
                               &T::Leagues, &T::Targets, &T::PowerRanges, &T::LevelRanges>);
    }
};

// The n-th spin costs the n-th entry, and all further ones the last.
struct SpinCost : DesignEntity {
    int Order = 0;
    Link<game::Resource> Resource;
    int Cost = 0;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&SpinCost::Order, &SpinCost::Resource, &SpinCost::Cost>);
    }
};

enum class TreasureMapTaskType : int { Collect, Spend, SpendToCraft, OrderBoardTasks };

struct TreasureMapTask : DesignEntity {
    int Order = 0;
    TreasureMapTaskType Type = TreasureMapTaskType::Collect;
    Link<game::Resource> Resource;
    int TaskTargetAmount = 0;
    std::string BuildingAssetName;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TreasureMapTask::Order, &TreasureMapTask::Type, &TreasureMapTask::Resource,
                               &TreasureMapTask::TaskTargetAmount, &TreasureMapTask::BuildingAssetName>);
    }
};

enum class TaskPackDifficulty : int { Easy, Medium, Hard };

// A set of tasks. Its score is the player's when all of them are done.
struct TaskPack : DesignEntity {
    int Weight = 0;
    TaskPackDifficulty Difficulty = TaskPackDifficulty::Easy;
    int Score = 0;
    std::vector<TreasureMapTask> Tasks;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TaskPack::Weight, &TaskPack::Difficulty, &TaskPack::Score, &TaskPack::Tasks>);
    }
};

// A part of the wheel; one of its packs is drawn.
struct Sector : DesignEntity {
    int Order = 0;
    std::vector<TaskPack> TaskPacks;

    static constexpr auto members() {
        return describe(base<DesignEntity>(), fields<&Sector::Order, &Sector::TaskPacks>);
    }
};

enum class TreasureMapRewardType : int { Common, Rare, Epic, Unique };

struct TreasureMapRewardWeight : DesignEntity {
    int Weight = 0;
    TreasureMapRewardType Type = TreasureMapRewardType::Common;
    std::vector<ResourceAmount> Items;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TreasureMapRewardWeight::Weight, &TreasureMapRewardWeight::Type,
                               &TreasureMapRewardWeight::Items>);
    }
};

// A chest that opens at some score. What it holds is drawn.
struct TreasureMapScoreReward : DesignEntity {
    int Order = 0;
    int Score = 0;  // that earns it
    std::vector<TreasureMapRewardWeight> RewardWeights;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&TreasureMapScoreReward::Order, &TreasureMapScoreReward::Score,
                               &TreasureMapScoreReward::RewardWeights>);
    }
};

// The event for players of one level.
struct PlayerLevel : DesignEntity {
    int Level = 0;
    std::vector<Sector> Sectors;
    std::vector<TreasureMapScoreReward> Rewards;

    static constexpr auto members() {
        return describe(base<DesignEntity>(),
                        fields<&PlayerLevel::Level, &PlayerLevel::Sectors, &PlayerLevel::Rewards>);
    }
};

// The wheel of tasks.
struct TreasureMapEventSettings : DesignEntity {
    game::IconStack IconStack = game::IconStack::Right;
    int IconPriority = 0;
    std::string LocationType;  // the event opens with this scenario
    int ScenarioId = 0;
    engine::Duration Duration;  // from the moment the player begins
    std::vector<EventScenario> EventScenarios;
    engine::Duration SpinRefillTime;
    std::vector<SpinCost> SpinCosts;
    std::vector<PlayerLevel> Levels;
    std::vector<ResourceAmount> UniqueRewards;
    std::vector<ScheduleEntity> Schedule;

    static constexpr auto members() {
        using T = TreasureMapEventSettings;
        return describe(base<DesignEntity>(),
                        fields<&T::IconStack, &T::IconPriority, &T::LocationType, &T::ScenarioId,
                               &T::Duration, &T::EventScenarios, &T::SpinRefillTime, &T::SpinCosts,
                               &T::Levels, &T::UniqueRewards, &T::Schedule>);
    }
};

}  // namespace game

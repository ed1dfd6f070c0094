/*
 * Holds the player's state in two timed events as plain records, each with a members() list of its
 * fields. The task event is nested: GameEventTaskData holds the progress, which holds the sectors
 * with their tasks and the rewards with their required scores. The top score event is one flat
 * record that shares nothing with the other.
 */
#pragma once

#include "net/design/TimedEvents.h"
#include "net/records/Amounts.h"

namespace game {

// How far the player is in the two timed events: the wheel of tasks and the race for places.

enum class GameEventTaskState : int { None, Intro, Active, Complete };
enum class GameEventTaskSectorStatus : int { Locked, Active, Completed };

struct GameEventSectorTaskProgress {
    int ClaimedProgress = 0;
    // Held by value, so the record carries a whole task and not a reference to one.
    TreasureMapTask TaskData;

    static constexpr auto members() {
        return fields<&GameEventSectorTaskProgress::ClaimedProgress, &GameEventSectorTaskProgress::TaskData>;
    }
};

struct GameEventTaskSectorData {
    // Nothing in the record limits this to one sector, so code that moves the selection has to
    // clear the former one.
    bool IsSelected = false;  // the wheel stopped here last
    int SectorIndex = 0;
    int SectorScore = 0;
    TaskPackDifficulty Difficulty = TaskPackDifficulty::Easy;
    std::vector<GameEventSectorTaskProgress> GameEventTaskProgressData;
    // The field has the name of its type, so the type needs the game:: prefix here.
    game::GameEventTaskSectorStatus GameEventTaskSectorStatus = game::GameEventTaskSectorStatus::Locked;

    // A new field has to be added to this list too, as nothing else connects it to the
    // description.
    static constexpr auto members() {
        using T = GameEventTaskSectorData;
        return fields<&T::IsSelected, &T::SectorIndex, &T::SectorScore, &T::Difficulty,
                      &T::GameEventTaskProgressData, &T::GameEventTaskSectorStatus>;
    }
};

struct GameEventTasksReward {
    bool IsClaimed = false;
    int RequiredScore = 0;
    TreasureMapRewardType RewardType = TreasureMapRewardType::Common;
    std::vector<ResourceAmountModel> Reward;

    static constexpr auto members() {
        return fields<&GameEventTasksReward::IsClaimed, &GameEventTasksReward::RequiredScore,
                      &GameEventTasksReward::RewardType, &GameEventTasksReward::Reward>;
    }
};

struct GameEventTasksProgressData {
    std::vector<GameEventTaskSectorData> AllSectorsData;
    std::vector<GameEventTasksReward> TreasureMapReward;
    DateTime StartTime;
    // The three spin counters are independent: no code here derives one from another or keeps them
    // in step.
    int FreeSpinsCollectedCount = 0;
    int FreeSpinsCount = 0;
    int UserSpinsCount = 0;  // bought; the price of the next one depends on it
    int TotalScore = 0;
    int LastRewardUserSeen = 0;

    static constexpr auto members() {
        using T = GameEventTasksProgressData;
        return fields<&T::AllSectorsData, &T::TreasureMapReward, &T::StartTime, &T::FreeSpinsCollectedCount,
                      &T::FreeSpinsCount, &T::UserSpinsCount, &T::TotalScore, &T::LastRewardUserSeen>;
    }
};

struct GameEventTaskData {
    // Held by value, so the progress exists, with empty lists, even while State is None.
    game::GameEventTasksProgressData GameEventTasksProgressData;
    Guid EventId;
    GameEventTaskState State = GameEventTaskState::None;
    std::vector<std::string> UniqueResourceClaimed;
    int LastUniqueResourceOrder = 0;
    int CompletedEventsCount = 0;

    static constexpr auto members() {
        using T = GameEventTaskData;
        return fields<&T::GameEventTasksProgressData, &T::EventId, &T::State, &T::UniqueResourceClaimed,
                      &T::LastUniqueResourceOrder, &T::CompletedEventsCount>;
    }
};

// Has the same values as GameEventTaskState but is a scoped type of its own, so the two can't be
// mixed without a cast.
enum class TopScoreEventState : int { None, Intro, Active, Complete };

struct GameEventTopScoreData {
    Guid EventId;
    Guid TargetId;
    TopScoreEventState State = TopScoreEventState::None;
    int PlayerScore = 0;
    int LeagueId = 0;
    bool HudClicked = false;

    static constexpr auto members() {
        using T = GameEventTopScoreData;
        return fields<&T::EventId, &T::TargetId, &T::State, &T::PlayerScore, &T::LeagueId, &T::HudClicked>;
    }
};

}  // namespace game

#pragma once

#include <string>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationProgress.h"

namespace game {

struct DailySubTask;
enum class GameValue : int;

// Each day a neighbour comes by with a few wishes. Whoever fulfils them all before the day is over gets a
// reward; if it isn't taken then, it waits for the next start of the game. The day ends at midnight, UTC.
class LocationDailyTaskHandler : public ProfileBlockHandler<&ClientProfile::LocationDailyTaskData> {
public:
    LocationDailyTaskHandler() : ProfileBlockHandler("LocationDailyTask") {}

    OneListener<const std::string&> OnTaskReady;  // the neighbour who comes with a new task, or still waits
    OneListener<> OnSubTaskCompleted;
    OneListener<> OnTaskCompleted;
    OneListener<> OnRewardCollected;
    OneListener<int> OnSecondTickCallback;  // the seconds that are left of the day

    // Today's task. Null while the player's level has none.
    const DailyTaskData* Task();
    bool IsGetActiveTask() { return Task() != nullptr; }
    int TimeToUpdate() const;  // in seconds

    // Begins to count what the player does for today's task. Calling it again does no harm.
    void PostInitialize();
    // Marks the reward as collected. The caller gives it to the player.
    void CollectReward();

    // Rewards of earlier days that the player has not taken yet.
    std::vector<ResourceAmountModel> GetDelayedRewards();
    void ClearDelayedRewards();

    void OnInitialize() override;

protected:
    void OnDispose() override { _subscriptions.Clear(); }

private:
    bool IsOver(const DailyTaskData& task) const;
    void SettleLastDay();
    bool Generate(DailyTaskData& task);
    std::vector<DailySubTaskData> DrawSubTasks(std::vector<DailySubTask> candidates) const;
    GameValue ResourceOf(const DailySubTaskData& task) const;

    void OnLocationInstantiated();
    void Listen();
    void OnSecondTick();
    void OnResourceAdded(GameValue resource, int amount);
    void OnResourceRemoved(GameValue resource, int amount);
    void OnOrderCompleted();
    void OnCraftAdded(GameValue product);
    // `amountOf` says how much a sub-task of that kind has come on.
    void Count(DailyTaskType type, auto amountOf);

    Subscriptions _subscriptions;
};

}  // namespace game

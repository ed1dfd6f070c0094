#pragma once

#include <string>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/events/OneListener.h"
#include "net/records/ClientProfile.h"
#include "net/records/GameEventRecords.h"

namespace game {

class MapObjectBase;

// The voyage: the player spins a wheel, which picks a pack of tasks. Each finished pack brings score, and the
// score opens chests. It goes on for a fixed time from the moment when it began, also while the game is
// closed. UI_Window_EventTasks shows all of it.
class GameEventTaskDataHandler : public ProfileOwner<BaseDataHandler, &ClientProfile::GameEventTaskData> {
public:
    // --- when ---

    // Begins a run if one is due for this player, and presents it. Each event of the schedule takes place
    // once.
    bool TryInitEvent();
    void Begin();  // a run, whether or not it is due
    // Goes on with the run that there is.
    void TryStartTimer();
    void OnEventReset();  // ends the run, whatever is left to claim

    GameEventTaskState EventState() const { return Data().State; }
    bool IsEventStateNone() const { return EventState() == GameEventTaskState::None; }
    bool IsEventStateComplete() const { return EventState() == GameEventTaskState::Complete; }
    bool IsEventActive() const { return !IsEventStateNone() && !IsEventStateComplete(); }
    bool IsTimerActivated() const { return !_sources.IsEmpty(); }
    int TimeLeftEvent() const;  // in seconds
    int TimeLeftFreeSpin() const;
    int CompletedEventsCount() const { return Data().CompletedEventsCount; }

    // --- the wheel ---

    const GameEventTasksProgressData& Progress() const { return Data().GameEventTasksProgressData; }
    int FreeSpinsCount() const { return Progress().FreeSpinsCount; }
    ResourceAmountModel CurrentSpinCost() const;                // once the free ones are used up
    const GameEventTaskSectorData* SelectedSectorData() const;  // null before the first spin
    // Whether there are other tasks to be had than the present ones.
    bool CanSpin() const { return IsEventActive() && !OtherSectors().empty(); }
    // Spins, and pays for it. The index of the sector where the wheel stops; -1 when it can't be turned or
    // paid.
    int SelectSector();

    // --- the chests. They go by their place in Progress().TreasureMapReward ---

    bool CanClaimReward(const GameEventTasksReward& reward) const;
    void ClaimReward(size_t index);
    std::vector<ResourceAmountModel> GetUnclaimedReward() const;
    // All at once. Puts an end to a run whose time is over.
    void ClaimRemainingReward();
    int GetCompletedRewardsCount() const;  // reached, claimed or not
    bool IsAllRewardReceived() const;      // reached
    void UpdateLastRewardUserSeen();

    void OpenEventWindow();

    // --- what happens ---

    Listeners<>& OnProgressUpdated() { return _onProgressUpdated; }
    Listeners<>& OnSecondTickCallback() { return _onSecondTickCallback; }
    Listeners<GameEventTaskState>& OnGameEventStateUpdated() { return _onGameEventStateUpdated; }
    Listeners<>& OnEventStarted() { return _onEventStarted; }
    Listeners<>& OnTaskCompleted() { return _onTaskCompleted; }
    // There is progress that should be uploaded.
    Listeners<>& OnSaveToServerProgress() { return _onSaveToServerProgress; }

    void OnInitialize() override;

protected:
    std::string FILE_NAME() const override { return "GameEventTask"; }

private:
    GameEventTasksProgressData& Run() { return Data().GameEventTasksProgressData; }
    Link<TreasureMapEventSettings> Settings() const;
    const ScheduleEntity* TopSchedule() const;
    std::vector<int> OtherSectors() const;
    bool IsAvailableByLevel() const;
    bool IsAvailableByProgress() const;

    GameEventTasksReward GenerateReward(const TreasureMapScoreReward& entry,
                                        std::vector<std::string>& assigned);
    void SetState(GameEventTaskState state, GameEventTaskState told);

    void OnSecondTick();
    void CheckFreeSpinsAmount();
    void OnEventFinished();

    void OnResourceAdded(GameValue value, int amount);
    void OnResourceRemoved(GameValue value, int amount);
    void OnResourceSpend(MapObjectBase& object, GameValue value, int amount);
    void OnOrderCompleted();
    void UpdateProgress(TreasureMapTaskType type, GameValue value, int amount);

    void RememberUnique(const std::vector<ResourceAmountModel>& rewards);

    Subscriptions _sources;  // of progress and time, as long as a run goes on
    OneListener<> _onProgressUpdated;
    OneListener<> _onSecondTickCallback;
    OneListener<GameEventTaskState> _onGameEventStateUpdated;
    OneListener<> _onEventStarted;
    OneListener<> _onTaskCompleted;
    OneListener<> _onSaveToServerProgress;
};

}  // namespace game

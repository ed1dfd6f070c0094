/*
 * Runs a timed event in which the player spins a wheel to select a sector of tasks and earns score
 * for chests. TryInitEvent checks whether an event may start, and Begin draws the sectors, tasks
 * and chest contents of the whole run in advance. While it is active, the subscriptions in
 * _sources bring the tick, which grants free spins and ends the event, and the resource and order
 * events that UpdateProgress counts for the selected sector. A finished sector adds its score,
 * which makes chests claimable. After the end, ClaimRemainingReward hands out what is left and
 * sets the state back to None, which the next start needs. Run() holds the progress of one run,
 * while Data() also holds what must last longer, such as the unique rewards already claimed.
 */
#include "quests/events/GameEventTaskDataHandler.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowRewardData.h"

namespace game {
namespace {

// An item of this name in a chest marks the place of a unique reward, which GenerateReward puts in
// when the event begins.
constexpr std::string_view UniquePlaceholder = "ResourceUnique";

bool IsPlaceholder(const ResourceAmount& item) {
    return item.Resource && item.Resource->AssetName == UniquePlaceholder;
}
bool HasPlaceholder(const TreasureMapRewardWeight& weight) {
    return std::ranges::any_of(weight.Items, IsPlaceholder);
}

bool IsDone(const GameEventSectorTaskProgress& task) {
    return task.ClaimedProgress >= task.TaskData.TaskTargetAmount;
}

// The highest level that the player has reached, or the lowest there is.
const PlayerLevel* ContentFor(const std::vector<PlayerLevel>& levels, int level) {
    const PlayerLevel* best = nullptr;
    for (const PlayerLevel& entry : levels) {
        const bool isReached = entry.Level <= level;
        // The order of the list doesn't matter. With entries for levels 1, 5 and 10, a player at
        // level 7 gets 5. With only 5 and 10, a player at level 3 gets 5, the lowest.
        const bool isBetter = !best || (isReached ? entry.Level > best->Level || best->Level > level
                                                  : best->Level > level && entry.Level < best->Level);
        if (isBetter) best = &entry;
    }
    // Null only if the list is empty.
    return best;
}

GameEventTaskSectorData MakeSector(const Sector& sector, int index) {
    GameEventTaskSectorData data{.SectorIndex = index};
    // If no pack can be drawn, the sector is still returned without tasks, so that the index of
    // each sector stays equal to its place in the list.
    if (const TaskPack* pack = Randomizer::GetWeightedElement(sector.TaskPacks, &TaskPack::Weight)) {
        data.SectorScore = pack->Score;
        data.Difficulty = pack->Difficulty;
        for (const TreasureMapTask& task : pack->Tasks)
            data.GameEventTaskProgressData.push_back({.TaskData = task});
    }
    return data;
}

}  // namespace

void GameEventTaskDataHandler::OnInitialize() {
    // This picks up an event that was already running when the location was loaded. TryStartTimer
    // does nothing if there is none or if it is already connected.
    Subscribe(LocationManager().Loader().Instantiated(), on<&GameEventTaskDataHandler::TryStartTimer>(this));
}

Link<TreasureMapEventSettings> GameEventTaskDataHandler::Settings() const {
    return DesignModelManager().TreasureMapEventSettings();
}

// --- when ---

const ScheduleEntity* GameEventTaskDataHandler::TopSchedule() const {
    const std::vector<ScheduleEntity>& schedule = Settings()->Schedule;
    const DateTime now = DateHelper::TimeUtcNow();
    const auto current =
        std::ranges::find_if(schedule, [&](const ScheduleEntity& entry) { return entry.IsRunning(now); });
    // If entries overlap, the first in the list wins. The pointer leads into the settings, so it
    // should be used at once and not kept.
    return current != schedule.end() ? &*current : nullptr;
}

bool GameEventTaskDataHandler::IsAvailableByLevel() const {
    const std::vector<PlayerLevel>& levels = Settings()->Levels;
    // The test for an empty list must come first, since there is no smallest element to take from
    // it.
    return !levels.empty() &&
           GameValuesManager().Level().Value() >= std::ranges::min(levels, {}, &PlayerLevel::Level).Level;
}

bool GameEventTaskDataHandler::IsAvailableByProgress() const {
    return LocationManager().ScenarioProgress().IsCompleted(
        ValueOf<LocationType>(Settings()->LocationType).value_or(LocationType::Location_None),
        Settings()->ScenarioId);
}

bool GameEventTaskDataHandler::TryInitEvent() {
    const ScheduleEntity* schedule = TopSchedule();
    // The last EventId is kept after a reset, so a schedule entry that has been played can't start
    // a second time while it is still running. The schedule is tested for null before its Id is
    // read.
    if (!IsEventStateNone() || !schedule || schedule->Id == Data().EventId || !DateHelper::IsConfirmed() ||
        !IsAvailableByLevel() || !IsAvailableByProgress())
        return false;
    // There is content to begin with, since IsAvailableByLevel has already made sure that the list
    // of levels isn't empty.
    Begin();
    WindowsManager().Open(WindowType::UI_Window_EventTasksIntro);
    return true;
}

void GameEventTaskDataHandler::Begin() {
    const Link<TreasureMapEventSettings> settings = Settings();
    const PlayerLevel* content = ContentFor(settings->Levels, GameValuesManager().Level().Value());
    if (!content) return;
    // FreeSpinsCollectedCount is the number of free spins granted so far, FreeSpinsCount the
    // number not yet used. The first is granted at the start, so the next is due one refill time
    // later. LastRewardUserSeen starts below 0, the smallest count of reached chests.
    GameEventTasksProgressData run{.StartTime = DateHelper::TimeUtcNow(),
                                   .FreeSpinsCollectedCount = 1,
                                   .FreeSpinsCount = 1,
                                   .LastRewardUserSeen = -1};
    for (const Sector& sector : content->Sectors)
        run.AllSectorsData.push_back(MakeSector(sector, int(run.AllSectorsData.size())));
    // Shared by all chests of the run, so that no two of them hold the same unique reward.
    std::vector<std::string> assigned;
    for (const TreasureMapScoreReward& entry : content->Rewards)
        run.TreasureMapReward.push_back(GenerateReward(entry, assigned));
    // Sorted only after the draw, so unique rewards are dealt out in the order of the
    // configuration. ClaimReward takes its index from the sorted list.
    std::ranges::stable_sort(run.TreasureMapReward, {}, &GameEventTasksReward::RequiredScore);
    Run() = std::move(run);
    const ScheduleEntity* schedule = TopSchedule();
    Data().EventId = schedule ? schedule->Id : Guid();
    // Set before the listeners are called, so that they already find an active event.
    Data().State = GameEventTaskState::Active;
    _onEventStarted.Invoke();
    // Active is what gets stored, but listeners are told Intro.
    SetState(GameEventTaskState::Active, GameEventTaskState::Intro);
    // Has to come last, since it returns at once unless the event is active.
    TryStartTimer();
}

// Each placeholder becomes one of the unique rewards, which the player can get only once. When none is left,
// a chest without placeholders is drawn. If there is none, a placeholder gives what it is swapped for in the
// configuration, or nothing.
GameEventTasksReward GameEventTaskDataHandler::GenerateReward(const TreasureMapScoreReward& entry,
                                                              std::vector<std::string>& assigned) {
    std::vector<ResourceAmount> unique = SortedByOrder(Settings()->UniqueRewards);
    // Drops what was claimed in an earlier run, what another chest of this run holds and what the
    // player owns for good. Entries without a resource go too, so the code below can read the
    // resource of what remains without a check.
    std::erase_if(unique, [&](const ResourceAmount& reward) {
        const auto has = [&](const std::vector<std::string>& names) {
            return !reward.Resource || Contains(names, reward.Resource->AssetName);
        };
        return has(Data().UniqueResourceClaimed) || has(assigned) ||
               FlyingEffectsManager().BufferData().IsOwnedForGood(
                   DesignModelExtension::ToGameValue(reward.Resource));
    });
    // A copy, because chests may be struck from it below.
    std::vector<TreasureMapRewardWeight> weights = entry.RewardWeights;
    const auto* drawn = Randomizer::GetWeightedElement(weights, &TreasureMapRewardWeight::Weight);
    if (drawn && HasPlaceholder(*drawn) && unique.empty()) {
        // If every chest has a placeholder, none is struck and the second draw is made from all of
        // them. Otherwise it is made only from those without.
        if (!std::ranges::all_of(weights, HasPlaceholder)) std::erase_if(weights, HasPlaceholder);
        // Must be drawn again after the list has changed, since the old pointer led into it.
        drawn = Randomizer::GetWeightedElement(weights, &TreasureMapRewardWeight::Weight);
    }
    GameEventTasksReward chest{.RequiredScore = entry.Score};
    // The chest stays in the list with its score but without content.
    if (!drawn) return chest;
    chest.RewardType = drawn->Type;
    for (ResourceAmount item : drawn->Items) {
        if (IsPlaceholder(item) && !unique.empty()) {
            // Unique rewards take turns by Order, going on from the last one given, even across
            // runs. After 2, with 1, 3 and 4 left, it is 3. If 3 is gone as well, it starts again
            // at the first one left, which is 1 and not 4.
            auto next = std::ranges::find(unique, Data().LastUniqueResourceOrder + 1, &ResourceAmount::Order);
            if (next == unique.end()) next = unique.begin();
            item = *next;
            Data().LastUniqueResourceOrder = item.Order;
            assigned.push_back(item.Resource->AssetName);
            // Removed so that a second placeholder in this chest gets a different reward. `item`
            // is a copy by now, so losing the entry doesn't matter.
            unique.erase(next);
        } else if (IsPlaceholder(item) && !item.Resource->InstantResourceSwap) {
            // Also reached when an earlier placeholder of the same chest took the last unique
            // reward.
            continue;
        }
        chest.Reward.push_back(DesignModelExtension::ToModel(item));
    }
    return chest;
}

// `state` is stored, while `told` is what listeners hear; they differ only when an event begins.
// The data is updated before the listeners are called, so they read the new state.
void GameEventTaskDataHandler::SetState(GameEventTaskState state, GameEventTaskState told) {
    Data().State = state;
    DataUpdated(true);
    _onGameEventStateUpdated.Invoke(told);
    _onSaveToServerProgress.Invoke();
}

int GameEventTaskDataHandler::TimeLeftEvent() const {
    // Counted from the moment this player began, not from the schedule, so a run that starts late
    // still gets its full duration.
    return IsEventActive() ? DateHelper::SecondsLeft(Progress().StartTime + Settings()->Duration) : 0;
}

int GameEventTaskDataHandler::TimeLeftFreeSpin() const {
    if (!IsEventActive()) return 0;
    // The next free spin is due after as many refill times as spins were granted. With a refill
    // time of 4 hours and 3 granted, that is 12 hours after the start.
    return DateHelper::SecondsLeft(
        Progress().StartTime +
        Duration::Seconds(Settings()->SpinRefillTime.TotalSeconds() * Progress().FreeSpinsCollectedCount));
}

void GameEventTaskDataHandler::TryStartTimer() {
    // Connecting twice would count every resource and order twice.
    if (!IsEventActive() || IsTimerActivated()) return;
    using This = GameEventTaskDataHandler;
    AllGameValuesHandler& values = GameValuesManager().All();
    // Everything is kept in _sources, so that one Clear stops both the clock and the counting when
    // the event ends.
    _sources.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(), on<&This::OnSecondTick>(this));
    _sources.Add(values.OnResourceAdded(), on<&This::OnResourceAdded>(this));
    _sources.Add(values.OnResourceRemoved(), on<&This::OnResourceRemoved>(this));
    _sources.Add(LocationManager().DataHandler().OnResourceSpendCallback, on<&This::OnResourceSpend>(this));
    _sources.Add(LocationManager().OrderBoard().OnOrderCompleted, on<&This::OnOrderCompleted>(this));
    // Looks at the clock at once, to grant spins or end an event whose time ran out in the
    // meantime. It comes after the subscriptions because ending the event has to clear them.
    OnSecondTick();
}

void GameEventTaskDataHandler::OnSecondTick() {
    _onSecondTickCallback.Invoke();
    if (TimeLeftFreeSpin() <= 0) CheckFreeSpinsAmount();
    // Comes after the free spins, so those due before the end are still granted. While the clock
    // isn't confirmed, the event stays open with no time left, and a later tick ends it.
    if (TimeLeftEvent() <= 0 && DateHelper::IsConfirmed()) OnEventFinished();
}

void GameEventTaskDataHandler::CheckFreeSpinsAmount() {
    const double refill = Settings()->SpinRefillTime.TotalSeconds();
    // Without a refill time there are no further free spins, and the division below would be by
    // zero.
    if (refill <= 0) return;
    // Time after the end of the event earns nothing, however late the player returns.
    const Duration run = std::min(DateHelper::TimeUtcNow() - Progress().StartTime, Settings()->Duration);
    const double passed = run.TotalSeconds() - refill * Progress().FreeSpinsCollectedCount;
    // Makes up for all spins missed. With a refill time of 4 hours, 1 granted and 13 hours gone, 9
    // hours are open and 9 / 4 rounds up to 3. That makes 4 granted, and the next is due at 16
    // hours. The upper limit keeps the number within the range of int.
    const int spins = int(std::clamp(std::ceil(passed / refill), 0.0, 1e6));
    if (spins <= 0) return;
    Run().FreeSpinsCollectedCount += spins;
    Run().FreeSpinsCount += spins;
    // New free spins also bring the price of a paid spin back to the first step.
    Run().UserSpinsCount = 0;
    DataUpdated();
    _onProgressUpdated.Invoke();
}

void GameEventTaskDataHandler::OnEventFinished() {
    // Cleared first, so that no further tick can finish the event a second time.
    _sources.Clear();
    ++Data().CompletedEventsCount;
    SetState(GameEventTaskState::Complete, GameEventTaskState::Complete);
}

void GameEventTaskDataHandler::OnEventReset() {
    // Only the state is reset. The EventId and the claimed unique rewards stay, since the next
    // start depends on them.
    _sources.Clear();
    SetState(GameEventTaskState::None, GameEventTaskState::None);
}

// --- progress ---

void GameEventTaskDataHandler::OnResourceAdded(GameValue value, int amount) {
    UpdateProgress(TreasureMapTaskType::Collect, value, amount);
}

void GameEventTaskDataHandler::OnResourceRemoved(GameValue value, int amount) {
    UpdateProgress(TreasureMapTaskType::Spend, value, amount);
}

void GameEventTaskDataHandler::OnResourceSpend(MapObjectBase& object, GameValue value, int amount) {
    if (dynamic_cast<MapObjectBuildingCraft*>(&object))
        UpdateProgress(TreasureMapTaskType::SpendToCraft, value, amount);
}

void GameEventTaskDataHandler::OnOrderCompleted() {
    // An order has no resource to compare, so UpdateProgress goes by the type of the task alone.
    UpdateProgress(TreasureMapTaskType::OrderBoardTasks, GameValue::None, 1);
}

void GameEventTaskDataHandler::UpdateProgress(TreasureMapTaskType type, GameValue value, int amount) {
    // Only the selected sector makes progress. What the player does before the first spin, or
    // after the sector is completed, is not counted.
    const auto sector = std::ranges::find(Run().AllSectorsData, true, &GameEventTaskSectorData::IsSelected);
    if (sector == Run().AllSectorsData.end() ||
        sector->GameEventTaskSectorStatus == GameEventTaskSectorStatus::Completed)
        return;
    bool isUpdated = false, isAnyCompleted = false;
    for (GameEventSectorTaskProgress& task : sector->GameEventTaskProgressData) {
        const TreasureMapTask& goal = task.TaskData;
        const bool isMeant = type == TreasureMapTaskType::OrderBoardTasks ||
                             DesignModelExtension::ToGameValue(goal.Resource) == value;
        if (goal.Type != type || !isMeant) continue;
        // Noted before the change, so that a completion is reported only when a task crosses its
        // target and not again on later events.
        const bool wasDone = IsDone(task);
        // Stops at the target: 8 claimed and 5 more give 10 if 10 are wanted.
        task.ClaimedProgress = std::min(task.ClaimedProgress + amount, goal.TaskTargetAmount);
        isUpdated = true;
        isAnyCompleted = isAnyCompleted || (IsDone(task) && !wasDone);
    }
    if (!isUpdated) return;
    if (std::ranges::all_of(sector->GameEventTaskProgressData, IsDone)) {
        // The score and this status must change together, since the status is what keeps the score
        // from being added again.
        sector->GameEventTaskSectorStatus = GameEventTaskSectorStatus::Completed;
        Run().TotalScore += sector->SectorScore;
    }
    DataUpdated();
    if (isAnyCompleted) _onTaskCompleted.Invoke();
    _onProgressUpdated.Invoke();
    _onSaveToServerProgress.Invoke();
}

// --- the wheel ---

const GameEventTaskSectorData* GameEventTaskDataHandler::SelectedSectorData() const {
    const std::vector<GameEventTaskSectorData>& sectors = Progress().AllSectorsData;
    const auto selected = std::ranges::find(sectors, true, &GameEventTaskSectorData::IsSelected);
    return selected != sectors.end() ? &*selected : nullptr;
}

ResourceAmountModel GameEventTaskDataHandler::CurrentSpinCost() const {
    const std::vector<SpinCost> costs = SortedByOrder(Settings()->SpinCosts);
    if (costs.empty()) return {};
    // The price rises with each paid spin and stays at the last step: with 3 costs, both the third
    // and the sixth paid spin use index 2.
    const SpinCost& cost = costs[size_t(std::clamp(Progress().UserSpinsCount, 0, int(costs.size()) - 1))];
    return DesignModelExtension::ToModel(cost.Resource, cost.Cost);
}

// Those that aren't finished, without the one that is selected.
std::vector<int> GameEventTaskDataHandler::OtherSectors() const {
    std::vector<int> others;
    for (const GameEventTaskSectorData& sector : Progress().AllSectorsData) {
        if (!sector.IsSelected && sector.GameEventTaskSectorStatus != GameEventTaskSectorStatus::Completed)
            others.push_back(sector.SectorIndex);
    }
    return others;
}

int GameEventTaskDataHandler::SelectSector() {
    // -1 means that no sector was chosen and nothing was paid.
    if (!CanSpin()) return -1;
    if (FreeSpinsCount() > 0) {
        --Run().FreeSpinsCount;
    } else {
        // Read before UserSpinsCount goes up, or the player would pay the price of the next step.
        const ResourceAmountModel cost = CurrentSpinCost();
        AllGameValuesHandler& values = GameValuesManager().All();
        if (cost.Amount > 0 && !values.IsEnough(cost.Resource, cost.Amount)) return -1;
        // Stops at the index of the last cost: with 3 costs it goes 0, 1, 2 and stays there.
        if (Run().UserSpinsCount < int(Settings()->SpinCosts.size()) - 1) ++Run().UserSpinsCount;
        if (cost.Amount > 0) values.Remove(cost.Resource, cost.Amount);
    }

    const int chosen = Randomizer::GetRandomElement(OtherSectors());
    for (GameEventTaskSectorData& sector : Run().AllSectorsData) {
        // Also deselects the former sector, so that only one is selected at a time. That one keeps
        // its progress and can be drawn again later.
        sector.IsSelected = sector.SectorIndex == chosen;
        if (sector.IsSelected && sector.GameEventTaskSectorStatus == GameEventTaskSectorStatus::Locked)
            sector.GameEventTaskSectorStatus = GameEventTaskSectorStatus::Active;
    }
    DataUpdated(true);
    _onSaveToServerProgress.Invoke();
    return chosen;
}

// --- the chests ---

bool GameEventTaskDataHandler::CanClaimReward(const GameEventTasksReward& reward) const {
    return Progress().TotalScore >= reward.RequiredScore && !reward.IsClaimed;
}

void GameEventTaskDataHandler::RememberUnique(const std::vector<ResourceAmountModel>& rewards) {
    for (const ResourceAmountModel& reward : rewards) {
        // Compared as game values, because the chest holds converted rewards and no longer the
        // configured entries.
        const bool isUnique =
            std::ranges::any_of(Settings()->UniqueRewards, [&](const ResourceAmount& unique) {
                return DesignModelExtension::ToGameValue(unique.Resource) == reward.Resource;
            });
        if (isUnique) Data().UniqueResourceClaimed.emplace_back(NameOf(reward.Resource));
    }
}

void GameEventTaskDataHandler::ClaimReward(size_t index) {
    if (index >= Run().TreasureMapReward.size()) return;
    GameEventTasksReward& chest = Run().TreasureMapReward[index];
    if (!CanClaimReward(chest)) return;
    // Marked and stored before the window opens, so a second call for the same chest returns
    // above.
    chest.IsClaimed = true;
    RememberUnique(chest.Reward);
    DataUpdated(true);
    auto reward =
        std::make_shared<WindowRewardData>(chest.Reward, RewardSource{LocationOpenType::WindowEventTasks});
    reward->Back = whileAlive(this, [this] { OpenEventWindow(); });
    WindowsManager().Open(WindowType::UI_Window_Rewards, reward);
}

std::vector<ResourceAmountModel> GameEventTaskDataHandler::GetUnclaimedReward() const {
    std::vector<ResourceAmountModel> rewards;
    for (const GameEventTasksReward& chest : Progress().TreasureMapReward) {
        if (!CanClaimReward(chest)) continue;
        for (const ResourceAmountModel& reward : chest.Reward)
            Combine(rewards, reward);
    }
    return rewards;
}

void GameEventTaskDataHandler::ClaimRemainingReward() {
    // Has to be gathered before the chests are marked, since CanClaimReward refuses a chest that
    // is already claimed.
    const std::vector<ResourceAmountModel> rewards = GetUnclaimedReward();
    // Chests that the score doesn't reach stay unclaimed.
    for (GameEventTasksReward& chest : Run().TreasureMapReward)
        chest.IsClaimed = chest.IsClaimed || CanClaimReward(chest);
    RememberUnique(rewards);
    DataUpdated(true);
    if (!rewards.empty()) {
        WindowsManager().Open(
            WindowType::UI_Window_Rewards,
            std::make_shared<WindowRewardData>(rewards, RewardSource{LocationOpenType::WindowEventTasks}));
    }
    // During a running event this only claims what has been reached. Once the event is complete,
    // it also resets the state, even if there was nothing left to claim.
    if (IsEventStateComplete()) OnEventReset();
}

int GameEventTaskDataHandler::GetCompletedRewardsCount() const {
    return int(std::ranges::count_if(Progress().TreasureMapReward, [&](const GameEventTasksReward& chest) {
        // Counts the chests whose score is reached, whether they were claimed or not.
        return chest.RequiredScore <= Progress().TotalScore;
    }));
}

bool GameEventTaskDataHandler::IsAllRewardReceived() const {
    // Goes by score alone, so it is true even while reached chests wait to be claimed, and also
    // when the run has no chests.
    return GetCompletedRewardsCount() == int(Progress().TreasureMapReward.size());
}

void GameEventTaskDataHandler::UpdateLastRewardUserSeen() {
    // This is a number of chests and not an index, so it is to be compared with
    // GetCompletedRewardsCount.
    Run().LastRewardUserSeen = GetCompletedRewardsCount();
    DataUpdated();
}

void GameEventTaskDataHandler::OpenEventWindow() {
    if (WindowsManager().CurrentType() == WindowType::UI_Window_EventTasks) return;
    WindowsManager().Open(WindowType::UI_Window_EventTasks);
}

}  // namespace game

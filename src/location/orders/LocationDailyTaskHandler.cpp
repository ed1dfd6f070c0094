/*
 * Keeps one task per UTC day in the player's profile block, with its sub-tasks and their progress.
 * Task() is the way in: it hands out the stored task or, once the day has changed, puts an
 * uncollected reward aside and generates the next task. Listen() ties game events to Count(),
 * which moves the matching sub-tasks on and reports what is completed. The tick each second calls
 * Task() too, so the day changes even while the player does nothing.
 */
#include "location/orders/LocationDailyTaskHandler.h"

#include <algorithm>
#include <utility>

#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "core/utils/Randomizer.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/orders/RequestRules.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

DailySubTaskData ToData(const DailySubTask& task) {
    return {.Order = task.Order,
            .Type = task.Type,
            .ResourceId = task.Resource ? task.Resource->Id : Guid(),
            .ResourceAmount = task.ResourceAmount,
            .BuildingAssetName = task.BuildingAssetName,
            .OrderBoardTasksAmount = task.OrderBoardTasksAmount};
}

}  // namespace

// --- today's task ---

bool LocationDailyTaskHandler::IsOver(const DailyTaskData& task) const {
    // If the clock was wrong, the task may also start in the future.
    return DateHelper::IsConfirmed() &&
           DateHelper::StartOfDay(task.StartTime) != DateHelper::StartOfDay(DateHelper::TimeUtcNow());
}

// No plain getter: on a new day it writes the profile and calls OnTaskReady. The pointer leads
// into the profile data, where the next task is written over this one, so fetch it anew rather
// than keep it.
const DailyTaskData* LocationDailyTaskHandler::Task() {
    DailyTaskData& task = Data().DailyTaskData;
    if (task.IsReady && !IsOver(task)) return &task;
    // Has to come before the assignment below, which overwrites the rewards of the old task.
    SettleLastDay();
    // Built apart, so that the stored task stays as it is when nothing can be generated; the next
    // call then tries again.
    DailyTaskData next;
    if (!Generate(next)) return nullptr;
    next.StartTime = DateHelper::TimeUtcNow();
    next.IsReady = true;
    task = std::move(next);
    DataUpdated(true);
    OnTaskReady.Invoke(std::string(task.Character));
    return &task;
}

// Keeps the reward of a past day whose task was completed, but not collected.
void LocationDailyTaskHandler::SettleLastDay() {
    DailyTaskData& task = Data().DailyTaskData;
    // The exchange stands last, so the flag is set only for a finished task of a past day. Once
    // set, it keeps a second call from adding the same rewards again.
    if (!task.IsReady || !IsOver(task) || !task.IsComplete || std::exchange(task.IsRewardCollected, true))
        return;
    for (const ResourceAmountModel& reward : task.Rewards)
        Combine(Data().DelayedRewards, reward);
    DataUpdated(true);
}

// A preset for the level goes first; without one the task is drawn by chance. False means that
// there is no sub-task to offer.
bool LocationDailyTaskHandler::Generate(DailyTaskData& task) {
    const GameObjectsSettings& settings = *DesignModelManager().GameObjectsSettings.Settings();
    const int level = GameValuesManager().Level().Value();
    if (const auto* preset =
            NextPreset(settings.DailyTasks, level, Data().LevelOrder, Data().OrderIdxPreset)) {
        task.Level = (*preset)->Level;
        task.Character = (*preset)->Character;
        task.Rewards = DesignModelExtension::ToModel((*preset)->Rewards);
        std::ranges::transform((*preset)->SubTasks, std::back_inserter(task.SubTasks), ToData);
        return !task.SubTasks.empty();
    }

    const auto& levels = settings.DailyTaskGenerationLevels;
    if (levels.empty()) {
        MVC::Log::Info(Channel::DailyTask, "[LocationDailyTaskHandler] DailyTasksSettings is empty");
        return false;
    }
    const auto levelOf = [](const auto& entry) { return entry->Level; };
    // Players above the highest configured level get the entry of that level: with entries for 5,
    // 10 and 20, level 27 becomes 20. Below that the level has to match exactly, so level 7 finds
    // nothing and there is no task.
    task.Level = std::min(level, std::ranges::max(levels, {}, levelOf)->Level);
    const auto entry = std::ranges::find(levels, task.Level, levelOf);
    if (entry == levels.end()) {
        MVC::Log::Info(Channel::DailyTask,
                       "[LocationDailyTaskHandler] Can't find task from generation by level: {0}",
                       task.Level);
        return false;
    }
    task.SubTasks = DrawSubTasks((*entry)->SubTasks);
    for (const auto* tier : {&(*entry)->RewardsTier1, &(*entry)->RewardsTier2, &(*entry)->RewardsTier3}) {
        if (!tier->empty())
            task.Rewards.push_back(DesignModelExtension::ToModel(Randomizer::GetRandomElement(*tier)));
    }
    task.Character = Randomizer::GetRandomElement((*entry)->Characters);
    return !task.SubTasks.empty();
}

// Three of them, in any order, and nothing that the player can't get hold of or has no building for.
std::vector<DailySubTaskData> LocationDailyTaskHandler::DrawSubTasks(
    std::vector<DailySubTask> candidates) const {
    constexpr size_t Most = 3;
    Supplies supplies(*this);
    const auto isRuin = [this](std::string_view building) {
        const MapObjectBase* object = LocationManager().DataHandler().TryGet(building);
        return object && !object->IsReconstructed();
    };
    std::erase_if(candidates, [&](const DailySubTask& task) {
        // Decided by the board alone, before the lines below turn to the resource.
        if (task.Type == DailyTaskType::OrderBoardTasks) return isRuin("Building_OrderBoard");
        return isRuin(task.BuildingAssetName) ||
               !supplies.Take(DesignModelExtension::ToGameValue(task.Resource), task.ResourceAmount);
    });
    // Shuffled after the sifting, so that the cut takes a random choice of what is possible: of 7
    // candidates with 2 sifted out, 3 of the other 5 remain. The minimum keeps resize from adding
    // blank entries when fewer than three are left.
    Randomizer::Randomize(candidates);
    candidates.resize(std::min(candidates.size(), Most));
    std::vector<DailySubTaskData> tasks;
    std::ranges::transform(candidates, std::back_inserter(tasks), ToData);
    return tasks;
}

int LocationDailyTaskHandler::TimeToUpdate() const {
    return DateHelper::SecondsLeft(DateHelper::EndOfDay(DateHelper::TimeUtcNow()));
}

// --- the reward ---

void LocationDailyTaskHandler::CollectReward() {
    // Keeps SettleLastDay() from putting the same rewards aside when the day is over.
    Data().DailyTaskData.IsRewardCollected = true;
    DataUpdated(true);
    OnRewardCollected.Invoke();
}

std::vector<ResourceAmountModel> LocationDailyTaskHandler::GetDelayedRewards() {
    // A day that has ended since the last call is settled first, so its reward is in the list. The
    // result is a copy and outlives ClearDelayedRewards().
    SettleLastDay();
    return Data().DelayedRewards;
}

void LocationDailyTaskHandler::ClearDelayedRewards() {
    Data().DelayedRewards.clear();
    DataUpdated(true);
}

// --- what the player does ---

void LocationDailyTaskHandler::OnInitialize() {
    Subscribe(LocationManager().Loader().Instantiated(),
              on<&LocationDailyTaskHandler::OnLocationInstantiated>(this));
}

// The neighbour waits at home, but what the player does elsewhere counts as well.
void LocationDailyTaskHandler::OnLocationInstantiated() {
    // Looks at the stored data rather than calling Task(), which could generate a task and
    // announce it here.
    if (Data().DailyTaskData.IsReady && !IsOver(Data().DailyTaskData)) Listen();
}

void LocationDailyTaskHandler::PostInitialize() {
    const DailyTaskData* task = Task();
    if (!task) return;
    Listen();
    if (!task->IsComplete || !task->IsRewardCollected) OnTaskReady.Invoke(std::string(task->Character));
}

void LocationDailyTaskHandler::Listen() {
    using This = LocationDailyTaskHandler;
    // Subscribing twice would count each gain twice. OnDispose() empties the list, after which
    // listening can begin again.
    if (!_subscriptions.IsEmpty()) return;
    AllGameValuesHandler& values = GameValuesManager().All();
    _subscriptions.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                       on<&This::OnSecondTick>(this));
    _subscriptions.Add(values.OnResourceAdded(), on<&This::OnResourceAdded>(this));
    _subscriptions.Add(values.OnResourceRemoved(), on<&This::OnResourceRemoved>(this));
    _subscriptions.Add(LocationManager().OrderBoard().OnOrderCompleted, on<&This::OnOrderCompleted>(this));
    _subscriptions.Add(LocationManager().DataHandler().OnCraftResourceAdded, on<&This::OnCraftAdded>(this));
}

void LocationDailyTaskHandler::OnSecondTick() {
    Task();
    OnSecondTickCallback.Invoke(TimeToUpdate());
}

// Count() compares the type before it calls `amountOf`, so sub-tasks for the order board don't get
// here.
GameValue LocationDailyTaskHandler::ResourceOf(const DailySubTaskData& task) const {
    const auto resource = DesignModelManager().GameObjectsSettings.GetResourcesSettings(task.ResourceId);
    return DesignModelExtension::ToGameValue(resource);
}

void LocationDailyTaskHandler::Count(DailyTaskType type, auto amountOf) {
    // Brings the task up to date first, so that what happens just after midnight counts for the
    // new day.
    if (!Task()) return;
    DailyTaskData& task = Data().DailyTaskData;
    bool isAnyCompleted = false;
    for (DailySubTaskData& part : task.SubTasks) {
        const int amount = part.IsComplete || part.Type != type ? 0 : amountOf(part);
        if (amount <= 0) continue;
        // May go past the goal: 8 of 10 plus 5 gives 13 and completes it. A completed sub-task is
        // skipped from then on.
        part.CompletedResourceAmount += amount;
        part.IsComplete = part.CompletedResourceAmount >= part.Needed();
        isAnyCompleted |= part.IsComplete;
        DataUpdated(true);
    }
    if (!isAnyCompleted) return;
    OnSubTaskCompleted.Invoke();
    // Reached only when a sub-task has just been completed, so OnTaskCompleted comes once for a
    // task.
    if (!std::ranges::all_of(task.SubTasks, &DailySubTaskData::IsComplete)) return;
    task.IsComplete = true;
    OnTaskCompleted.Invoke();
}

void LocationDailyTaskHandler::OnResourceAdded(GameValue resource, int amount) {
    Count(DailyTaskType::Collect,
          [&](const DailySubTaskData& task) { return ResourceOf(task) == resource ? amount : 0; });
}

void LocationDailyTaskHandler::OnResourceRemoved(GameValue resource, int amount) {
    Count(DailyTaskType::Spend,
          [&](const DailySubTaskData& task) { return ResourceOf(task) == resource ? amount : 0; });
}

void LocationDailyTaskHandler::OnOrderCompleted() {
    Count(DailyTaskType::OrderBoardTasks, [](const DailySubTaskData&) { return 1; });
}

void LocationDailyTaskHandler::OnCraftAdded(GameValue product) {
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(product));
    if (!settings) return;
    // Counts the ingredients, not the product: if the recipe takes 3 of the wanted resource, the
    // sub-task moves on by 3. A resource that isn't in the recipe gives 0, which Count() passes
    // over.
    Count(DailyTaskType::SpendToCraft, [&](const DailySubTaskData& task) {
        const auto& recipe = settings->CraftResources;
        const auto used = std::ranges::find_if(recipe, [&](const ResourceAmount& ingredient) {
            return DesignModelExtension::ToGameValue(ingredient.Resource) == ResourceOf(task);
        });
        return used != recipe.end() ? used->Amount : 0;
    });
}

}  // namespace game

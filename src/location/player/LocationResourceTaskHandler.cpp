/*
 * Counts the debris that is removed in a location against the tasks configured for it, and gives
 * out what has been earned. Progress is kept by the name of the main location and then by the
 * order of the task, so a sub-location works on the record of its parent. OnMapObjectRemoved
 * raises the amounts, the questions compare them with the configuration at the moment of asking,
 * and the Take methods mark a reward as collected before they return it. Questions read through
 * Current, which may be null, while counting and collecting in the loaded location go through
 * GetLocationTasksData, which makes the record when there is none.
 */
#include "location/player/LocationResourceTaskHandler.h"

#include <algorithm>
#include <utility>

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"

namespace game {
namespace {

// These names are compared with the Type of a removed object, and are stored in the progress to
// tell later which debris it was counted for.
std::vector<std::string> DebrisOf(const ResourceTaskProposal& task) {
    std::vector<std::string> names;
    for (const Link<Debris>& debris : task.RequiredDebris)
        names.push_back(debris->AssetName);
    return names;
}

std::vector<ResourceTaskProposal> SortedTasks(const ResourceTask& settings) {
    auto tasks = settings.CommonProposals;
    // Stable, so tasks with the same order stay as the configuration lists them. The sort works on
    // a copy and leaves the shared settings as they are.
    std::ranges::stable_sort(tasks, {}, &ResourceTaskProposal::Order);
    return tasks;
}

}  // namespace

void LocationResourceTaskHandler::OnInitialize() {
    Subscribe(LocationManager().Loader().Initialized(),
              on<&LocationResourceTaskHandler::OnLocationLoaded>(this));
    Subscribe(LocationManager().DataHandler().OnMapObjectRemoved,
              on<&LocationResourceTaskHandler::OnMapObjectRemoved>(this));
}

// While the player travels, what is cleared still counts for the location that he leaves.
LocationType LocationResourceTaskHandler::TaskLocation() const {
    const LocationType location = LocationManager().Loader().LoadedLocation();
    const LocationType parent = LocationManagementHandler::GetParentSubLocation(location);
    // Location_None as the parent means that the location is a main one and stands for itself.
    return parent == LocationType::Location_None ? location : parent;
}

Link<ResourceTask> LocationResourceTaskHandler::ResourceTaskSettings() const {
    return DesignModelManager().GameObjectsSettings.GetResourceTaskSettings(NameOf(TaskLocation()));
}

std::vector<ResourceTaskProposal> LocationResourceTaskHandler::TasksData() const {
    return SortedTasks(*ResourceTaskSettings());
}

// --- progress ---

// Older saves have the progress of a location in its own file.
ResourceTaskData& LocationResourceTaskHandler::GetLocationTasksData() {
    const std::string_view location = NameOf(TaskLocation());
    // The rest runs once for a location: after the Set below, this finds the record.
    if (ResourceTaskData* data = Data().ResourceTasksData.Find(location)) return *data;
    const LocationDataSave& save = LocationManager().LocationSaveData().Data();
    DataUpdated();
    return Data().ResourceTasksData.Set(location,
                                        {save.ResourcesTasks, save.isResourcesTaskRewardsCollected});
}

int LocationResourceTaskHandler::ProgressAmount(int order) const {
    const ResourceTaskData* data = Current();
    // Null both before the location has a record and before the first debris of the task was
    // cleared. Either way the amount is 0.
    const ResourceTaskItemData* task = data ? data->ResourcesTasks->Find(order) : nullptr;
    return task ? task->Amount : 0;
}

bool LocationResourceTaskHandler::IsCollected(int order) const {
    const ResourceTaskData* data = Current();
    const ResourceTaskItemData* task = data ? data->ResourcesTasks->Find(order) : nullptr;
    return task && task->IsRewardCollected;
}

bool LocationResourceTaskHandler::IsReadyToCollect(const ResourceTaskProposal& task) const {
    // The amount is not capped, hence the comparison with "at least": 12 cleared of 10 is ready
    // just as 10 of 10, until the reward is collected.
    return ProgressAmount(task.Order) >= task.RequiredDebrisAmount && !IsCollected(task.Order);
}

bool LocationResourceTaskHandler::IsAnyTaskReadyToCollect() const {
    const auto settings = ResourceTaskSettings();
    return std::ranges::any_of(settings->CommonProposals,
                               [&](const ResourceTaskProposal& task) { return IsReadyToCollect(task); });
}

bool LocationResourceTaskHandler::IsSpecialRewardAvailable() const {
    const auto settings = ResourceTaskSettings();
    return !IsResourceSpecialRewardClaimed() &&
           std::ranges::all_of(settings->CommonProposals, [&](const ResourceTaskProposal& task) {
               // Looks at the amounts only, not at whether the single rewards were collected. So
               // the grand prize can be taken while some of them still wait.
               return ProgressAmount(task.Order) >= task.RequiredDebrisAmount;
           });
}

bool LocationResourceTaskHandler::IsResourceSpecialRewardClaimed() const {
    const ResourceTaskData* data = Current();
    return data && data->IsResourcesTaskRewardsCollected;
}

void LocationResourceTaskHandler::OnLocationLoaded() {
    ResourceTaskItems& progress = *GetLocationTasksData().ResourcesTasks;
    for (const ResourceTaskProposal& task : TasksData()) {
        // Null for a task that was never begun, which then stays at 0.
        ResourceTaskItemData* data = progress.Find(task.Order);
        const std::vector<std::string> debris = DebrisOf(task);
        // The configuration no longer asks for what the player has cleared so far: the task counts as done.
        if (data && std::ranges::find_first_of(data->Type, debris) == data->Type.end())
            *data = {debris, task.RequiredDebrisAmount, data->IsRewardCollected};
    }
    // Told even when no task was altered, because the questions now answer for another location
    // than before.
    _onDataUpdated.Invoke();
}

void LocationResourceTaskHandler::OnMapObjectRemoved(MapObjectBase& object) {
    bool isCounted = false;
    const auto settings = ResourceTaskSettings();
    // Does not stop at the first match: an object whose type is in the lists of two tasks raises
    // both by one.
    for (const ResourceTaskProposal& task : settings->CommonProposals) {
        std::vector<std::string> debris = DebrisOf(task);
        if (!Contains(debris, object.Type())) continue;
        // The first piece of debris makes the entry of the task here.
        ResourceTaskItemData& data = (*GetLocationTasksData().ResourcesTasks)[task.Order];
        // Renewed with each piece, so that OnLocationLoaded compares the configuration with the
        // list that was in force at the last count.
        data.Type = std::move(debris);
        ++data.Amount;
        isCounted = true;
    }
    // Once for the object, however many tasks it has raised.
    if (isCounted) Changed();
}

void LocationResourceTaskHandler::Changed() {
    DataUpdated();
    _onDataUpdated.Invoke();
}

// --- rewards ---

std::vector<ResourceAmountModel> LocationResourceTaskHandler::TakeTaskReward(int order) {
    const auto settings = ResourceTaskSettings();
    const auto task = std::ranges::find(settings->CommonProposals, order, &ResourceTaskProposal::Order);
    // An order that is not configured, too little debris and a reward already taken all end here,
    // with nothing changed. A second call for the same task therefore returns nothing.
    if (task == settings->CommonProposals.end() || !IsReadyToCollect(*task)) return {};
    (*GetLocationTasksData().ResourcesTasks)[order].IsRewardCollected = true;
    // Comes after the mark, so that whoever listens already sees the reward as collected.
    Changed();
    return {DesignModelExtension::ToModel(task->RewardResource, task->RewardResourceAmount)};
}

std::vector<ResourceAmountModel> LocationResourceTaskHandler::TakeSpecialReward() {
    if (!IsSpecialRewardAvailable()) return {};
    // From here on IsSpecialRewardAvailable is false, which keeps the prize from being given
    // twice.
    GetLocationTasksData().IsResourcesTaskRewardsCollected = true;
    Changed();
    return DesignModelExtension::ToModel(ResourceTaskSettings()->SpecialProposals);
}

// The grand prize may have been taken before the others.
std::vector<ResourceAmountModel> LocationResourceTaskHandler::TakeRewardsOfClosed(LocationType location) {
    // Takes the location as it is given and not TaskLocation, since the closed one need not be the
    // loaded one.
    ResourceTaskData* data = Data().ResourceTasksData.Find(NameOf(location));
    if (!data) return {};
    const auto settings = DesignModelManager().GameObjectsSettings.GetResourceTaskSettings(NameOf(location));
    std::vector<ResourceAmountModel> rewards;
    // Stays true when a task was collected earlier, because that one is passed over by the
    // continue below. Only a task that is short of its amount, or was never begun, makes it false.
    bool isAllDone = true;
    for (const ResourceTaskProposal& task : SortedTasks(*settings)) {
        ResourceTaskItemData* progress = data->ResourcesTasks->Find(task.Order);
        if (progress && progress->IsRewardCollected) continue;
        if (progress && progress->Amount >= task.RequiredDebrisAmount) {
            progress->IsRewardCollected = true;
            Combine(rewards, DesignModelExtension::ToModel(task.RewardResource, task.RewardResourceAmount));
        } else {
            isAllDone = false;
        }
    }
    // Marks the prize as taken even when it was not earned, and keeps the old value to decide on
    // it. With two tasks full and a third at 4 of 10, the two rewards are returned without the
    // prize. A second call then returns nothing, as long as the progress stays the same.
    const bool isPrizeTaken = std::exchange(data->IsResourcesTaskRewardsCollected, true);
    if (isAllDone && !isPrizeTaken) {
        for (const ResourceAmountModel& reward : DesignModelExtension::ToModel(settings->SpecialProposals))
            Combine(rewards, reward);
    }
    Changed();
    return rewards;
}

}  // namespace game

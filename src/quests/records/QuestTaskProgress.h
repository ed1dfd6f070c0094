#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "quests/records/QuestTasks.h"

namespace game {

// How far the player is with a task of each kind. Saved with the open quests; the names stand in the files.

// A task that shows "3/5".
struct ITaskWithProgress {
    virtual ~ITaskWithProgress() = default;
    virtual int ClaimedProgressCount() const = 0;
    virtual int RequiredProgressCount() const = 0;
};

// One that counts resources.
struct IResourceTaskWithProgress : ITaskWithProgress {
    virtual GameValue RequiredResourceType() const = 0;
};

// The base of the progress of all kinds. Config() is the task, in its own class.
template <class Task, class... Interfaces>
struct TaskProgressOf : QuestTaskProgress, Interfaces... {
    const Task* Config() const { return dynamic_cast<const Task*>(QuestConfiguration.get()); }
};

// A task that is done when it has counted far enough. A limited one doesn't count any further.
template <class Task, bool IsLimited = false, class Interface = ITaskWithProgress>
struct CountedProgressOf : TaskProgressOf<Task, Interface> {
    int ClaimedProgressCount() const override { return _count; }
    int RequiredProgressCount() const override { return this->Config() ? this->Config()->Needed() : 0; }
    void SetClaimedProgressCount(int count) {
        _count = IsLimited ? std::min(count, RequiredProgressCount()) : count;
    }
    bool CompleteCondition() const override { return _count >= RequiredProgressCount(); }

private:
    int _count = 0;
};

template <class Task>
struct ResourceBaseTaskWithProgressProgress : CountedProgressOf<Task, true, IResourceTaskWithProgress> {
    GameValue RequiredResourceType() const override {
        return this->Config() ? this->Config()->RequiredResourceType : GameValue::None;
    }
};

// The task is read before the count, which it limits.
#define COUNTED_MEMBERS(T)                                                               \
    static constexpr auto members() {                                                    \
        return describe(base<QuestTaskProgress>(),                                       \
                        property(&T::ClaimedProgressCount, &T::SetClaimedProgressCount), \
                        "ClaimedProgressCount");                                         \
    }

struct ResourceCollectTaskWithProgressProgress : ResourceBaseTaskWithProgressProgress<ResourceCollectTask> {
    bool IsBuyButtonUsed() const override { return Config() && !Config()->IsSpecificSourceNeeded; }
    COUNTED_MEMBERS(ResourceCollectTaskWithProgressProgress)
};

struct ResourceSpendTaskWithProgressProgress : ResourceBaseTaskWithProgressProgress<ResourceSpendTask> {
    bool IsHintUsed() const override { return Config() && Config()->IsSpecificSourceNeeded; }
    COUNTED_MEMBERS(ResourceSpendTaskWithProgressProgress)
};

struct CraftPlaceTaskWithProgressProgress : ResourceBaseTaskWithProgressProgress<CraftPlaceTask> {
    COUNTED_MEMBERS(CraftPlaceTaskWithProgressProgress)
};

struct MapObjectRemoveTaskWithProgress : TaskProgressOf<MapObjectRemoveTask, ITaskWithProgress> {
    std::vector<Guid> RemovedObjectIds;

    int ClaimedProgressCount() const override { return int(RemovedObjectIds.size()); }
    int RequiredProgressCount() const override { return Config() ? Config()->Needed() : 0; }
    bool CompleteCondition() const override;

    static constexpr auto members() {
        return describe(base<QuestTaskProgress>(),
                        fields<&MapObjectRemoveTaskWithProgress::RemovedObjectIds>);
    }
};

struct MapObjectPlaceTaskProgress : CountedProgressOf<MapObjectPlaceTask> {
    std::vector<Guid> PlacedObjectIds;  // so that one that was stored and placed again counts once

    static constexpr auto members() {
        using T = MapObjectPlaceTaskProgress;
        return describe(base<QuestTaskProgress>(),
                        property(&T::ClaimedProgressCount, &T::SetClaimedProgressCount),
                        "ClaimedProgressCount", fields<&T::PlacedObjectIds>);
    }
};

// Counts the stages of the one object that it is about.
struct PlacedMapObjectReconstructTaskWithProgress : CountedProgressOf<PlacedMapObjectReconstructTask, true> {
    Guid PlacedObjectGuid;  // empty until one is placed

    static constexpr auto members() {
        using T = PlacedMapObjectReconstructTaskWithProgress;
        return describe(base<QuestTaskProgress>(),
                        property(&T::ClaimedProgressCount, &T::SetClaimedProgressCount),
                        "ClaimedProgressCount", fields<&T::PlacedObjectGuid>);
    }
};

struct SceneMapObjectReconstructTaskWithProgress : CountedProgressOf<SceneMapObjectReconstructTask> {
    COUNTED_MEMBERS(SceneMapObjectReconstructTaskWithProgress)
};

struct OpenFogTaskProgress : TaskProgressOf<OpenFogTask> {
    bool IsAreaOpened = false;

    bool CompleteCondition() const override { return IsAreaOpened; }

    static constexpr auto members() {
        return describe(base<QuestTaskProgress>(), fields<&OpenFogTaskProgress::IsAreaOpened>);
    }
};

struct SendOrderTaskProgress : CountedProgressOf<SendOrderTask> {
    COUNTED_MEMBERS(SendOrderTaskProgress)
};

struct DebrisRemoveTaskProgress : CountedProgressOf<DebrisRemoveTask> {
    COUNTED_MEMBERS(DebrisRemoveTaskProgress)
};

struct LocationSwitchTaskProgress : TaskProgressOf<LocationSwitchTask> {
    bool IsVisited = false;

    bool CompleteCondition() const override { return IsVisited; }

    static constexpr auto members() {
        return describe(base<QuestTaskProgress>(), fields<&LocationSwitchTaskProgress::IsVisited>);
    }
};

struct EvolutionBuildingReconstructTaskProgress : CountedProgressOf<EvolutionBuildingReconstructTask> {
    COUNTED_MEMBERS(EvolutionBuildingReconstructTaskProgress)
};

#undef COUNTED_MEMBERS

// A fresh record for a task. Throws std::out_of_range for a kind that does not exist.
std::shared_ptr<QuestTaskProgress> MakeTaskProgress(std::shared_ptr<QuestTask> task);

}  // namespace game

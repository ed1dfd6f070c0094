/*
 * Lists the kinds of tasks, triggers and progress for the record system, decides which tasks are
 * alike, and reads quest content. MakeTaskProgress picks the progress class by the task's type and
 * hands it the task, which Config() then casts back to its own class. The IsAlike methods cast
 * without a check, so both tasks must be of the same kind. They compare what a task is about and
 * leave the required amount out.
 */
#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "quests/records/QuestConfigData.h"
#include "quests/records/QuestTaskProgress.h"

namespace game {
namespace {

constexpr const char* NameSpace = "Kelvorin.Location.Quests";

const Records<std::vector<QuestConfigData>, QuestTriggerType, UICharacterType> records;
// The first argument is the base class, the others are its kinds. A new kind of task goes in here,
// in the list of progress below and in Makers.
const Kinds<QuestTask, ResourceCollectTask, ResourceSpendTask, MapObjectRemoveTask, MapObjectPlaceTask,
            PlacedMapObjectReconstructTask, SceneMapObjectReconstructTask, CraftPlaceTask, OpenFogTask,
            SendOrderTask, DebrisRemoveTask, LocationSwitchTask, EvolutionBuildingReconstructTask>
    tasks(NameSpace);
const Kinds<QuestTriggerBase, QuestTriggerQuest, QuestTriggerUpgradeMapObject, QuestTriggerRemoveMapObject,
            QuestTriggerOpenFog, QuestTriggerLevelUp, QuestTriggerScenario, QuestTriggerLocationAvailable>
    triggers(NameSpace);
const Kinds<QuestTaskProgress, ResourceCollectTaskWithProgressProgress, ResourceSpendTaskWithProgressProgress,
            MapObjectRemoveTaskWithProgress, MapObjectPlaceTaskProgress,
            PlacedMapObjectReconstructTaskWithProgress, SceneMapObjectReconstructTaskWithProgress,
            CraftPlaceTaskWithProgressProgress, OpenFogTaskProgress, SendOrderTaskProgress,
            DebrisRemoveTaskProgress, LocationSwitchTaskProgress, EvolutionBuildingReconstructTaskProgress>
    progress(NameSpace);

template <class Range, class Projection = std::identity>
bool Share(const Range& a, const Range& b, Projection projection = {}) {
    // Stops at the first match, but otherwise compares every pair. An empty list shares nothing,
    // not even with itself.
    return std::ranges::find_first_of(a, b, {}, projection, projection) != a.end();
}

template <class Progress>
std::shared_ptr<QuestTaskProgress> Make() {
    return std::make_shared<Progress>();
}

}  // namespace

// --- which tasks are the same ---

bool ResourceBaseTask::IsAlike(const QuestTask& other) const {
    return RequiredResourceType == static_cast<const ResourceBaseTask&>(other).RequiredResourceType;
}

bool ResourceSourceTask::IsAlike(const QuestTask& other) const {
    const auto& task = static_cast<const ResourceSourceTask&>(other);
    // SourceType counts even when IsSpecificSourceNeeded is off in both. The amount doesn't:
    // collecting 10 or 50 of the same resource from the same source is alike.
    return ResourceBaseTask::IsAlike(other) && IsSpecificSourceNeeded == task.IsSpecificSourceNeeded &&
           SourceType == task.SourceType;
}

bool MapObjectRemoveTask::IsAlike(const QuestTask& other) const {
    // One id in common is enough: {A, B} is like {B, C}, and {B, C} like {C, D}, yet {A, B} is not
    // like {C, D}. So this can't sort tasks into groups.
    return Share(Ids, static_cast<const MapObjectRemoveTask&>(other).Ids);
}

bool MapObjectPlaceTask::IsAlike(const QuestTask& other) const {
    return MapObjectKey == static_cast<const MapObjectPlaceTask&>(other).MapObjectKey;
}

bool PlacedMapObjectReconstructTask::IsAlike(const QuestTask& other) const {
    return MapObjectKey == static_cast<const PlacedMapObjectReconstructTask&>(other).MapObjectKey;
}

bool SceneMapObjectReconstructTask::IsAlike(const QuestTask& other) const {
    // Only the object ids are compared; tasks that want different stages of the same object are
    // alike.
    return Share(ReconstructConfigurations,
                 static_cast<const SceneMapObjectReconstructTask&>(other).ReconstructConfigurations,
                 &SceneMapObjectReconstructConfiguration::ObjectId);
}

bool OpenFogTask::IsAlike(const QuestTask& other) const {
    const auto& task = static_cast<const OpenFogTask&>(other);
    // Both have to match, so the same fog id in another location is another task.
    return RequiredFogId == task.RequiredFogId && LocationType == task.LocationType;
}

bool DebrisRemoveTask::IsAlike(const QuestTask& other) const {
    return Share(RequiredTypes, static_cast<const DebrisRemoveTask&>(other).RequiredTypes);
}

bool LocationSwitchTask::IsAlike(const QuestTask& other) const {
    return TargetLocation == static_cast<const LocationSwitchTask&>(other).TargetLocation;
}

bool EvolutionBuildingReconstructTask::IsAlike(const QuestTask& other) const {
    const auto& task = static_cast<const EvolutionBuildingReconstructTask&>(other);
    return MapObjectKey == task.MapObjectKey && EvolutionBuildingId == task.EvolutionBuildingId;
}

std::vector<Guid> SceneMapObjectReconstructTask::BlockedMapObjects() const {
    std::vector<Guid> ids;
    for (const SceneMapObjectReconstructConfiguration& object : ReconstructConfigurations)
        ids.push_back(object.ObjectId);
    return ids;
}

// --- progress ---

bool MapObjectRemoveTaskWithProgress::CompleteCondition() const {
    // Goes by the ids, not by their number, so a foreign or repeated id in RemovedObjectIds can't
    // complete the task. Without a task it is never complete; with an empty Ids it is complete at
    // once.
    return Config() &&
           std::ranges::all_of(Config()->Ids, [&](const Guid& id) { return Contains(RemovedObjectIds, id); });
}

std::shared_ptr<QuestTaskProgress> MakeTaskProgress(std::shared_ptr<QuestTask> task) {
    using Maker = std::shared_ptr<QuestTaskProgress> (*)();
    // The position is the TaskType value, so the order must be that of the enum.
    constexpr Maker Makers[] = {
        // by TaskType
        nullptr,
        Make<ResourceCollectTaskWithProgressProgress>,
        Make<ResourceSpendTaskWithProgressProgress>,
        Make<MapObjectRemoveTaskWithProgress>,
        Make<MapObjectPlaceTaskProgress>,
        Make<PlacedMapObjectReconstructTaskWithProgress>,
        Make<SceneMapObjectReconstructTaskWithProgress>,
        Make<CraftPlaceTaskWithProgressProgress>,
        Make<OpenFogTaskProgress>,
        Make<SendOrderTaskProgress>,
        Make<DebrisRemoveTaskProgress>,
        Make<LocationSwitchTaskProgress>,
        Make<EvolutionBuildingReconstructTaskProgress>,
    };
    const size_t type = size_t(task->TaskType());
    // Twelve makers follow the empty slot, so 1 to 12 pass, while 0 or 13 throws before the table
    // is read.
    if (type == 0 || type >= std::size(Makers)) {
        Console::Error("No Quest " + std::to_string(type) + " Found");
        throw std::out_of_range("there is no such kind of quest task");
    }
    std::shared_ptr<QuestTaskProgress> made = Makers[type]();
    // The progress shares the task from here on. The local pointer is empty afterwards, so the
    // type has to be read before this.
    made->QuestConfiguration = std::move(task);
    return made;
}

// --- configuration ---

std::string QuestConfigData::GetQuestId(std::string_view location, int id) {
    char number[16];
    // Pads to four digits and cuts nothing off: 2 gives "0002", 12345 gives "12345".
    std::snprintf(number, sizeof(number), "%04d", id);
    return std::string(location) + "_quest_" + number;
}

LocationType QuestConfigData::LocationOf(std::string_view questId) {
    // Without "_quest_" find gives npos and substr takes the whole text, so a bare location name
    // works, too.
    return ValueOf<LocationType>(questId.substr(0, questId.find("_quest_")))
        .value_or(LocationType::Location_None);
}

// A quest with a task or trigger that only newer versions know waits for the update.
std::shared_ptr<const QuestConfigurations> QuestConfigurations::Read(std::string_view bytes,
                                                                     const std::string&) {
    auto quests = LocalDataManager::Deserialize<std::vector<QuestConfigData>>(
        bytes, {.TypeNames = true, .SkipUnknown = true});
    if (quests) {
        // One null is enough to drop the whole quest. With just the entry left out, the quest
        // could open without one of its conditions or be finished without one of its tasks.
        std::erase_if(*quests, [](const QuestConfigData& quest) {
            return std::ranges::count(quest.Tasks, nullptr) ||
                   std::ranges::count(quest.QuestTriggers, nullptr);
        });
    }
    return std::make_shared<const QuestConfigurations>(
        QuestConfigurations{quests ? std::move(*quests) : std::vector<QuestConfigData>()});
}

}  // namespace game

/*
 * Answers for an open quest which of its tasks still count and whether it is done, passing over
 * those marked Exclude.
 */
#include "net/records/QuestRecords.h"

#include <algorithm>

namespace game {

std::vector<std::shared_ptr<QuestTaskProgress>> QuestProgressActiveData::Tasks() const {
    // The new vector shares the task objects with AllTasks, so changing a task through it changes
    // the quest.
    std::vector<std::shared_ptr<QuestTaskProgress>> tasks;
    std::ranges::copy_if(AllTasks, std::back_inserter(tasks),
                         [](const auto& task) { return !task->Exclude; });
    return tasks;
}

// Also true when there are no tasks or all are excluded.
bool QuestProgressActiveData::IsCompleted() const {
    return std::ranges::all_of(AllTasks,
                               [](const auto& task) { return task->Exclude || task->IsCompleted(); });
}

}  // namespace game

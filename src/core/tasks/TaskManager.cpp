/*
 * Makes the task scheduler in InitializeHandlers, which has to run before OnDispose, since that
 * uses the scheduler without a check.
 */
#include "core/tasks/TaskManager.h"

#include "core/clock/GlobalTimersManagers.h"
#include "core/tasks/TaskScheduler.h"

namespace game {

// Defined here, where TaskScheduler is a complete type, as unique_ptr needs for deleting it.
TaskManager::TaskManager() = default;
TaskManager::~TaskManager() = default;

void TaskManager::InitializeHandlers() {
    _taskScheduler =
        std::make_unique<game::TaskScheduler>(GlobalTimersManagers().TimerManager(), _threadEnvironment);
}

void TaskManager::OnDispose() {
    _taskScheduler->Dispose();
}

}  // namespace game

/*
 * Hands its tasks to the scheduler one at a time: Enqueue starts one when none is current, and the
 * end of that one, through OnEnded, starts the next.
 */
#include "core/tasks/TaskSchedulerQueue.h"

#include "core/tasks/TaskScheduler.h"
#include "engine/base/Contains.h"

namespace game {

void TaskSchedulerQueue::Enqueue(std::shared_ptr<Task> task) {
    if (Contains(_queue, task)) return;
    _queue.push_back(std::move(task));
    if (!_currentTask) StartNext();
}

bool TaskSchedulerQueue::TryDequeue(const Task& task) {
    if (_currentTask.get() == &task) {
        // It stays the current task until a pass of the scheduler ends it, and only then does the
        // next one start.
        _currentTask->Abort();
        return true;
    }
    return std::erase_if(_queue, [&](const auto& waiting) { return waiting.get() == &task; }) > 0;
}

void TaskSchedulerQueue::StartNext() {
    // Cleared first, so that IsEmpty holds when nothing follows. The local pointer keeps the ended
    // task for the removals below.
    const auto ended = std::exchange(_currentTask, nullptr);
    if (ended) {
        ended->Complete().Remove(on<&TaskSchedulerQueue::OnEnded>(this));
        ended->Aborted().Remove(on<&TaskSchedulerQueue::OnEnded>(this));
    }
    if (_queue.empty()) return;
    _currentTask = std::move(_queue.front());
    _queue.pop_front();
    _currentTask->Complete().Add(on<&TaskSchedulerQueue::OnEnded>(this));
    _currentTask->Aborted().Add(on<&TaskSchedulerQueue::OnEnded>(this));
    _scheduler.ExecuteImmediately(_currentTask);
}

}  // namespace game

#pragma once

#include <deque>
#include <memory>

#include "core/Game.h"
#include "engine/base/Ref.h"

namespace game {

class Task;
class TaskScheduler;

// Tasks that run one after another: each starts when the one before it has completed or was aborted.
class TaskSchedulerQueue : public Tracked {
public:
    explicit TaskSchedulerQueue(TaskScheduler& scheduler) : _scheduler(scheduler) {}

    // A task that is waiting here already stays where it is.
    void Enqueue(std::shared_ptr<Task> task);
    bool TryDequeue(const Task& task);
    // Drops the tasks that wait. The current one goes on.
    void Clear() { _queue.clear(); }
    bool IsEmpty() const { return !_currentTask && _queue.empty(); }

private:
    void StartNext();
    void OnEnded(Task&) { StartNext(); }

    TaskScheduler& _scheduler;
    std::deque<std::shared_ptr<Task>> _queue;
    std::shared_ptr<Task> _currentTask;
};

}  // namespace game

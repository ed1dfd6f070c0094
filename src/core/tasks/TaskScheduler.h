#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "core/clock/EnvironmentThread.h"
#include "core/tasks/Task.h"
#include "core/tasks/TaskSchedulerQueue.h"

namespace game {

class TimerManager;

// Runs tasks side by side on the main thread: one step of each in every frame of the game's clock. A task
// that is started during such a pass takes its first step in the next one. Each is started for somebody and
// ends with them:
//
//     TaskManager().TaskScheduler().Execute(this, Appear());
class TaskScheduler : public Tracked {
public:
    TaskScheduler(TimerManager& timer, const EnvironmentThread& environment);

    std::shared_ptr<Task> Execute(const Tracked* owner, TaskSteps steps);
    std::shared_ptr<Task> Execute(const Tracked* owner, std::function<void()> action);
    // Runs the action after the delay, but not before the second pass.
    std::shared_ptr<Task> Execute(const Tracked* owner, std::function<void()> action, Duration delay);
    template <class Function, class T = std::invoke_result_t<Function>>
    requires(!std::is_void_v<T>) std::shared_ptr<TaskOf<T>> Execute(const Tracked* owner, Function function) {
        auto task = std::make_shared<TaskOf<T>>(owner, std::move(function));
        ExecuteImmediately(task);
        return task;
    }
    // Starts a task that was made before.
    void ExecuteImmediately(std::shared_ptr<Task> task);

    // Adds a task to the queue, whose tasks run one after another.
    void QueueTask(std::shared_ptr<Task> task);
    // Takes the task out of the queue, or asks it to abort when its turn has come. False when it is neither.
    bool TryDequeue(const Task& task);

    // Those that run or wait; of the queue only the one whose turn it is.
    std::vector<std::shared_ptr<Task>> Tasks() const;

    // Runs one pass, beside those of the clock.
    void ExecuteTaskTickPool();

    // Drops all tasks. Nobody is told.
    void Dispose();

private:
    bool IsDisposed() const;

    const EnvironmentThread& _environment;
    Ref<TimerManager> _timer;
    std::vector<std::shared_ptr<Task>> _tasks;  // null where one has ended in this pass
    TaskSchedulerQueue _queue{*this};
    bool _passing = false;
    bool _disposed = false;
};

// Run a group of tasks as one: all together, or one after another.
TaskSteps TaskParallel(TaskScheduler& scheduler, std::vector<std::shared_ptr<Task>> tasks);
TaskSteps TaskQueue(TaskScheduler& scheduler, std::vector<std::shared_ptr<Task>> tasks);

}  // namespace game

/*
 * Moves the running tasks on at every tick of the timer. The Execute variants wrap their work in a
 * task, and ExecuteImmediately only appends it to the list; ExecuteTaskTickPool goes over that
 * list, drops what has ended and tells the listeners. Queued tasks come into the same list one at
 * a time. Steps and listeners may start tasks or dispose the scheduler in the middle of a pass,
 * and the loop allows for both.
 */
#include "core/tasks/TaskScheduler.h"

#include "core/clock/TimerManager.h"
#include "core/log/Log.h"

namespace game {
namespace {

// The wait is made before the first pass, so the delay counts from the call to Execute.
TaskSteps RunLater(std::function<void()> action, TaskInstruction wait) {
    co_yield std::move(wait);
    action();
}

}  // namespace

TaskScheduler::TaskScheduler(TimerManager& timer, const EnvironmentThread& environment)
    : _environment(environment), _timer(&timer) {
    environment.AssertEnviromentThread();
    timer.TICK().Add(on<&TaskScheduler::ExecuteTaskTickPool>(this));
}

std::shared_ptr<Task> TaskScheduler::Execute(const Tracked* owner, TaskSteps steps) {
    auto task = std::make_shared<Task>(owner, std::move(steps));
    ExecuteImmediately(task);
    return task;
}

std::shared_ptr<Task> TaskScheduler::Execute(const Tracked* owner, std::function<void()> action) {
    return Execute(owner, ActionTask(std::move(action)));
}

std::shared_ptr<Task> TaskScheduler::Execute(const Tracked* owner, std::function<void()> action,
                                             Duration delay) {
    return Execute(owner, RunLater(std::move(action), TaskWait(delay)));
}

void TaskScheduler::ExecuteImmediately(std::shared_ptr<Task> task) {
    if (!IsDisposed()) _tasks.push_back(std::move(task));
}

void TaskScheduler::QueueTask(std::shared_ptr<Task> task) {
    if (!IsDisposed()) _queue.Enqueue(std::move(task));
}

bool TaskScheduler::TryDequeue(const Task& task) {
    return !IsDisposed() && _queue.TryDequeue(task);
}

std::vector<std::shared_ptr<Task>> TaskScheduler::Tasks() const {
    std::vector<std::shared_ptr<Task>> tasks = _tasks;
    std::erase(tasks, nullptr);
    return tasks;
}

void TaskScheduler::ExecuteTaskTickPool() {
    // A step may call this itself; the flag keeps one pass from starting inside another.
    if (_passing || _disposed) return;
    // Ends the pass also when a task throws. Those behind it then take their steps in the next pass.
    struct Passing {
        explicit Passing(TaskScheduler& scheduler) : Scheduler(scheduler) { Scheduler._passing = true; }
        ~Passing() {
            Scheduler._passing = false;
            std::erase(Scheduler._tasks, nullptr);
        }
        TaskScheduler& Scheduler;
    } passing(*this);

    const size_t count = _tasks.size();
    for (size_t i = 0; i < count && !_disposed; ++i) {
        // A copy, because a step can start a task and so move the vector's storage, or clear the
        // vector through Dispose.
        const std::shared_ptr<Task> task = _tasks[i];
        // After a Dispose the list is empty, so its slot i must not be touched.
        if (task->Pass() || _disposed) continue;
        // Emptied and not erased, which keeps the indexes right for the rest of the pass.
        _tasks[i] = nullptr;
        task->TellListeners();
    }
}

void TaskScheduler::Dispose() {
    if (_timer) _timer->TICK().Remove(on<&TaskScheduler::ExecuteTaskTickPool>(this));
    _disposed = true;
    _queue.Clear();
    // Abort only marks the tasks, for those who still hold one; no later pass will bring them to
    // Aborted.
    for (const auto& task : _tasks) {
        if (task) task->Abort();
    }
    _tasks.clear();
}

bool TaskScheduler::IsDisposed() const {
    _environment.AssertEnviromentThread();
    if (_disposed) MVC::Log::Warning(Channel::Core, "Try to call disposed taskScheduler");
    return _disposed;
}

TaskSteps TaskParallel(TaskScheduler& scheduler, std::vector<std::shared_ptr<Task>> tasks) {
    // Because of this yield the group starts its tasks in its second pass, and they take their
    // first step in the third.
    co_yield nullptr;
    for (const auto& task : tasks)
        scheduler.ExecuteImmediately(task);
    if (!tasks.empty()) co_yield WaitAll(tasks);
}

TaskSteps TaskQueue(TaskScheduler& scheduler, std::vector<std::shared_ptr<Task>> tasks) {
    // Lives in the coroutine's frame, so the condition below can refer to it from pass to pass.
    TaskSchedulerQueue queue(scheduler);
    for (auto& task : tasks)
        queue.Enqueue(std::move(task));
    if (!queue.IsEmpty()) co_yield TaskCondition([&] { return !queue.IsEmpty(); });
}

}  // namespace game

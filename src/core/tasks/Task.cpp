/*
 * Takes a task through its steps pass by pass, and makes the instructions that steps wait on. Pass
 * settles the state; when it has answered false, TellListeners calls the listeners that match the
 * way the task ended.
 */
#include "core/tasks/Task.h"

#include <algorithm>

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"

namespace game {

TaskInstruction TaskWait(Duration time) {
    // Fixed at the call, so time that goes by before the first question counts too.
    const int64_t finishTime = Engine::Clock().Milliseconds() + time.Ticks / Duration::TicksPerMillisecond;
    return [finishTime] { return Engine::Clock().Milliseconds() < finishTime; };
}

TaskInstruction TaskNextTick(int ticks) {
    // With 1, the first question gets true and the second false: the steps go on two passes after
    // the yield, where an empty instruction takes one.
    return [left = std::max(1, ticks)]() mutable { return left-- > 0; };
}

TaskSteps ActionTask(std::function<void()> action) {
    action();
    co_return;
}

TaskInstruction WaitAll(std::vector<std::shared_ptr<Task>> tasks) {
    return [tasks = std::move(tasks)] {
        return !std::ranges::all_of(tasks, [](const auto& task) { return task->HasEnded(); });
    };
}

Task::Task(const Tracked* owner, TaskSteps steps)
    : _owner(owner ? owner->GetHandle() : Handle()),
      _steps(std::move(steps)),
      _startTime(Engine::Clock().Milliseconds()) {
    static int lastId = 0;
    _id = ++lastId;
}

int64_t Task::LifeTime() const {
    return Engine::Clock().Milliseconds() - _startTime;
}

bool Task::Pass() {
    // Only a handle is kept, so an owner that is gone is noticed here. A task without an owner has
    // an empty handle.
    if (_owner != Handle() && !Tracked::Find(_owner)) Abort();
    if (_state != TaskState::Running) {
        _state = TaskState::Aborted;
        return false;
    }
    if (_steps.Advance()) {
        ++_ticks;
        return true;
    }
    _state = TaskState::Completed;
    return false;
}

void Task::TellListeners() {
    OneListener<Task&>& listeners = IsCompleted() ? _completeListener : _abortedListener;
    try {
        listeners.Invoke(*this);
    } catch (...) {
        MVC::Log::Exception();
    }
    listeners.RemoveAll();
}

}  // namespace game

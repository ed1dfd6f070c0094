#pragma once

#include "core/events/OneListener.h"
#include "core/tasks/TaskSteps.h"

namespace game {

enum class TaskState { Running = 0, AbortRequested = 1, Aborted = 2, Completed = 3 };

// Steps that the task scheduler runs. Either completes or is aborted, and tells its listeners once. With an
// owner, it is aborted when the owner is gone.
class Task : public Tracked {
public:
    Task(const Tracked* owner, TaskSteps steps);

    Listeners<Task&>& Complete() { return _completeListener; }
    Listeners<Task&>& Aborted() { return _abortedListener; }

    // Takes effect in the next pass, before any further step.
    void Abort() {
        if (_state == TaskState::Running) _state = TaskState::AbortRequested;
    }

    int Id() const { return _id; }
    TaskState State() const { return _state; }
    bool IsCompleted() const { return _state == TaskState::Completed; }
    bool IsAborted() const { return _state == TaskState::Aborted; }
    bool HasEnded() const { return IsCompleted() || IsAborted(); }
    int Ticks() const { return _ticks; }  // passes after which it went on
    int64_t LifeTime() const;             // milliseconds

private:
    friend class TaskScheduler;

    // False when the task has ended, and its listeners are to be told.
    bool Pass();
    void TellListeners();

    OneListener<Task&> _completeListener;
    OneListener<Task&> _abortedListener;
    Handle _owner;
    TaskSteps _steps;
    int64_t _startTime;
    TaskState _state = TaskState::Running;
    int _ticks = 0;
    int _id;
};

// A task that computes a value, which is there when it has completed.
template <class T>
class TaskOf : public Task {
public:
    TaskOf(const Tracked* owner, std::function<T()> function)
        : Task(owner, ActionTask([this, function = std::move(function)] { Result = function(); })) {
        Task::Complete().Add(on<&TaskOf::OnComplete>(this));
    }

    // Gives the task with its result.
    Listeners<TaskOf&>& Complete() { return _resultListener; }
    T Result{};

private:
    void OnComplete(Task&) { _resultListener.Invoke(*this); }

    OneListener<TaskOf&> _resultListener;
};

}  // namespace game

#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/base/Time.h"

namespace game {

class Task;

// What a task waits for: asked once in each pass until it answers false. An empty one waits for the next
// pass.
using TaskInstruction = std::function<bool()>;

// Waits until this much real time has passed since the call.
TaskInstruction TaskWait(Duration time);
// Waits as long as the condition holds.
inline TaskInstruction TaskCondition(std::function<bool()> condition) {
    return condition;
}
// Lets `ticks` whole passes go by; at least one.
TaskInstruction TaskNextTick(int ticks = 1);
// Waits until all these tasks have completed or were aborted.
TaskInstruction WaitAll(std::vector<std::shared_ptr<Task>> tasks);

// Work that spans frames, written as a coroutine and run by the task scheduler:
//
//     TaskSteps MapView::Appear() {
//         co_yield TaskWait(Duration::Seconds(0.5));
//         _title->Show();
//         co_yield nullptr;  // the next frame
//         ...
//     }
//
// Don't write steps as a lambda that captures: what it has captured is gone after the call.
class TaskSteps {
public:
    struct promise_type {
        TaskInstruction Instruction;
        std::exception_ptr Error;

        TaskSteps get_return_object() {
            return TaskSteps(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always yield_value(TaskInstruction instruction) {
            Instruction = std::move(instruction);
            return {};
        }
        void return_void() {}
        void unhandled_exception() { Error = std::current_exception(); }
    };

    TaskSteps(TaskSteps&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    TaskSteps& operator=(TaskSteps&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~TaskSteps() {
        if (_handle) _handle.destroy();
    }

    // Does what is due in one pass. False when the last step is done; throws what a step threw, which ends
    // the steps too.
    bool Advance() {
        if (_handle.done()) return false;
        promise_type& promise = _handle.promise();
        if (promise.Instruction && promise.Instruction()) return true;
        promise.Instruction = nullptr;
        _handle.resume();
        if (promise.Error) std::rethrow_exception(std::exchange(promise.Error, nullptr));
        return !_handle.done();
    }

private:
    explicit TaskSteps(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

    std::coroutine_handle<promise_type> _handle;
};

// A single step, for a task that is started later, or one of a group.
TaskSteps ActionTask(std::function<void()> action);

}  // namespace game

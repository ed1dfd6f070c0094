#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <utility>

namespace engine {

// What a routine waits for. Waits are awaited: `co_await Seconds(0.5f);`
struct Wait {
    enum class Kind { NextFrame, EndOfFrame, Seconds, RealSeconds, Until };

    Kind Type = Kind::NextFrame;
    double Time = 0;  // seconds to wait; once the wait has begun, the moment that it ends
    std::function<bool()> Condition;
};

inline Wait NextFrame() {
    return {Wait::Kind::NextFrame};
}
inline Wait EndOfFrame() {
    return {Wait::Kind::EndOfFrame};
}
inline Wait Seconds(double seconds) {
    return {Wait::Kind::Seconds, seconds};
}  // follows the time scale
inline Wait RealSeconds(double seconds) {
    return {Wait::Kind::RealSeconds, seconds};
}  // does not
inline Wait Until(std::function<bool()> condition) {
    return {Wait::Kind::Until, 0, std::move(condition)};
}

// Work of a component that spans frames, written as a coroutine and started by
// Component::StartRoutine. Its first step runs at once.
class Routine {
public:
    struct promise_type {
        Wait Waiting;
        std::exception_ptr Error;

        Routine get_return_object() {
            return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { Error = std::current_exception(); }
        std::suspend_always await_transform(Wait wait) {
            Waiting = std::move(wait);
            return {};
        }
    };

    Routine() = default;
    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

    // Runs up to the next wait; false once the routine has ended. Throws what the routine threw.
    bool Step() {
        _handle.resume();
        if (!_handle.done()) return true;
        if (_handle.promise().Error) std::rethrow_exception(std::exchange(_handle.promise().Error, nullptr));
        return false;
    }

    Wait& Waiting() { return _handle.promise().Waiting; }

private:
    explicit Routine(std::coroutine_handle<promise_type> handle) : _handle(handle) {}

    std::coroutine_handle<promise_type> _handle;
};

}  // namespace engine

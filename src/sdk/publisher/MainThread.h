#pragma once

#include <coroutine>
#include <cstdint>
#include <functional>
#include <stop_token>

#include "engine/base/Delegate.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// Gets work onto the main thread, from any other, and off it again.
class MainThread {
public:
    // Remembers the calling thread as the main one; the library does so when it starts.
    static void Capture();
    static bool IsCurrent();

    // Runs the action at once on the main thread, and from another one in the next frame.
    static void Invoke(std::function<void()> action);
    // Runs it in a later frame, wherever it was called from, unless a stop has been asked for by then.
    static void Run(std::function<void()> action, std::stop_token stop = {});

    // What a coroutine awaits to go on there: on the main thread, or on one of the engine's workers.
    struct Switch {
        bool ToMain;

        bool await_ready() const { return IsCurrent() == ToMain; }
        void await_suspend(std::coroutine_handle<> continuation) const;
        void await_resume() const {}
    };
    static Switch ResumeEngineAsync() { return {true}; }
    static Switch ResumeTaskAsync() { return {false}; }
};

// Takes in routines from any thread, and runs them on the main one, frame by frame, whatever becomes of the
// scenes. For a mere action there is MainThread::Run.
//
//     MainThreadDispatcher::Enqueue([=]() -> engine::Routine { co_await engine::NextFrame(); ... });
class MainThreadDispatcher : public Component {
public:
    // What the function holds stays until its routine has ended.
    static void Enqueue(std::function<engine::Routine()> routine);
};

// Runs once, in the first frame, what other parts of the library have asked for: the lower its priority, the
// earlier. What comes later is never run.
class RuntimeInitPrioritizer : public Component {
public:
    // An action that is there already is not added again.
    static void OnRun(uint32_t priority, Delegate<void()> action);

    void OnStart() override;
};

}  // namespace Ambercrest

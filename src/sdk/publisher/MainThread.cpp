/*
 * Moves work between threads: what must run on the main thread is posted to the engine's frame,
 * and coroutines that leave it go to the workers. Capture has to be called first, on the main
 * thread, because Invoke and Switch compare the current thread with the one it stored.
 */
#include "sdk/publisher/MainThread.h"

#include <map>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/base/Workers.h"
#include "engine/scene/Frame.h"
#include "sdk/publisher/EngineComponent.h"

namespace Ambercrest {
namespace {

// Until Capture this id belongs to no running thread, so IsCurrent is false everywhere.
std::thread::id mainThread;

// A coroutine that is written as a lambda uses its captures to the end, so the lambda is kept until then.
engine::Routine RunKept(std::function<engine::Routine()> make) {
    // The function is taken by value, so it lives in this coroutine's frame; a reference could
    // dangle after the first wait.
    engine::Routine routine = make();
    while (routine.Step())
        co_await routine.Waiting();
}

struct StartActions : Tracked {
    std::map<uint32_t, std::vector<Delegate<void()>>> ByPriority;
};

}  // namespace

void MainThread::Capture() {
    mainThread = std::this_thread::get_id();
}

bool MainThread::IsCurrent() {
    return std::this_thread::get_id() == mainThread;
}

void MainThread::Invoke(std::function<void()> action) {
    if (IsCurrent()) {
        action();
    } else {
        Engine::Frame().Post(std::move(action));
    }
}

void MainThread::Run(std::function<void()> action, std::stop_token stop) {
    Engine::Frame().Post([action = std::move(action), stop = std::move(stop)] {
        // Tested when its turn comes, so a stop asked for after the call still counts.
        if (!stop.stop_requested()) action();
    });
}

void MainThread::Switch::await_suspend(std::coroutine_handle<> continuation) const {
    if (ToMain) {
        Engine::Frame().Post(continuation);
    } else {
        Engine::Workers().Run(continuation);
    }
}

void MainThreadDispatcher::Enqueue(std::function<engine::Routine()> routine) {
    // Posted first, because finding or adding the component touches the scenes.
    Engine::Frame().Post([routine = std::move(routine)] {
        GetEngineComponent<MainThreadDispatcher>().StartRoutine(RunKept(routine));
    });
}

void RuntimeInitPrioritizer::OnRun(uint32_t priority, Delegate<void()> action) {
    auto& actions = Engine::Resident<StartActions>().ByPriority[priority];
    if (!Contains(actions, action)) actions.push_back(action);
}

void RuntimeInitPrioritizer::OnStart() {
    // The map goes from the lowest priority up. It is taken out so that an action calling OnRun
    // can't change it during the loop.
    for (const auto& [priority, actions] : std::exchange(Engine::Resident<StartActions>().ByPriority, {})) {
        for (const Delegate<void()>& action : actions)
            action();
    }
}

}  // namespace Ambercrest

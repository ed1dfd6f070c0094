#include "engine/base/Workers.h"

#include <algorithm>

#include "engine/base/Console.h"

namespace engine {

Workers::~Workers() {
    // All are told before the first one is waited for.
    for (std::jthread& thread : _threads)
        thread.request_stop();
    _threads.clear();
}

void Workers::Run(std::function<void()> work) {
    {
        const std::lock_guard lock(_mutex);
        _work.push_back(std::move(work));
    }
    _arrived.notify_one();
    if (!_threads.empty()) return;
    // One core is left to the frames.
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 2u, 9u) - 1;
    for (unsigned i = 0; i < count; ++i)
        _threads.emplace_back([this](const std::stop_token& stop) { Work(stop); });
}

void Workers::Work(const std::stop_token& stop) {
    std::unique_lock lock(_mutex);
    while (_arrived.wait(lock, stop, [this] { return !_work.empty(); }) && !stop.stop_requested()) {
        const std::function<void()> work = std::move(_work.front());
        _work.pop_front();
        lock.unlock();
        guarded("background work", work);
        lock.lock();
    }
}

}  // namespace engine

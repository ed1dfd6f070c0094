#include "engine/base/Workers.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

// One core is left to the frames.
unsigned Helpers() {
    return std::clamp(std::thread::hardware_concurrency(), 2u, 9u) - 1;
}

}  // namespace

Workers::~Workers() {
    // All are told before the first one is waited for.
    for (auto* threads : {&_threads, &_shareThreads}) {
        for (std::jthread& thread : *threads)
            thread.request_stop();
    }
    _threads.clear();
    _shareThreads.clear();
}

void Workers::Run(std::function<void()> work) {
    {
        const std::lock_guard lock(_mutex);
        _work.push_back(std::move(work));
    }
    _arrived.notify_one();
    if (!_threads.empty()) return;
    for (unsigned i = 0; i < Helpers(); ++i)
        _threads.emplace_back([this](const std::stop_token& stop) { Work(stop); });
}

bool Workers::IsBusy() {
    const std::lock_guard lock(_mutex);
    return _begun > 0 || !_work.empty();
}

void Workers::Work(const std::stop_token& stop) {
    std::unique_lock lock(_mutex);
    while (_arrived.wait(lock, stop, [this] { return !_work.empty(); }) && !stop.stop_requested()) {
        std::function<void()> work = std::move(_work.front());
        _work.pop_front();
        ++_begun;
        lock.unlock();
        guarded("background work", work);
        Engine::Frame().Post([work = std::move(work)] {});
        lock.lock();
        --_begun;
    }
}

// --- shared ---

void Workers::Share(size_t jobs, const std::function<void(size_t)>& work) {
    if (jobs == 1) return work(0);  // done before anybody has come to help
    if (_shareThreads.empty()) {
        for (unsigned i = 0; i < Helpers(); ++i)
            _shareThreads.emplace_back([this](const std::stop_token& stop) { ServeShare(stop); });
    }
    {
        const std::lock_guard lock(_shareMutex);
        _share = &work;
        _shareUndone = jobs;
        _shareLeft = jobs;
    }
    _shareBegun.notify_all();
    WorkOnShare();
    std::unique_lock lock(_shareMutex);
    _shareDone.wait(lock, [this] { return _shareUndone == 0; });
}

// Takes jobs until none is left. So a thread that the system holds up delays the others only if it has taken
// one already.
void Workers::WorkOnShare() {
    size_t left = _shareLeft;
    while (left > 0) {
        if (!_shareLeft.compare_exchange_weak(left, left - 1)) continue;
        (*_share)(left - 1);  // the function stays until this job is done
        if (--_shareUndone == 0) {
            const std::lock_guard lock(_shareMutex);
            _shareDone.notify_one();
        }
        left = _shareLeft;
    }
}

void Workers::ServeShare(const std::stop_token& stop) {
    while (true) {
        {
            std::unique_lock lock(_shareMutex);
            if (!_shareBegun.wait(lock, stop, [this] { return _shareLeft > 0; })) return;
        }
        WorkOnShare();
    }
}

}  // namespace engine

#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

// Threads for what would hold up a frame: decoding pictures, checking files. The work may touch only what it
// was given. What it holds is let go by the game's thread, which is the only one that may destroy an object
// of the scenes or what the graphics card keeps. So work that shares in something keeps that among its
// captures: a reference on the stack of its function could be the last one.
class Workers {
public:
    ~Workers();  // finishes what has begun and drops the rest

    // Does the work on another thread; only while there is an engine. Work begins in the order in which it
    // came, and several pieces run at a time.
    void Run(std::function<void()> work);
    // Whether any of it is still to be done.
    bool IsBusy();

    // Calls the function for each number below `jobs`, on all cores at once, and returns when that is done:
    // for what a frame has to wait for. It has threads of its own, so it never waits for the other work.
    void Share(size_t jobs, const std::function<void(size_t job)>& work);

private:
    void Work(const std::stop_token& stop);
    void ServeShare(const std::stop_token& stop);
    void WorkOnShare();

    std::mutex _mutex;
    std::condition_variable_any _arrived;
    std::deque<std::function<void()>> _work;
    int _begun = 0;  // pieces that are being done

    std::mutex _shareMutex;
    std::condition_variable_any _shareBegun;
    std::condition_variable _shareDone;
    const std::function<void(size_t)>* _share = nullptr;
    std::atomic<size_t> _shareLeft = 0;    // jobs that nobody has taken
    std::atomic<size_t> _shareUndone = 0;  // those, and the ones that are being done

    // Both are started when there is work for the first time.
    std::vector<std::jthread> _threads, _shareThreads;
};

}  // namespace engine

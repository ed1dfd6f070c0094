#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

// Threads for what would hold up a frame: decoding pictures, checking files. The work may touch only what it
// was given. It begins in the order in which it came, and several pieces of it run at a time.
class Workers {
public:
    ~Workers();  // finishes what has begun and drops the rest

    void Run(std::function<void()> work);

private:
    void Work(const std::stop_token& stop);

    std::mutex _mutex;
    std::condition_variable_any _arrived;
    std::deque<std::function<void()>> _work;
    std::vector<std::jthread> _threads;  // started when there is work for the first time
};

}  // namespace engine

/*
 * Keeps the faults in one list behind a mutex and gives an answer the first one that fits its
 * path. The delay is waited out after the list is released, so other answers go on meanwhile.
 * Clearing wakes those that wait.
 */
#include "server/Faults.h"

#include <algorithm>
#include <chrono>
#include <utility>

namespace server {

void Faults::Add(Fault fault) {
    const std::lock_guard lock(_mutex);
    _faults.push_back(std::move(fault));
}

void Faults::Clear() {
    const std::lock_guard lock(_mutex);
    _faults.clear();
    ++_clearings;
    _cleared.notify_all();
}

Fault Faults::Strike(std::string_view path) {
    Fault fault;
    {
        const std::lock_guard lock(_mutex);
        const auto found = std::ranges::find_if(
            _faults, [&](const Fault& other) { return other.Path.empty() || other.Path == path; });
        if (found == _faults.end()) return {};
        fault = *found;
        ++_count;
        // With Times at 2 the fault strikes twice: 2 becomes 1, then 0, and it goes. One added
        // with 0 skips the countdown and stays.
        if (found->Times > 0 && --found->Times == 0) _faults.erase(found);
    }
    // Wait locks the same mutex, so the lock above must have ended by here.
    Wait(fault.Delay);
    return fault;
}

int Faults::Count() {
    const std::lock_guard lock(_mutex);
    return _count;
}

void Faults::Wait(engine::Duration time) {
    if (time <= engine::Duration()) return;
    std::unique_lock lock(_mutex);
    const int clearings = _clearings;
    // The counter ends the wait even if new faults were added right after the clearing. Ten ticks
    // make a microsecond.
    _cleared.wait_for(lock, std::chrono::microseconds(time.Ticks / 10),
                      [&] { return _clearings != clearings; });
}

}  // namespace server

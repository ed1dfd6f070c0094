/*
 * Advances the running timers once per tick by the time measured since the previous one. New
 * timers wait in a second list and ended ones are only marked, so callbacks may start or stop
 * timers while the main list is being walked. Marked entries are destroyed after the walk.
 */
#include "core/clock/TimerHandler.h"

#include <iterator>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TickManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"

namespace game {

void BaseTimer::Update(float delta) {
    if (_complete || !_counting) return;
    OnUpdate(delta);
    _updateCallback.Invoke(_currentTime);
    // Checked again because OnUpdate or an update callback may have completed the timer just now;
    // the early return above keeps this from being raised twice.
    if (_complete) _completeCallback.Invoke();
}

void BaseTimer::Dispose() {
    _completeCallback.RemoveAll();
    _updateCallback.RemoveAll();
}

void TimerHandler::OnInitialize() {
    Subscribe(GlobalTimersManagers().TickManager().TICK(), on<&TimerHandler::Update>(this));
    // Without this the first delta would be counted from zero on the device's counter.
    _lastTime = Engine::Clock().Milliseconds();
}

void TimerHandler::Dispose() {
    // One of the timers may have led here, so all of them stay in memory as long as the handler.
    for (Entry& entry : _timers) {
        entry.Timer->Dispose();
        entry.Ended = true;
    }
}

void TimerHandler::Stop(const Ref<BaseTimer>& timer) {
    if (!timer) return MVC::Log::Warning(Channel::Core, "Remove: timer is null.");
    timer->Dispose();
    // A timer stopped in the frame of its start is still in the second list, so both are searched.
    for (std::vector<Entry>* list : {&_timers, &_newTimers}) {
        for (Entry& entry : *list)
            entry.Ended |= entry.Timer.get() == timer.Get();
    }
}

void TimerHandler::Update() {
    // Done before the walk: growing the list during it would invalidate the loop's references.
    std::ranges::move(_newTimers, std::back_inserter(_timers));
    _newTimers.clear();

    const int64_t now = Engine::Clock().Milliseconds();
    const float delta = float(double(now - _lastTime) / 1000);
    _lastTime = now;
    for (Entry& entry : _timers) {
        if (entry.Ended) continue;
        try {
            entry.Timer->Update(delta);
            entry.Ended |= entry.Timer->Complete();
        } catch (...) {
            MVC::Log::Warning(Channel::Exceptions, "Exception in timer: {0}", caughtMessage());
            // A timer that throws is ended, while the others still get their update.
            entry.Ended = true;
        }
    }
    std::erase_if(_timers, [](const Entry& entry) { return entry.Ended; });
}

}  // namespace game

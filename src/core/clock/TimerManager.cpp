/*
 * Turns the parent's ticks into game time and passes them on to its own listeners. All times are
 * updated before any listener is called, so listeners read the values of the current frame.
 */
#include "core/clock/TimerManager.h"

#include <algorithm>

#include "core/clock/TickManager.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/scene/Frame.h"

namespace game {

TimerManager::TimerManager(TickManager& parent)
    : _lastTime(Engine::Clock().Milliseconds()),
      _lastSavedTimeSinceStartup(Engine::Frame().RealTime()),
      _parent(&parent) {
    parent.TICK().Add(on<&TimerManager::OnTick>(this));
    parent.POST_TICK().Add(on<&TimerManager::OnPostTick>(this));
}

void TimerManager::SetTimeScale(float scale) {
    // A negative scale becomes 0, which stops game time but never turns it back.
    _scaleTime = std::max(0.0f, scale);
}

void TimerManager::OnTick() {
    const int64_t now = Engine::Clock().Milliseconds();
    const int64_t previous = _lastTime;
    const double delta = double(now - previous) / 1000;
    _deltaTime = float(delta * _scaleTime);
    _unscaledTime += delta;
    _time += delta * _scaleTime;

    const double sinceStartup = Engine::Frame().RealTime();
    _realDeltaTime = float(sinceStartup - _lastSavedTimeSinceStartup);
    _lastSavedTimeSinceStartup = sinceStartup;
    _lastTime = now;

    // Checked after the measuring, so the clock runs on while disabled and no large jump follows
    // when it is enabled again.
    if (!Enabled()) return;
    _tickListener.Invoke();
    // Compares whole seconds, not elapsed time: from 1990 to 2010 ms raises it after 20 ms, while
    // 2010 to 2990 does not.
    if (now / 1000 > previous / 1000) _oneSecondTickListener.Invoke();
}

void TimerManager::OnPostTick() {
    _postTickListener.Invoke();
}

void TimerManager::OnDispose() {
    if (_parent) {
        // The parent's listeners refer to this object, so they are removed while it still exists;
        // clearing _parent makes a second call skip this.
        _parent->TICK().Remove(on<&TimerManager::OnTick>(this));
        _parent->POST_TICK().Remove(on<&TimerManager::OnPostTick>(this));
        _parent = nullptr;
    }
    _oneSecondTickListener.RemoveAll();
    _tickListener.RemoveAll();
    _postTickListener.RemoveAll();
}

}  // namespace game

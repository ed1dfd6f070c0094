#pragma once

#include <cstdint>

#include "core/managers/IBehaviour.h"

namespace game {

class TickManager;

// The game's clock. Measures each frame on the device's millisecond counter and tells the rest of the
// game: every frame, after the frame's late updates, and when a new second has begun.
class TimerManager : public IBehaviour {
public:
    explicit TimerManager(TickManager& parent);

    Listeners<>& TICK() { return _tickListener; }
    Listeners<>& POST_TICK() { return _postTickListener; }
    // Raised when the whole second of the device's counter has changed; once, however many seconds passed.
    Listeners<>& ONE_SECOND_TICK() { return _oneSecondTickListener; }

    // In seconds. The time scale applies to Time and DeltaTime alone.
    float Time() const { return float(_time); }
    float DeltaTime() const { return _deltaTime; }
    float RealDeltaTime() const { return _realDeltaTime; }
    float UnscaladeTime() const { return float(_unscaledTime); }

    float TimeScale() const { return _scaleTime; }
    void SetTimeScale(float scale);

    void OnDispose() override;

private:
    void OnTick();
    void OnPostTick();

    OneListener<> _tickListener;
    OneListener<> _postTickListener;
    OneListener<> _oneSecondTickListener;
    // Differences are taken between whole milliseconds and sums are kept in double precision, so the
    // clock is as exact after a month of uptime as in the first minute.
    double _unscaledTime = 0;
    double _time = 0;
    int64_t _lastTime;  // milliseconds
    float _deltaTime = 0;
    float _realDeltaTime = 0;
    double _lastSavedTimeSinceStartup;
    float _scaleTime = 1;
    TickManager* _parent;
};

}  // namespace game

#pragma once

#include "core/events/OneListener.h"

namespace game {

// A timer of the TimerHandler. It stands still until Play. Each frame that it counts, its update listeners
// get its current time; what that means depends on the kind. All times are in seconds and follow the
// device's clock, not the game's time scale.
class BaseTimer : public Tracked {
public:
    explicit BaseTimer(float time) : _currentTime(time) {}

    BaseTimer& Play() {
        _counting = true;
        return *this;
    }
    BaseTimer& Stop() {
        if (_stoppable) _counting = false;
        return *this;
    }
    // Only the handler can stop it from now on.
    BaseTimer& Unstoppable() {
        _stoppable = false;
        return *this;
    }
    BaseTimer& UpdateCallback(Delegate<void(float)> callback) {
        _updateCallback.Add(callback);
        return *this;
    }
    BaseTimer& CompleteCallback(Delegate<void()> callback) {
        _completeCallback.Add(callback);
        return *this;
    }

    float GetTime() const { return _currentTime; }
    BaseTimer& AddTime(float seconds) {
        _currentTime += seconds;
        return *this;
    }
    BaseTimer& Reset(float time) {
        _currentTime = time;
        return *this;
    }
    bool Complete() const { return _complete; }

    void Update(float delta);
    void Dispose();

protected:
    virtual void OnUpdate(float delta) = 0;

    void Finish() {
        _currentTime = 0;
        _complete = true;
    }
    void CallCompleteListeners() { _completeCallback.Invoke(); }

    float _currentTime;

private:
    bool _stoppable = true;
    bool _counting = false;
    bool _complete = false;
    OneListener<float> _updateCallback;
    OneListener<> _completeCallback;
};

// Completes when its time has run down.
class CountdownTimer : public BaseTimer {
    using BaseTimer::BaseTimer;
    void OnUpdate(float delta) override {
        _currentTime -= delta;
        if (_currentTime <= 0) Finish();
    }
};

// Counts up for ever.
class DirectTimer : public BaseTimer {
    using BaseTimer::BaseTimer;
    void OnUpdate(float delta) override { _currentTime += delta; }
};

// Calls its listeners in each frame, but its time stands still.
class InfinityTimer : public BaseTimer {
    using BaseTimer::BaseTimer;
    void OnUpdate(float) override {}
};

// Completes with its first update.
class OneTickTimer : public BaseTimer {
    using BaseTimer::BaseTimer;
    void OnUpdate(float) override { Finish(); }
};

// Calls its completion listeners once for each period and goes on. Periods that passed within one frame
// count as one.
class TickerTimer : public BaseTimer {
public:
    explicit TickerTimer(float period) : BaseTimer(0), _tickTime(period) {}

private:
    void OnUpdate(float delta) override {
        _currentTime += delta;
        if (_currentTime < _tickTime) return;
        _currentTime = 0;
        CallCompleteListeners();
    }

    float _tickTime;
};

}  // namespace game

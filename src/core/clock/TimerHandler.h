#pragma once

#include <memory>
#include <vector>

#include "core/clock/Timers.h"
#include "core/managers/BaseHandler.h"

namespace game {

// Owns the running timers and updates them once a frame, after the game's clock:
//
//     _printing = &timers.Timer().Start<DirectTimer>(0).UpdateCallback(on<&Printer::Print>(this)).Play();
//     ...
//     timers.Timer().Stop(_printing);
class TimerHandler : public BaseHandler {
public:
    void OnInitialize() override;
    void Dispose() override;

    // The timer is first updated in the next frame. It is gone at the end of the update in which it
    // completes or is stopped, so keep a Ref to it.
    template <class Timer>
    BaseTimer& Start(float time) {
        _newTimers.push_back({std::make_unique<Timer>(time)});
        return *_newTimers.back().Timer;
    }
    void Stop(const Ref<BaseTimer>& timer);

private:
    struct Entry {
        std::unique_ptr<BaseTimer> Timer;
        bool Ended = false;
    };

    void Update();

    std::vector<Entry> _timers;
    std::vector<Entry> _newTimers;
    int64_t _lastTime = 0;  // milliseconds
};

}  // namespace game

#pragma once

#include "core/events/OneListener.h"

namespace game {

// Drives the game's clock and timers: FrameTickBehaviour calls it in each frame, and they listen.
class TickManager : public Tracked {
public:
    Listeners<>& TICK() { return _tickListener; }
    Listeners<>& POST_TICK() { return _postTickListener; }

    void Tick() { _tickListener.Invoke(); }
    void PostTick() { _postTickListener.Invoke(); }

    void Clear() {
        _postTickListener.RemoveAll();
        _tickListener.RemoveAll();
    }

private:
    OneListener<> _tickListener;
    OneListener<> _postTickListener;
};

}  // namespace game

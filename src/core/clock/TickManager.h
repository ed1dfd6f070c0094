#pragma once

#include "core/events/OneListener.h"

namespace game {

// The beat that everything timed in the game hangs on, given once per frame by FrameTickBehaviour.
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

/*
 * Forwards updates and late updates to the tick manager, and does nothing before Initialize or
 * once that manager is gone.
 */
#include "core/clock/FrameTickBehaviour.h"

#include "core/clock/GlobalTimersManagers.h"

namespace game {

void FrameTickBehaviour::Initialize(const GlobalTimersManagers& timers) {
    _tick = &timers.TickManager();
}

void FrameTickBehaviour::OnUpdate() {
    if (_tick) _tick->Tick();
}

void FrameTickBehaviour::OnLateUpdate() {
    if (_tick) _tick->PostTick();
}

}  // namespace game

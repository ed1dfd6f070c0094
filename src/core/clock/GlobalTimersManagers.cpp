/*
 * Builds the tick manager first, because the timer manager subscribes to it in its constructor,
 * and the timer handler last.
 */
#include "core/clock/GlobalTimersManagers.h"

#include "core/clock/TickManager.h"
#include "core/clock/TimerHandler.h"
#include "core/clock/TimerManager.h"

namespace game {

// Defined here, where the owned types are complete: unique_ptr cannot delete a type that is only
// declared, as in the header.
GlobalTimersManagers::GlobalTimersManagers() = default;
GlobalTimersManagers::~GlobalTimersManagers() = default;

void GlobalTimersManagers::InitializeHandlers() {
    BaseManager::InitializeHandlers();
    _tickManager = std::make_unique<game::TickManager>();
    _timerManager = std::make_unique<game::TimerManager>(*_tickManager);
    _timer = &AddHandler(std::make_unique<TimerHandler>());
}

void GlobalTimersManagers::OnDispose() {
    _tickManager->Clear();
    _timerManager->Dispose();
}

}  // namespace game

/*
 * Gives access to the frame tick, the clock driven by it and the running timers. All three exist
 * only after InitializeHandlers, so the accessors, which dereference without a check, must not be
 * used earlier.
 */
#pragma once

#include <memory>

#include "core/managers/BaseManager.h"

namespace game {

class TickManager;
class TimerHandler;
class TimerManager;

// Makes and owns the game's clock and timers.
class GlobalTimersManagers : public BaseManager {
public:
    GlobalTimersManagers();
    ~GlobalTimersManagers() override;

    void InitializeHandlers() override;
    void OnDispose() override;

    game::TickManager& TickManager() const { return *_tickManager; }
    game::TimerManager& TimerManager() const { return *_timerManager; }
    TimerHandler& Timer() const { return *_timer; }

private:
    // Declared before the timer manager and so destroyed after it, as that one keeps a plain
    // pointer to this.
    std::unique_ptr<game::TickManager> _tickManager;
    std::unique_ptr<game::TimerManager> _timerManager;
    // Not owned here: AddHandler has taken the unique_ptr.
    TimerHandler* _timer = nullptr;
};

}  // namespace game

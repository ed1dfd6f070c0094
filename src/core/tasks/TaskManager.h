/*
 * Holds the task scheduler together with the thread check that it uses; the scheduler exists only
 * after InitializeHandlers, so ask for it no sooner.
 */
#pragma once

#include <memory>

#include "core/clock/EnvironmentThread.h"
#include "core/managers/BaseManager.h"

namespace game {

class TaskScheduler;

// Owns the task scheduler.
class TaskManager : public BaseManager {
public:
    TaskManager();
    ~TaskManager() override;

    void InitializeHandlers() override;
    void OnDispose() override;

    game::TaskScheduler& TaskScheduler() const { return *_taskScheduler; }

private:
    // Declared before the scheduler, which keeps a reference to it, and so destroyed after it.
    EnvironmentThread _threadEnvironment;
    std::unique_ptr<game::TaskScheduler> _taskScheduler;
};

}  // namespace game

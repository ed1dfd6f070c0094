#pragma once

#include <memory>
#include <vector>

#include "core/managers/BaseManager.h"

namespace game {

class ActionBase;

// Starts action flows and keeps those that run. Flows that were added one after another run side by side.
class ActionManager : public BaseManager {
public:
    void AddAction(const std::shared_ptr<ActionBase>& action);
    void RemoveAction(const ActionBase& action);
    // Those that run, without their children.
    const std::vector<std::shared_ptr<ActionBase>>& Actions() const { return _actions; }
    void OnDispose() override;

private:
    std::vector<std::shared_ptr<ActionBase>> _actions;
    // Flows that still ran when the managers ended: the one that restarts the game goes on meanwhile.
    std::vector<std::shared_ptr<ActionBase>> _disposed;
};

}  // namespace game

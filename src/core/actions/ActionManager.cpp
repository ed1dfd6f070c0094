/*
 * Holds each top-level action from before its start until it removes itself; disposal sets the
 * remaining ones aside instead of destroying them.
 */
#include "core/actions/ActionManager.h"

#include "core/actions/ActionBase.h"

namespace game {

void ActionManager::AddAction(const std::shared_ptr<ActionBase>& action) {
    // Comes before Run, since an action that finishes at once removes itself during that call.
    _actions.push_back(action);
    action->Run(*this, Managers());
}

void ActionManager::RemoveAction(const ActionBase& action) {
    std::erase_if(_actions, [&](const auto& running) { return running.get() == &action; });
}

void ActionManager::OnDispose() {
    _disposed = std::exchange(_actions, {});
}

}  // namespace game

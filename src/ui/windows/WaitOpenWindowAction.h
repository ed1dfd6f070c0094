/*
 * Completes at once if an awaited window is already on top; otherwise it listens to the windows
 * manager and completes when an awaited type opens. Dispose ends the listening.
 */
#pragma once

#include <utility>
#include <vector>

#include "core/actions/ActionBase.h"
#include "engine/base/Contains.h"
#include "ui/WindowsManager.h"

namespace game {

// A step of a flow that waits until one of these windows is on top.
class WaitOpenWindowAction : public ActionBase {
public:
    explicit WaitOpenWindowAction(std::vector<WindowType> types) : _types(std::move(types)) {}
    explicit WaitOpenWindowAction(WindowType type) : _types{type} {}

protected:
    bool Do() override {
        // Looked up first, because a window that is open already would send no event, and the flow
        // would wait on.
        if (IsAwaited(WindowsManager().CurrentType())) return true;
        _subscriptions.Add(WindowsManager().OPEN(), on<&WaitOpenWindowAction::OnOpen>(this));
        return false;
    }
    void Dispose() override { _subscriptions.Clear(); }

private:
    bool IsAwaited(WindowType type) const { return Contains(_types, type); }
    void OnOpen(WindowType type) {
        // Other windows leave the subscription in place, and the wait goes on.
        if (IsAwaited(type)) Complete();
    }

    const std::vector<WindowType> _types;
    Subscriptions _subscriptions;
};

}  // namespace game

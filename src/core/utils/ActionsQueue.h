#pragma once

#include <deque>
#include <functional>
#include <string>

#include "core/Game.h"
#include "engine/base/Ref.h"

namespace game {

// A call that answers later, by calling `next`. If it has a name in `Log`, the log tells when it starts.
struct QuableAction {
    std::function<void(std::function<void()> next)> CustomAction;
    std::string Log;
};

// Actions that run one after another, each once.
class ActionsQueue : public Tracked {
public:
    void Enqueue(QuableAction action);
    size_t Count() const { return _loadingQueue.size(); }
    // The function is called when no action is left.
    void StartInvoking(std::function<void()> onQueueEnded = nullptr);

private:
    void LoadNext();

    std::deque<QuableAction> _loadingQueue;
    std::function<void()> _onQueueEnded;
};

}  // namespace game

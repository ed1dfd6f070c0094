/*
 * Runs queued asynchronous steps in order: a step receives a callback, and calling it starts the
 * next step.
 */
#include "core/utils/ActionsQueue.h"

#include <utility>

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Delegate.h"
#include "engine/scene/Frame.h"

namespace game {

void ActionsQueue::Enqueue(QuableAction action) {
    if (!action.CustomAction) return Console::Error("Can not queue null!");
    _loadingQueue.push_back(std::move(action));
}

void ActionsQueue::StartInvoking(std::function<void()> onQueueEnded) {
    _onQueueEnded = std::move(onQueueEnded);
    LoadNext();
}

void ActionsQueue::LoadNext() {
    if (_loadingQueue.empty()) {
        // Cleared before it is called, so it runs once and may itself pass a new one to
        // StartInvoking.
        if (_onQueueEnded) std::exchange(_onQueueEnded, nullptr)();
        return;
    }
    // Taken off the queue before it runs, since it may call `next` at once.
    const QuableAction action = std::move(_loadingQueue.front());
    _loadingQueue.pop_front();
    if (!action.Log.empty())
        MVC::Log::Info(Channel::Info, "Starting: <b>{0}</b> {1:F2}", action.Log, Engine::Frame().RealTime());
    action.CustomAction(whileAlive(this, [this] { LoadNext(); }));
}

}  // namespace game

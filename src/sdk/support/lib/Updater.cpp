/*
 * Runs a task and then sets a single delay for its next run, so the interval counts from the end
 * of the action. The list exists for SetBackgroundMode, which stops or restarts all tasks.
 */
#include "sdk/support/lib/Updater.h"

#include <utility>

#include "engine/Engine.h"
#include "engine/base/Console.h"

namespace KelvorinSDK {

std::vector<UpdateTaskToken> Updater::_tasks;
bool Updater::_backgroundMode = false;

UpdateTaskToken Updater::AddTask(std::function<void()> action, float interval) {
    const auto task = std::make_shared<UpdateTask>(UpdateTask{std::move(action), interval});
    _tasks.push_back(task);
    if (!_backgroundMode) Run(task);
    return task;
}

void Updater::RemoveTask(const UpdateTaskToken& token) {
    if (!token) return;
    // The flag is needed besides Kill: a task removed by its own action has no delay waiting yet.
    token->isCancelled = true;
    token->waiting.Kill();
    std::erase(_tasks, token);
}

void Updater::SetBackgroundMode(bool state) {
    if (std::exchange(_backgroundMode, state) == state) return;
    // Walks a copy, since an action may add or remove tasks.
    for (const UpdateTaskToken& task : std::vector(_tasks)) {
        if (state) {
            task->waiting.Kill();
        } else {
            Run(task);
        }
    }
}

void Updater::Run(const UpdateTaskToken& task) {
    if (task->isCancelled) return;
    engine::guarded("an update task", task->action);
    // The action itself may have removed the task or begun the background mode.
    if (task->isCancelled || _backgroundMode) return;
    task->waiting = engine::Engine::Tweens().Delay(nullptr, task->interval, [task] { Run(task); }).Unscaled();
}

}  // namespace KelvorinSDK

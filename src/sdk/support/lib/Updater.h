#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/tween/Tweens.h"

namespace KelvorinSDK {

// Something that the Updater does again and again. Whoever added it keeps it to remove it.
struct UpdateTask {
    std::function<void()> action;
    float interval;  // in seconds
    bool isCancelled = false;
    engine::Tween waiting;
};
using UpdateTaskToken = std::shared_ptr<UpdateTask>;

// Repeats tasks by real time: asking the server for news, say.
class Updater {
public:
    // Runs the action at once, and then every `interval` seconds.
    static UpdateTaskToken AddTask(std::function<void()> action, float interval);
    static void RemoveTask(const UpdateTaskToken& token);
    // In the background all tasks rest; when it ends, each runs at once.
    static void SetBackgroundMode(bool state);

private:
    static void Run(const UpdateTaskToken& task);

    static std::vector<UpdateTaskToken> _tasks;
    static bool _backgroundMode;
};

}  // namespace KelvorinSDK

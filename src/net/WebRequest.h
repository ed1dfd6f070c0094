#pragma once

#include <functional>

#include "net/NetData.h"

namespace game {

class TaskScheduler;

// One exchange over HTTP, run as a task. Whatever becomes of it reaches the callback, once and in a later
// frame; only a restart of the game ends the task unheard.
class WebRequest {
public:
    using Callback = std::function<void(NetData data)>;

    // A request fails after this long without a byte, unless it has a Silence of its own; a large body gets
    // more time. An answer that keeps coming may take longer, however slow the line is.
    static constexpr Duration DEFAULT_REQUEST_TIMEOUT = Duration::Seconds(5);

    static void Send(TaskScheduler& scheduler, HttpRequest request, Callback callback);

    // Whether the internet can be reached: asks a web site, or if that doesn't answer, pings an address. The
    // settings name both.
    static void Ping(TaskScheduler& scheduler, Callback callback);
};

}  // namespace game

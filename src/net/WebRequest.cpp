/*
 * Starts an HTTP request and lets a scheduled task wait for its answer, which the engine puts into
 * an Awaited that the task owns. A plain exchange hands the callback whatever came. A probe tries
 * a HEAD request first, and an echo only if that fails.
 */
#include "net/WebRequest.h"

#include <memory>
#include <optional>

#include "core/Settings.h"
#include "core/log/Log.h"
#include "core/tasks/TaskScheduler.h"
#include "engine/Engine.h"
#include "engine/net/Echo.h"

namespace game {
namespace {

// The answer that a task waits for. When the task is dropped, so is the request.
struct Awaited : Tracked {
    std::optional<HttpAnswer> Answer;
};

std::unique_ptr<Awaited> SendNow(HttpRequest request) {
    if (request.Silence == Duration()) {
        // The system takes all of a body at once, and is silent until that has gone over a slow line.
        constexpr double SlowLine = 4000;  // bytes a second
        // With a body of 40,000 bytes this adds 10 seconds to the usual 5; without a body it adds
        // nothing.
        const double size = request.Body ? double(request.Body->size()) : 0;
        request.Silence = WebRequest::DEFAULT_REQUEST_TIMEOUT + Duration::Seconds(size / SlowLine);
    }
    auto awaited = std::make_unique<Awaited>();
    Engine::Http().Send(std::move(request), awaited.get(),
                        [to = awaited.get()](HttpAnswer answer) { to->Answer = std::move(answer); });
    return awaited;
}

// Takes its parameters by value, since the coroutine goes on after its caller has returned.
TaskSteps Exchange(std::unique_ptr<Awaited> awaited, std::string url, WebRequest::Callback callback) {
    if (!awaited->Answer) co_yield TaskCondition([&] { return !awaited->Answer; });
    NetData data = NetData::Of(std::move(url), std::move(*awaited->Answer));
    if (!data.Error.empty()) {
        MVC::Log::Warning(Channel::ClientServer, "WebRequest.Error {0}; URL: {1}; Result: {2}", data.Error,
                          data.Url, NameOf(data.Result));
    }
    if (data.IsWrongDeviceTime())
        MVC::Log::Warning(Channel::ClientServer, "Perhaps the device's clock is wrong");
    // Errors were only logged above; the callback gets them too and must look for them.
    callback(std::move(data));
}

TaskSteps Probe(std::unique_ptr<Awaited> awaited, std::string url, WebRequest::Callback callback) {
    co_yield TaskCondition([&] { return !awaited->Answer; });
    NetData data = NetData::Of(std::move(url), std::move(*awaited->Answer));
    if (!data.IsErrorExist()) {
        MVC::Log::Info(Channel::ClientServer, "<color=#660066><b>PING</b> head OK </color>");
        callback(std::move(data));
        co_return;
    }

    Echo echo(Settings::Text("hosts/pingAddress"));
    const TaskInstruction wait = TaskWait(WebRequest::DEFAULT_REQUEST_TIMEOUT);
    // Goes on waiting while the echo is not done and the timeout has not passed.
    co_yield TaskCondition([&] { return !echo.IsDone() && wait(); });
    // A time of zero counts as no answer, whether the echo ended or the wait ran out.
    const bool isAnswered = echo.Time().Ticks > 0;
    MVC::Log::Info(Channel::ClientServer, "<color=#660066><b>PING</b> {0}</color>",
                   isAnswered ? " OK " : " TIMEOUT ");
    callback({.Status = isAnswered ? StatusCode::OK : StatusCode::CANNOT_CONNECT_TO_DESTINATION_HOST});
}

}  // namespace

void WebRequest::Send(TaskScheduler& scheduler, HttpRequest request, Callback callback) {
    // Copied before the call below moves the request away, as the order in which its arguments are
    // evaluated is not fixed.
    std::string url = request.Url;
    scheduler.Execute(nullptr, Exchange(SendNow(std::move(request)), std::move(url), std::move(callback)));
}

void WebRequest::Ping(TaskScheduler& scheduler, Callback callback) {
    MVC::Log::Info(Channel::ClientServer, "<color=blue><b>PING</b></color>");
    const std::string& url = Settings::Text("hosts/ping");
    scheduler.Execute(nullptr, Probe(SendNow({.Url = url, .Method = "HEAD"}), url, std::move(callback)));
}

}  // namespace game

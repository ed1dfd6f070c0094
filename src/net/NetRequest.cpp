/*
 * Keeps a list of the URLs that are on their way, sends requests through WebRequest and takes the
 * answers in callbacks. An answer to Send goes through Receive to the listener, one to Get goes to
 * the caller's own callback. Both take the URL off the list before they pass the answer on, so
 * that whoever handles it can ask for the same URL again at once.
 */
#include "net/NetRequest.h"

#include <algorithm>

#include "core/log/HideSecrets.h"
#include "core/log/Log.h"
#include "core/tasks/TaskManager.h"
#include "engine/base/Contains.h"
#include "net/NetListener.h"
#include "net/WebRequest.h"

namespace game {

void NetRequest::Send(const NetCall& call) {
    const NetEndpoint& endpoint = *call.Endpoint;
    // Looked up before the URL is added, or each request would find itself.
    const bool isActive = Contains(_activeRequests, call.Url);
    if (_isDisposed || (isActive && !endpoint.IsRepeat)) return;
    _activeRequests.push_back(call.Url);

    if (call.Body) {
        MVC::Log::Info(Channel::ClientServer, "[POST] CLIENT: {0}; DATA: {1}", call.Url,
                       endpoint.HasCredentials ? "" : *call.Body);
    } else {
        MVC::Log::Info(Channel::ClientServer, "[GET] CLIENT: {0}", call.Url);
    }
    // The callback refers to the endpoint and does not copy it, so the endpoint must outlive the
    // request, as the constants in NetUrl do.
    WebRequest::Send(TaskManager().TaskScheduler(),
                     {.Url = call.Url,
                      .Method = call.Body ? "POST" : "GET",
                      .Headers = (_headers.*endpoint.Headers)(),
                      .Body = call.Body,
                      .Silence = call.Silence,
                      .LargestBody = endpoint.LargestAnswer},
                     [this, &endpoint](NetData data) { Receive(endpoint, std::move(data)); });
}

void NetRequest::Get(const std::string& url, NetHeaders::Set headers, Duration silence,
                     std::function<void(NetData data)> callback) {
    // For a call that is dropped here the callback never runs.
    if (_isDisposed || Contains(_activeRequests, url)) return;
    _activeRequests.push_back(url);
    MVC::Log::Info(Channel::ClientServer, "[GET] CLIENT: {0}", url);
    WebRequest::Send(TaskManager().TaskScheduler(),
                     {.Url = url, .Headers = (_headers.*headers)(), .Silence = silence},
                     [this, callback = std::move(callback)](NetData data) {
                         MVC::Log::Info(Channel::ClientServer,
                                        "[RECEIVE] SERVER: Url: {0}; Status: {1}; Data: {2}; Error: {3};",
                                        data.Url, ToString(data.Status), HideSecrets(data.Data), data.Error);
                         Forget(data.Url);
                         if (callback) callback(std::move(data));
                     });
}

void NetRequest::Receive(const NetEndpoint& endpoint, NetData data) {
    MVC::Log::Info(Channel::ClientServer, "[RECEIVE] SERVER: {0}; DATA: {1}; Error: {2}; Result : {3} ",
                   data.Url, endpoint.HasCredentials ? "" : data.Data, data.Error, NameOf(data.Result));
    Forget(data.Url);
    _listener.Invoke(endpoint, std::move(data));
}

void NetRequest::Forget(const std::string& url) {
    // Takes out one entry only: of two repeated requests to a URL, the second still counts as
    // active after the first answer. An answer made up for a call that was not sent may find no
    // entry.
    const auto active = std::ranges::find(_activeRequests, url);
    if (active != _activeRequests.end()) _activeRequests.erase(active);
}

}  // namespace game

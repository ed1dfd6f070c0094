/*
 * Passes a call on at once if its endpoint needs no session or there already is one; otherwise
 * fails it or keeps it, as the endpoint says. Keeping a call also asks for a login in the next
 * frame. The kept calls are later sent, failed or dropped together.
 */
#include "net/RequestManager.h"

#include <utility>

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/scene/Frame.h"
#include "net/NetManager.h"
#include "profile/UserManager.h"

namespace game {

void RequestManager::OnInitialize() {
    // _request is empty until here, so no call may be made before.
    _request.emplace(Managers(), _listener);
    Subscribe(NetManager().OnAuthFailed(), on<&RequestManager::InvokeErrorRequestQueue>(this));
}

void RequestManager::Dispose() {
    _request->Dispose();
    ResetRequestQueue();
}

std::string RequestManager::UrlOf(const NetEndpoint& endpoint) {
    return NetUrl::ServerPath() + std::string(endpoint.Path);
}

void RequestManager::Get(const NetEndpoint& endpoint, std::string_view parameter, Duration silence) {
    // The parameter is joined on unchanged, so any separator must be in it or in the endpoint's
    // path.
    Send({&endpoint, UrlOf(endpoint) + std::string(parameter), std::nullopt, silence});
}

void RequestManager::GetWithOutAuth(std::string_view path, NetHeaders::Set headers,
                                    std::function<void(NetData data)> callback, Duration silence) {
    _request->Get(NetUrl::ServerPath() + std::string(path), headers, silence, std::move(callback));
}

void RequestManager::Send(NetCall call) {
    if (call.Endpoint->Session == NeedsSession::No || NetManager().IsAuthorized()) {
        _request->Send(call);
    } else if (call.Endpoint->Session == NeedsSession::FailWithout) {
        Fail(call);
    } else {
        _requestsQueue.push_back(std::move(call));
        // In the next frame, since a login saves at once, and the caller may have changed only half of what
        // belongs together.
        Engine::Frame().Post(whileAlive(this, [this] {
            // By then the queue may have been sent, failed or dropped, and needs no login.
            if (!_requestsQueue.empty()) UserManager().AuthorizeUser();
        }));
        MVC::Log::Info(Channel::ClientServer, "Restart AuthorizeUser");
    }
}

void RequestManager::Fail(const NetCall& call) {
    // Nothing goes out: Receive gets an answer made up here, with just a status and the address.
    _request->Receive(*call.Endpoint, {.Status = StatusCode::SESSION_TOKEN_ERROR, .Url = call.Url});
}

// Both empty the queue first: what is asked for meanwhile waits for the next session.
void RequestManager::CheckRequestQueue() {
    // Skips the session check of Send, so a session must exist by now.
    for (const NetCall& call : std::exchange(_requestsQueue, {}))
        _request->Send(call);
}

void RequestManager::InvokeErrorRequestQueue() {
    for (const NetCall& call : std::exchange(_requestsQueue, {}))
        Fail(call);
}

}  // namespace game

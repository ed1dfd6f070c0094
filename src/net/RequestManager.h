#pragma once

#include <deque>

#include "core/data/LocalDataManager.h"
#include "core/managers/BaseHandler.h"
#include "net/NetRequest.h"

namespace game {

// Decides when a request to the game's server may go out. Those that need a session wait for one, in their
// order; when the player can't be authorised, they fail together.
class RequestManager : public BaseHandler {
public:
    explicit RequestManager(NetListener& listener) : _listener(listener) {}
    void OnInitialize() override;
    void Dispose() override;

    // The silence is how long the server may say nothing before the request fails; zero: as long as usual.
    void Get(const NetEndpoint& endpoint, std::string_view parameter = {}, Duration silence = {});
    template <class T>
    void Post(const NetEndpoint& endpoint, const T& record, Duration silence = {}) {
        Send({&endpoint, UrlOf(endpoint), LocalDataManager::Serialize(record), silence});
    }

    // Asks at once for what has no endpoint: as the player by &NetHeaders::Authorization, as anybody by
    // &NetHeaders::Default. The callback gets whatever comes of it, unless the same is being asked already.
    void GetWithOutAuth(std::string_view path, NetHeaders::Set headers,
                        std::function<void(NetData data)> callback, Duration silence = {});

    // There is a session: sends what has waited for it.
    void CheckRequestQueue();
    // Drops what waits for a session. Nobody is told.
    void ResetRequestQueue() { _requestsQueue.clear(); }

private:
    static std::string UrlOf(const NetEndpoint& endpoint);
    void Send(NetCall call);
    void Fail(const NetCall& call);
    void InvokeErrorRequestQueue();

    NetListener& _listener;
    std::optional<NetRequest> _request;
    std::deque<NetCall> _requestsQueue;
};

}  // namespace game

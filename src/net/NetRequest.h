#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "net/NetUrl.h"

namespace game {

class NetListener;

// A request that is ready to be sent.
struct NetCall {
    const NetEndpoint* Endpoint;
    std::string Url;
    std::optional<std::string> Body;  // JSON; without one it is a GET
    Duration Silence;                 // fails after this long without a byte; zero: as usual
};

// Sends requests to the game's server and passes the answers to the listener. While a request to a URL is
// on its way another one is dropped without a word; so whoever waits for an answer listens to the owner of
// the data, not to the request.
class NetRequest : public ManagersBinder {
public:
    NetRequest(ManagersContexts& context, NetListener& listener)
        : ManagersBinder(context), _listener(listener), _headers(context) {}

    void Send(const NetCall& call);
    // A GET whose outcome the callback takes, in place of a command.
    void Get(const std::string& url, NetHeaders::Set headers, Duration silence,
             std::function<void(NetData data)> callback);
    // Takes the server's answer, or one that the game makes up for a call that can't be sent.
    void Receive(const NetEndpoint& endpoint, NetData data);
    // Nothing is sent any more.
    void Dispose() { _isDisposed = true; }

private:
    void Forget(const std::string& url);

    NetListener& _listener;
    NetHeaders _headers;
    std::vector<std::string> _activeRequests;  // URLs
    bool _isDisposed = false;
};

}  // namespace game

#pragma once

#include <functional>
#include <map>
#include <string>

#include "sdk/support/api/SupportServer.h"

namespace KelvorinSDK {

// Fetches pictures, each once as long as the program runs, however many ask for it. One that did not come is
// fetched again.
class PictureStore : public engine::Tracked {
public:
    // The server is asked for at each request, as it changes with the player.
    explicit PictureStore(std::function<const SupportServer&()> server) : _server(std::move(server)) {}

    const SupportServer& Server() const { return _server(); }

    Promise<ServerResponse<Picture>> Load(const std::string& url);
    // Fetches the picture anew, whatever came of it before.
    Promise<ServerResponse<Picture>> Reload(const std::string& url);

private:
    std::function<const SupportServer&()> _server;
    std::map<std::string, Promise<ServerResponse<Picture>>> _pictures;
};

}  // namespace KelvorinSDK

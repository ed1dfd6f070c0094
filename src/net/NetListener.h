#pragma once

#include <string>

#include "core/managers/BaseHandler.h"
#include "engine/base/Time.h"
#include "net/NetUrl.h"

namespace game {

// Takes every answer of the game's server, good or bad, and does what they have in common around the
// command that is meant for it: the state of the connection, the log, the check for a new configuration,
// and saving.
class NetListener : public BaseHandler {
public:
    static constexpr std::string_view DESIGN_MODEL_HASH_KEY = "X-DesignModel-Hash";

    void Invoke(const NetEndpoint& endpoint, NetData data);
    void Dispose() override { _isDisposed = true; }

private:
    void Execute(const NetEndpoint& endpoint, NetData& data);
    void ResponseError(const NetEndpoint& endpoint, const NetData& data);
    void CheckDesignModel(const NetEndpoint& endpoint, const NetData& data);

    std::string _answeredHash;
    DateTime _nextFetch;  // of a configuration that has not come yet
    bool _isDisposed = false;
};

}  // namespace game

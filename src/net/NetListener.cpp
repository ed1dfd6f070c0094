/*
 * Takes the outcome of each request to the command of its endpoint. Execute sends errors to
 * ResponseError and good answers to ExecuteData; if that throws, the answer becomes an error too
 * and goes the same way. Along the way CheckDesignModel compares the configuration hash in the
 * headers with the stored tag, and asks for the configuration when they differ.
 */
#include "net/NetListener.h"

#include <exception>

#include "core/data/StorageManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "net/DesignModelManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"

namespace game {

void NetListener::Invoke(const NetEndpoint& endpoint, NetData data) {
    try {
        Execute(endpoint, data);
    } catch (const std::exception& error) {
        // Reached when an error handler itself throws, since Execute does not catch what
        // ResponseError lets out.
        MVC::Log::Info(Channel::ClientServer, "ERROR ON CREATE {0} NET COMMAND: {1}", endpoint.Command.Name,
                       error.what());
    }
}

void NetListener::Execute(const NetEndpoint& endpoint, NetData& data) {
    if (data.IsErrorExist()) {
        ResponseError(endpoint, data);
        CheckDesignModel(endpoint, data);
        return;
    }
    try {
        InternetConnectionManager().Parse();
        // Comes before the parsing: the server has accepted the request, even if its answer turns
        // out to be unusable.
        NetCommand::Succeeded(data.Url);
        endpoint.Command.ExecuteData(*this, data);
        CheckDesignModel(endpoint, data);
    } catch (const std::exception& error) {
        MVC::Log::Error(Channel::ClientServer, "ERROR {0}: {1} \n ON PARSE NET MESSAGE: {2}",
                        endpoint.Command.Name, error.what(), endpoint.HasCredentials ? "" : data.Data);
        // The status was OK until now. As CLIENT_ERROR it reaches the command's error step, yet
        // still counts as connected, because only 0 and 408 mean a lost connection.
        data.Status = StatusCode::CLIENT_ERROR;
        ResponseError(endpoint, data);
        return;
    }
    if (!_isDisposed) StorageManager().TrySave();
}

void NetListener::ResponseError(const NetEndpoint& endpoint, const NetData& data) {
    MVC::Log::Info(Channel::ClientServer, "NET ERROR URL: {0} STATUS: {1}; DATA: {2}; ERROR: {3}", data.Url,
                   ToString(data.Status), endpoint.HasCredentials ? "" : data.Data, data.Error);
    InternetConnectionManager().ParseError(data);
    endpoint.Command.ExecuteError(*this, data);
}

void NetListener::CheckDesignModel(const NetEndpoint& endpoint, const NetData& data) {
    const auto hash = data.Headers.find(DESIGN_MODEL_HASH_KEY);
    // The answer may have restarted the game, and with it this listener's managers.
    if (hash == data.Headers.end() || _isDisposed) return;
    // Compares addresses, so the caller must pass the endpoint object itself and not a copy.
    if (&endpoint == &NetUrl::DESIGN_MODEL) {
        // A server whose hash never matches the tag of its configuration is not asked for it over and over.
        // After a failure it is asked again when another answer comes, but at most once a minute.
        const bool isAnswered = !data.IsErrorExist() || data.Status == StatusCode::DATA_NOT_MODIFIED;
        // A 304 counts as an error in IsErrorExist, but it does answer the question.
        if (!isAnswered) return;
        _answeredHash = hash->second;
        _nextFetch = {};
        return;
    }
    const DateTime now = Engine::Clock().SteadyUtc();
    // With the tag "a" stored, an answer with the hash "b" at 12:00 starts a fetch, and others
    // before 12:01 do not. Once the configuration's answer has brought "b", that hash starts no
    // more fetches, even if the tag is still "a". Without a stored configuration nothing is
    // fetched from here.
    if (DesignModelManager().IsExistModel() && DesignModelManager().ETag() != hash->second &&
        _answeredHash != hash->second && now >= _nextFetch) {
        _nextFetch = now + Duration::Minutes(1);
        NetManager().Configs().DesignModel();
    }
}

}  // namespace game

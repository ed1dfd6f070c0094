/*
 * Sends GET and POST requests through the engine's Http and turns the answer into a result,
 * completed with the body or with a RequestError. Get and Post merely fill an HttpRequest.
 * SendRequest adds the headers, sends it and judges the status.
 */
#include "sdk/publisher/RESTRequest.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/net/Http.h"
#include "sdk/publisher/Config.h"

namespace Ambercrest {
namespace {

void SetHeader(HttpRequest& request, const std::string& name, const std::string& value) {
    // Names are equal when neither sorts before the other, so content-type removes Content-Type
    // and the header isn't sent twice.
    std::erase_if(request.Headers, [&](const auto& header) {
        const HttpAnswer::IgnoreCase less;
        return !less(header.first, name) && !less(name, header.first);
    });
    request.Headers.emplace_back(name, value);
}

}  // namespace

RESTRequest::Result RESTRequest::Get(const std::string& url, const Headers& headers,
                                     std::optional<std::string> bytes) {
    return SendRequest({.Url = url, .Body = std::move(bytes)}, headers);
}

RESTRequest::Result RESTRequest::Post(const std::string& url, std::optional<std::string> bytes,
                                      const Headers& headers) {
    // The form type goes into the request itself, so the caller's headers can still replace it in
    // SendRequest.
    return SendRequest({.Url = url,
                        .Method = "POST",
                        .Headers = {{"Content-Type", "application/x-www-form-urlencoded"}},
                        .Body = bytes ? std::move(*bytes) : "placeholder=none"},
                       headers);
}

RESTRequest::Result RESTRequest::SendRequest(HttpRequest request, const Headers& headers) {
    // The caller's headers come after the key and could replace it; an empty key adds no header.
    if (const std::string key = Config::XgApiKey(); !key.empty()) SetHeader(request, "x-api-key", key);
    for (const auto& [name, value] : headers)
        SetHeader(request, name, value);
    const BinOnce<std::string, RequestError> result;
    // Copied before the request is moved away, as the callback needs it for its messages.
    const std::string url = request.Url;
    Engine::Http().Send(std::move(request), nullptr, [url, result](const HttpAnswer& answer) {
        if (answer.Status == 0 || answer.Status >= 400) {
            Console::Error(Format("[RESTRequest] FAILED {0}  ({1}, {2})", url, answer.Status, answer.Error));
            result.CompleteFalse({url, answer.Status, answer.Error});
        } else {
            Console::Log(Format("[RESTRequest] SUCCEEDED {0} ({1})", url, answer.Status));
            result.CompleteTrue(answer.Body);
        }
    });
    return result;
}

}  // namespace Ambercrest

/*
 * Turns a raw HTTP answer into NetData, and judges from its body and status whether asking again
 * makes sense. Refusal reads the code in the body, and IsRefused falls back on the status when
 * there is none.
 */
#include "net/NetData.h"

#include "core/log/ColorDebug.h"
#include "core/records/Define.h"
#include "core/records/Json.h"
#include "net/records/Messages.h"

namespace game {

static const Records<StatusCode, HttpResult, std::string> records;

std::string ToString(StatusCode status) {
    const std::string_view name = NameOf(status);
    return name.empty() ? std::to_string(int(status)) : std::string(name);
}

NetData NetData::Of(std::string url, HttpAnswer answer) {
    const StatusCode status{answer.Status};
    // A status without a name is only logged and keeps its number: 502 stays 502 and is written as
    // "502".
    if (NameOf(status).empty()) ColorDebug::Red("[NETWORKING] StatusCode not defined: " + ToString(status));
    return {.Status = status,
            .Url = std::move(url),
            .Data = std::move(answer.Body),
            .Headers = std::move(answer.Headers),
            .Error = std::move(answer.Error),
            .Result = answer.Result};
}

ErrorCode NetData::Refusal() const {
    try {
        return ReadJson<ErrorResponse>(Data).value_or(ErrorResponse()).ErrorCode;
    } catch (const JsonError&) {
        return ErrorCode::Unknown;
    }
}

bool NetData::IsRefused() const {
    constexpr StatusCode TooManyRequests{429};
    const bool isForLater =
        Status == StatusCode::UNAUTHORIZED || Status == StatusCode::TIMEOUT || Status == TooManyRequests;
    // A known code in the body decides by itself, even with a 401. Otherwise 400 to 499 count,
    // without 401, 408 and 429: a 404 is refused for good, a 500 or a 0 is not.
    return Refusal() != ErrorCode::Unknown ||
           (Status >= StatusCode::BAD_REQUEST && Status < StatusCode::INTERNAL_SERVER_ERROR && !isForLater);
}

}  // namespace game

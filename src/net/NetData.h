#pragma once

#include <array>
#include <string>

#include "core/records/Enum.h"
#include "engine/net/Http.h"

namespace game {

enum class ErrorCode : int;

// How an exchange with the server ended: an HTTP status, or what the client found out by itself.
enum class StatusCode {
    SESSION_TOKEN_ERROR = -2,                // not sent: there is no session
    CLIENT_ERROR = -1,                       // the answer can't be used
    CANNOT_CONNECT_TO_DESTINATION_HOST = 0,  // there was no answer
    OK = 200,
    DATA_NOT_MODIFIED = 304,
    BAD_REQUEST = 400,
    UNAUTHORIZED = 401,
    NOT_FOUND = 404,
    METHOD_NOT_ALLOWED = 405,
    TIMEOUT = 408,
    INTERNAL_SERVER_ERROR = 500,
};
constexpr auto enumRanges(StatusCode) {
    return std::array{EnumRange{-2, 0}, EnumRange{200, 200}, EnumRange{304, 304}, EnumRange{400, 408},
                      EnumRange{500, 500}};
}
// The status's name, or its number when it has none.
std::string ToString(StatusCode status);

// The outcome of one exchange with the server.
struct NetData {
    using HeaderMap = decltype(HttpAnswer::Headers);

    StatusCode Status = StatusCode::CANNOT_CONNECT_TO_DESTINATION_HOST;
    std::string Url;
    std::string Data;
    HeaderMap Headers;
    std::string Error;
    HttpResult Result = HttpResult::Success;

    static NetData Of(std::string url, HttpAnswer answer);

    bool IsErrorExist() const { return Status != StatusCode::OK || !Error.empty(); }
    // A certificate seems to be invalid when the device's clock is far off.
    bool IsWrongDeviceTime() const {
        return Status == StatusCode::CANNOT_CONNECT_TO_DESTINATION_HOST && Error == Http::CertificateError;
    }
    // Why the game's server has refused. Unknown when it does not say, or when a proxy has answered instead.
    ErrorCode Refusal() const;
    // The request was refused for good: asking again is of no use.
    bool IsRefused() const;
    bool IsConnectionLost() const {
        return Status == StatusCode::CANNOT_CONNECT_TO_DESTINATION_HOST || Status == StatusCode::TIMEOUT;
    }
};

}  // namespace game

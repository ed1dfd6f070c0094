#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "sdk/publisher/Once.h"

namespace engine {
struct HttpRequest;
}

namespace Ambercrest {

struct RequestError {
    std::string Url;
    int Code = 0;  // the status of the answer; 0 when there was none
    std::string Message;
};

// Requests to the publisher's services. Each carries the key of the game; an answer with an error status
// counts as an error.
class RESTRequest {
public:
    using Result = IBinOnce<std::string, RequestError>;
    using Headers = std::vector<std::pair<std::string, std::string>>;

    static Result Get(const std::string& url, const Headers& headers = {},
                      std::optional<std::string> bytes = std::nullopt);
    // The bytes go under the type of a form, whatever they are. Without any, a form with nothing in it is
    // sent.
    static Result Post(const std::string& url, std::optional<std::string> bytes = std::nullopt,
                       const Headers& headers = {});
    // A header that the request has already is replaced.
    static Result SendRequest(HttpRequest request, const Headers& headers = {});
};

}  // namespace Ambercrest

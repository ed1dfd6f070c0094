#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "engine/net/Http.h"
#include "engine/render/Sprite.h"
#include "sdk/support/lib/JsonFields.h"
#include "sdk/support/lib/Promise.h"

namespace KelvorinSDK {

enum class ServerResponseErrorType { NoError = 0, NetworkError = 1, InternalServerError = 2, ParseError = 4 };

// How a server explains an error.
struct ErrorData {
    int code = 0;
    std::string msg;
};
void Read(const engine::Json& json, ErrorData& error);

// What became of a request, whatever it asked for.
struct ServerResult {
    bool isError = false;
    ServerResponseErrorType errorType = ServerResponseErrorType::NoError;
    std::optional<ErrorData> internalClientError;  // of an internal server error
    int64_t httpStatusCode = 0;                    // of an error
    std::string byteData;                          // the answer as it came, on success
    std::string errorText;                         // when there was no complete answer
};

template <class T>
struct ServerResponse : ServerResult {
    std::optional<T> data;  // on success, unless the server had nothing to say
};

using Picture = std::shared_ptr<const engine::Texture>;

// A request as it goes out, once or several times.
struct WebRequest {
    enum class Kind { Get, Post, PostImage, GetImage };

    Kind kind = Kind::Get;
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers;
    std::optional<std::string> postData;
    std::string logCategory;

    using Callback = std::function<void(engine::HttpAnswer answer)>;
    void Exchange(const Callback& done) const;
    // What an answer without usable data means; also tells the log why it could not be read.
    static ServerResult DescribeFailure(const engine::HttpAnswer& answer);
    ServerResult ParseFailure(const std::string& body, const std::string& reason) const;

private:
    void ExchangePlainly(const Callback& done) const;
    void Start(engine::HttpRequest request,
               std::function<void(engine::HttpAnswer, engine::Duration)> done) const;
    void Log(const engine::HttpAnswer& answer, engine::Duration time) const;
};

// Decodes a picture in the background; null when it is none.
void DecodePicture(std::shared_ptr<const std::string> bytes, std::function<void(Picture)> done);

// A request for a T: a record that can be read from JSON, or a Picture. Its promise always resolves: what
// goes wrong is told by the response.
template <class T>
class ServerRequest {
public:
    explicit ServerRequest(WebRequest request) : _request(std::move(request)) {}

    Promise<ServerResponse<T>> Send() const {
        const Promise<ServerResponse<T>> promise;
        _request.Exchange([promise, request = _request](engine::HttpAnswer answer) {
            // A redirect that is still one has done nothing of what was asked.
            if (answer.Result != engine::HttpResult::Success || answer.Status >= 300) {
                promise.Resolve({WebRequest::DescribeFailure(answer), {}});
                return;
            }
            if constexpr (std::is_same_v<T, Picture>) {
                const auto bytes = std::make_shared<const std::string>(std::move(answer.Body));
                DecodePicture(bytes, [=](Picture picture) {
                    if (picture) {
                        promise.Resolve({{.byteData = *bytes}, std::move(picture)});
                    } else {
                        promise.Resolve({request.ParseFailure({}, {}), {}});
                    }
                });
            } else {
                ServerResponse<T> response;
                try {
                    const engine::Json json =
                        answer.Body.empty() ? engine::Json() : engine::Json::Parse(answer.Body);
                    if (!json.IsNull()) Read(json, response.data.emplace());
                    response.byteData = std::move(answer.Body);
                } catch (const std::exception& error) {
                    response = {request.ParseFailure(answer.Body, error.what()), {}};
                }
                promise.Resolve(std::move(response));
            }
        });
        return promise;
    }

    const WebRequest& Request() const { return _request; }

private:
    WebRequest _request;
};

// Compressed answers are asked for until one comes that the platform left compressed.
struct WebRequestCompressionSettings {
    static inline bool useGzip = true;
};
struct RequesterEvents {
    static engine::Event<>& GzipDecompressionErrorEvent();
};

}  // namespace KelvorinSDK

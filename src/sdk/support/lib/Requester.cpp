/*
 * Sends requests over HTTP and sorts what comes back into answers and kinds of failure. Exchange
 * chooses between a gzip and a plain way, and both go through Start, which completes the request
 * and measures its time, and then through Log to the callback. All requests share one gzip flag,
 * which the first answer left compressed turns off. Pictures are decoded by a worker and handed
 * back through the frame.
 */
#include "sdk/support/lib/Requester.h"

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/base/Workers.h"
#include "engine/scene/Frame.h"
#include "sdk/support/lib/KelvorinDebug.h"

namespace KelvorinSDK {

using engine::Duration;
using engine::Engine;
using engine::Format;
using engine::HttpAnswer;
using engine::HttpResult;

namespace {

// An absent header gives an empty string, just like an empty one.
std::string Header(const HttpAnswer& answer, std::string_view name) {
    const auto found = answer.Headers.find(name);
    return found == answer.Headers.end() ? "" : found->second;
}

}  // namespace

engine::Event<>& RequesterEvents::GzipDecompressionErrorEvent() {
    static engine::Event<> event;
    return event;
}

void Read(const engine::Json& json, ErrorData& error) {
    JsonFields{json}("code", error.code)("msg", error.msg);
}

void WebRequest::Exchange(const Callback& done) const {
    // Only these two kinds ask for gzip; pictures go plainly whatever the flag says.
    const bool isJson = kind == Kind::Get || kind == Kind::Post;
    if (!isJson || !WebRequestCompressionSettings::useGzip) {
        ExchangePlainly(done);
        return;
    }
    engine::HttpRequest compressed{.Decode = true};
    compressed.Headers = {{"Accept-Encoding", "gzip"}};
    // The callback keeps a copy of the request, because the original may be gone when the answer
    // comes.
    Start(std::move(compressed), [request = *this, done](HttpAnswer answer, Duration time) {
        // Both signs are needed: the header may still say gzip when the body has been unpacked. A
        // body that is still packed begins with the two bytes that open every gzip stream.
        if (Header(answer, "Content-Encoding") == "gzip" && answer.Body.starts_with("\x1f\x8b")) {
            // Turned off before the event, so that requests sent by its listeners go plainly
            // already.
            WebRequestCompressionSettings::useGzip = false;
            KelvorinDebug::LogError(request.logCategory, "Gzip Response Decompression Error");
            RequesterEvents::GzipDecompressionErrorEvent().Invoke();
            // The same request goes out again, a Post too, and `done` hears only of the second
            // answer.
            request.ExchangePlainly(done);
            return;
        }
        // Logging comes first, since the next line moves the answer away.
        request.Log(answer, time);
        done(std::move(answer));
    });
}

void WebRequest::ExchangePlainly(const Callback& done) const {
    Start({}, [request = *this, done](HttpAnswer answer, Duration time) {
        request.Log(answer, time);
        done(std::move(answer));
    });
}

// Takes a request that may hold headers already, and adds to them: first the content type when it
// posts, then the caller's own. None replaces an earlier one of the same name.
void WebRequest::Start(engine::HttpRequest request, std::function<void(HttpAnswer, Duration)> done) const {
    const bool isPicture = kind == Kind::PostImage || kind == Kind::GetImage;
    const bool posts = kind == Kind::Post || kind == Kind::PostImage;
    request.Url = url;
    request.Method = posts ? "POST" : "GET";
    request.Body = postData;
    request.Timeout = Duration::Seconds(isPicture ? 60 : 15);
    if (posts) {
        request.Headers.emplace_back("Content-Type",
                                     isPicture ? "application/octet-stream" : "application/json");
    }
    request.Headers.insert(request.Headers.end(), headers.begin(), headers.end());
    const int64_t start = Engine::Clock().Microseconds();
    Engine::Http().Send(std::move(request), nullptr, [done = std::move(done), start](HttpAnswer answer) {
        // Duration counts in tenths of a microsecond here: 1500 microseconds become 15000.
        done(std::move(answer), Duration{(Engine::Clock().Microseconds() - start) * 10});
    });
}

void WebRequest::Log(const HttpAnswer& answer, Duration duration) const {
    // Only the result counts here, not the status: a redirect that came through as a success is
    // logged as debug, though Send treats it as a failure.
    const bool isError = answer.Result != HttpResult::Success;
    const auto level = isError ? KelvorinLogType::Error : KelvorinLogType::Debug;
    // Leaves before the text is built, so a level that is switched off costs no copying of bodies.
    if (!KelvorinDebug::IsLogTypeAllowed(level)) return;
    const std::string time = duration.ToString();
    const std::string encoding = Header(answer, "Content-Encoding");
    std::string text;
    switch (kind) {
        case Kind::Get:
            text = Format("url: {0}\nresponse code: {1}\nresponse: {2}\n time: {3}\nContent-Encoding: {4}",
                          url, answer.Status, answer.Body, time, encoding);
            break;
        case Kind::Post:
            text = Format(
                "url: {0}\npost data: {1}\nresponse code: {2}\nresponse: {3}\nerror: {4}\n time: {5}\n"
                "Content-Encoding: {6}",
                url, postData.value_or(""), answer.Status, answer.Body, answer.Error, time, encoding);
            break;
        case Kind::PostImage:
            text = Format("url: {0}\nresponse code: {1}\nerror: {2}\ntime: {3}", url, answer.Status,
                          answer.Error, time);
            break;
        case Kind::GetImage:
            text = Format("url: {0}\nresponse code: {1}\ntime: {2}", url, answer.Status, time);
            break;
    }
    if (isError) {
        KelvorinDebug::LogError(logCategory, text);
    } else {
        KelvorinDebug::LogDebug(logCategory, text);
    }
}

// A status 500 with the body {"code": 7, "msg": "x"} becomes an InternalServerError with that
// data; with a page of HTML it stays a NetworkError with status 500.
ServerResult WebRequest::DescribeFailure(const HttpAnswer& answer) {
    ServerResult result{.isError = true, .errorType = ServerResponseErrorType::NetworkError};
    result.httpStatusCode = answer.Status;
    // Without a protocol error the body is not read for an explanation. Redirects that Send turns
    // down end here as well.
    if (answer.Result != HttpResult::ProtocolError) {
        result.errorText = answer.Error;
        return result;
    }
    try {
        ErrorData error;
        Read(engine::Json::Parse(answer.Body), error);
        // Code 0 counts as no explanation, so the error stays a NetworkError.
        if (error.code != 0) {
            result.errorType = ServerResponseErrorType::InternalServerError;
            result.internalClientError = std::move(error);
        }
    } catch (const std::exception&) {
        // The body may be a page for people: then the status has to do.
    }
    return result;
}

// The reason goes to the log only; the result carries just the type. For a picture Send passes
// both strings empty, so they are left out.
ServerResult WebRequest::ParseFailure(const std::string& body, const std::string& reason) const {
    KelvorinDebug::LogError(logCategory,
                            kind == Kind::GetImage
                                ? "PARSE ERROR\nurl:" + url
                                : "PARSE ERROR\nurl:" + url + "\nresponse:" + body + "\nexception:" + reason);
    return {.isError = true, .errorType = ServerResponseErrorType::ParseError};
}

// The bytes are shared because they must outlive this call, and Send still needs them for the
// response after decoding.
void DecodePicture(std::shared_ptr<const std::string> bytes, std::function<void(Picture)> done) {
    Engine::Workers().Run([bytes = std::move(bytes), done = std::move(done)] {
        Picture picture;
        try {
            picture = engine::Texture::Read(*bytes, "");
        } catch (const std::exception&) {
            // The callback gets null.
        }
        // Posted rather than called here, so that `done` does not run inside the worker's job.
        Engine::Frame().Post([done, picture = std::move(picture)] { done(picture); });
    });
}

}  // namespace KelvorinSDK

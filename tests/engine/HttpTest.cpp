/*
 * Exercises the Http client against a local server that misbehaves on request, and against two raw
 * socket servers where the exact bytes sent or the number of attempts matters. Requests are queued
 * with Send and their callbacks run while the engine steps, so results are read after Step; Ask is
 * the short form for a single answer. With waiting left on, a step holds until short answers are
 * in. SetWaiting(false) lets engine time run ahead of the network, which the timeout and silence
 * tests need. Callbacks capture locals by reference, so a local has to outlive its request.
 */
#include <arpa/inet.h>
#include <sys/socket.h>

#include <atomic>
#include <thread>
#include <vector>

#include "engine/base/Crypto.h"
#include "engine/base/Ref.h"
#include "engine/net/Echo.h"
#include "support/LocalServer.h"

namespace engine {
namespace {

class HttpTest : public LocalServerTest {
protected:
    // Nothing is put between the two parts, so callers pass paths without a leading slash and rely
    // on the server's URL to end with one.
    std::string Url(std::string_view path) const { return server->Url() + std::string(path); }

    Http& http = Engine::Http();
};

TEST_F(HttpTest, RequestsOvertakeASlowOne) {
    // With waiting on, a step would hold for the slow answer, which is an hour away.
    http.SetWaiting(false);
    server->GetFaults().Add({.Path = "slow", .Delay = Duration::Hours(1)});
    int quick = 0;
    bool slow = false;
    http.Send({.Url = Url("slow")}, nullptr, [&](const HttpAnswer&) { slow = true; });
    for (int i = 0; i < 20; ++i) {
        http.Send({.Url = Url("quick")}, nullptr, [&](const HttpAnswer&) { ++quick; });
    }
    // A client that served its requests strictly in turn would be stuck here behind the slow one.
    while (quick < 20)
        Step();
    EXPECT_FALSE(slow);
    // Lets the held request finish, so that its callback writes to slow while that is still in
    // scope.
    server->GetFaults().Clear();
    while (!slow)
        Step();
}

// Each answer is there in the frame after its request, however long it takes.
TEST_F(HttpTest, SteppedClockWaitsForAnswers) {
    server->GetFaults().Add({.Delay = Duration::Milliseconds(100)});
    int answers = 0;
    for (int i = 0; i < 3; ++i) {
        http.Send({.Url = Url(""), .Timeout = Duration::Seconds(5)}, nullptr, [&](const HttpAnswer& answer) {
            EXPECT_EQ(answer.Status, 200);
            ++answers;
        });
    }
    EXPECT_EQ(answers, 0);
    // The engine clock leaps a day, far past the 5 second timeout, while the server needs only 100
    // ms. The step waits for the answers, and the leap must not count against them.
    Step(Duration::Days(1));
    EXPECT_EQ(answers, 3);
}

TEST_F(HttpTest, TimeoutCountsByTheEngineClock) {
    http.SetWaiting(false);
    server->GetFaults().Add({.Delay = Duration::Hours(1)});
    std::optional<HttpAnswer> answer;
    http.Send({.Url = Url(""), .Timeout = Duration::Seconds(5)}, nullptr,
              [&](HttpAnswer given) { answer = std::move(given); });
    Step(Duration::Seconds(4.9));
    EXPECT_FALSE(answer);
    // 4.9 + 0.2 = 5.1 seconds of engine time, just past the limit of 5, though hardly any real
    // time has gone by.
    Step(Duration::Seconds(0.2));
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->Result, HttpResult::ConnectionError);
    EXPECT_EQ(answer->Status, 0);
    EXPECT_EQ(answer->Error, "Request timeout");
}

TEST_F(HttpTest, DestroyedOwnersAreNotCalledBack) {
    struct Owner : Tracked {};
    auto gone = std::make_unique<Owner>();
    Owner leaving;
    Owner staying;
    int answers = 0;
    const auto count = [&](const HttpAnswer&) { ++answers; };
    http.Send({.Url = Url("")}, gone.get(), count);
    http.Send({.Url = Url("")}, &leaving, count);
    http.Send({.Url = Url("")}, &leaving, count);
    http.Cancel(http.Send({.Url = Url("")}, &staying, count));
    http.Send({.Url = Url("")}, &staying, count);
    // Destroyed without a cancel: its request has to notice by itself that the owner is gone.
    gone.reset();
    http.CancelAll(leaving);
    Step();
    // A second step gives a callback that should have been dropped the chance to show up late.
    Step();
    // Of five requests one is left: the first lost its owner, the two of leaving fell to
    // CancelAll, and the first of staying was cancelled by the id that Send returned.
    EXPECT_EQ(answers, 1);
}

TEST_F(HttpTest, BrokenConnectionsAreErrorsAndTheNextRequestFindsTheNewServer) {
    // The fault names only the tail of the requested path and still has to strike.
    server->GetFaults().Add({.Path = "settings/design", .Drop = true});
    HttpAnswer answer = Ask({.Url = Url("api/settings/design")});
    EXPECT_EQ(answer.Result, HttpResult::ConnectionError);
    EXPECT_EQ(answer.Status, 0);
    EXPECT_FALSE(answer.Error.empty());

    // Both are read now because the server that knows them is destroyed before they are used.
    const std::string url = Url("");
    const int port = server->Port();
    server.reset();
    EXPECT_EQ(Ask({.Url = url}).Result, HttpResult::ConnectionError);
    // On the old port again, so the same URL leads to the new server and nothing left over from
    // the old one may get in the way.
    Start(port);
    EXPECT_EQ(Ask({.Url = url}).Status, 200);
}

TEST_F(HttpTest, UnknownCertificateIsRefused) {
    const TestFolder elsewhere;
    // With a data folder of its own this server has a certificate that the client has not been
    // told about.
    const server::DevServer stranger({.DataFolder = elsewhere.Path});
    const HttpAnswer answer = Ask({.Url = stranger.Url()});
    EXPECT_EQ(answer.Result, HttpResult::ConnectionError);
    EXPECT_EQ(answer.Status, 0);
    EXPECT_EQ(answer.Error, "SSL CA certificate error");

    // Takes effect for the next request, on a client that has already refused this server.
    http.Trust(stranger.CertificateFile());
    EXPECT_EQ(Ask({.Url = stranger.Url()}).Error, "");
}

TEST_F(HttpTest, UnsafeRequestsAreNotSent) {
    // In turn: plain HTTP to another machine, a host name that merely begins like the loopback
    // address, a scheme other than HTTP, and line breaks in the method or a header that would add
    // lines to the request.
    const HttpRequest requests[] = {
        {.Url = "http://192.0.2.1/"},
        {.Url = "http://127.0.0.1.example/"},
        {.Url = "file:///etc/passwd"},
        {.Url = Url(""), .Method = "GET / HTTP/1.1\r\n"},
        {.Url = Url(""), .Headers = {{"X-Name", "value\r\nAuthorization: mine"}}},
    };
    for (const HttpRequest& request : requests) {
        const HttpAnswer answer = Ask(request);
        EXPECT_EQ(answer.Result, HttpResult::ConnectionError) << request.Url;
        // A connection that was tried and failed has the same Result, so only the text shows that
        // the request was turned down beforehand.
        EXPECT_TRUE(answer.Error.ends_with("valid or not secure") ||
                    answer.Error.ends_with("method or header"))
            << answer.Error;
    }
}

// Without a key the publisher's services answer nobody.
TEST_F(HttpTest, RedirectsTakeNoKeyToAnotherHost) {
    const std::string path = "/publisher/time/";
    const std::string elsewhere = "https://localhost:" + std::to_string(server->Port()) + path;
    // Both targets lie on the same server and port. The first keeps the host and with it the key,
    // which gives 200; the second names the host differently, so the key stays behind and 401
    // follows.
    for (const auto& [location, status] : {std::pair(path, 200), std::pair(elsewhere, 401)}) {
        server->GetFaults().Add({.Path = "moved", .Status = 302, .Location = location});
        EXPECT_EQ(Ask({.Url = Url("moved"), .Headers = {{"x-api-key", "mine"}}}).Status, status);
    }
}

TEST_F(HttpTest, ErrorStatusKeepsBodyAndHeaders) {
    const HttpAnswer answer = Ask({.Url = Url("api/diag/coffee")});
    EXPECT_EQ(answer.Result, HttpResult::ProtocolError);
    EXPECT_EQ(answer.Status, 401);
    // For an error status the text is the status line itself, while Body still holds what the
    // server sent.
    EXPECT_EQ(answer.Error, "HTTP/1.1 401 Unauthorized");
    EXPECT_EQ(Json::Parse(answer.Body)["ErrorCode"], Json(0));
    // Header names are found whatever their case, hence the two odd spellings.
    ASSERT_TRUE(answer.Headers.contains("content-TYPE"));
    EXPECT_EQ(answer.Headers.find("content-type")->second, "application/json");
}

// A server that takes a single request and records it word for word. It has no TLS: that is allowed only for
// this machine.
class PlainServer {
public:
    // The port is left at zero, so the system picks a free one and getsockname tells which. The
    // socket listens before the constructor returns, so a client can connect at once, even if the
    // thread has not reached accept yet.
    explicit PlainServer(std::string answer)
        : _answer(std::move(answer)), _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 1);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        _thread = std::thread([this] { Serve(); });
    }

    // What the client sent, from its own headers on.
    std::string Received() {
        // After the join the thread no longer writes to _received. Call this exactly once for each
        // server: a second join would throw, and destroying a thread that was not joined ends the
        // program.
        _thread.join();
        // Cuts off everything up to the end of the Accept line. "Accept: " with its colon does not
        // match Accept-Encoding. If the caller gave no headers and no body, just the blank line
        // "\r\n" is left.
        return _received.substr(_received.find("\r\n", _received.find("Accept: ")) + 2);
    }

    std::string Url;

private:
    void Serve() {
        const int client = accept(_socket, nullptr, nullptr);
        char buffer[10'000];
        // The body ends with a mark, as this server is too simple to count.
        while (!_received.ends_with("\r\n\r\n") && !_received.ends_with("END")) {
            const ssize_t size = recv(client, buffer, sizeof buffer, 0);
            // Zero means that the client closed the connection, a negative size that reading
            // failed.
            if (size <= 0) break;
            _received.append(buffer, size_t(size));
        }
        // MSG_NOSIGNAL turns a client that has already gone into an error code instead of a signal
        // that would end the test program.
        send(client, _answer.data(), _answer.size(), MSG_NOSIGNAL);
        // The close also marks the end of a body that was sent without a Content-Length, as the
        // gzip answer is.
        close(client);
        close(_socket);
    }

    std::string _answer;
    std::string _received;
    int _socket;
    std::thread _thread;
};

TEST_F(HttpTest, AnyMethodGoesWithAnyBodyAndHeadersKeepTheirOrder) {
    // The bodies end with END because PlainServer stops reading there. A POST without a content
    // type gets the form type, one given in lower case is recognised and not doubled, and GET and
    // PUT get none. An empty value is sent as a bare name.
    const struct {
        HttpRequest Request;
        std::string_view Sent;
    } cases[] = {
        {{.Headers = {{"B", "1"}, {"A", "2"}, {"If-None-Match", ""}}},
         "B: 1\r\nA: 2\r\nIf-None-Match:\r\n\r\n"},
        {{.Body = "in a GET END"}, "Content-Length: 12\r\n\r\nin a GET END"},
        {{.Method = "POST", .Body = "{}END"},
         "Content-Length: 5\r\nContent-Type: application/x-www-form-urlencoded\r\n\r\n{}END"},
        {{.Method = "POST", .Headers = {{"content-type", "application/json"}}, .Body = "{}END"},
         "content-type: application/json\r\nContent-Length: 5\r\n\r\n{}END"},
        {{.Method = "PUT", .Body = "END"}, "Content-Length: 3\r\n\r\nEND"},
        {{.Method = "DELETE"}, "\r\n"},
    };
    for (const auto& [request, sent] : cases) {
        // Made anew for each case, as it serves one request only.
        PlainServer plain("HTTP/1.1 204 No Content\r\n\r\n");
        HttpRequest copy = request;
        copy.Url = plain.Url;
        EXPECT_EQ(Ask(copy).Status, 204);
        EXPECT_EQ(plain.Received(), sent);
    }
}

// Keeps its connections open for the next request, but breaks them without an answer when that is a POST.
class BreakingServer {
public:
    BreakingServer() : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        listen(_socket, 8);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        // This thread alone adds to _connections, and it starts one thread per connection, so a
        // connection that stays open does not keep the next from being accepted.
        _thread = std::thread([this] {
            for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;)
                _connections.emplace_back([this, client] { Serve(client); });
        });
    }
    // The order matters: shutdown wakes the blocked accept with an error, and joining that thread
    // first ensures that _connections no longer grows while it is walked. The socket is closed
    // last, so its number cannot be reused while accept may still be called on it.
    ~BreakingServer() {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        for (std::thread& connection : _connections)
            connection.join();
        close(_socket);
    }

    std::string Url;
    // Atomic because the connection threads count while the test reads.
    std::atomic<int> Posts = 0;

private:
    void Serve(int client) {
        // After two quiet seconds recv fails and the loop ends. Otherwise a connection that the
        // client keeps for later would hold up the join in the destructor.
        const timeval patience{.tv_sec = 2};
        setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        // The length of zero tells the client that the answer is complete although the connection
        // stays open.
        constexpr std::string_view Answer = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        char buffer[10'000];
        for (ssize_t size; (size = recv(client, buffer, sizeof buffer, 0)) > 0;) {
            if (std::string_view(buffer, size_t(size)).starts_with("POST")) {
                ++Posts;
                break;
            }
            send(client, Answer.data(), Answer.size(), MSG_NOSIGNAL);
        }
        close(client);
    }

    int _socket;
    std::thread _thread;
    std::vector<std::thread> _connections;
};

TEST_F(HttpTest, WhatChangesSomethingIsSentOnce) {
    BreakingServer breaking;
    // Leaves an open connection behind. When a reused connection breaks without an answer, an HTTP
    // client may quietly send the request again, which would make two of the POST below.
    EXPECT_EQ(Ask({.Url = breaking.Url}).Status, 200);
    EXPECT_EQ(Ask({.Url = breaking.Url, .Method = "POST", .Body = "{}"}).Result, HttpResult::ConnectionError);
    EXPECT_EQ(breaking.Posts, 1);
}

TEST_F(HttpTest, AnswersThatDoNotBeginOrNeverEndAreGivenUp) {
    WriteFile(folder / "content/long", std::string(1000, 'x'));
    EXPECT_EQ(Ask({.Url = Url("content/long"), .LargestBody = 1000}).Status, 200);
    // The limit is inclusive: 1000 bytes pass a limit of 1000 and fail one of 999.
    EXPECT_EQ(Ask({.Url = Url("content/long"), .LargestBody = 999}).Result, HttpResult::DataError);

    http.SetWaiting(false);
    server->GetFaults().Add({.Delay = Duration::Hours(1)});
    std::optional<HttpAnswer> answer;
    // The answer is given up after 9.9 + 0.2 = 10.1 seconds, so it is Silence that ends it and not
    // the timeout of 60.
    http.Send({.Url = Url(""), .Timeout = Duration::Seconds(60), .Silence = Duration::Seconds(10)}, nullptr,
              [&](HttpAnswer given) { answer = std::move(given); });
    Step(Duration::Seconds(9.9));
    EXPECT_FALSE(answer);
    Step(Duration::Seconds(0.2));
    EXPECT_TRUE(answer);
    server->GetFaults().Clear();
}

TEST_F(HttpTest, ASlowAnswerIsNotTakenForSilence) {
    WriteFile(folder / "content/long", std::string(2000, 'x'));
    http.SetWaiting(false);
    server->SetSpeed(10'000);
    std::optional<HttpAnswer> answer;
    const Http::Id id = http.Send({.Url = Url("content/long"), .Silence = Duration::Seconds(10)}, nullptr,
                                  [&](HttpAnswer given) { answer = std::move(given); });
    int waits = 0;
    // Steps of no length let the network go on while the engine clock stands still. Only when new
    // bytes have come does the clock leap 9 seconds, just under the 10 allowed.
    for (int64_t seen = 0; !answer; Step(Duration())) {
        const int64_t now = http.Downloaded(id);
        // exchange stores the new count and returns the old one; if they are equal, nothing has
        // come since the last look.
        if (std::exchange(seen, now) == now) continue;
        Step(Duration());  // which sees that something has come
        Step(Duration::Seconds(9));
        ++waits;
    }
    // Two waits make 18 seconds, more than the 10 allowed, so the answer arrives only if each new
    // piece starts the count again.
    EXPECT_GT(waits, 1);
    EXPECT_EQ(answer->Body.size(), 2000);
}

TEST_F(HttpTest, CompressedAnswersAreUnpackedOnlyWhenAsked) {
    // The gzip form of the word that the check below expects when decoding is on.
    const std::string packed = *FromBase64("H4sIAAAAAAAC/8tIzcnJBwCGphA2BQAAAA==");
    const std::string answer = "HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\n\r\n";
    for (const bool decode : {false, true}) {
        PlainServer plain(answer + packed);
        const HttpAnswer given =
            Ask({.Url = plain.Url, .Headers = {{"Accept-Encoding", "gzip"}}, .Decode = decode});
        EXPECT_EQ(given.Body, decode ? "hello" : packed);
        // The header stays even when the body has been unpacked, so it does not tell which form
        // Body has.
        EXPECT_EQ(given.Headers.at("Content-Encoding"), "gzip");
        EXPECT_EQ(plain.Received(), "Accept-Encoding: gzip\r\n\r\n");
    }
}

class DownloadTest : public HttpTest {
protected:
    // The members' initialisers run before this body, so bytes is already filled.
    DownloadTest() { WriteFile(folder / "content/harbour.pack", bytes); }

    HttpRequest Download() const {
        // Size and hash come from the true content, so a transfer that was damaged on the way
        // cannot match them.
        return {.Url = Url("content/harbour.pack"),
                .File = file,
                .FileSize = int64_t(bytes.size()),
                .FileSha256 = ToHex(Sha256(bytes))};
    }

    const std::string bytes = RandomBytes(1'000'000);
    const std::string file = folder / "game/harbour.pack";
};

TEST_F(DownloadTest, GoesOnWhereItBrokeOffAndShowsItsProgress) {
    server->GetFaults().Add({.Path = "content/harbour.pack", .Drop = true});
    EXPECT_EQ(Ask(Download()).Result, HttpResult::ConnectionError);
    // An unfinished download must not appear under the final name.
    EXPECT_FALSE(std::filesystem::exists(file));

    // If the server fails once in between, the download still goes on afterwards.
    server->GetFaults().Add({.Path = "content/harbour.pack", .Status = 500});
    EXPECT_EQ(Ask(Download()).Status, 500);

    server->SetSpeed(2'000'000);
    bool done = false;
    const Http::Id id = http.Send(Download(), nullptr, [&](const HttpAnswer& answer) {
        done = true;
        // Partial Content: the server sent just the missing rest, so what came before the break
        // was kept, even across the 500.
        EXPECT_EQ(answer.Status, 206);
        EXPECT_TRUE(answer.Error.empty()) << answer.Error;
    });
    int64_t last = 0;
    int steps = 0;
    for (; !done; ++steps) {
        const int64_t now = http.Downloaded(id);
        EXPECT_GE(now, last);
        // Zero until the transfer is under way, then at once at least the half kept from the
        // broken attempt: the count is of the whole file, not of this request.
        EXPECT_TRUE(now == 0 || now >= 500'000) << now;
        last = now;
        Step();
    }
    // Unlike a short answer, a download is not waited out within one step, so its progress can be
    // shown.
    EXPECT_GT(steps, 2);
    EXPECT_EQ(ReadFile(file), bytes);
    EXPECT_FALSE(std::filesystem::exists(file + ".part"));
}

TEST_F(DownloadTest, DamagedFileIsThrownAwayAndFetchedAnew) {
    WriteFile(file, "the old file");
    server->GetFaults().Add({.Path = "content/harbour.pack", .Damage = true});
    EXPECT_EQ(Ask(Download()).Result, HttpResult::DataError);
    EXPECT_EQ(ReadFile(file), "the old file");
    // 200 and not 206: nothing of the damaged data is kept to go on from.
    EXPECT_EQ(Ask(Download()).Status, 200);
    EXPECT_EQ(ReadFile(file), bytes);
}

TEST_F(DownloadTest, SameFileIsNotWrittenTwiceAtATime) {
    // Keeps the first download from ending before the second begins.
    server->GetFaults().Add({.Path = "content/harbour.pack", .Delay = Duration::Milliseconds(300)});
    std::vector<HttpResult> results;
    for (int i = 0; i < 2; ++i) {
        http.Send(Download(), nullptr, [&](const HttpAnswer& answer) { results.push_back(answer.Result); });
    }
    while (results.size() < 2)
        Step();
    // The second request is refused while the first is still running, so its error arrives first.
    EXPECT_EQ(results, (std::vector{HttpResult::DataError, HttpResult::Success}));
    EXPECT_EQ(ReadFile(file), bytes);
}

// On the real clock frames don't wait for the network. If they did, this test would take an hour.
TEST(HttpOnTheSystemClock, FramesNeverWait) {
    // Declared first and so destroyed last, after the server and the engine that use it.
    const TestFolder folder;
    server::DevServer server({.DataFolder = folder.Path});
    server.GetFaults().Add({.Delay = Duration::Hours(1)});
    Engine engine({.DataFolder = folder.Path, .Window = false});
    Engine::Http().Trust(server.CertificateFile());
    int status = 0;
    Engine::Http().Send({.Url = server.Url()}, nullptr,
                        [&](const HttpAnswer& answer) { status = answer.Status; });
    for (int i = 0; i < 1000; ++i) {
        engine.Step();
    }
    EXPECT_EQ(status, 0);
    server.GetFaults().Clear();
    while (status == 0)
        engine.Step();
    EXPECT_EQ(status, 200);
}

TEST_F(HttpTest, EchoIsAnsweredWhereTheSystemAllowsIt) {
    // The system decides who may open such a socket. Trying it here tells whether Echo can be
    // expected to get an answer.
    const int allowed = socket(AF_INET, SOCK_DGRAM, IPPROTO_ICMP);
    Echo echo("127.0.0.1");
    for (int i = 0; i < 1000 && !echo.IsDone(); ++i) {
        Step();
    }
    EXPECT_EQ(echo.IsDone(), allowed >= 0);
    // Without an answer the time stays at zero.
    EXPECT_EQ(echo.Time() > Duration(), allowed >= 0);
    EXPECT_FALSE(Echo("no address").IsDone());
    if (allowed >= 0) close(allowed);
}

}  // namespace
}  // namespace engine

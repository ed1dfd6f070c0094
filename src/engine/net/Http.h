#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/Time.h"

namespace engine {

class Transfer;
class TransferThread;

struct HttpRequest {
    std::string Url;  // https, or http to this machine
    std::string Method = "GET";
    std::vector<std::pair<std::string, std::string>> Headers;  // sent in this order
    std::optional<std::string> Body;                           // any method may have one
    Duration Timeout;     // for the whole exchange; zero: only a dead line ends it
    Duration Silence;     // without a byte in either direction; zero: no limit of its own
    bool Decode = false;  // unpack a compressed answer; otherwise its bytes come as they were sent
    int64_t LargestBody = 256 << 20;  // bytes that are kept in memory; more of them are no good answer

    // Where the body of a good answer goes in place of the memory. The file appears when it is complete
    // and has the given size and hash; with both given, a broken download goes on where it stopped.
    std::string File;
    int64_t FileSize = -1;   // -1: not checked
    std::string FileSha256;  // in hexadecimal; empty: not checked
};

enum class HttpResult {
    Success = 1,
    ConnectionError = 2,  // there was no complete answer: no network, time-out, refused certificate
    ProtocolError = 3,    // the answer has an error status; its body can be read
    DataError = 4,        // the answer came but can't be used: damaged, too large, not to be stored
};

struct HttpAnswer {
    struct IgnoreCase {
        using is_transparent = void;
        bool operator()(std::string_view a, std::string_view b) const;
    };

    HttpResult Result = HttpResult::Success;
    int Status = 0;  // 0 when there was no complete answer
    // Found whatever their case; the values of a repeated header are joined by ", ".
    std::map<std::string, std::string, IgnoreCase> Headers;
    std::string Body;
    std::string Error;  // empty on success
};

// A text as a part of an address: "a b/c" is "a%20b%2Fc".
std::string EscapeUrl(std::string_view text);

// Requests to servers. What has a body is sent once and to nobody else: neither again when a connection
// breaks, nor on to where the server points. Other requests follow a redirect, but take no headers to another
// host, since those may hold credentials.
//
// Any number of requests is in flight at a time on a thread of their own, so no frame ever waits
// for the network. Answers are delivered at the start of a frame in the order in which they came, and never
// inside the call that asked. Nothing about a request is logged here: it may hold secrets.
//
// On a stepped clock it is the other way round: a frame starts when everything in flight is answered, and
// no time passes meanwhile.
class Http {
public:
    using Callback = std::function<void(HttpAnswer answer)>;
    using Id = uint64_t;

    static constexpr std::string_view TimeoutError = "Request timeout";
    static constexpr std::string_view CertificateError = "SSL CA certificate error";

    Http();
    ~Http();

    // The callback runs exactly once, unless the request is cancelled or its owner is gone by then. A null
    // owner is never gone.
    Id Send(HttpRequest request, const Tracked* owner, Callback callback);
    void Cancel(Id id);
    void CancelAll(const Tracked& owner);

    // Bytes of the answer's body so far, with those of an earlier try; 0 once the answer is delivered.
    int64_t Downloaded(Id id) const;

    // Before the program ends, when no frame follows: waits for the next answer and delivers it. False when
    // there is none by then.
    bool DeliverNext(std::chrono::steady_clock::time_point end);

    // Also accepts servers whose certificate stands in this file. It is read anew for each connection and
    // need not exist yet.
    void Trust(const std::string& certificateFile);

    // For tests of slow answers: whether frames on a stepped clock wait for the network.
    void SetWaiting(bool waiting) { _waiting = waiting; }

private:
    struct Pending {
        Handle Owner;
        Callback Done;
        int64_t Deadline;  // by the engine's clock, in microseconds
        Duration Silence;
        int64_t QuietUntil;  // the deadline if nothing moves
        std::shared_ptr<Transfer> Work;
        int64_t Moved = 0;  // bytes, when the last frame looked
        int64_t Seen = 0;   // bytes of a file, when a frame last waited

        bool IsOwnerGone() const { return Owner != Handle() && !Tracked::Find(Owner); }
    };

    void Deliver();
    void AwaitAnswers();
    void Finish(Id id, HttpAnswer answer);

    std::map<Id, Pending> _pending;
    Id _lastId = 0;
    std::vector<std::string> _trusted;
    bool _waiting = true;
    std::unique_ptr<TransferThread> _thread;
};

}  // namespace engine

/*
 * Hands requests to a transfer thread and brings their answers back into the frame. Send records a
 * request as pending and starts its transfer; a step in the frame's Deliver phase later collects
 * finished transfers, ends late ones and runs callbacks through Finish. An id that is no longer
 * pending gets no callback, which is how cancelling takes effect at once.
 */
#include "engine/net/Http.h"

#include <strings.h>

#include <algorithm>
#include <cctype>
#include <limits>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/net/Transfer.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

// In real time: a test that waits this long has lost its server.
constexpr std::chrono::seconds LongestWait(20);

// Ticks are tenths of a microsecond: 20,000,000 of them end 2,000,000 microseconds from now. A
// limit of zero becomes the largest time, so it never wins the min in Deliver.
int64_t EndOf(Duration limit) {
    return limit > Duration() ? Engine::Clock().Microseconds() + limit.Ticks / 10
                              : std::numeric_limits<int64_t>::max();
}

}  // namespace

bool HttpAnswer::IgnoreCase::operator()(std::string_view a, std::string_view b) const {
    // Compares only the shared length, since views need not end in a null; on a tie the shorter
    // comes first.
    const int order = strncasecmp(a.data(), b.data(), std::min(a.size(), b.size()));
    return order < 0 || (order == 0 && a.size() < b.size());
}

std::string EscapeUrl(std::string_view text) {
    constexpr std::string_view Digits = "0123456789ABCDEF";
    std::string escaped;
    // Unsigned, because a negative char would break both isalnum and the digit index. '/' is 0x2F
    // and gives "%2F".
    for (const unsigned char c : text) {
        if (std::isalnum(c) || c == '-' || c == '.' || c == '_' || c == '~') {
            escaped += char(c);
        } else {
            escaped.append({'%', Digits[c >> 4], Digits[c & 15]});
        }
    }
    return escaped;
}

Http::Http() : _thread(std::make_unique<TransferThread>()) {
    Engine::Frame().AddStep(Frame::Phase::Deliver, [this] {
        if (_waiting && Engine::Clock().IsStepped()) AwaitAnswers();
        Deliver();
    });
}

Http::~Http() = default;

Http::Id Http::Send(HttpRequest request, const Tracked* owner, Callback callback) {
    const Id id = ++_lastId;
    // Both limits are read before the request is moved into the transfer.
    const int64_t deadline = EndOf(request.Timeout);
    const Duration silence = request.Silence;
    const auto work = std::make_shared<Transfer>(id, std::move(request), _trusted);
    _pending[id] = {
        owner ? owner->GetHandle() : Handle(), std::move(callback), deadline, silence, EndOf(silence), work};
    _thread->Start(work);
    return id;
}

void Http::Cancel(Id id) {
    const auto pending = _pending.find(id);
    if (pending == _pending.end()) return;
    pending->second.Work->Cancelled = true;
    _pending.erase(pending);
    _thread->Wake();
}

void Http::CancelAll(const Tracked& owner) {
    const Handle handle = owner.GetHandle();
    for (auto next = _pending.begin(); next != _pending.end();) {
        // Steps on first, because Cancel erases the entry that this iterator points to.
        const auto pending = next++;
        if (pending->second.Owner == handle) Cancel(pending->first);
    }
}

int64_t Http::Downloaded(Id id) const {
    const auto pending = _pending.find(id);
    return pending == _pending.end() ? 0 : pending->second.Work->Downloaded.load();
}

bool Http::DeliverNext(std::chrono::steady_clock::time_point end) {
    const bool isAnswered = _thread->WaitUntil(end, [&] {
        return std::ranges::any_of(_pending,
                                   [](const auto& entry) -> bool { return entry.second.Work->Finished; });
    });
    // Runs after a vain wait too, so requests past their deadline still get their time-out.
    Deliver();
    return isAnswered;
}

void Http::Trust(const std::string& certificateFile) {
    _trusted.push_back(certificateFile);
}

void Http::Deliver() {
    for (const auto& transfer : _thread->TakeFinished()) {
        Finish(transfer->Id, std::move(transfer->Answer));
    }

    const int64_t now = Engine::Clock().Microseconds();
    // Collected first: Finish erases entries and runs callbacks, which may send or cancel and so
    // change the map during the loop.
    std::vector<Id> late;
    for (auto& [id, pending] : _pending) {
        const int64_t moved = pending.Work->Sent + pending.Work->Received;
        // Any byte in either direction starts the silence limit anew, but never moves the
        // deadline.
        if (std::exchange(pending.Moved, moved) != moved) pending.QuietUntil = EndOf(pending.Silence);
        if (now >= std::min(pending.Deadline, pending.QuietUntil) || pending.IsOwnerGone())
            late.push_back(id);
    }
    for (const Id id : late) {
        // Looked up again, as the callback of an earlier late request may have cancelled this one.
        if (const auto pending = _pending.find(id); pending != _pending.end()) {
            pending->second.Work->Cancelled = true;
            Finish(id, {.Result = HttpResult::ConnectionError, .Error = std::string(TimeoutError)});
            _thread->Wake();
        }
    }
}

void Http::Finish(Id id, HttpAnswer answer) {
    const auto found = _pending.find(id);
    if (found == _pending.end()) return;
    // Taken out before the callback runs, so that it can't be called twice and may itself send or
    // cancel.
    const Pending pending = std::move(found->second);
    _pending.erase(found);
    if (!pending.IsOwnerGone()) guarded("answer of a server", [&] { pending.Done(std::move(answer)); });
}

void Http::AwaitAnswers() {
    // A file that grows lets the frame go on, so that its progress can be seen.
    const bool answered = _thread->WaitUntil(std::chrono::steady_clock::now() + LongestWait, [&] {
        // True at once when nothing is pending, so an idle frame doesn't wait.
        return std::ranges::all_of(_pending, [](const auto& entry) {
            const Transfer& work = *entry.second.Work;
            return work.Finished || (work.ToFile && work.Downloaded != entry.second.Seen);
        });
    });
    for (auto& [id, pending] : _pending) {
        pending.Seen = pending.Work->Downloaded;
    }
    if (!answered) {
        Console::Warning("A server does not answer; the stepped clock no longer waits for the network.");
        // Later frames skip the wait as well, until SetWaiting turns it on again.
        _waiting = false;
    }
}

}  // namespace engine

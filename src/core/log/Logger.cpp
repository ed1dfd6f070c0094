/*
 * Gathers log lines in a ring of fixed size, both those of MVC::Log and those that others print to
 * the engine's console. ThreadLogger stores its lines directly. EngineLogger only prints them, and
 * the console's listener stores them through Ring::Receive, so storing them in Write as well would
 * double each entry. The channel gets past the console in a thread-local variable.
 */
#include "core/log/Logger.h"

#include <mutex>
#include <utility>

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Broadcast.h"
#include "engine/base/Clock.h"

namespace game::MVC {
namespace {

// Set while this thread writes a line of the log to the console, which hands it back at once.
thread_local std::optional<Channel> writtenChannel;

std::string WithStack(std::string text, std::string_view stack) {
    if (!stack.empty()) text.append("\n").append(stack);
    return text;
}

}  // namespace

struct Logger::Ring {
    explicit Ring(size_t limit) : Entries(limit) {}

    void Store(LogData entry) {
        const MessageType type = entry.LogType;
        // The console can report before there is an engine, and so no clock; such an entry gets a
        // default time.
        entry.Time = Engine::Exists() ? Engine::Clock().DeviceLocal() : DateTime();
        {
            const std::lock_guard lock(Mutex);
            if (!entry.Channel) entry.Channel = DefaultChannel;
            Entries[Index] = std::move(entry);
            // With 1000 slots, index 999 wraps to 0 and marks the ring full; from then on each
            // entry replaces the oldest. The limit must be above 0.
            Index = (Index + 1) % Entries.size();
            IsFull = IsFull || Index == 0;
        }
        // Sent after the mutex is released, so that a listener can call Index or Entries without
        // locking it twice.
        Logged.Send(type);
    }

    void Receive(const ConsoleMessage& message) {
        const bool isError = message.Type == MessageType::Error || message.Type == MessageType::Exception;
        Store({message.Type, writtenChannel, {}, WithStack(message.Text, isError ? message.Stack : "")});
    }

    mutable std::mutex Mutex;
    std::vector<LogData> Entries;
    size_t Index = 0;
    bool IsFull = false;
    std::optional<Channel> DefaultChannel;  // of what others write to the console
    Broadcast<MessageType> Logged;
};

Logger::Logger(size_t logsLimit) : _ring(std::make_shared<Ring>(logsLimit)) {
    _stopListening = Console::Listen([ring = _ring](const ConsoleMessage& m) { ring->Receive(m); });
}

Logger::~Logger() {
    _stopListening();
}

void Logger::UpdateChannels(std::span<const Channel> channels) {
    {
        const std::lock_guard lock(_ring->Mutex);
        // Locked because Store may read it on another thread. Until the first call, entries that
        // others print have no channel.
        _ring->DefaultChannel = Channel::Log;
    }
    _activeChannels.reset();
    for (const Channel channel : channels)
        _activeChannels.set(size_t(channel));
}

std::function<void()> Logger::OnLogged(std::function<void(MessageType)> listener) {
    return _ring->Logged.Listen(std::move(listener));
}

size_t Logger::Index() const {
    const std::lock_guard lock(_ring->Mutex);
    return _ring->Index;
}

std::vector<LogData> Logger::Entries() const {
    const std::lock_guard lock(_ring->Mutex);
    const auto& ring = _ring->Entries;
    const auto next = ring.begin() + ptrdiff_t(_ring->Index);
    std::vector<LogData> entries;
    // In a full ring the next slot holds the oldest entry: with 1000 slots and index 3, slots 3 to
    // 999 come first, then 0 to 2.
    if (_ring->IsFull) entries.assign(next, ring.end());
    entries.insert(entries.end(), ring.begin(), next);
    return entries;
}

void Logger::Store(LogData entry) {
    _ring->Store(std::move(entry));
}

void ThreadLogger::Write(MessageType type, Channel channel, std::string text, std::string_view stack) {
    Store({type, channel, {}, WithStack(std::move(text), type == MessageType::Exception ? stack : "")});
}

bool EngineLogger::Takes(MessageType type, Channel channel) const {
    const bool isError = type == MessageType::Error || type == MessageType::Exception;
    // An error on an inactive channel still gets through while Exceptions is active.
    return IsActive(channel) || (isError && IsActive(Channel::Exceptions));
}

void EngineLogger::Write(MessageType type, Channel channel, std::string text, std::string_view stack) {
    const std::string line = Log::GetLog({type, channel, Engine::Clock().DeviceLocal(), std::move(text)});
    // The outer value is put back instead of cleared, since a console listener may log a line of
    // its own during the write.
    const auto outer = std::exchange(writtenChannel, channel);
    Console::Write(type, line, stack);
    writtenChannel = outer;
}

}  // namespace game::MVC

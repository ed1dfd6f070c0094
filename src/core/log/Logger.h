#pragma once

#include <bitset>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/log/Channel.h"
#include "engine/base/Console.h"
#include "engine/base/Time.h"

namespace game::MVC {

struct LogData {
    MessageType LogType = MessageType::Log;
    std::optional<game::Channel> Channel;
    DateTime Time;  // local
    std::string Data;
};

// The base of the loggers behind MVC::Log. Keeps the last entries in a ring, those of the engine's console
// among them; the kinds of logger differ in what they take and where it goes first.
class Logger {
public:
    explicit Logger(size_t logsLimit);
    virtual ~Logger();

    // Whether a line would go anywhere, so that nobody composes it in vain.
    virtual bool Takes(MessageType type, Channel channel) const = 0;
    virtual void Write(MessageType type, Channel channel, std::string text, std::string_view stack) = 0;

    void UpdateChannels(std::span<const Channel> channels);
    bool IsActive(Channel channel) const { return _activeChannels[size_t(channel)]; }

    // Calls the listener for each entry, on the thread that it came from, until the returned function is
    // called.
    [[nodiscard]] std::function<void()> OnLogged(std::function<void(MessageType)> listener);

    // Where the next entry goes; 0 again when the ring has filled up.
    size_t Index() const;
    std::vector<LogData> Entries() const;  // the oldest first

protected:
    void Store(LogData entry);

private:
    struct Ring;  // shared with the console, which may still be calling when the logger goes
    std::shared_ptr<Ring> _ring;
    std::bitset<size_t(Channel::Count)> _activeChannels;
    std::function<void()> _stopListening;
};

// Takes every line and shows none.
class ThreadLogger : public Logger {
public:
    explicit ThreadLogger(size_t logsLimit = 10'000) : Logger(logsLimit) {}
    bool Takes(MessageType, Channel) const override { return true; }
    void Write(MessageType type, Channel channel, std::string text, std::string_view stack) override;
};

// The same for warnings and errors only. What players run.
class ProductionThreadLogger : public ThreadLogger {
public:
    ProductionThreadLogger() : ThreadLogger(1000) {}
    bool Takes(MessageType type, Channel) const override { return type != MessageType::Log; }
};

// Writes the lines of the active channels to the engine's console. What developers run.
class EngineLogger : public Logger {
public:
    EngineLogger() : Logger(10'000) {}
    bool Takes(MessageType type, Channel channel) const override;
    void Write(MessageType type, Channel channel, std::string text, std::string_view stack) override;
};

}  // namespace game::MVC

#pragma once

#include <array>
#include <deque>
#include <list>
#include <string>

#include "core/events/OneListener.h"
#include "engine/base/Console.h"
#include "engine/base/Time.h"

namespace game {

// An entry of the debug console.
struct ConsoleWindowLoggerLog {
    std::string value;
    MessageType type = MessageType::Log;
    Duration time;              // since the device was started
    bool IsConsoleLog = false;  // typed into the console

    std::string ToString() const;  // with the time in front
};

// Keeps the last messages of each type for the debug console, as long as the program runs. Asserts and what
// was typed stay all.
class ConsoleWindowLogger {
public:
    static constexpr size_t MAX_LOGS = 512;

    static ConsoleWindowLogger& Current();

    void AddLogData(ConsoleWindowLoggerLog log);
    void Clear();

    const std::list<ConsoleWindowLoggerLog>& Logs() const { return _logs; }
    // All since the last Clear, also those that are no longer kept.
    int Count(MessageType type) const { return _types[size_t(type)].Count; }
    int ConsoleCount() const { return _consoleCount; }

    static Listeners<const ConsoleWindowLoggerLog&>& OnAdded() { return _onAdded; }

private:
    struct Type {
        int Count = 0;
        std::deque<std::list<ConsoleWindowLoggerLog>::iterator> Kept;  // the oldest first
    };

    std::list<ConsoleWindowLoggerLog> _logs;
    std::array<Type, 5> _types;
    int _consoleCount = 0;
    static inline OneListener<const ConsoleWindowLoggerLog&> _onAdded;
};

}  // namespace game

/*
 * Holds the entries in one list in the order they came, and for each type with a limit a queue of
 * places in that list, so that the oldest of the type can be dropped without a search.
 */
#include "devtools/console/ConsoleWindowLogger.h"

#include "core/log/Log.h"
#include "engine/base/Format.h"

namespace game {
namespace {

// By type: errors, asserts, warnings, plain messages, exceptions. 0 keeps all.
constexpr std::array<size_t, 5> Limits = {101, 0, 20, 100, 101};

}  // namespace

std::string ConsoleWindowLoggerLog::ToString() const {
    // 3,725,250 milliseconds give 3725 seconds, in the longer format [01:02:05.250]. The hours
    // begin again at 24.
    const int64_t milliseconds = time.Ticks / Duration::Milliseconds(1).Ticks;
    const int64_t seconds = milliseconds / 1000;
    const std::string_view format =
        MVC::Log::IsUseTimeFormat ? "[{0:00}:{1:00}:{2:00}]" : "[{0:00}:{1:00}:{2:00}.{3:00}]";
    return Format(format, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60, milliseconds % 1000) + value;
}

ConsoleWindowLogger& ConsoleWindowLogger::Current() {
    static ConsoleWindowLogger current;
    return current;
}

void ConsoleWindowLogger::AddLogData(ConsoleWindowLoggerLog log) {
    _logs.push_back(std::move(log));
    const auto added = std::prev(_logs.end());
    if (added->IsConsoleLog) {
        ++_consoleCount;
    } else if (const size_t limit = Limits[size_t(added->type)]) {
        Type& type = _types[size_t(added->type)];
        ++type.Count;
        type.Kept.push_back(added);
        if (type.Kept.size() > limit) {
            // Places in a std::list stay valid when others are erased. The new entry is never the
            // one dropped, because the smallest limit in use is 20.
            _logs.erase(type.Kept.front());
            type.Kept.pop_front();
        }
    }
    // Comes last, so that listeners find the counts up to date.
    _onAdded.Invoke(*added);
}

void ConsoleWindowLogger::Clear() {
    _logs.clear();
    _types = {};
    _consoleCount = 0;
}

}  // namespace game

/*
 * Hands log lines to the current logger, by default one that gives each message whole to its
 * listeners and then cuts it into lines for the console.
 */
#include "sdk/support/lib/KelvorinDebug.h"

#include <algorithm>

#include "engine/base/Console.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace KelvorinSDK {

std::shared_ptr<IKelvorinLogger> KelvorinDebug::_logger = std::make_shared<KelvorinDefaultLogger>();

void KelvorinDebug::SetCustomLogger(std::shared_ptr<IKelvorinLogger> logger) {
    if (logger) {
        _logger = std::move(logger);
    } else {
        // The former logger stays, so a null argument cannot leave `_logger` empty for the next
        // message.
        engine::Console::Error("Argument cannot be null");
    }
}

KelvorinDefaultLogger::LogCallback& KelvorinDefaultLogger::Received(KelvorinLogType type) {
    // One list for each KelvorinLogType, whose number is the index both here and in Types; a new
    // type needs a place in both.
    static LogCallback lists[3];
    return lists[size_t(type)];
}

void KelvorinDefaultLogger::Write(KelvorinLogType type, std::string_view category, std::string_view message) {
    using engine::MessageType;
    if (!IsEnabled()) return;
    Received(type).Invoke(category, message);
    constexpr MessageType Types[] = {MessageType::Log, MessageType::Warning, MessageType::Error};
    const auto write = [&](std::string_view format, std::string_view text) {
        engine::Console::Write(Types[size_t(type)], engine::Format(format, category, text));
    };

    std::string_view part = engine::FirstCharacters(message, MAX_LOG_LENGTH);
    if (part.size() == message.size()) {
        write("[KELVORIN_{0}] {1}", message);
        return;
    }
    // 2000 characters come as 900, 900 and 200, with dots where the text goes on. After ten parts
    // the rest is dropped, and the last line then still ends in "..." because the message is not
    // empty.
    for (size_t i = 0; i < PARTS_LIMIT && !message.empty(); ++i) {
        part = engine::FirstCharacters(message, MAX_LOG_LENGTH);
        message.remove_prefix(part.size());
        write(i == 0            ? "[KELVORIN_{0}] {1} ..."
              : message.empty() ? "[KELVORIN_{0}] ... {1}"
                                : "[KELVORIN_{0}] ... {1} ...",
              part);
    }
}

}  // namespace KelvorinSDK

#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "core/log/Logger.h"
#include "engine/base/Format.h"

namespace engine {
class SceneObject;
}

namespace game::MVC {

enum class LoggerDebugType { EngineConsole = 0, SandboxThread = 1, ProductionThread = 2 };

// The log of the game. Every line belongs to a channel; RenovationLoggerExtension decides which of them
// are shown. Values that follow a text are put into it as by Format:
//
//     MVC::Log::Warning(Channel::Core, "there is no timer {0}", name);
//
// Used on the main thread.
class Log {
public:
    static inline std::string Header;  // the application's name, in front of every line
    static inline bool IsUseTimeFormat = false;
    static inline std::vector<Channel> Channels;  // the active ones, once UpdateChannels was called

    template <class... Values>
    static void Info(Channel channel, std::string_view text, const Values&... values) {
        Write(MessageType::Log, channel, nullptr, text, values...);
    }
    template <class... Values>
    static void Warning(Channel channel, std::string_view text, const Values&... values) {
        Write(MessageType::Warning, channel, nullptr, text, values...);
    }
    template <class... Values>
    static void Error(Channel channel, std::string_view text, const Values&... values) {
        Write(MessageType::Error, channel, nullptr, text, values...);
    }
    static void Error(std::string_view text) { Error(Channel::Exceptions, text); }

    // The same about an object: below the line, the console shows where in the scene it is.
    template <class... Values>
    static void Info(Channel channel, const SceneObject& context, std::string_view text,
                     const Values&... values) {
        Write(MessageType::Log, channel, &context, text, values...);
    }
    template <class... Values>
    static void Warning(Channel channel, const SceneObject& context, std::string_view text,
                        const Values&... values) {
        Write(MessageType::Warning, channel, &context, text, values...);
    }
    template <class... Values>
    static void Error(Channel channel, const SceneObject& context, std::string_view text,
                      const Values&... values) {
        Write(MessageType::Error, channel, &context, text, values...);
    }

    // The exception that is being handled.
    static void Exception(Channel channel = Channel::Exceptions);

    // Puts another logger in place, with an empty ring and without active channels. The production logger
    // is there from the start and can't be chosen again.
    static void SetLoggerDebugType(LoggerDebugType type);
    static void UpdateChannels();
    static bool IsChannelContains(std::initializer_list<Channel> channels);
    static Logger& Current();

    static std::string GetLog(const LogData& data);
    static std::string GetLogWithoutTime(const LogData& data);

private:
    template <class... Values>
    static void Write(MessageType type, Channel channel, const SceneObject* context, std::string_view text,
                      const Values&... values) {
        if (!Current().Takes(type, channel)) return;
        if constexpr (sizeof...(values) == 0) {
            WriteAbout(context, type, channel, std::string(text));
        } else {
            WriteAbout(context, type, channel, Format(text, values...));
        }
    }
    static void WriteAbout(const SceneObject* context, MessageType type, Channel channel, std::string text);
};

}  // namespace game::MVC

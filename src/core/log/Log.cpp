/*
 * Holds the one current logger and passes messages on to it. SetLoggerDebugType can exchange it
 * while the game runs, and UpdateChannels gives it the present channel selection. GetLog and
 * GetLogWithoutTime only compose the text of a line and write nothing.
 */
#include "core/log/Log.h"

#include <algorithm>

#include "core/records/Enum.h"
#include "engine/scene/SceneObject.h"

namespace game::MVC {
namespace {

// Never destroyed: there may be something to log until the very end.
std::unique_ptr<Logger>& logger = *new std::unique_ptr<Logger>(new ProductionThreadLogger);

// The time is expected to bring its own trailing space, so that leaving it out leaves no gap.
// Without a channel the brackets stay empty.
std::string Compose(const LogData& data, std::string_view time) {
    const std::string_view channel = data.Channel ? NameOf(*data.Channel) : "";
    return Format("{0} {1}<b>[{2}]</b>: {3}", Log::Header, time, channel, data.Data);
}

}  // namespace

// The reference is valid only until SetLoggerDebugType puts another logger in place, which
// destroys this one.
Logger& Log::Current() {
    return *logger;
}

void Log::Exception(Channel channel) {
    // Asked first, so that no message is composed for a line the logger doesn't take.
    if (!logger->Takes(MessageType::Exception, channel)) return;
    logger->Write(MessageType::Exception, channel, " stacktrace: ", caughtMessage());
}

void Log::WriteAbout(const SceneObject* context, MessageType type, Channel channel, std::string text) {
    std::string place;
    // Climbs to the root and puts each parent's name in front: a Button in a Panel in a Window
    // gives "Window/Panel/Button". Without a context the place stays empty.
    for (; context; context = context->Parent())
        place = context->Name() + (place.empty() ? "" : "/") + place;
    logger->Write(type, channel, std::move(text), place);
}

void Log::SetLoggerDebugType(LoggerDebugType type) {
    switch (type) {
        case LoggerDebugType::EngineConsole:
            logger = std::make_unique<EngineLogger>();
            break;
        case LoggerDebugType::SandboxThread:
            logger = std::make_unique<ThreadLogger>();
            break;
        case LoggerDebugType::ProductionThread:
            break;
    }
}

void Log::UpdateChannels() {
    logger->UpdateChannels(Channels);
}

bool Log::IsChannelContains(std::initializer_list<Channel> channels) {
    // One active channel is enough; an empty list gives false.
    return std::ranges::any_of(channels, [](Channel channel) { return logger->IsActive(channel); });
}

std::string Log::GetLog(const LogData& data) {
    return Compose(data, IsUseTimeFormat ? FormatDate(data.Time, "HH:mm:ss.FFF") + " " : "");
}

std::string Log::GetLogWithoutTime(const LogData& data) {
    return Compose(data, "");
}

}  // namespace game::MVC

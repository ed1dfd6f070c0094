/*
 * Chooses the logger and fills the channel list of MVC::Log, from the settings, a text file or the
 * caller. The name channels refers to that very list, but a change to it reaches the logger only
 * through Log::UpdateChannels. As a newly set logger has no active channels, that call has to
 * follow SetLoggerDebugType.
 */
#include "core/log/RenovationLoggerExtension.h"

#include <sstream>
#include <stdexcept>

#include "core/Settings.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/base/Files.h"

namespace game {
namespace {

const Records<Channel> records;

std::vector<Channel>& channels = MVC::Log::Channels;

void AddChannel(std::string_view name) {
    const std::optional<Channel> channel = ValueOf<Channel>(name);
    // Count is a value of the enum but not a channel, so its name is refused like an unknown one.
    if (!channel || channel == Channel::Count)
        throw std::runtime_error("there is no log channel " + std::string(name));
    if (!Contains(channels, *channel)) channels.push_back(*channel);
}

}  // namespace

void RenovationLoggerExtension::InitFromSettings() {
    const Json& names = Settings::Get("log");
    if (names.Items().empty()) return Init();
    // Selects the overload that takes a span, which sets the developers' logger with an empty
    // list. An unknown name below throws to the caller, whereas LoadConfiguration catches it.
    Init({});
    for (const Json& name : names.Items())
        AddChannel(name.AsString());
    MVC::Log::UpdateChannels();
}

void RenovationLoggerExtension::InitLogger() {
    MVC::Log::SetLoggerDebugType(MVC::LoggerDebugType::EngineConsole);
    Console::SetPrinting(true);
    // After a failed load the new logger is left without active channels.
    if (LoadConfiguration()) MVC::Log::UpdateChannels();
}

void RenovationLoggerExtension::Init(std::span<const Channel> active) {
    MVC::Log::Header = "TidewickAdventure";
    MVC::Log::SetLoggerDebugType(MVC::LoggerDebugType::EngineConsole);
    channels.assign(active.begin(), active.end());
    MVC::Log::UpdateChannels();
    Console::SetPrinting(true);
}

void RenovationLoggerExtension::Init() {
    MVC::Log::Header = "TidewickAdventure";
    channels.clear();
    // No UpdateChannels is needed after this, as the production logger takes lines by their type
    // and ignores the channel.
    MVC::Log::SetLoggerDebugType(MVC::LoggerDebugType::ProductionThread);
    Console::SetPrinting(false);
}

std::vector<Channel> RenovationLoggerExtension::GetAllChannels() {
    std::vector<Channel> all = ValuesOf<Channel>();
    std::erase(all, Channel::Count);
    return all;
}

std::vector<Channel> RenovationLoggerExtension::GetActiveChannels() {
    return channels;
}

bool RenovationLoggerExtension::LoadConfiguration() {
    const EngineSettings& settings = Engine::Settings();
    const std::string& folder = Defines::ENGINE_EDITOR ? settings.ResourcesFolder : settings.DataFolder;
    const auto text = ReadFile(folder + "/../Library/Log.txt");
    if (!text) return false;
    try {
        // An empty file keeps the channels as they are and still counts as loaded.
        if (!text->empty()) channels.clear();
        std::istringstream lines(*text);
        for (std::string line; std::getline(lines, line);) {
            // With Windows line ends getline leaves a '\r', which would make the name unknown.
            if (line.ends_with('\r')) line.pop_back();
            AddChannel(line);
        }
        return true;
    } catch (const std::runtime_error& error) {
        Console::Error(error.what());
        return false;
    }
}

}  // namespace game

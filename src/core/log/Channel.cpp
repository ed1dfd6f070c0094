#include "core/log/Channel.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

constexpr std::string_view Names[] = {
    // in the order of their values
    "Log",
    "Error",
    "Warning",
    "Exceptions",
    "Info",
    "Renovation",
    "RenovationBundlesLoader",
    "Analytics",
    "LoadBundle",
    "ClientServer",
    "Purchasing",
    "LocalData",
    "Tutorial",
    "Windows",
    "Reserved14",
    "BackOfficeAnalytics",
    "Reserved16",
    "Reserved17",
    "Notifications",
    "Advertisement",
    "InternetConnection",
    "Core",
    "Facebook",
    "Reserved23",
    "Huddle",
    "Reserved25",
    "Reserved26",
    "LoadingImprovements",
    "ABTest",
    "LockScreen",
    "Reserved30",
    "Reserved31",
    "Actions",
    "Reserved33",
    "Reserved34",
    "Reserved35",
    "Reserved36",
    "SpriteAtlasLoader",
    "Reserved38",
    "Inbox",
    "Collections",
    "Scenario",
    "Configuration",
    "Subtitles",
    "DailyTask",
    "Support",
    "Character",
    "Launch",
    "AppStore",
};
static_assert(std::size(Names) == size_t(Channel::Count));

}  // namespace

std::string_view ChannelName(Channel channel) {
    return Names[size_t(channel)];
}

std::optional<Channel> FindChannel(std::string_view name) {
    const auto found = std::ranges::find(Names, name);
    if (found == std::end(Names)) return std::nullopt;
    return Channel(found - std::begin(Names));
}

}  // namespace game

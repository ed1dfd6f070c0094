/*
 * Translates channels to names and back; an unknown name gives nothing, and neither does that of
 * the end marker Count.
 */
#include "core/log/Channel.h"

#include "core/records/Define.h"

namespace game {

static const Records<Channel> records;

std::string_view ChannelName(Channel channel) {
    return NameOf(channel);
}

std::optional<Channel> FindChannel(std::string_view name) {
    const std::optional<Channel> channel = ValueOf<Channel>(name);
    return channel == Channel::Count ? std::nullopt : channel;
}

}  // namespace game

#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/base/Event.h"

namespace KelvorinSDK {

// Events that concern the whole client, whether or not it is open.
struct SupportEvents {
    using Texts = std::map<std::string, std::string>;
    using Numbers = std::map<std::string, int64_t>;

    // The game learned of new messages for the player. The value is their number.
    static engine::Event<int>& MessageCameEvent() {
        static engine::Event<int> event;
        return event;
    }
    // Something went wrong that the game may want to report: its name and what is known of it.
    static engine::Event<const std::string&, const Texts&, const Numbers&>& SupportErrorEvent() {
        static engine::Event<const std::string&, const Texts&, const Numbers&> event;
        return event;
    }
};

}  // namespace KelvorinSDK

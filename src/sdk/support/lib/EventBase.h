#pragma once

#include <string>

#include "engine/base/Event.h"

namespace KelvorinSDK {

// Here the game tells its libraries that another player plays, or that the player has a new token.
struct EventBase {
    static engine::Event<const std::string&>& AccountChangedEvent() {
        static engine::Event<const std::string&> event;
        return event;
    }
    static engine::Event<const std::string&>& TokenChangedEvent() {
        static engine::Event<const std::string&> event;
        return event;
    }

    static void UpdateAccount(const std::string& account) { AccountChangedEvent().Invoke(account); }
    static void UpdateToken(const std::string& token) { TokenChangedEvent().Invoke(token); }
};

}  // namespace KelvorinSDK

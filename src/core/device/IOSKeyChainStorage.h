#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// Texts that outlive a new installation of the game, in the device's secure store. What was stored first
// is never replaced.
class IOSKeyChainStorage {
public:
    static std::string GetData(std::string_view key);  // empty when there is none
    static void SetData(std::string_view key, std::string_view data);
    static void RemoveAllData();
};

}  // namespace game

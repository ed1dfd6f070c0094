#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"

namespace game {

// What the game tells others about the device and itself, and the comparison of version numbers.
class AppUtils {
public:
    // Names this device in guest accounts, analytics and support; the same on every start.
    static std::string GetUniqueDeviceID();

    // Whether the player must update, say: 1.9 is smaller than 1.10, and 1.2 smaller than 1.2.0. True if the
    // current version can't be read, else false if the compared one can't be.
    static bool IsAppVersionSmaller(std::string_view currentVersion, std::string_view compareVersion);
    // The numbers between the dots; a missing one is 0. Nothing when the text is no version.
    static std::optional<std::vector<int>> CreateVersionArray(std::string_view version);

    static std::string GetMobileOSVersion();         // "14.0"
    static std::string GetScreenResolutionString();  // "1280 x 720"
    static std::string GetRam();                     // "4096MB"
    static std::string GetGameVersion();             // "1.0.0 (190) bv=19"
    static std::string EscapeURL(std::string_view text);
};

}  // namespace game

#pragma once

#include <optional>
#include <string>

#include "engine/base/Time.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// What is known of the device and of this installation.
class DeviceInfo {
public:
    static constexpr const char* Store = "googleplay";

    // Made when it is first asked for, and the same until the game's data is deleted.
    static std::string InstallId();
    // True only for the first call after the installation.
    static bool IsFirstLaunch();

    // The id for advertisers, or empty if the player has switched it off.
    static std::string Gaid();
    static std::string AndroidId();

    // Copies all of it into the properties.
    static void FillProperties();
};

// The number of a language in the engine as a code: "EN" for 10, and for those that have none.
std::string ToISOCode(int language);

// Dates as the library keeps them in preferences: "12/31/2026 23:59:59".
std::string WriteDate(DateTime date);
std::optional<DateTime> ReadDate(const std::string& text);

}  // namespace Ambercrest

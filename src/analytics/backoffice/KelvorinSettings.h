#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/base/Json.h"

namespace game {

// What the studio's library must know of the build. It stands in the settings under "backOffice/sdk", each
// under its name with a small first letter.
struct KelvorinSettings {
    bool IsProduction = false;
    int ApplicationId = 0;
    std::string StringApplicationId;
    std::string GoogleClientId;
    bool IsGuestTrackingEnabled = false;
    std::vector<std::string> IosUrlSchemes, AndroidUrlSchemes;
    bool IsAppleAuthEnabled = false;
    bool IsGoogleAuthAndroidEnabled = false, IsGoogleAuthIosEnabled = false;
    bool IsGameCenterAuthEnabled = false, IsGooglePlayAuthEnabled = false;

    // As they are now.
    static KelvorinSettings Instance();
    // Takes over what the studio's site hands out for a game: {"id": 310, "stringID": "...", "trackGuest":
    // true, "google": {"clientID": "..."}, "android": {"schemes": [...]}, "ios": {...}}.
    static void UpdateSettings(const Json& data);
};

}  // namespace game

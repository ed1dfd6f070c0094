/*
 * Reads what the library must know of the build from the settings, and writes there what the
 * studio's site hands out. Instance builds a new struct on each call, so one that was taken
 * earlier doesn't show a later UpdateSettings; ask again instead of keeping it.
 */
#include "analytics/backoffice/KelvorinSettings.h"

#include "core/Settings.h"

namespace game {
namespace {

std::vector<std::string> TextsOf(const Json& list) {
    std::vector<std::string> texts;
    for (const Json& text : list.Items())
        texts.push_back(text.AsString());
    return texts;
}

}  // namespace

KelvorinSettings KelvorinSettings::Instance() {
    const Json& kept = Settings::Get("backOffice/sdk");
    return {.IsProduction = kept["isProduction"].AsBool(),
            .ApplicationId = int(kept["applicationId"].AsInt()),
            .StringApplicationId = kept["stringApplicationId"].AsString(),
            .GoogleClientId = kept["googleClientId"].AsString(),
            .IsGuestTrackingEnabled = kept["isGuestTrackingEnabled"].AsBool(),
            .IosUrlSchemes = TextsOf(kept["iosUrlSchemes"]),
            .AndroidUrlSchemes = TextsOf(kept["androidUrlSchemes"]),
            .IsAppleAuthEnabled = kept["isAppleAuthEnabled"].AsBool(),
            .IsGoogleAuthAndroidEnabled = kept["isGoogleAuthAndroidEnabled"].AsBool(),
            .IsGoogleAuthIosEnabled = kept["isGoogleAuthIosEnabled"].AsBool(),
            .IsGameCenterAuthEnabled = kept["isGameCenterAuthEnabled"].AsBool(),
            .IsGooglePlayAuthEnabled = kept["isGooglePlayAuthEnabled"].AsBool()};
}

// Translates the site's names into those that Instance reads: "id" 310 is stored as applicationId,
// "trackGuest" as isGuestTrackingEnabled. All six are written, whether data has them or not.
// isProduction and the switches for signing in aren't touched and keep what the settings say.
void KelvorinSettings::UpdateSettings(const Json& data) {
    Settings::Set("backOffice/sdk/applicationId", data["id"]);
    Settings::Set("backOffice/sdk/stringApplicationId", data["stringID"]);
    Settings::Set("backOffice/sdk/googleClientId", data["google"]["clientID"]);
    Settings::Set("backOffice/sdk/isGuestTrackingEnabled", data["trackGuest"]);
    Settings::Set("backOffice/sdk/androidUrlSchemes", data["android"]["schemes"]);
    Settings::Set("backOffice/sdk/iosUrlSchemes", data["ios"]["schemes"]);
}

}  // namespace game

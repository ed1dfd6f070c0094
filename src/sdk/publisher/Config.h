#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

struct ConfigItem {
    std::string Key;
    std::string Value;
};

// Keys and ids of one of the publisher's services.
struct ConfigGroup {
    std::vector<std::string> Path;
    std::vector<ConfigItem> Items;

    // The path of the group with the key behind it; null for any other.
    const ConfigItem* FindKey(const std::vector<std::string>& fullPath) const;
};

// What the library must know of the build: keys, hosts and switches. They stand in the resource
// "AmbercrestSDKConfig", and the program may lay its own over them before the library starts:
//
//     {"groups": [{"path": ["other", "pellix"], "items": {"api_key": "..."}}],
//      "hosts": {"registration": "https://...", "time": "...", "currency": "...", "legal": "..."},
//      "local": {"isSandbox": false, "blackListedEvents": ["heartbeat"],
//                "optionalSettings": {"name": 1}}}
class Config {
public:
    static constexpr std::string_view ConfigAssetName = "AmbercrestSDKConfig";

    // Lays these settings over those that are there. Groups among them replace all old groups.
    static void Apply(const Json& settings);

    // The value under the path, or nothing.
    static std::optional<std::string> GetKey(const std::vector<std::string>& path);
    static std::string XgApiKey() { return GetKey({"xg_api_key"}).value_or(""); }
    static std::string XgGameName() { return GetKey({"xgGameName"}).value_or(""); }
    static std::string XgGameId() { return GetKey({"xgGameId"}).value_or(""); }
    static std::string XgSystemId() { return GetKey({"xgSystemId"}).value_or(""); }
    static std::string XgGameIdAbbr() { return GetKey({"xgGameIdAbbr"}).value_or(""); }
    static std::string ConfigurationKey() { return GetKey({"configurationKey"}).value_or(""); }

    // The address of one of the publisher's services, without a slash at its end.
    static std::string Host(std::string_view service);

    static bool SandboxMode();
    static void SetSandboxMode(bool sandbox);
    static bool IsBlackListed(std::string_view event);
    // The value that the build sets under the id, or the fallback.
    static Json GetOptionalSetting(std::string_view id, Json fallback);

    // --- for tools that prepare the resource; a running game is refused ---

    static void SetEditMode(bool on);
    // A bool, number or text. True when the setting is new or has been changed.
    static bool SetOptionalSetting(std::string_view id, Json value, bool overrideSetting = true);
    static bool DeleteOptionalSetting(std::string_view id);
    // What belongs under "local" in the resource.
    static const Json& LocalSettings();
};

}  // namespace Ambercrest

#pragma once

#include <string>

#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// Preferences with a check value beside each, which depends on the device: one that was changed by hand, or
// brought from another device, counts as missing.
class EncryptedPlayerPrefs {
public:
    static void SetString(const std::string& key, const std::string& value);
    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static std::string GetString(const std::string& key, std::string fallback = {});
    static int GetInt(const std::string& key, int fallback = 0);
    static float GetFloat(const std::string& key, float fallback = 0);

    static bool HasKey(const std::string& key);  // also true for one that was changed
    static void DeleteKey(const std::string& key);
};

}  // namespace Ambercrest

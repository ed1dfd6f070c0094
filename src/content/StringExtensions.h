#pragma once

#include <string>
#include <string_view>

#include "content/LocalesCategory.h"

namespace game {

// Turns keys and numbers into what the player reads.
class StringExtensions {
public:
    // The text of the key in the language in use, or the key itself when there is none. For keys that
    // are put together while the game runs; the fixed ones are in LocalizationKeys.
    static std::string Localize(std::string_view key, LocalesCategory category);

    // "99999", "100 K", "2147 M"
    static std::string FormatCountString(int count);
    // "999", "1K", "1M"
    static std::string FormatCountStringFromThousand(int count);

    // What follows the last point, with a capital: "a.b.level" gives "Level".
    static std::string GetAnalyticsLastNameFromDot(std::string_view value);
};

}  // namespace game

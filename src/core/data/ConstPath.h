#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"

namespace game {

// Where the game's files lie.
class ConstPath {
public:
    static constexpr int BundleVersion = 1;
    static constexpr std::string_view CONFIG = "Config";
    // Folders of templates. Each template has the name of what it shows.
    static constexpr std::string_view WINDOWS_PATH = "GameConfiguration/Windows/";
    static constexpr std::string_view TOOLTIPS_PATH = "GameConfiguration/Tooltips/";
    static constexpr std::string_view HUD_PATH = "GameConfiguration/HUD/";

    static const std::string& APPLICATION();  // what the game may write
    static std::string JSON_STREAMING_ASSETS();
    static std::string JSON();
};

}  // namespace game

#pragma once

#include <string_view>

#include "core/Settings.h"
#include "engine/base/Files.h"

// Gives the game one part of the settings that it ships with, "saves" say. Tests run without the others.
inline void TakeShippedSettings(std::string_view part) {
    const auto shipped =
        engine::Json::Parse(*engine::ReadFile(SOURCE_FOLDER "/content/settings/settings.json"));
    game::Settings::Set(part, shipped[part]);
}

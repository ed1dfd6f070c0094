#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/base/Math.h"

// Finds what stands on the locations by the names that people use.
class Places {
public:
    explicit Places(std::filesystem::path content) : _content(std::move(content)) {}

    // "Building_Craft_1", "Debris_Stone_L_1 12,8", "Location_02/Decor_17", "zone 3". Throws
    // std::runtime_error when it isn't exactly one.
    std::string IdOf(std::string location, std::string name);
    static std::string ZoneName(int id) { return Zone + std::to_string(id); }
    // Names in the story of this folder that don't stand for exactly one thing on the location.
    std::vector<std::string> FaultsOf(const std::filesystem::path& story, const std::string& location);
    // "12,8"
    static engine::Vec2Int Cell(const std::string& text);
    static bool IsCell(const std::string& text);

private:
    static inline const std::string Zone = "zone ";

    const engine::Json& Layout(const std::string& location);

    std::filesystem::path _content;
    std::map<std::string, engine::Json> _layouts;
};

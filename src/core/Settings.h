#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/base/Json.h"

namespace game {

// What differs from build to build: the flavour, the hosts of the servers, keys and pass phrases. Read
// once, before the game boots, from settings.json among the resources or from the file that
// `--settings` names; a file states only what it changes.
class Settings {
public:
    // Lays the file's values over those that are there. Throws std::runtime_error when there is no such file
    // or it is not valid.
    static void Load(const std::string& path);

    // A value by its path, "hosts/ping". Empty, null or zero when it is not set.
    static const std::string& Text(std::string_view path) { return Get(path).AsString(); }
    static const Json& Get(std::string_view path);
    static void Set(std::string_view path, Json value);

private:
    static void Apply();
};

}  // namespace game

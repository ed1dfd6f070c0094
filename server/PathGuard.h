#pragma once

#include <algorithm>
#include <filesystem>

namespace server {

// Whether the path leads to something inside the folder that it is taken from. Asked before the disk is.
inline bool IsInside(const std::filesystem::path& path) {
    return !path.is_absolute() && std::ranges::none_of(path, [](const std::filesystem::path& part) {
        return part.empty() || part.string().starts_with('.');
    });
}

}  // namespace server

#pragma once

#include <algorithm>
#include <filesystem>

namespace server {

// Whether a path from a request stays inside the folder that it is appended to. To be asked before any file
// is opened.
inline bool IsInside(const std::filesystem::path& path) {
    return !path.is_absolute() && std::ranges::none_of(path, [](const std::filesystem::path& part) {
        return part.empty() || part.string().starts_with('.');
    });
}

}  // namespace server

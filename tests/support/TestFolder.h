#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>
#include <string_view>

// Copies the folder as it is now. If that fails because the game is changing files there, it tries again.
inline void CopyFolder(const std::string& from, const std::string& to) {
    for (int tries = 100;; --tries) {
        std::error_code error;
        std::filesystem::remove_all(to);
        std::filesystem::copy(from, to, std::filesystem::copy_options::recursive, error);
        if (!error) return;
        if (tries == 0) throw std::filesystem::filesystem_error("copy", from, to, error);
    }
}

// Puts all files of a folder into another one, where they may be replaced and deleted. That costs no room:
// both have the same files.
inline std::string LinkFolder(const std::string& from, const std::string& to) {
    std::filesystem::create_directories(to);
    for (const auto& file : std::filesystem::directory_iterator(from)) {
        const std::filesystem::path place = std::filesystem::path(to) / file.path().filename();
        std::error_code error;
        if (std::filesystem::exists(place)) continue;
        std::filesystem::create_hard_link(file.path(), place, error);
        if (error) std::filesystem::copy_file(file.path(), place);  // it is on another disk
    }
    return to;
}

// A folder of its own for a test, empty at first and gone with it.
class TestFolder {
public:
    TestFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "tidewick-XXXXXX").string();
        if (!mkdtemp(name.data())) std::abort();
        Path = name;
    }
    ~TestFolder() { std::filesystem::remove_all(Path); }
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    std::string operator/(std::string_view name) const { return Path + "/" + std::string(name); }

    std::string Path;
};

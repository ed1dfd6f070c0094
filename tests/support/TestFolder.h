#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>
#include <string_view>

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

#include <algorithm>
#include <filesystem>
#include <iostream>

#include "content/designer/Assembler.h"
#include "engine/base/Files.h"

// Usage: designer FOLDER RESULT. Puts the JSON files of the folder together into the game's configuration.
int main(int argc, char** argv) {
    using namespace game;
    if (argc != 3) return 2;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(argv[1])) {
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    }
    std::ranges::sort(files);

    Assembler assembler;
    std::vector<std::string> problems;
    for (const std::filesystem::path& file : files) {
        try {
            assembler.Add(file.filename().string(), Json::Parse(ReadFile(file.string()).value_or("")));
        } catch (const std::exception& error) {
            problems.push_back(file.filename().string() + ": " + error.what());
        }
    }
    const std::string document = assembler.Write();
    std::ranges::copy(assembler.Problems(), std::back_inserter(problems));
    for (const std::string& problem : problems)
        std::cerr << "content/design/" << problem << '\n';
    if (!problems.empty()) return 1;
    WriteFile(argv[2], document);
    return 0;
}

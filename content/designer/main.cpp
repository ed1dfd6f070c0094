#include <algorithm>
#include <filesystem>
#include <iostream>
#include <stdexcept>

#include "content/designer/Assembler.h"
#include "core/records/Json.h"
#include "engine/base/Files.h"
#include "net/design/DesignModel.h"
#include "net/design/ResourceSources.h"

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
    if (problems.empty()) {
        // The rest has times that only the server knows.
        const Json catalogue =
            Json::Object{{"GameObjectsSettings", Json::Parse(document)["GameObjectsSettings"]}};
        const auto model = ReadJson<Link<DesignModel>>(catalogue.Write());
        if (!model) throw std::logic_error("the catalogue that was written can't be read");
        for (const std::string& resource : ResourcesWithoutSource((*model)->GameObjectsSettings))
            problems.push_back(resource + ": nothing makes, holds, drops or sells it, so nobody can find it");
    }
    for (const std::string& problem : problems)
        std::cerr << "content/design/" << problem << '\n';
    if (!problems.empty()) return 1;
    WriteFile(argv[2], document);
    return 0;
}

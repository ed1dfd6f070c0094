// Divides the finished content between what ships with the program and what it downloads, as Places.h says.
// For the latter it makes the packs and the list that a content host offers; what has not changed stays as
// it is.
#include <cstdio>
#include <exception>
#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "content/packer/Places.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace fs = std::filesystem;
using engine::Json;

namespace {

// One download, gathered by Divide and written by Offer. The files sit in a sorted set, so the
// same files with the same content give the same bytes, and with them the same hash and the same
// name.
struct Pack {
    std::string Label;
    std::set<std::string> Files;
};

// All files of a folder, by their paths within it, but for PNG files: each is there as a WebP file, too.
std::set<std::string> FilesIn(const fs::path& folder) {
    std::set<std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && entry.path().extension() != ".png")
            files.insert(entry.path().lexically_relative(folder));
    return files;
}

// Makes `to` hold these files of `from`, and no others.
void Ship(const std::set<std::string>& files, const fs::path& from, const fs::path& to) {
    // The folder must be there before FilesIn walks it, as the iterator throws on a missing one.
    fs::create_directories(to);
    for (const std::string& file : FilesIn(to))
        if (!files.contains(file)) fs::remove(to / file);
    for (const std::string& file : files) {
        // With an error code, a missing target does not throw: it counts as different and gets its
        // link. A target that is already the same file as the source is left alone. Any other must
        // be removed first, since a link cannot be made over an existing name.
        std::error_code missing;
        if (fs::equivalent(from / file, to / file, missing)) continue;
        fs::create_directories((to / file).parent_path());
        fs::remove(to / file);
        fs::create_hard_link(from / file, to / file);
    }
}

void WriteIfNew(const fs::path& path, const std::string& bytes) {
    if (engine::ReadFile(path) != bytes) engine::WriteFile(path, bytes);
}

void Offer(const std::map<std::string, Pack>& packs, const fs::path& from, const fs::path& to) {
    Json::Array list;
    std::set<std::string> offered = {"catalogue.json", "catalogue.sha256"};
    for (const auto& [name, pack] : packs) {
        std::string bytes;
        Json::Object files;
        std::map<std::string, int64_t> offsets;  // files with the same content share their place
        for (const std::string& file : pack.Files) {
            const std::string content = engine::ReadFile(from / file).value();
            // The place is taken before the content is appended, so it is where the content
            // begins. With files of 100, 100 and 50 bytes, the first two alike, the places are 0,
            // 0 and 100, and the pack has 150 bytes.
            const auto [place, isNew] = offsets.try_emplace(content, int64_t(bytes.size()));
            files.emplace_back(file, Json::Array{place->second, int64_t(content.size())});
            if (isNew) bytes += content;
        }
        const std::string sha256 = engine::ToHex(engine::Sha256(bytes));
        const std::string file = name + "_" + sha256.substr(0, 16) + ".pack";
        offered.insert(file);
        std::error_code missing;
        // The name carries the start of the hash, so a file of this name and size counts as done.
        // For a missing file the size comes back as the largest number there is, which differs and
        // gets the pack written.
        if (fs::file_size(to / file, missing) != bytes.size()) {
            engine::WriteFile(to / file, bytes);
            std::printf("%s packed, %zu KB\n", name.c_str(), bytes.size() / 1024);
        }
        list.emplace_back(Json::Object{{"name", name},
                                       {"label", pack.Label},
                                       {"size", int64_t(bytes.size())},
                                       {"sha256", sha256},
                                       {"files", std::move(files)}});
    }
    const std::string text = Json(Json::Object{{"packs", std::move(list)}}).Write();
    WriteIfNew(to / "catalogue.json", text);
    WriteIfNew(to / "catalogue.sha256", engine::ToHex(engine::Sha256(text)) + "\n");
    // Old packs go last, once the new catalogue is written; a run that fails before this leaves
    // them in place.
    for (const std::string& file : FilesIn(to))
        if (!offered.contains(file)) fs::remove(to / file);
}

void Divide(const fs::path& content, const fs::path& shipped, const fs::path& hosted) {
    std::vector<std::regex> patterns;
    for (const Place& place : Places)
        patterns.emplace_back(place.Files);

    std::set<std::string> ships;
    std::map<std::string, Pack> packs;
    for (const std::string& file : FilesIn(content)) {
        std::smatch match;
        size_t row = 0;
        while (row < patterns.size() && !std::regex_match(file, match, patterns[row]))
            ++row;
        if (row == patterns.size() || Places[row].AlsoShips) ships.insert(file);
        // A row without a label has no pack name either, so this must come before the formatting.
        // "World/Location_02/a" goes into the pack Location_02 under the same label; "Film/a" is
        // neither shipped nor packed.
        if (row == patterns.size() || !Places[row].Label) continue;
        Pack& pack = packs[match.format(Places[row].Pack)];
        pack.Label = match.format(Places[row].Label);
        pack.Files.insert(file);
    }
    Ship(ships, content, shipped);
    Offer(packs, content, hosted);
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "content_packer CONTENT SHIPPED HOSTED\n");
        return 2;
    }
    try {
        Divide(arguments[1], arguments[2], arguments[3]);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

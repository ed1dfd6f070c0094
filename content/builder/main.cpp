// Draws the game's pictures into its resource folder: those whose source changed since the last time, on
// all cores. With --sheet it lays the pictures of a folder side by side, to be looked at.
#include <cairo.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>
#include <thread>

#include "content/builder/Picture.h"
#include "content/builder/Sheet.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace fs = std::filesystem;
using engine::Json;

namespace art {

namespace {

uint64_t Hash(uint64_t seed, std::string_view text) {
    for (const char c : text)
        seed = (seed ^ uint8_t(c)) * 0x100000001b3u;
    return seed;
}

// What the pictures of each group depend on: the group's own file, and everything that is no group's.
std::map<std::string, std::string> Fingerprints(const fs::path& sources) {
    std::map<std::string, std::string> files;  // sorted, so that the order on the disk means nothing
    for (const auto& entry : fs::recursive_directory_iterator(sources))
        if (const std::string name = entry.path().extension(); name == ".cpp" || name == ".h")
            files[entry.path().lexically_relative(sources)] = engine::ReadFile(entry.path()).value_or("");

    const auto own = [](const Group& group) { return "art/" + group.Name + ".cpp"; };
    std::set<std::string> ofGroups;
    for (const Group& group : Groups())
        ofGroups.insert(own(group));
    uint64_t common = Hash(0xcbf29ce484222325u, cairo_version_string());
    for (const auto& [name, text] : files)
        if (!ofGroups.contains(name)) common = Hash(Hash(common, name), text);

    std::map<std::string, std::string> result;
    for (const Group& group : Groups()) {
        char hex[17];
        std::snprintf(hex, sizeof hex, "%016lx", static_cast<unsigned long>(Hash(common, files[own(group)])));
        result[group.Name] = hex;
    }
    return result;
}

void Write(const Picture& picture, const fs::path& folder) {
    const fs::path file = folder / (picture.Key + ".png");
    fs::create_directories(file.parent_path());
    Canvas canvas(picture.Size, picture.Fineness);
    picture.Draw(canvas);
    canvas.Save(file);

    Json sprite;
    if (picture.Pivot != Vec2{0.5f, 0.5f}) sprite["pivot"] = Json::Array{picture.Pivot.X, picture.Pivot.Y};
    const auto& border = picture.Border;
    if (border.Left || border.Bottom || border.Right || border.Top)
        sprite["border"] = Json::Array{border.Left, border.Bottom, border.Right, border.Top};
    const fs::path beside = folder / (picture.Key + ".sprite");
    if (sprite.IsNull())
        fs::remove(beside);
    else
        engine::WriteFile(beside, sprite.Write());
}

int Build(const fs::path& sources, const fs::path& folder, const fs::path& recordFile) {
    // The record of the last run: fingerprint and picture keys of each group.
    Json record;
    if (const auto text = engine::ReadFile(recordFile)) record = Json::Parse(*text);

    std::vector<Picture> toDraw;
    std::set<std::string> keys, old;
    Json next;
    for (const auto& [name, fingerprint] : Fingerprints(sources)) {
        const auto group = std::ranges::find(Groups(), name, &Group::Name);
        std::vector<Picture> pictures = group->Pictures();
        Json::Array list;
        bool complete = record[name]["fingerprint"].AsString() == fingerprint;
        for (const Picture& picture : pictures) {
            if (!keys.insert(picture.Key).second) throw std::runtime_error(picture.Key + " is drawn twice");
            list.emplace_back(picture.Key);
            complete = complete && fs::exists(folder / (picture.Key + ".png"));
        }
        next[name] = Json::Object{{"fingerprint", fingerprint}, {"pictures", std::move(list)}};
        if (!complete) std::ranges::move(pictures, std::back_inserter(toDraw));
    }
    for (const auto& [name, group] : record.Members())
        for (const Json& key : group["pictures"].Items())
            if (!keys.contains(key.AsString()))
                for (const char* extension : {".png", ".sprite"})
                    fs::remove(folder / (key.AsString() + extension));

    // The largest first, so that no core is left with one at the end.
    std::ranges::stable_sort(toDraw, std::greater(),
                             [](const Picture& p) { return p.Size.X * p.Size.Y * p.Fineness; });
    std::atomic<size_t> taken = 0;
    std::atomic<int> failed = 0;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
        workers.emplace_back([&] {
            for (size_t at; (at = taken++) < toDraw.size();) {
                try {
                    Write(toDraw[at], folder);
                } catch (const std::exception& error) {
                    std::fprintf(stderr, "%s: %s\n", toDraw[at].Key.c_str(), error.what());
                    failed++;
                }
            }
        });
    }
    workers.clear();
    if (failed > 0) return 1;
    engine::WriteFile(recordFile, next.Write(true));
    std::printf("%zu of %zu pictures drawn\n", toDraw.size(), keys.size());
    return 0;
}

}  // namespace

}  // namespace art

int main(int count, char** arguments) {
    try {
        if (count >= 4 && !std::strcmp(arguments[1], "--sheet")) {
            art::WriteSheet(arguments[2], arguments[3], count > 4 ? arguments[4] : "");
            return 0;
        }
        if (count == 4) return art::Build(arguments[1], arguments[2], arguments[3]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    std::fprintf(stderr,
                 "content_builder SOURCES RESOURCES RECORD       draws what changed\n"
                 "content_builder --sheet OUT.png FOLDER [WORD]  shows the pictures of a folder\n");
    return 2;
}

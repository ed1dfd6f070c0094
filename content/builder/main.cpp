// Draws the game's pictures into the content: those whose source changed since the last time, on all cores.
// Each is there twice, as a PNG file to be looked at and as the WebP file that the game reads. With --sheet
// it lays the pictures of a folder side by side.
#include <cairo.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <map>
#include <optional>
#include <set>

#include "content/builder/Picture.h"
#include "content/builder/Sheet.h"
#include "content/builder/WebP.h"
#include "content/builder/Work.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace fs = std::filesystem;
using engine::Json;

namespace art {

namespace {

// What the pictures of each group depend on: the group's own file, and everything that is no group's.
std::map<std::string, std::string> Fingerprints(builder::Sources& sources) {
    std::map<std::string, std::string> files;
    for (const char* folder : {"art", "builder"})
        for (const fs::path& file : sources.List(folder))
            files[file] = sources.Read(file);

    const auto own = [](const Group& group) { return "art/" + group.Name + ".cpp"; };
    std::set<std::string> ofGroups;
    for (const Group& group : Groups())
        ofGroups.insert(own(group));
    uint64_t common = builder::Hash(cairo_version_string());
    for (const auto& [name, text] : files)
        if (!ofGroups.contains(name)) common = builder::Hash(text, builder::Hash(name, common));

    std::map<std::string, std::string> result;
    for (const Group& group : Groups()) {
        char hex[17];
        std::snprintf(hex, sizeof hex, "%016lx",
                      static_cast<unsigned long>(builder::Hash(files[own(group)], common)));
        result[group.Name] = hex;
    }
    return result;
}

// Without a fingerprint the picture is drawn anyway, and not kept for other builds.
void Write(const Picture& picture, std::string_view fingerprint, const fs::path& folder) {
    const fs::path file = folder / (picture.Key + ".png");
    fs::create_directories(file.parent_path());
    std::optional<uint64_t> key;
    if (!fingerprint.empty()) key = builder::Hash(picture.Key + picture.Source, builder::Hash(fingerprint));
    builder::MakeOnce(key, file, [&] {
        Canvas canvas(picture.Size, picture.Fineness);
        picture.Draw(canvas);
        canvas.Save(file);
    });
    const auto& border = picture.Border;
    const bool isStretched = border.Left || border.Bottom || border.Right || border.Top;
    const fs::path webp = fs::path(file).replace_extension(".webp");
    builder::MakeOnce(builder::Hash(isStretched ? "exact 1" : "3", builder::Hash(*engine::ReadFile(file))),
                      webp, [&] { builder::WriteWebP(file, webp, isStretched); });

    Json sprite;
    if (picture.Pivot != Vec2{0.5f, 0.5f}) sprite["pivot"] = Json::Array{picture.Pivot.X, picture.Pivot.Y};
    if (isStretched) sprite["border"] = Json::Array{border.Left, border.Bottom, border.Right, border.Top};
    if (picture.PixelsPerUnit != 100) sprite["pixelsPerUnit"] = picture.PixelsPerUnit;
    const fs::path beside = folder / (picture.Key + ".sprite");
    if (sprite.IsNull())
        fs::remove(beside);
    else
        engine::WriteFile(beside, sprite.Write());
}

int Build(builder::Sources sources, const fs::path& folder, const fs::path& recordFile) {
    // The record of the last run: fingerprint and picture keys of each group.
    Json record;
    if (const auto text = engine::ReadFile(recordFile); text && !text->empty()) record = Json::Parse(*text);

    struct Task {
        std::string Fingerprint;
        Picture What;
    };
    std::vector<Task> toDraw;
    std::set<std::string> keys;
    Json next, begun;
    for (const auto& [name, fingerprint] : Fingerprints(sources)) {
        const auto group = std::ranges::find(Groups(), name, &Group::Name);
        std::vector<Picture> pictures = group->Pictures();
        uint64_t sourcesHash = builder::HashStart;
        for (const Picture& picture : pictures)
            sourcesHash = builder::Hash(picture.Source, sourcesHash);
        const std::string state = fingerprint + std::to_string(sourcesHash);
        Json::Array list;
        bool complete = record[name]["fingerprint"].AsString() == state;
        for (const Picture& picture : pictures) {
            if (!keys.insert(picture.Key).second) throw std::runtime_error(picture.Key + " is drawn twice");
            list.emplace_back(picture.Key);
            for (const char* extension : {".png", ".webp"})
                complete = complete && builder::IsMade(folder / (picture.Key + extension));
        }
        const bool isKnown = complete || !sources.WereEdited();
        next[name] = Json::Object{{"fingerprint", isKnown ? state : ""}, {"pictures", std::move(list)}};
        begun[name] = next[name];
        if (complete) continue;
        begun[name]["fingerprint"] = "";
        for (Picture& picture : pictures)
            toDraw.push_back({isKnown ? fingerprint : "", std::move(picture)});
    }
    for (const auto& [name, group] : record.Members())
        for (const Json& key : group["pictures"].Items())
            if (!keys.contains(key.AsString()))
                for (const char* extension : {".png", ".webp", ".sprite"})
                    fs::remove(folder / (key.AsString() + extension));
    // Until all is drawn, the groups to draw have no fingerprint: after an interruption they are drawn again,
    // even if the sources are the old ones by then.
    engine::WriteFile(recordFile, begun.Write(true));

    // The largest pictures first, so that in the end no core is left alone with one.
    std::ranges::stable_sort(toDraw, std::greater(), [](const Task& task) {
        return task.What.Size.X * task.What.Size.Y * task.What.Fineness;
    });
    const bool drawn = builder::OnAllCores(
        toDraw.size(), [&](size_t i) { Write(toDraw[i].What, toDraw[i].Fingerprint, folder); });
    if (!drawn) return 1;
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
        if (count == 5) return art::Build({arguments[1], arguments[2]}, arguments[3], arguments[4]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    std::fprintf(stderr,
                 "content_builder SOURCES COPIES RESOURCES RECORD   draws what changed\n"
                 "content_builder --sheet OUT.png FOLDER [WORD]  shows the pictures of a folder\n");
    return 2;
}

// Makes the game's sounds and music: those whose source changed since the last time, on all cores.
#include <cstdio>
#include <exception>
#include <filesystem>
#include <map>
#include <optional>
#include <set>

#include "content/builder/Work.h"
#include "content/sounds/Clips.h"
#include "content/sounds/synth/Vorbis.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace fs = std::filesystem;
using engine::Json;

namespace sounds {

namespace {

int Build(builder::Sources sources, const fs::path& folder, const fs::path& recordFile) {
    // The record of the last run: each group's fingerprint.
    Json record;
    if (const auto text = engine::ReadFile(recordFile); text && !text->empty()) record = Json::Parse(*text);

    // Goes into the fingerprint of each group, so a change to the synth or to Work.cpp makes all
    // clips anew.
    const uint64_t synth = sources.Hash({"sounds/synth", "builder/Work.cpp"});
    struct Task {
        std::optional<uint64_t> Key;
        Clip What;
    };
    std::vector<Task> toMake;
    std::set<std::string> names;
    Json next, begun;
    for (const Group& group : Groups) {
        const std::string fingerprint = std::to_string(sources.Hash({"sounds/" + group.File}, synth));
        const bool changed = record[group.File].AsString() != fingerprint;
        // A changed group gets no fingerprint here if the sources were edited, so the next run
        // makes it again.
        next[group.File] = changed && sources.WereEdited() ? "" : fingerprint;
        begun[group.File] = changed ? "" : fingerprint;
        for (Clip& clip : group.Clips()) {
            // All groups write into one folder, so a name used twice, even in two groups, would
            // make two tasks write the same file.
            if (!names.insert(clip.Name).second) throw std::runtime_error(clip.Name + " is there twice");
            if (changed || !builder::IsMade(folder / (clip.Name + ".ogg"))) {
                std::optional<uint64_t> key;
                // All clips of a group share its fingerprint; the name keeps their keys apart.
                if (!sources.WereEdited()) key = builder::Hash(clip.Name, builder::Hash(fingerprint));
                toMake.push_back({key, std::move(clip)});
            }
        }
    }
    fs::create_directories(folder);
    // Goes by the name without its extension, and only after all groups have put their names in: a
    // clip that was renamed or dropped leaves no old file behind.
    for (const auto& entry : fs::directory_iterator(folder))
        if (!names.contains(entry.path().stem())) fs::remove(entry);
    // Until all is made, changed groups have no fingerprint: after an interruption they are made again, even
    // if the sources are the old ones by then.
    engine::WriteFile(recordFile, begun.Write(true));

    // The longest first: a long piece begun last would keep one core busy while the others have
    // nothing left to do.
    std::ranges::stable_sort(toMake, std::greater(), [](const Task& task) { return task.What.Seconds; });
    // Runs on several cores at once: each call reads its own task and writes its own file, and
    // toMake must not change meanwhile.
    const bool done = builder::OnAllCores(toMake.size(), [&](size_t i) {
        const Clip& clip = toMake[i].What;
        const fs::path file = folder / (clip.Name + ".ogg");
        builder::MakeOnce(toMake[i].Key, file,
                          [&] { engine::WriteFile(file, EncodeVorbis(clip.Make(), clip.Quality)); });
    });
    // The record written before stays, so the changed groups are made again next time.
    if (!done) return 1;
    engine::WriteFile(recordFile, next.Write(true));
    std::printf("%zu of %zu sounds made\n", toMake.size(), names.size());
    return 0;
}

}  // namespace

}  // namespace sounds

int main(int count, char** arguments) {
    try {
        if (count == 5) return sounds::Build({arguments[1], arguments[2]}, arguments[3], arguments[4]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
    std::fprintf(stderr, "sound_builder SOURCES COPIES FOLDER RECORD   makes what changed\n");
    return 2;
}

/*
 * Saves the content programs repeated work. Sources turns source texts into a number, MakeOnce
 * uses such a number as the name of a finished file in a store, and OnAllCores spreads calls over
 * threads. Texts come from the copies, and one that differs from its original marks the Sources as
 * edited for good. If there is no store or a copy fails, the file is simply made.
 */
#include "content/builder/Work.h"

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <set>
#include <thread>
#include <utility>

#include "engine/base/Files.h"

namespace fs = std::filesystem;

namespace builder {

namespace {

// Finds the folder for finished files, and removes old ones there. The path is empty if there can't be one.
fs::path FindStore() {
    const char* cache = std::getenv("XDG_CACHE_HOME");
    const char* home = std::getenv("HOME");
    if (!(cache && *cache) && !(home && *home)) return {};
    const fs::path store =
        (cache && *cache ? fs::path(cache) : fs::path(home) / ".cache") / "tidewick-content";
    std::error_code failed;
    fs::create_directories(store, failed);
    if (failed) return {};
    const auto old = fs::file_time_type::clock::now() - std::chrono::days(14);
    for (const auto& entry : fs::directory_iterator(store, failed)) {
        std::error_code ignored;
        if (entry.last_write_time(ignored) < old) fs::remove(entry, ignored);
    }
    return store;
}

}  // namespace

Sources::Sources(fs::path folder, fs::path copies) : _folder(std::move(folder)), _copies(std::move(copies)) {}

std::vector<fs::path> Sources::List(const fs::path& path) const {
    // A path that is no folder is returned unchecked; if it doesn't exist, Read notices.
    if (!fs::is_directory(_folder / path)) return {path};
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(_folder / path))
        if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h")
            files.push_back(entry.path().lexically_relative(_folder));
    std::ranges::sort(files);  // the order on the disk means nothing
    return files;
}

std::string Sources::Read(const fs::path& file) {
    const auto copy = engine::ReadFile(_copies / file);
    // A missing copy counts as edited, and its text as empty.
    _wereEdited = _wereEdited || !copy || copy != engine::ReadFile(_folder / file);
    return copy.value_or("");
}

uint64_t Sources::Hash(std::initializer_list<fs::path> paths, uint64_t hash) {
    // The set gives a fixed order, and a file named both alone and through its folder counts once.
    std::set<fs::path> files;
    for (const fs::path& path : paths)
        for (fs::path& file : List(path))
            files.insert(std::move(file));
    for (const fs::path& file : files)
        hash = builder::Hash(Read(file), builder::Hash(file.filename().string(), hash));
    return hash;
}

void MakeOnce(std::optional<uint64_t> key, const fs::path& file, const std::function<void()>& make) {
    // Looked up and tidied by the first call only; C++ makes other threads wait for that.
    static const fs::path store = FindStore();
    if (!key || store.empty()) return make();
    const fs::path kept = store / (std::to_string(*key) + file.extension().string());
    std::error_code failed;
    if (IsMade(kept) && fs::copy_file(kept, file, fs::copy_options::overwrite_existing, failed)) {
        // FindStore goes by this time, so its 14 days count from the last use.
        fs::last_write_time(kept, fs::file_time_type::clock::now(), failed);
        return;
    }
    make();
    // Another build may be keeping the same file: the last rename wins, and both files are the same.
    const fs::path fresh = kept.string() + "." + std::to_string(getpid()) + ".new";
    // The copy gets its final name only when it is whole, so no other build can take half a file.
    if (fs::copy_file(file, fresh, fs::copy_options::overwrite_existing, failed))
        fs::rename(fresh, kept, failed);
}

bool IsMade(const fs::path& file) {
    std::error_code missing;
    const bool isEmpty = fs::is_empty(file, missing);
    // An error also makes is_empty return false, so a missing file has to be told apart here.
    return !missing && !isEmpty;
}

bool OnAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> taken = 0;
    std::atomic<bool> failed = false;
    std::vector<std::jthread> workers;
    // The number of cores is 0 when it isn't known; one thread must still do the work.
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
        workers.emplace_back([&] {
            // The atomic step gives each number to one thread, and whoever is done early takes the
            // next.
            for (size_t at; (at = taken++) < count;) {
                try {
                    work(at);
                } catch (const std::exception& error) {
                    std::fprintf(stderr, "%s\n", error.what());
                    failed = true;
                }
            }
        });
    }
    // Destroying the threads waits for them, so the result is read only after all calls have
    // ended.
    workers.clear();
    return !failed;
}

}  // namespace builder

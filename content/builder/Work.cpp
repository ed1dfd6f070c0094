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
#include <vector>

#include "engine/base/Files.h"

namespace fs = std::filesystem;

namespace builder {

namespace {

// Null when there is no place to keep anything.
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

uint64_t HashSources(std::initializer_list<fs::path> paths, uint64_t hash) {
    std::set<fs::path> files;  // sorted, so that the order on the disk means nothing
    for (const fs::path& path : paths) {
        if (!fs::is_directory(path)) {
            files.insert(path);
            continue;
        }
        for (const auto& entry : fs::recursive_directory_iterator(path))
            if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") files.insert(entry);
    }
    for (const fs::path& file : files)
        hash = Hash(engine::ReadFile(file).value_or(""), Hash(file.filename().string(), hash));
    return hash;
}

void MakeOnce(uint64_t key, const fs::path& file, const std::function<void()>& make) {
    static const fs::path store = FindStore();
    const fs::path kept = store / (std::to_string(key) + file.extension().string());
    std::error_code failed;
    if (!store.empty() && fs::copy_file(kept, file, fs::copy_options::overwrite_existing, failed)) {
        fs::last_write_time(kept, fs::file_time_type::clock::now(), failed);
        return;
    }
    make();
    if (store.empty()) return;
    // Another build may be doing the same; the last rename wins, and both are right.
    const fs::path fresh = kept.string() + "." + std::to_string(getpid()) + ".new";
    if (fs::copy_file(file, fresh, fs::copy_options::overwrite_existing, failed))
        fs::rename(fresh, kept, failed);
}

bool OnAllCores(size_t count, const std::function<void(size_t)>& work) {
    std::atomic<size_t> taken = 0;
    std::atomic<bool> failed = false;
    std::vector<std::jthread> workers;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); i++) {
        workers.emplace_back([&] {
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
    workers.clear();
    return !failed;
}

}  // namespace builder

#include "content/builder/Work.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <set>
#include <thread>
#include <vector>

#include "engine/base/Files.h"

namespace fs = std::filesystem;

namespace builder {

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

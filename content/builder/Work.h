#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What the programs that make the game's content have in common: they do only what a change of their
// sources calls for, and they do it on all cores.
namespace builder {

constexpr uint64_t HashStart = 0xcbf29ce484222325u;

constexpr uint64_t Hash(std::string_view text, uint64_t hash = HashStart) {
    for (const char c : text)
        hash = (hash ^ uint8_t(c)) * 0x100000001b3u;
    return hash;
}

// The sources that a program was built from. They may have been edited since the compiler read them. So the
// build copies them first, and these copies tell later whether something has to be made again.
class Sources {
public:
    // Files and folders are given by their paths within the first folder; the copies have the same ones.
    Sources(std::filesystem::path folder, std::filesystem::path copies);

    // The C++ files of a folder, or the file itself.
    std::vector<std::filesystem::path> List(const std::filesystem::path& path) const;
    std::string Read(const std::filesystem::path& file);
    // A number that changes with the text of these files, and of those in these folders.
    uint64_t Hash(std::initializer_list<std::filesystem::path> paths, uint64_t hash = HashStart);

    // Whether any source that was read so far differs from its copy. Then nobody knows which of them the
    // compiler has read, so what the program makes is used, but not kept.
    bool WereEdited() const { return _wereEdited; }

private:
    std::filesystem::path _folder, _copies;
    bool _wereEdited = false;
};

// Makes a file, or takes the one that was made before from the same sources, in this or any other checkout.
// The key stands for the sources; without one the file is always made, and not kept. Files that nobody has
// asked for in two weeks are removed.
void MakeOnce(std::optional<uint64_t> key, const std::filesystem::path& file,
              const std::function<void()>& make);

// Whether the file exists and has content: a dead battery can leave it empty.
bool IsMade(const std::filesystem::path& file);

// Calls the function with every number below the count. Exceptions are printed, the other calls go on, and
// the result is false.
bool OnAllCores(size_t count, const std::function<void(size_t)>& work);

}  // namespace builder

#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <string_view>

// What the programs that make the game's content have in common: they do only what a change of their
// sources calls for, and they do it on all cores.
namespace builder {

constexpr uint64_t HashStart = 0xcbf29ce484222325u;

constexpr uint64_t Hash(std::string_view text, uint64_t hash = HashStart) {
    for (const char c : text)
        hash = (hash ^ uint8_t(c)) * 0x100000001b3u;
    return hash;
}

// A number that changes with the text of the source files, and of those in the given folders.
uint64_t HashSources(std::initializer_list<std::filesystem::path> paths, uint64_t hash = HashStart);

// Makes a file, or takes it from what was made before from the same sources, in this or any other checkout.
// The key stands for the sources. What nobody has asked for in two weeks is forgotten.
void MakeOnce(uint64_t key, const std::filesystem::path& file, const std::function<void()>& make);

// Calls the function with every number below the count. What a call throws is printed; the others go on,
// and the result is false.
bool OnAllCores(size_t count, const std::function<void(size_t)>& work);

}  // namespace builder

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The whole file, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::string& path);

// `size` bytes from the offset on; nothing when the file is shorter.
std::optional<std::string> ReadFilePart(const std::string& path, int64_t offset, int64_t size);

// Whether the bytes must have reached the disk, with the folder's entry, when the call returns. Costs
// milliseconds.
enum class Durable { No, Yes };

// Puts the new file in the old one's place in one step: whatever happens, either the old or the new
// content is there. The file is readable by its owner only, and missing folders are made. Throws
// std::system_error, and leaves the old file, when it can't be written.
void WriteFile(const std::string& path, std::string_view bytes, Durable durable = Durable::No);

// Adds to a file that is there. Throws std::system_error when it can't; a part may have been added then.
void ExtendFile(const std::string& path, std::string_view bytes, Durable durable = Durable::No);

// Adds to a file that may be lost, such as a log. A missing one is made with its folder, and readable by its
// owner only. What can't be written is dropped.
void AppendFile(const std::string& path, std::string_view bytes);

// Locks the folder for this program until it ends: two programs would undo each other's saves. Waits some
// seconds for another one that is closing, and throws std::runtime_error if it goes on running.
void ClaimFolder(const std::string& path);

}  // namespace engine

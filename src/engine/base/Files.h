#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The whole file, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::string& path);

// Whether the bytes must have reached the disk, with the folder's entry, when the call returns. Costs
// milliseconds; for purchases, pause and quit.
enum class Durable { No, Yes };

// Puts the new file in the old one's place in one step: whatever happens, either the old or the new
// content is there. The file is readable by its owner only, and missing folders are made. Throws
// std::system_error, and leaves the old file, when it can't be written.
void WriteFile(const std::string& path, std::string_view bytes, Durable durable = Durable::No);

}  // namespace engine

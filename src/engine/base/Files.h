#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The whole file, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::string& path);

// So many bytes from the offset on; nothing when the file is shorter.
std::optional<std::string> ReadFilePart(const std::string& path, int64_t offset, int64_t size);

// Whether the bytes must have reached the disk, with the folder's entry, when the call returns. Costs
// milliseconds; for purchases, pause and quit.
enum class Durable { No, Yes };

// Puts the new file in the old one's place in one step: whatever happens, either the old or the new
// content is there. The file is readable by its owner only, and missing folders are made. Throws
// std::system_error, and leaves the old file, when it can't be written.
void WriteFile(const std::string& path, std::string_view bytes, Durable durable = Durable::No);

// Adds to a file that may be lost, such as a log. Made like the others when it is missing; what can't be
// written is dropped.
void AppendFile(const std::string& path, std::string_view bytes);

// Returns when the file and its folder's entry have reached the disk. False when that failed; a file that
// is gone needs nothing.
bool FlushFile(const std::string& path);

// --- files that must not be lost: progress and preferences ---
// Beside such a file lives its last good copy (".bak").

// Makes the present file that copy; false when there is none yet, and nothing has changed.
bool KeepCopy(const std::string& path);
// Puts the copy in the file's place.
void RestoreCopy(const std::string& path);
void WriteKeptFile(const std::string& path, std::string_view bytes, Durable durable = Durable::No);
// Hands the bytes over. When they are not accepted (or the reader throws), the file is set aside as ".bad"
// and the copy is tried. False when nothing could be read.
bool ReadKeptFile(const std::string& path, const std::function<bool(const std::string& bytes)>& read);
void DeleteKeptFile(const std::string& path);

}  // namespace engine

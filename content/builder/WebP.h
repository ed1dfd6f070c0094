#pragma once

#include <filesystem>

namespace builder {

// Makes a WebP file, as the game reads it, of a PNG file. One that is not exact is a fifth as large and looks
// the same, unless it is stretched: then what differs between neighbours would show as stripes.
void WriteWebP(const std::filesystem::path& png, const std::filesystem::path& webp, bool exact);

}  // namespace builder

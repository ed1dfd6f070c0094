#pragma once

#include <filesystem>

namespace builder {

// Makes a WebP file, as the game reads it, of a PNG file. One that is not exact is a fifth as large and looks
// the same, unless it is stretched: then what differs between neighbours would show as stripes. Files that
// were made before are kept: whoever changes how raises the number by which main.cpp knows them.
void WriteWebP(const std::filesystem::path& png, const std::filesystem::path& webp, bool exact);

}  // namespace builder

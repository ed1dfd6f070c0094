#pragma once

#include <filesystem>

namespace builder {

// Makes a WebP file, as the game reads it, of a PNG file. If it isn't exact, it is a fifth as large and looks
// the same, but a picture that is stretched would show stripes. Finished files are kept: whoever changes this
// function raises the numbers in main.cpp that stand for it.
void WriteWebP(const std::filesystem::path& png, const std::filesystem::path& webp, bool exact);

}  // namespace builder

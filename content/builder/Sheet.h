#pragma once

#include <filesystem>
#include <string_view>

namespace art {

// Lays all pictures below a folder side by side with their names. With a word only those whose name has it.
void WriteSheet(const std::filesystem::path& sheet, const std::filesystem::path& folder,
                std::string_view word);

}  // namespace art

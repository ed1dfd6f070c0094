#pragma once

#include <span>
#include <string_view>

namespace engine {

// The languages that a device can be set to. Their numbers, names and codes are known to outside services.
struct Language {
    std::string_view Name;  // in English
    std::string_view Code;  // two letters; some keep the older ones
};

inline constexpr int EnglishLanguage = 10;
inline constexpr int UnknownLanguage = 42;

// All languages; each has its number for an index.
std::span<const Language> Languages();
// The number of the language with this ISO code, such as "en".
int FindLanguage(std::string_view code);

}  // namespace engine

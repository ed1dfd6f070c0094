/*
 * Looks up a language's number in one fixed table, where the place of an entry is its number.
 * Newer codes are first turned into the ones that the table lists, and a code that matches nothing
 * gives UnknownLanguage.
 */
#include "engine/device/Language.h"

#include <algorithm>

namespace engine {
namespace {

// The order is the numbering, and EnglishLanguage (10) and UnknownLanguage (42) depend on it: an
// entry put in between would shift all numbers after it.
constexpr Language All[] = {
    {"Afrikaans", "af"},
    {"Arabic", "ar"},
    {"Basque", "eu"},
    {"Belarusian", "be"},
    {"Bulgarian", "bg"},
    {"Catalan", "ca"},
    {"Chinese", "zh"},
    {"Czech", "cs"},
    {"Danish", "da"},
    {"Dutch", "nl"},
    {"English", "en"},
    {"Estonian", "et"},
    {"Faroese", "fo"},
    {"Finnish", "fi"},
    {"French", "fr"},
    {"German", "de"},
    {"Greek", "el"},
    {"Hebrew", "iw"},
    {"Hungarian", "hu"},
    {"Icelandic", "is"},
    {"Indonesian", "in"},
    {"Italian", "it"},
    {"Japanese", "ja"},
    {"Korean", "ko"},
    {"Latvian", "lv"},
    {"Lithuanian", "lt"},
    {"Norwegian", "no"},
    {"Polish", "pl"},
    {"Portuguese", "pt"},
    {"Romanian", "ro"},
    {"Russian", "ru"},
    {"SerboCroatian", "sh"},
    {"Slovak", "sk"},
    {"Slovenian", "sl"},
    {"Spanish", "es"},
    {"Swedish", "sv"},
    {"Thai", "th"},
    {"Turkish", "tr"},
    {"Ukrainian", "uk"},
    {"Vietnamese", "vi"},
    {"ChineseSimplified", "en"},
    {"ChineseTraditional", "en"},
    {"Unknown", "en"},
};

// Today's codes of languages that are listed by another.
constexpr std::string_view Renamed[][2] = {{"he", "iw"}, {"id", "in"}, {"nb", "no"}, {"nn", "no"},
                                           {"hr", "sh"}, {"sr", "sh"}, {"bs", "sh"}};

}  // namespace

std::span<const Language> Languages() {
    return All;
}

// Compares whole codes, case included: "he" becomes "iw" and gives 17, but "en-US" gives
// UnknownLanguage.
int FindLanguage(std::string_view code) {
    for (const auto& [today, listed] : Renamed) {
        if (code == today) code = listed;
    }
    // The first match wins, so "en" gives 10 and not one of the last three entries, which have the
    // same code.
    const auto found = std::ranges::find(All, code, &Language::Code);
    return found == std::end(All) ? UnknownLanguage : int(found - std::begin(All));
}

}  // namespace engine

/*
 * Builds the term from a fixed prefix and the name in capitals; without a text, Localize returns
 * that term without its category.
 */
#include "content/Titles.h"

#include "content/StringExtensions.h"
#include "engine/base/Text.h"

namespace game {

std::string TitleOf(std::string_view name, LocalesCategory category) {
    return StringExtensions::Localize("TITLE_" + ToUpper(name), category);
}

std::string DescriptionOf(std::string_view name, LocalesCategory category) {
    return StringExtensions::Localize("TXT_DESCRIPTION_" + ToUpper(name), category);
}

}  // namespace game

#pragma once

#include <string>
#include <string_view>

#include "content/LocalesCategory.h"

namespace game {

// What a thing is called in the player's language: for "Building_Craft_1" the text of
// "TITLE_BUILDING_CRAFT_1".
std::string TitleOf(std::string_view name, LocalesCategory category = LocalesCategory::Resources);
// What it is good for, in a sentence: "TXT_DESCRIPTION_RESOURCE_3001".
std::string DescriptionOf(std::string_view name, LocalesCategory category = LocalesCategory::Resources);

}  // namespace game

#pragma once

#include <string>
#include <string_view>

namespace game {

struct RichTextIconExtension {
    // Shows the icon of a resource or currency within a text.
    static std::string GetImageResource(std::string_view resourcesName) {
        return "<sprite name=QV_UI_Icon_" + std::string(resourcesName) + ">";
    }
};

}  // namespace game

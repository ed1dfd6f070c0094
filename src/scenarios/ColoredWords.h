#pragma once

#include <string>
#include <string_view>

namespace game {

// What stands in square brackets in the texts of scenes is written in this colour, without the brackets.
struct ColoredWords {
    static constexpr std::string_view Start = "<color=#EF5906>";
    static constexpr std::string_view Finish = "</color>";

    static std::string In(std::string_view text) {
        std::string result;
        for (const char character : text) {
            if (character == '[') {
                result += Start;
            } else if (character == ']') {
                result += Finish;
            } else {
                result += character;
            }
        }
        return result;
    }
};

}  // namespace game

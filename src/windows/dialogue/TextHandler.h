#pragma once

#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/ui/Label.h"

namespace game {

// Types a line of a dialogue into a label: a few characters each frame, the last of them still fading in.
// What stands in square brackets is written in colour, without the brackets.
class TextHandler {
public:
    void ShowText(Label& label, std::string_view text);
    void Update();  // each frame
    // Leaves the whole line in the label, or nothing.
    void EndOfPrinting(bool show);

    bool IsTextAnimationPlaying() const { return _isPrinting; }

    // The line once `printed` characters have been typed.
    static std::string Typed(std::u32string_view text, size_t printed);

private:
    Ref<Label> _label;
    std::string _text;
    std::u32string _characters;
    size_t _printedCounter = 0;
    bool _isPrinting = false;
};

}  // namespace game

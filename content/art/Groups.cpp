#include "content/art/Groups.h"

#include "content/builder/Picture.h"

namespace art {

std::span<const Group> Groups() {
    static const Group All[] = {
        {"UiFrames", UiFrames},
        {"UiButtons", UiButtons},
        {"UiParts", UiParts},
        {"UiSymbols", UiSymbols},
    };
    return All;
}

}  // namespace art

/*
 * Reads a Material from its name in JSON.
 */
#include "engine/render/Painter.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "engine/base/Console.h"
#include "engine/base/Json.h"

namespace engine {

void ReadValue(const Json& json, Material& value) {
    // In the order of Material, as the place becomes the value: "grey" is at 1.
    constexpr std::array<std::string_view, 3> Names = {"normal", "grey", "additive"};
    const auto found = std::ranges::find(Names, json.AsString());
    if (found == Names.end()) {
        // The value stays as it was.
        Console::Error("There is no material " + json.AsString());
    } else {
        value = Material(found - Names.begin());
    }
}

}  // namespace engine

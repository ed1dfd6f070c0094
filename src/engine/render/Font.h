#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class FontFace;

// A font as texts name it: a list of font files, each of which steps in for the characters that those
// before it lack. Its file "name.font" states them in JSON: {"faces": ["Fonts/Sans", "Fonts/Emoji"]}.
class Font {
public:
    static constexpr std::string_view Extension = ".font";
    static std::shared_ptr<const Font> Read(std::string_view bytes, const std::string& key);

    std::span<const std::shared_ptr<const FontFace>> Faces() const { return _faces; }

    // For a letter height of 1.
    float Ascent() const;   // from the base line up
    float Descent() const;  // from the base line down
    float LineHeight() const;

private:
    std::vector<std::shared_ptr<const FontFace>> _faces;
};

}  // namespace engine

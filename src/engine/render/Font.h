#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class FontFace;

// A font as texts name it: a list of font files, each of which steps in for the characters that those
// before it lack. Its file "name.font" states them in JSON:
//
//     {"faces": ["Fonts/Sans", "Fonts/Emoji"], "bold": ["Fonts/SansBold", "Fonts/Emoji"], "weight": 0.02}
//
// The weight makes its strokes fatter on either side, by this part of the letter height.
class Font {
public:
    static constexpr std::string_view Extension = ".font";
    static std::shared_ptr<const Font> Read(std::string_view bytes, const std::string& key);

    // The file for a letter, given as all its code points: the first that has it, or else the first of
    // all. Null when none can be read.
    const FontFace* FaceFor(std::u32string_view letter, bool bold) const;
    // Whether it can show the whole text.
    bool Has(std::string_view text) const;
    float Weight() const { return _weight; }

private:
    // Read when it is first needed: some are large, and most texts do with the first.
    struct Source {
        std::string Key;
        std::shared_ptr<const FontFace> Face;
        bool Tried = false;
    };

    static const FontFace* Load(Source& source);

    mutable std::vector<Source> _faces;
    mutable std::vector<Source> _bold;
    float _weight = 0;
};

}  // namespace engine

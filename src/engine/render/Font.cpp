/*
 * Picks the font file for a letter from lists in order of preference, loading a file only when a
 * search first reaches it and keeping the result for later searches.
 */
#include "engine/render/Font.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "engine/render/FontFace.h"

namespace engine {

std::shared_ptr<const Font> Font::Read(std::string_view bytes, const std::string&) {
    auto font = std::make_shared<Font>();
    const Json json = Json::Parse(bytes);
    for (const Json& key : json["faces"].Items())
        font->_faces.push_back({key.AsString(), nullptr});
    for (const Json& key : json["bold"].Items())
        font->_bold.push_back({key.AsString(), nullptr});
    font->_weight = float(json["weight"].AsDouble());
    return font;
}

const FontFace* Font::Load(Source& source) {
    // Tried is set even when loading fails, so a missing file is looked for and reported once.
    if (!std::exchange(source.Tried, true)) {
        source.Face = Engine::Assets().Resource<FontFace>(source.Key);
        if (!source.Face) Console::Error("There is no font file " + source.Key);
    }
    return source.Face.get();
}

// Bold falls back to the regular files only if no bold ones are listed, not for a single letter. A
// heart followed by U+FE0F passes over a plain face that has it in favour of a coloured one
// further on; without such a one, the first plain match is taken. Only the first code point is
// looked up.
const FontFace* Font::FaceFor(std::u32string_view letter, bool bold) const {
    std::vector<Source>& sources = bold && !_bold.empty() ? _bold : _faces;
    // These marks ask for a picture, where there is one for the letter: a heart, a digit on a key.
    constexpr std::u32string_view PictureMarks = U"\uFE0F\u20E3";
    const bool wantsPicture = letter.find_first_of(PictureMarks) != letter.npos;
    const FontFace* first = nullptr;
    const FontFace* plain = nullptr;
    for (Source& source : sources) {
        const FontFace* face = Load(source);
        if (!face) continue;
        if (!first) first = face;
        if (letter.empty() || !face->Has(letter.front())) continue;
        if (!wantsPicture || face->IsColored()) return face;
        if (!plain) plain = face;
    }
    return plain ? plain : first;
}

bool Font::Has(std::string_view text) const {
    for (size_t at = 0; at < text.size();) {
        const char32_t character = NextCharacter(text, at);
        const bool isBlank = character >= 0x2000 && character <= 0x206F;  // narrow spaces, marks of direction
        const FontFace* face = FaceFor({&character, 1}, false);
        // FaceFor may fall back to a face that lacks the character, so the face is asked again.
        if (!isBlank && !(face && face->Has(character))) return false;
    }
    return true;
}

}  // namespace engine

// Writes down all emoji, and a picture of each as the support server hands them out. An emoji is named by its
// characters in hexadecimal: "1f468-200d-1f469".
#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>
#include <unicode/uniset.h>
#include <unicode/usetiter.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Files.h"
#include "engine/render/Sprite.h"

namespace {

// Joins the characters with dashes. The name serves both as a line of the list and as the name of
// the picture's file, so the two always agree.
std::string NameOf(const icu::UnicodeString& emoji) {
    std::string name;
    // A UnicodeString counts in UTF-16 units, and most emoji take two. moveIndex32 steps over a
    // whole character, where ++at would read the second half of U+1F468 as a character of its own.
    for (int32_t at = 0; at < emoji.length(); at = emoji.moveIndex32(at, 1)) {
        char part[16];
        std::snprintf(part, sizeof part, "%s%x", at == 0 ? "" : "-", unsigned(emoji.char32At(at)));
        name += part;
    }
    return name;
}

// HarfBuzz finds the glyph for a sequence and FreeType loads its picture, both from the same face.
// Draw is const but overwrites the glyph slot of that face, so two calls must not overlap.
class EmojiFont {
public:
    explicit EmojiFont(const char* file) {
        // FreeType returns 0 for success, so the chain stops at the first failure. Selecting size
        // 0 takes the first set of ready-made bitmaps, which fails for a font that has only
        // outlines.
        if (FT_Init_FreeType(&_library) || FT_New_Face(_library, file, 0, &_face) ||
            FT_Select_Size(_face, 0)) {
            throw std::runtime_error("there is no emoji font");
        }
        _shaper = hb_ft_font_create_referenced(_face);
    }
    ~EmojiFont() {
        // The shaper holds a reference to the face, and the face belongs to the library, so they
        // go in this order. FT_Done_FreeType would take the face with it.
        hb_font_destroy(_shaper);
        FT_Done_Face(_face);
        FT_Done_FreeType(_library);
    }
    // A copy would free the same handles a second time.
    EmojiFont(const EmojiFont&) = delete;
    EmojiFont& operator=(const EmojiFont&) = delete;

    // Null when the font has no single picture for it.
    std::shared_ptr<const engine::Texture> Draw(const icu::UnicodeString& emoji) const {
        hb_buffer_t* buffer = hb_buffer_create();
        hb_buffer_add_utf16(buffer, reinterpret_cast<const uint16_t*>(emoji.getBuffer()), emoji.length(), 0,
                            -1);
        // Sets the direction, script and language from the text, which shaping needs.
        hb_buffer_guess_segment_properties(buffer);
        hb_shape(_shaper, buffer, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        // After shaping, codepoint holds the index of a glyph, and 0 stands for a missing one. A
        // sequence that the font doesn't know as a whole falls into several glyphs, and those
        // count as no picture. The index is copied before the buffer that holds it is destroyed.
        const unsigned glyph = count == 1 ? glyphs[0].codepoint : 0;
        hb_buffer_destroy(buffer);
        if (glyph == 0 || FT_Load_Glyph(_face, glyph, FT_LOAD_COLOR)) return nullptr;

        const FT_Bitmap& drawn = _face->glyph->bitmap;
        if (drawn.pixel_mode != FT_PIXEL_MODE_BGRA) return nullptr;
        std::vector<uint32_t> pixels;
        for (unsigned y = 0; y < drawn.rows; ++y) {
            // The pitch is the distance between rows in bytes. It can be more than four times the
            // width, or negative.
            const unsigned char* pixel = drawn.buffer + ptrdiff_t(y) * drawn.pitch;
            for (unsigned x = 0; x < drawn.width; ++x, pixel += 4) {
                // The colours come multiplied by their alpha.
                const uint32_t a = pixel[3];
                // Divides the alpha out again, rounding to the nearest: a stored 64 at alpha 128
                // becomes (16320 + 64) / 128 = 128. An alpha of 0 would divide by zero, so it
                // gives 0.
                const auto part = [&](int i) { return a ? std::min(255u, (pixel[i] * 255 + a / 2) / a) : 0; };
                // The bytes come as blue, green, red. Here red goes into the lowest byte and blue
                // into the third.
                pixels.push_back(a << 24 | part(0) << 16 | part(1) << 8 | part(2));
            }
        }
        return engine::Texture::FromPixels(int(drawn.width), int(drawn.rows), pixels);
    }

private:
    FT_Library _library = nullptr;
    FT_Face _face = nullptr;
    hb_font_t* _shaper = nullptr;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "emoji_builder FONT LIST PICTURES\n");
        return 2;
    }
    try {
        const EmojiFont font(arguments[1]);
        UErrorCode error = U_ZERO_ERROR;
        // The set belongs to ICU and must not be closed. It holds sequences of several characters
        // as well as single ones.
        const USet* all = u_getBinaryPropertySet(UCHAR_RGI_EMOJI, &error);
        if (U_FAILURE(error)) throw std::runtime_error(u_errorName(error));
        std::string list;
        icu::UnicodeSetIterator emoji(*icu::UnicodeSet::fromUSet(all));
        while (emoji.next()) {
            const auto picture = font.Draw(emoji.getString());
            if (!picture) continue;
            const std::string name = NameOf(emoji.getString());
            const std::string file = std::string(arguments[3]) + "/" + name + ".png";
            // A picture that is already there is kept, so a new font needs an empty folder to
            // show. The list names the emoji either way.
            if (!std::filesystem::exists(file)) engine::WriteFile(file, picture->EncodePng());
            list += name + "\n";
        }
        engine::WriteFile(arguments[2], list);
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "emoji_builder: %s\n", error.what());
        return 1;
    }
}

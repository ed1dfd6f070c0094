#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Sprite.h"

namespace engine {

// One font file: measures letters, and draws them into pictures. Lengths are for a letter height of 1.
class FontFace {
public:
    static constexpr std::string_view Extension = ".ttf";
    static std::shared_ptr<const FontFace> Read(std::string_view bytes, const std::string& key);
    FontFace(std::string bytes, const std::string& key);
    ~FontFace();

    bool Has(char32_t character) const;
    // Whether its letters are pictures with colours of their own.
    bool IsColored() const;
    float Ascent() const { return _ascent; }    // from the base line up
    float Descent() const { return _descent; }  // from the base line down
    float LineGap() const { return _lineGap; }

    struct Glyph {
        uint32_t Index;
        size_t Offset;  // of the first byte that it stands for
        Vec2 Place;     // from where the writing has come to
        float Advance;
    };
    // The letters of a piece of a text, set one beside the other as the font wants it.
    void Shape(std::string_view text, size_t begin, size_t end, std::vector<Glyph>& glyphs) const;

    // How a letter is drawn, in pixels.
    struct Drawing {
        uint32_t Index;
        float Size;
        float Outline = 0;  // how much fatter it is
        float Blur = 0;
        float Shift = 0;  // to the right, by less than a pixel

        friend bool operator==(const Drawing&, const Drawing&) = default;
    };
    // Where a drawn letter can be found.
    struct Image {
        const Texture* Picture = nullptr;  // null: there is nothing to be seen
        Rect Uv;
        Rect Area;  // in pixels from the letter's origin on the base line, y up
    };
    // Draws a letter, if that was not done before. The image is good until the end of the frame.
    const Image& Draw(const Drawing& drawing) const;

private:
    struct Library;
    struct Bitmap;
    // Pictures that hold many drawn letters, filled row by row.
    struct Cache {
        struct ColoredLetter {
            std::unique_ptr<Texture> Picture;
            Rect Area;  // for a letter height of 1
        };
        struct Hash {
            size_t operator()(const Drawing& drawing) const;
        };

        std::vector<std::unique_ptr<Texture>> Pages;
        int X = 0, Y = 0, RowHeight = 0;
        std::unordered_map<Drawing, Image, Hash> Images;
        std::unordered_map<uint32_t, ColoredLetter> Colored;
        int64_t UsedIn = 0;  // the frame
    };

    Bitmap Render(const Drawing& drawing) const;
    const Cache::ColoredLetter& DrawColored(uint32_t index) const;

    std::string _bytes;
    std::unique_ptr<Library> _library;
    mutable Cache _cache;
    float _ascent = 1, _descent = 0, _lineGap = 0;
};

}  // namespace engine

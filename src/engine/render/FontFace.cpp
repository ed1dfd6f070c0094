/*
 * Turns text into positioned glyphs with HarfBuzz, and glyphs into pictures with FreeType. Shape
 * gives glyph indices, with measures as parts of the font size; Draw takes an index with a size
 * and effects and returns where its picture lies on a texture. Plain letters go through Render and
 * are packed in rows onto shared pages, while coloured ones are drawn once by DrawColored and then
 * scaled. The const methods share and change the cache and the FreeType face, whose size each
 * drawing therefore sets anew.
 */
#include "engine/render/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ot.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

template <auto Free>
struct Freer {
    template <class T>
    void operator()(T* object) const {
        Free(object);
    }
};

// Low pages, as a new one takes time in the frame in which a window comes up. A huge letter gets a higher
// one.
constexpr int PageWidth = 1024, PageHeight = 256, LargestLetter = 1024;
constexpr size_t MaxPages = 16;
constexpr float NarrowSpace = 1.f / 6;  // of the font's size, at least

}  // namespace

size_t FontFace::Cache::Hash::operator()(const Drawing& drawing) const {
    size_t hash = drawing.Index;
    for (const float part : {drawing.Size, drawing.Outline, drawing.Blur, drawing.Shift})
        hash = hash * 0x9e3779b97f4a7c15 + size_t(part * 64);
    return hash ^ hash >> 32;
}

struct FontFace::Library {
    FT_Library FreeType = nullptr;
    FT_Face Face = nullptr;
    FT_Stroker Stroker = nullptr;
    std::unique_ptr<hb_font_t, Freer<hb_font_destroy>> Shaper;
    std::unique_ptr<hb_buffer_t, Freer<hb_buffer_destroy>> Buffer{hb_buffer_create()};
    float Unit = 1;  // of the font's own measures

    // The constructor may give up halfway, hence the null checks. The stroker and the face belong
    // to the FreeType library, which must go last.
    ~Library() {
        if (Stroker) FT_Stroker_Done(Stroker);
        if (Face) FT_Done_Face(Face);
        if (FreeType) FT_Done_FreeType(FreeType);
    }
};

// A drawn letter.
struct FontFace::Bitmap {
    int Left = 0, Top = 0;  // of its upper left corner, from the origin on the base line; y up
    int Width = 0, Height = 0;
    std::vector<uint32_t> Pixels;  // RGBA

    // The y of the area is its lower edge: with Top 10 and Height 12 it is -2, two pixels below
    // the base line.
    Rect Area() const { return {float(Left), float(Top - Height), float(Width), float(Height)}; }
};

std::shared_ptr<const FontFace> FontFace::Read(std::string_view bytes, const std::string& key) {
    return std::make_shared<FontFace>(std::string(bytes), key);
}

FontFace::FontFace(std::string bytes, const std::string& key)
    : _bytes(std::move(bytes)), _library(std::make_unique<Library>()) {
    Library& library = *_library;
    // Neither library copies the bytes: both go on reading from _bytes, which must stay unchanged
    // while they are in use. If a step fails, Library's destructor frees what the earlier ones
    // have made.
    if (FT_Init_FreeType(&library.FreeType) ||
        FT_New_Memory_Face(library.FreeType, reinterpret_cast<const FT_Byte*>(_bytes.data()),
                           FT_Long(_bytes.size()), 0, &library.Face) ||
        FT_Stroker_New(library.FreeType, &library.Stroker)) {
        throw std::runtime_error("font " + key + " can't be read");
    }
    hb_blob_t* blob =
        hb_blob_create(_bytes.data(), unsigned(_bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    library.Shaper.reset(hb_font_create(face));
    library.Unit = 1 / float(hb_face_get_upem(face));
    hb_face_destroy(face);
    hb_blob_destroy(blob);

    hb_font_extents_t extents{};
    hb_font_get_h_extents(library.Shaper.get(), &extents);
    // From here on measures are parts of the font's size: with 1000 units to it, an ascender of
    // 800 becomes 0.8. The descender is negative below the base line, so -200 becomes 0.2.
    _ascent = float(extents.ascender) * library.Unit;
    _descent = -float(extents.descender) * library.Unit;
    _lineGap = float(extents.line_gap) * library.Unit;
}

FontFace::~FontFace() = default;

bool FontFace::Has(char32_t character) const {
    return FT_Get_Char_Index(_library->Face, character) != 0;
}

// A colour font that also has outlines counts as plain, and is drawn from them in one colour.
bool FontFace::IsColored() const {
    return FT_HAS_COLOR(_library->Face) && !FT_IS_SCALABLE(_library->Face);
}

void FontFace::Shape(std::string_view text, size_t begin, size_t end, std::vector<Glyph>& glyphs) const {
    hb_buffer_t* buffer = _library->Buffer.get();
    hb_buffer_clear_contents(buffer);
    // The whole text is handed over, so that neighbours outside the range can influence the
    // shaping and clusters are byte offsets into all of it, which the check for the narrow space
    // relies on.
    hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(begin), int(end - begin));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    // Letters that melt into one could not be selected or typed out one by one.
    const hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(_library->Shaper.get(), buffer, &apart, IsColored() ? 0 : 1);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    const float unit = _library->Unit;
    for (unsigned i = 0; i < count; ++i) {
        const hb_glyph_position_t& at = positions[i];
        float advance = float(at.x_advance) * unit;
        // Few fonts have a narrow space. Half a space takes its place, which hardly shows beside bold digits.
        if (text.substr(infos[i].cluster).starts_with("\u202F")) advance = std::max(advance, NarrowSpace);
        glyphs.push_back({infos[i].codepoint, infos[i].cluster,
                          Vec2{float(at.x_offset), float(at.y_offset)} * unit, advance});
    }
}

namespace {

// Three passes of a moving average come close to a soft lens.
void Soften(std::vector<uint8_t>& pixels, int width, int height, int radius) {
    std::vector<uint8_t> line(size_t(std::max(width, height)));
    // Keeps a running sum over 2 * radius + 1 pixels, so the cost per pixel does not grow with the
    // radius. Starting at -radius fills the sum before the first pixel is written; pixels outside
    // count as 0. With radius 1, 0 0 90 0 0 becomes 0 30 30 30 0. The line is copied first, since
    // old values are needed again when they leave the sum.
    const auto average = [&](size_t start, size_t step, int length) {
        for (int i = 0; i < length; ++i)
            line[size_t(i)] = pixels[start + size_t(i) * step];
        int sum = 0;
        for (int i = -radius; i < length; ++i) {
            if (i + radius < length) sum += line[size_t(i + radius)];
            if (i - radius - 1 >= 0) sum -= line[size_t(i - radius - 1)];
            if (i >= 0) pixels[start + size_t(i) * step] = uint8_t(sum / (2 * radius + 1));
        }
    };
    for (int pass = 0; pass < 3; ++pass) {
        for (int y = 0; y < height; ++y)
            average(size_t(y) * size_t(width), 1, width);
        for (int x = 0; x < width; ++x)
            average(size_t(x), size_t(width), height);
    }
}

}  // namespace

FontFace::Bitmap FontFace::Render(const Drawing& drawing) const {
    FT_Face face = _library->Face;
    Bitmap result;
    // FreeType measures in 64ths, and at 72 dpi a point is a pixel: size 12.5 becomes 800.
    // Embedded bitmaps are refused, as the stroker needs an outline.
    if (FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(drawing.Size * 64)), 72, 72) ||
        FT_Load_Glyph(face, drawing.Index, FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT)) {
        return result;
    }
    FT_Glyph glyph = nullptr;
    if (FT_Get_Glyph(face->glyph, &glyph)) return result;
    if (drawing.Outline > 0) {
        FT_Stroker_Set(_library->Stroker, FT_Fixed(drawing.Outline * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // The outer border replaces the glyph: the letter grown by the outline and filled, not a
        // hollow ring.
        FT_Glyph_StrokeBorder(&glyph, _library->Stroker, false, true);
    }
    FT_Vector shift{FT_Pos(drawing.Shift * 64), 0};
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &shift, true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        const FT_Bitmap& bitmap = drawn->bitmap;
        // Each of the three passes spreads the letter by the radius, hence the margin: a blur of 4
        // gives radius 2, margin 6 and 12 more pixels in width and height.
        const int radius = int(std::lround(drawing.Blur / 2));
        const int margin = 3 * radius;
        result = {drawn->left - margin,
                  drawn->top + margin,
                  int(bitmap.width) + 2 * margin,
                  int(bitmap.rows) + 2 * margin,
                  {}};
        std::vector<uint8_t> cover(size_t(result.Width) * size_t(result.Height));
        for (int y = 0; y < int(bitmap.rows); ++y) {
            std::copy_n(bitmap.buffer + ptrdiff_t(y) * bitmap.pitch, bitmap.width,
                        cover.data() + ptrdiff_t(y + margin) * result.Width + margin);
        }
        if (radius > 0) Soften(cover, result.Width, result.Height, radius);
        result.Pixels.resize(cover.size());
        std::ranges::transform(cover, result.Pixels.begin(),
                               [](uint8_t alpha) { return uint32_t(alpha) << 24 | 0x00ffffff; });
    }
    // This is the bitmap by now, or still the outline if the conversion failed.
    FT_Done_Glyph(glyph);
    return result;
}

// Each letter is tried once while the cache lasts: after a failure its entry stays without a
// picture and is returned like that.
const FontFace::Cache::ColoredLetter& FontFace::DrawColored(uint32_t index) const {
    const auto [found, added] = _cache.Colored.try_emplace(index);
    Cache::ColoredLetter& letter = found->second;
    FT_Face face = _library->Face;
    if (!added || FT_Select_Size(face, 0) || FT_Load_Glyph(face, index, FT_LOAD_COLOR)) return letter;
    const FT_Bitmap& drawn = face->glyph->bitmap;
    if (drawn.pixel_mode != FT_PIXEL_MODE_BGRA || drawn.rows == 0) return letter;
    Bitmap bitmap{face->glyph->bitmap_left, face->glyph->bitmap_top, int(drawn.width), int(drawn.rows), {}};
    for (unsigned y = 0; y < drawn.rows; ++y) {
        const unsigned char* pixel = drawn.buffer + ptrdiff_t(y) * drawn.pitch;
        for (unsigned x = 0; x < drawn.width; ++x, pixel += 4) {
            // The font's colours are multiplied by alpha already.
            const uint32_t a = pixel[3];
            // Divides the alpha out again, with rounding: alpha 128 and a part of 64 give (16320 +
            // 64) / 128 = 128. The font's bytes run blue, green, red, so red ends up lowest.
            const auto part = [&](int i) { return a ? std::min(255u, (pixel[i] * 255 + a / 2) / a) : 0; };
            bitmap.Pixels.push_back(a << 24 | part(0) << 16 | part(1) << 8 | part(2));
        }
    }
    letter.Picture = std::make_unique<Texture>(bitmap.Width, bitmap.Height);
    letter.Picture->SetPixels(0, 0, bitmap.Width, bitmap.Height, bitmap.Pixels);
    const float scale = 1 / float(face->size->metrics.y_ppem);
    const Rect area = bitmap.Area();
    letter.Area = {area.X * scale, area.Y * scale, area.Width * scale, area.Height * scale};
    return letter;
}

const FontFace::Image& FontFace::Draw(const Drawing& drawing) const {
    Cache& cache = _cache;
    // Letters of sizes that are no longer used pile up: begin again, but never within a frame.
    const int64_t frame = Engine::Frame().Count();
    // Pictures handed out earlier are gone after this, so callers must not keep them from one
    // frame to the next.
    if (std::exchange(cache.UsedIn, frame) != frame && cache.Pages.size() > MaxPages)
        cache = {.UsedIn = frame};

    const auto [found, added] = cache.Images.try_emplace(drawing);
    Image& image = found->second;
    if (!added) return image;

    if (IsColored()) {
        // A coloured letter is drawn in one size, and then scaled.
        const auto& [texture, area] = DrawColored(drawing.Index);
        const float size = drawing.Size;
        // Only the index and the size count here: outline, blur and shift have no effect on a
        // coloured letter.
        image = {texture.get(),
                 {0, 0, 1, 1},
                 {area.X * size, area.Y * size, area.Width * size, area.Height * size}};
        return image;
    }
    const Bitmap bitmap = Render(drawing);
    // With the free border of two pixels, a letter may measure up to 1022 either way, so it fits
    // into a row. For a larger one, or a space without blur, the image stays cached as it was
    // created and is not rendered again.
    if (bitmap.Pixels.empty() || std::max(bitmap.Width, bitmap.Height) + 2 > LargestLetter) return image;
    image.Area = bitmap.Area();

    // One pixel stays free around each, for when it is drawn smoothed.
    const int width = bitmap.Width + 2, height = bitmap.Height + 2;
    // A row is filled from left to right, and the next starts below its tallest letter. At 1000, a
    // width of 30 would end at 1030, past the page, and so begins a new row.
    if (cache.X + width > PageWidth) {
        cache.X = 0;
        cache.Y += std::exchange(cache.RowHeight, 0);
    }
    // Only the newest page is filled; room left on older ones is not used again.
    if (cache.Pages.empty() || cache.Y + height > cache.Pages.back()->Height()) {
        cache.Pages.push_back(std::make_unique<Texture>(PageWidth, std::max(PageHeight, height)));
        cache.X = cache.Y = cache.RowHeight = 0;
    }
    Texture& page = *cache.Pages.back();
    page.SetPixels(cache.X + 1, cache.Y + 1, bitmap.Width, bitmap.Height, bitmap.Pixels);
    image.Picture = &page;
    const auto pageHeight = float(page.Height());
    // The free border is left out: the first letter on a page 256 high starts at 1/1024 and 1/256.
    image.Uv = {float(cache.X + 1) / PageWidth, float(cache.Y + 1) / pageHeight,
                float(bitmap.Width) / PageWidth, float(bitmap.Height) / pageHeight};
    cache.X += width;
    cache.RowHeight = std::max(cache.RowHeight, height);
    return image;
}

}  // namespace engine

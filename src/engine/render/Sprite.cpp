/*
 * Holds pictures and their smaller and grey versions, and the sprites that are cut from them. A
 * texture has either levels of its own, each halved from the one before, or a Decoding, which
 * makes a DecodedPicture per size when asked and hands it to the renderer's PictureMemory. Derived
 * levels remember the stamp of the level they were made from: PixelLevel::Changed gives a new
 * stamp, and Level and Grey compare stamps to redo only what is out of date.
 */
#include "engine/render/Sprite.h"

#include <atomic>
#include <bit>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/render/PictureFile.h"
#include "engine/render/PictureMemory.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"

namespace engine {
// To be called after each change of the pixels. The stamp is unique among all levels, so comparing
// it is enough to tell both another source and a changed one.
void PixelLevel::Changed(int firstRow, int lastRow) {
    static std::atomic<uint64_t> stamps = 0;
    Stamp = ++stamps;
    Rows.resize(size_t(Height));
    for (int y = firstRow; y < lastRow; ++y) {
        const Premultiplied* row = Pixels.data() + ptrdiff_t(y) * Width;
        int begin = 0, end = Width;
        // Finds the part of the row that isn't wholly transparent: 0 0 5 7 0 gives {2, 4}. An
        // empty row gives begin equal to end.
        while (begin < end && row[begin] == 0)
            ++begin;
        while (end > begin && row[end - 1] == 0)
            --end;
        Rows[size_t(y)] = {uint16_t(begin), uint16_t(end)};
    }
    // Looks at the whole picture even when few rows changed, leaving out the extra pixel at the
    // end.
    Opaque = !Pixels.empty() &&
             std::all_of(Pixels.begin(), Pixels.end() - 1, [](Premultiplied p) { return p >> 24 == 255; });
}

void Halve(const PixelLevel& source, PixelLevel& half) {
    if (half.Source == source.Stamp) return;
    half.Source = source.Stamp;
    half.Width = (source.Width + 1) / 2;
    // Rounded up, so no row or column is lost. A width of 5 becomes 3, and the last pixel takes
    // column 4 twice.
    half.Height = (source.Height + 1) / 2;
    half.Pixels.resize(size_t(half.Width) * size_t(half.Height) + 1);
    Premultiplied* target = half.Pixels.data();
    for (int y = 0; y < half.Height; ++y) {
        const Premultiplied* upper = source.Pixels.data() + ptrdiff_t(2) * y * source.Width;
        const Premultiplied* lower = 2 * y + 1 < source.Height ? upper + source.Width : upper;
        for (int x = 0; x < half.Width; ++x) {
            const int left = 2 * x, right = std::min(left + 1, source.Width - 1);
            *target++ = average(upper[left], upper[right], lower[left], lower[right]);
        }
    }
    half.Changed(0, half.Height);
}

void TurnGrey(const PixelLevel& colored, PixelLevel& grey) {
    if (grey.Source == colored.Stamp) return;
    grey.Source = colored.Stamp;
    grey.Width = colored.Width;
    grey.Height = colored.Height;
    grey.Pixels.resize(colored.Pixels.size());
    std::ranges::transform(colored.Pixels, grey.Pixels.begin(), [](Premultiplied color) {
        const uint32_t red = color >> 16 & 0xff, green = color >> 8 & 0xff, blue = color & 0xff;
        // The weights add up to 256, which the shift divides out. Pure red has a luminance of 53
        // and becomes (53 + 255) / 2 = 154. The result can't exceed the brightest channel, so it
        // stays within the alpha of a premultiplied color.
        const uint32_t luminance = (red * 54 + green * 183 + blue * 19) >> 8;
        // By its luminance alone a ripe tomato would be nearly black.
        const uint32_t light = (luminance + std::max({red, green, blue})) / 2;
        return (color & 0xff000000) | light << 16 | light << 8 | light;
    });
    grey.Changed(0, grey.Height);
}

// The sizes of a picture file in which it is drawn.
class Texture::Decoding {
public:
    Decoding(std::shared_ptr<PictureSource> source, bool isGrey)
        : Source(std::move(source)), _isGrey(isGrey) {}

    // Makes the picture on first use, and notes with each call that it is needed in this frame. It
    // doesn't decode here: who needs the pixels at once must call Decode, as FullSize does.
    DecodedPicture& Level(int level) {
        if (_levels.size() <= size_t(level)) _levels.resize(size_t(level) + 1);
        std::shared_ptr<DecodedPicture>& picture = _levels[size_t(level)];
        if (!picture) {
            picture = std::make_shared<DecodedPicture>(Source, level, _isGrey);
            Engine::Renderer().Pictures().Add(picture);
        }
        picture->DrawnIn = Engine::Frame().Count();
        return *picture;
    }

    const std::shared_ptr<PictureSource> Source;

private:
    const bool _isGrey;
    std::vector<std::shared_ptr<DecodedPicture>> _levels;
};

Texture::Texture(int width, int height) : _width(width), _height(height) {
    _levels.push_back(MakeLevel(width, height));
}

// Leaves the texture without levels; the caller must add one or set _decoding before anything asks
// for pixels.
Texture::Texture(Vec2Int size) : _width(size.X), _height(size.Y) {}

// Defined here because the header only declares PixelLevel, which unique_ptr must know in full to
// delete it.
Texture::~Texture() = default;

PixelLevel& Texture::FullSize() const {
    if (!_decoding) return *_levels.front();
    DecodedPicture& picture = _decoding->Level(0);
    picture.Decode();
    return picture;
}

void Texture::SetPixels(int x, int y, int width, int height, std::span<const uint32_t> pixels) {
    // Checked before anything is written, so a refused call leaves the picture as it was.
    if (x < 0 || y < 0 || x + width > _width || y + height > _height ||
        pixels.size() < size_t(width) * size_t(height)) {
        throw std::out_of_range("pixels outside of the picture");
    }
    PixelLevel& level = FullSize();
    for (int row = 0; row < height; ++row) {
        std::ranges::transform(pixels.subspan(size_t(row) * size_t(width), size_t(width)),
                               level.Pixels.data() + ptrdiff_t(y + row) * _width + x, FromRgba);
    }
    // The new stamp is what makes Level and Grey renew their copies when next asked.
    level.Changed(y, y + height);
}

std::shared_ptr<const Texture> Texture::FromPixels(int width, int height, std::span<const uint32_t> pixels) {
    auto texture = std::make_shared<Texture>(width, height);
    texture->SetPixels(0, 0, width, height, pixels);
    return texture;
}

std::shared_ptr<const Texture> Texture::FromLevel(std::unique_ptr<PixelLevel> level) {
    const std::shared_ptr<Texture> texture(new Texture(Vec2Int{level->Width, level->Height}));
    texture->_levels.push_back(std::move(level));
    return texture;
}

std::shared_ptr<const Texture> Texture::Read(std::string_view bytes, const std::string& key) {
    return FromLevel(DecodePicture(bytes, key));
}

std::shared_ptr<const Texture> Texture::ReadLater(std::string_view bytes, const std::string& key) {
    const std::optional<Vec2Int> size = PictureSize(bytes);
    // Without a size known beforehand the picture is decoded right away.
    if (!size) return Read(bytes, key);
    const std::shared_ptr<Texture> texture(new Texture(*size));
    texture->_decoding =
        std::make_shared<Decoding>(std::make_shared<PictureSource>(bytes, key, *size), false);
    return texture;
}

std::vector<uint32_t> Texture::Pixels() const {
    const PixelLevel& level = FullSize();
    // One less, for the extra pixel at the end of a level.
    std::vector<uint32_t> pixels(level.Pixels.size() - 1);
    std::transform(level.Pixels.begin(), level.Pixels.end() - 1, pixels.begin(), ToRgba);
    return pixels;
}

std::string Texture::EncodePng() const {
    return engine::EncodePng(_width, _height, Pixels());
}

std::string Texture::EncodeJpeg(int quality) const {
    return engine::EncodeJpeg(_width, _height, Pixels(), quality);
}

std::shared_ptr<const Texture> Texture::Scaled(int width, int height) const {
    return FromLevel(Scale(FullSize(), width, height));
}

const PixelLevel& Texture::Level(int level) const {
    // The last level at which the longer side still has a whole pixel: 300 gives 8, as 300 / 256
    // is just above 1.
    const int smallest = std::bit_width(unsigned(std::max(_width, _height))) - 1;
    level = std::clamp(level, 0, smallest);
    if (_decoding) return _decoding->Level(level);
    // Goes through all levels from the top, so that a change of the full size is passed down step
    // by step. Where nothing changed, Halve returns at once.
    for (size_t i = 1; i <= size_t(level); ++i) {
        if (i == _levels.size()) _levels.push_back(std::make_unique<PixelLevel>());
        Halve(*_levels[i - 1], *_levels[i]);
    }
    return *_levels[size_t(level)];
}

// The grey texture is made once and belongs to this one, so the reference lives no longer than
// this texture.
const Texture& Texture::Grey() const {
    if (!_grey) {
        _grey.reset(new Texture(Vec2Int{_width, _height}));
        if (_decoding) {
            // Shares the source file but has decoded pictures of its own.
            _grey->_decoding = std::make_shared<Decoding>(_decoding->Source, true);
        } else {
            _grey->_levels.push_back(std::make_unique<PixelLevel>());
        }
    }
    // With each call, since the pixels may have changed; equal stamps make it cheap.
    if (!_decoding) TurnGrey(*_levels.front(), *_grey->_levels.front());
    return *_grey;
}

Sprite::Sprite(std::shared_ptr<const Texture> picture) : Picture(std::move(picture)) {
    // Reads the member, as the parameter has been moved from. The picture must not be null.
    Area = {0, 0, float(Picture->Width()), float(Picture->Height())};
}

std::shared_ptr<const Sprite> Sprite::Read(std::string_view bytes, const std::string& key) {
    auto sprite = std::make_shared<Sprite>(Texture::ReadLater(bytes, key));
    // "ui/star" gives "star". Without a slash rfind returns npos, which plus 1 is 0, and the whole
    // key is the name.
    sprite->Name = key.substr(key.rfind('/') + 1);
    if (const auto description = Engine::Assets().ReadFile(key + ".sprite")) {
        const Json json = Json::Parse(*description);
        ReadValue(json["pivot"], sprite->Pivot);
        ReadValue(json["border"], sprite->Border);
        ReadValue(json["pixelsPerUnit"], sprite->PixelsPerUnit);
    }
    return sprite;
}

// In a picture 256 pixels wide, an area from 64 with a width of 128 becomes 0.25 and 0.5.
Rect Sprite::Uv() const {
    const Vec2 size{float(Picture->Width()), float(Picture->Height())};
    return {Area.X / size.X, Area.Y / size.Y, Area.Width / size.X, Area.Height / size.Y};
}

}  // namespace engine

#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

struct PixelLevel;

// A decoded picture, ready to be drawn.
class Texture {
public:
    static constexpr std::string_view Extension = ".webp";
    // WebP, PNG or JPEG, whatever the file is called.
    static std::shared_ptr<const Texture> Read(std::string_view bytes, const std::string& key);
    // The same without its pixels: they are here while the picture is being drawn (see PictureMemory).
    static std::shared_ptr<const Texture> ReadLater(std::string_view bytes, const std::string& key);
    // From rows of RGBA pixels, the top row first.
    static std::shared_ptr<const Texture> FromPixels(int width, int height, std::span<const uint32_t> pixels);
    // From pixels as they are drawn.
    static std::shared_ptr<const Texture> FromLevel(std::unique_ptr<PixelLevel> level);

    // An empty picture whose pixels change: a video, say.
    Texture(int width, int height);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    // Replaces a part, given by its upper left corner.
    void SetPixels(int x, int y, int width, int height, std::span<const uint32_t> pixels);

    int Width() const { return _width; }
    int Height() const { return _height; }
    std::vector<uint32_t> Pixels() const;
    std::string EncodePng() const;
    std::string EncodeJpeg(int quality) const;  // up to 100; on white
    // The same picture in another size.
    std::shared_ptr<const Texture> Scaled(int width, int height) const;

    // The picture at 1 / 2^level of its size, for the renderer. That of a file may have to be decoded first.
    const PixelLevel& Level(int level) const;
    const Texture& Grey() const;

private:
    class Decoding;

    explicit Texture(Vec2Int size);  // without pixels of its own
    PixelLevel& FullSize() const;

    int _width;
    int _height;
    mutable std::shared_ptr<Decoding> _decoding;  // of a picture that was read from a file
    mutable std::vector<std::unique_ptr<PixelLevel>> _levels;
    mutable std::unique_ptr<Texture> _grey;
};

// A part of a texture with what it takes to place it. Beside "name.webp" a file "name.sprite" may state
// (in JSON) "pivot", "border" and "pixelsPerUnit"; without one the whole picture is the sprite.
class Sprite {
public:
    static constexpr std::string_view Extension = ".webp";
    static std::shared_ptr<const Sprite> Read(std::string_view bytes, const std::string& key);
    // The whole picture.
    explicit Sprite(std::shared_ptr<const Texture> picture);
    Sprite() = default;

    std::string Name;
    std::shared_ptr<const Texture> Picture;
    Rect Area;               // in pixels from the picture's top left corner
    Vec2 Pivot{0.5f, 0.5f};  // as a fraction from the lower left corner
    Rect Border;             // left, bottom, right, top: what keeps its size when the sprite is stretched
    float PixelsPerUnit = 100;

    // In world units.
    Vec2 Size() const { return Area.Size() / PixelsPerUnit; }
    // Its part of the picture as the painter takes it.
    Rect Uv() const;
};

}  // namespace engine

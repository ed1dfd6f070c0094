#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {

// A decoded picture, ready to be drawn.
class Texture {
public:
    static constexpr std::string_view Extension = ".png";
    static std::shared_ptr<const Texture> Read(std::string_view bytes, const std::string& key);
    // From rows of RGBA pixels, the top row first.
    static std::shared_ptr<const Texture> FromPixels(int width, int height, std::span<const uint32_t> pixels);

    Texture(int width, int height, uint32_t id) : _width(width), _height(height), _id(id) {}
    ~Texture();

    int Width() const { return _width; }
    int Height() const { return _height; }
    uint32_t Id() const { return _id; }  // the renderer's name for it

private:
    int _width;
    int _height;
    uint32_t _id;
};

// A part of a texture with what it takes to place it. Beside "name.png" a file "name.sprite" may state
// (in JSON) "pivot", "border" and "pixelsPerUnit"; without one the whole picture is the sprite.
class Sprite {
public:
    static constexpr std::string_view Extension = ".png";
    static std::shared_ptr<const Sprite> Read(std::string_view bytes, const std::string& key);

    std::string Name;
    std::shared_ptr<const Texture> Picture;
    Rect Area;               // in pixels from the picture's top left corner
    Vec2 Pivot{0.5f, 0.5f};  // as a fraction from the lower left corner
    Rect Border;             // left, bottom, right, top: what keeps its size when the sprite is stretched
    float PixelsPerUnit = 100;

    // In world units.
    Vec2 Size() const { return Area.Size() / PixelsPerUnit; }
};

}  // namespace engine

#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// A colour as it is drawn: 0xAARRGGBB, with red, green and blue already multiplied by alpha. Such colours
// can be blended and scaled without fringes, and with an alpha of 0 they add light.
using Premultiplied = uint32_t;

inline Premultiplied premultiply(Color color) {
    const auto byte = [](float value) { return uint32_t(std::lround(std::clamp(value, 0.f, 1.f) * 255)); };
    return byte(color.A) << 24 | byte(color.R * color.A) << 16 | byte(color.G * color.A) << 8 |
           byte(color.B * color.A);
}

// The average of four pixels in each channel.
inline Premultiplied average(Premultiplied a, Premultiplied b, Premultiplied c, Premultiplied d) {
    constexpr uint32_t Even = 0x00ff00ff;
    const uint32_t low = (a & Even) + (b & Even) + (c & Even) + (d & Even) + 0x00020002;
    const uint32_t high = (a >> 8 & Even) + (b >> 8 & Even) + (c >> 8 & Even) + (d >> 8 & Even) + 0x00020002;
    return (low >> 2 & Even) | (high >> 2 & Even) << 8;
}

// Memory of its own for each picture, which is zero at first and goes back to the system as soon as it is
// freed: in the heap, pictures that come and go would leave gaps.
void* AllocatePixels(size_t bytes);
void FreePixels(void* pixels, size_t bytes);

template <class Pixel>
class PixelAllocator {
public:
    using value_type = Pixel;

    PixelAllocator() = default;
    template <class Other>
    explicit PixelAllocator(PixelAllocator<Other>) {}
    Pixel* allocate(size_t count) { return static_cast<Pixel*>(AllocatePixels(count * sizeof(Pixel))); }
    void deallocate(Pixel* pixels, size_t count) { FreePixels(pixels, count * sizeof(Pixel)); }
    void construct(Pixel*) {}  // zero already; what nobody touches takes no memory
    friend bool operator==(PixelAllocator, PixelAllocator) { return true; }
};

class DecodedPicture;

// One size of a texture.
struct PixelLevel {
    // What can be seen in a row lies between these columns.
    struct Extent {
        uint16_t Begin = 0, End = 0;  // equal in an empty row

        Extent Union(Extent other) const {
            if (Begin == End) return other;
            if (other.Begin == other.End) return *this;
            return {std::min(Begin, other.Begin), std::max(End, other.End)};
        }
    };

    int Width = 0;
    int Height = 0;
    // With one more at the end, so that pairs can be read.
    std::vector<Premultiplied, PixelAllocator<Premultiplied>> Pixels;
    std::vector<Extent> Rows;
    bool Opaque = false;
    uint64_t Stamp = 0;   // another one whenever pixels have changed
    uint64_t Source = 0;  // the stamp of what it was made from

    DecodedPicture* File = nullptr;  // itself, when the pixels come from a file and go again

    // What the graphics card keeps of it.
    mutable std::shared_ptr<void> Uploaded;
    mutable uint64_t UploadedStamp = 0;
    mutable uint64_t UploadedBy = 0;  // the screen's number

    // To be called after every change of the pixels.
    void Changed(int firstRow, int lastRow);
};

// These bring the second up to date with the first, if that has changed. Levels are refilled in place: what
// is to be drawn in this frame may point to them already.
void Halve(const PixelLevel& source, PixelLevel& half);
void TurnGrey(const PixelLevel& colored, PixelLevel& grey);

}  // namespace engine

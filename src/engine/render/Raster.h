#pragma once

#include <array>

#include "engine/render/DrawBuffer.h"

namespace engine {

// A part of the screen that is drawn by the processor, from front to back: what is nearer comes first,
// and what has been covered is never looked at again.
class ScreenTile {
public:
    static constexpr int MaxWidth = 256, MaxHeight = 64;

    // `pixels` is the box's upper left corner, `stride` leads from one row to the next.
    ScreenTile(const PixelBox& box, Premultiplied* pixels, int stride);

    // Draws shapes until all is covered, the last one in front. `at` gives the one with an index.
    template <class At>
    void Draw(size_t count, At at) {
        while (count > 0 && !IsCovered()) {
            const Shape& front = at(count - 1);
            if (!front.Layer) {
                DrawBehind(front);
                --count;
                continue;
            }
            size_t first = count;
            PixelBox box = front.Bounds;
            for (; first > 0 && at(first - 1).Layer == front.Layer; --first)
                box = box.Union(at(first - 1).Bounds);
            box = box.Intersection(_box);
            if (!box.IsEmpty()) {
                std::array<Premultiplied, MaxWidth * MaxHeight + 1> pixels;
                ScreenTile layer(box, pixels.data(), MaxWidth);
                for (size_t i = count; i > first && !layer.IsCovered(); --i)
                    layer.DrawBehind(at(i - 1));
                DrawBehind(layer, front.LayerAlpha);
            }
            count = first;
        }
    }
    // Puts the ground behind everything.
    void Finish(Premultiplied ground);

    bool IsCovered() const { return _openRows == 0; }

private:
    // The pixels of a row in pairs, a bit for each that is not covered yet.
    using Open = std::array<uint64_t, MaxWidth / 128>;

    // A pixel belongs to a shape when its middle does; pictures are smoothed.
    void DrawBehind(const Shape& shape);
    void DrawBehind(const ScreenTile& layer, uint8_t alpha);

    Open PairsOf(int left, int right) const;  // between two columns of the screen
    bool IsOpen(int y, const Open& pairs) const {
        const Open& open = _open[size_t(y - _box.Top)];
        return ((open[0] & pairs[0]) | (open[1] & pairs[1])) != 0;
    }
    Premultiplied* Row(int y) const { return _pixels + ptrdiff_t(y - _box.Top) * _stride; }
    // Draws the open part of a row between two columns of the screen. `source` gives the colours of the
    // pixels at a column and right of it.
    template <class Source>
    void DrawRow(int y, int left, int right, Source&& source);
    // The same for one pixel whose neighbour is not to be drawn.
    template <class Source>
    void DrawPixel(int y, int column, Source&& source);
    // These pairs of one word are covered now.
    void Cover(int y, int word, uint64_t pairs);

    void Fill(const Shape& shape, const PixelBox& box);
    void DrawUpright(const Shape& shape, const PixelBox& box);
    void DrawTurned(const Shape& shape, const PixelBox& box);

    PixelBox _box;
    Premultiplied* _pixels;
    int _stride;
    std::array<Open, MaxHeight> _open;
    int _openRows;
};

}  // namespace engine

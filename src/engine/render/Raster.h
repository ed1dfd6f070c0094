#pragma once

#include "engine/render/DrawBuffer.h"

namespace engine {

// The widest part that is drawn in one go.
constexpr int MaxCanvasWidth = 256;

// A part of the screen that is being drawn by the processor.
struct Canvas {
    Premultiplied* Pixels;  // of the box's upper left corner
    int Stride;             // from one row to the next, in pixels
    PixelBox Box;

    Premultiplied* At(int x, int y) const {
        return Pixels + ptrdiff_t(y - Box.Top) * Stride + (x - Box.Left);
    }
};

// Draws what lies in the canvas. A pixel belongs to a shape when its middle does; pictures are smoothed.
void Rasterize(const Shape& shape, const Canvas& canvas);

// Whether nothing of what is below the shape can be seen within the box.
bool Hides(const Shape& shape, const PixelBox& box);

}  // namespace engine

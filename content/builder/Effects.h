#pragma once

#include <cstdint>
#include <vector>

#include "content/builder/Palette.h"

namespace art {

// What a finished drawing gets on its edges. Widths are in picture pixels. The light always comes from the
// upper left, so everything that is finished this way stands in the same sun.
struct Finish {
    float Round = 0;  // how far the light that catches an edge reaches inwards: 0 is flat as paper
    float Light = 0.55f;
    float Shade = 0.5f;

    float Sun = 0;  // how much lighter and darker the whole gets on its sides, as a round body would

    float Ink = 0;               // width of the outline
    Color InkColor{0, 0, 0, 0};  // transparent: a dark tint of whatever the outline surrounds

    float Shadow = 0;  // how dark
    Vec2 ShadowAt{0, 5};
    float ShadowBlur = 5;

    // How much room the finish needs around the drawing.
    float Reach() const;
};

// Rows of premultiplied pixels as Cairo keeps them.
struct Pixels {
    uint32_t* Data;
    int Width, Height;

    uint32_t* Row(int y) const { return Data + size_t(y) * size_t(Width); }
};

// `scale` is the number of these pixels to a picture pixel.
void Apply(const Finish& finish, Pixels pixels, float scale);
void Blur(Pixels pixels, float radius);

}  // namespace art

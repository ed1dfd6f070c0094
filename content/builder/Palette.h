#pragma once

#include <cmath>

#include "engine/base/Math.h"

namespace art {

using engine::Color;
using engine::Rect;
using engine::Vec2;

constexpr Color Rgb(unsigned hex, float alpha = 1) {
    return {float(hex >> 16 & 255) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255, alpha};
}

// The colours of the world. Take one of these and shade it with the functions below before you mix a new
// one: that is what keeps hundreds of pictures one family.
namespace palette {
constexpr Color White = Rgb(0xffffff);
constexpr Color Cream = Rgb(0xfff4d9);
constexpr Color Paper = Rgb(0xfbe6bd);
constexpr Color Sand = Rgb(0xf3d191);
constexpr Color Straw = Rgb(0xe9b44c);
constexpr Color Sun = Rgb(0xffc930);
constexpr Color Orange = Rgb(0xff9a2e);
constexpr Color Coral = Rgb(0xff6f59);
constexpr Color Red = Rgb(0xe5404a);
constexpr Color Pink = Rgb(0xff8fb8);
constexpr Color Violet = Rgb(0x9a6bdf);
constexpr Color Night = Rgb(0x2f3f74);
constexpr Color Blue = Rgb(0x2f9be8);
constexpr Color Sky = Rgb(0x8adcf7);
constexpr Color Sea = Rgb(0x1fb3c4);
constexpr Color Teal = Rgb(0x157f97);
constexpr Color Mint = Rgb(0x8fe3b4);
constexpr Color Leaf = Rgb(0x6cc644);
constexpr Color Grass = Rgb(0x93cf4f);
constexpr Color Pine = Rgb(0x2f8f5b);
constexpr Color Wood = Rgb(0xc0824a);
constexpr Color Driftwood = Rgb(0xd9b48a);
constexpr Color Bark = Rgb(0x875434);
constexpr Color Earth = Rgb(0x9c6a41);
constexpr Color Stone = Rgb(0xb4bccb);
constexpr Color Slate = Rgb(0x6f7f9c);
constexpr Color Iron = Rgb(0x55607a);
constexpr Color Gold = Rgb(0xffc93c);
constexpr Color Ink = Rgb(0x33284a);  // the darkest there is; nothing is black
}  // namespace palette

inline Color Mix(Color a, Color b, float t) {
    return engine::Lerp(a, b, t);
}
// Light is warm and shade is violet, so a colour changes its hue a little on both ways.
inline Color Lighter(Color c, float t = 0.3f) {
    return Mix(c, Rgb(0xfffbe0, c.A), t);
}
inline Color Darker(Color c, float t = 0.3f) {
    // Strong channels lose less, which keeps the shade as rich as the colour.
    const auto deep = [](float v) { return v * std::sqrt(v); };
    const Color shade{deep(c.R) * 0.62f + 0.02f, deep(c.G) * 0.5f + 0.01f, deep(c.B) * 0.56f + 0.05f, c.A};
    return Mix(c, shade, t);
}

}  // namespace art

#pragma once

#include "content/builder/Canvas.h"

namespace art {

// The animals of the islands; `size` is about half their height. They look to the left.
void DrawJellyfish(Canvas& canvas, Vec2 middle, float size, Color color);
void DrawOyster(Canvas& canvas, Vec2 middle, float size, Color color);
void DrawSeaHorse(Canvas& canvas, Vec2 middle, float size, Color color);

}  // namespace art

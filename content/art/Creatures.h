#pragma once

#include "content/builder/Canvas.h"

namespace art {

// The animals of the islands; `size` is about half their height. They look to the left.
void DrawJellyfish(Canvas& canvas, Vec2 middle, float size, Color color);
void DrawBell(Canvas& canvas, Vec2 middle, float size, Color color);  // a jellyfish without face and arms
void DrawOyster(Canvas& canvas, Vec2 middle, float size, Color color);
void DrawSeaHorse(Canvas& canvas, Vec2 middle, float size, Color color);
void DrawCrab(Canvas& canvas, Vec2 middle, float size, Color color);

// Two eyes and a smile. Seen from the side it is narrower: `breadth` goes down from 1.
void DrawFace(Canvas& canvas, Vec2 middle, float size, float breadth = 1, bool awake = true);

}  // namespace art

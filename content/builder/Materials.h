#pragma once

#include "content/builder/Canvas.h"

namespace art {

// What walls, roofs and grounds are made of. Each fills an area; the seed picks the chances, so that two
// walls of one house differ.
void Planks(Canvas& canvas, const Rect& area, Color color, int seed, float width = 18, bool upright = false);
void Masonry(Canvas& canvas, const Rect& area, Color color, int seed, float height = 20);
void Plaster(Canvas& canvas, const Rect& area, Color color, int seed);
void RoofTiles(Canvas& canvas, const Rect& area, Color color, int seed, float size = 20);
void Thatch(Canvas& canvas, const Rect& area, Color color, int seed);
void Speckle(Canvas& canvas, const Rect& area, Color color, int seed, int count, float size = 2);

// The parts of houses; `foot` is the middle of the lower edge.
void Door(Canvas& canvas, Vec2 foot, Vec2 size, Color color);
void Pane(Canvas& canvas, Vec2 center, Vec2 size, Color frame, bool lit = false);
void FlowerBox(Canvas& canvas, Vec2 center, float width, int seed);

// Grass, leaves and what grows.
void Tuft(Canvas& canvas, Vec2 foot, float size, Color color, int seed);
void Foliage(Canvas& canvas, Vec2 center, Vec2 radii, Color color, int seed);
void Flower(Canvas& canvas, Vec2 center, float size, Color petals);
void Boulder(Canvas& canvas, Vec2 foot, Vec2 size, Color color, int seed);

}  // namespace art

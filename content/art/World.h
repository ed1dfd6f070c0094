#pragma once

#include "content/builder/Iso.h"
#include "content/builder/Picture.h"

namespace art {

// What the pictures of the map have in common.

const Finish WorldInk{.Ink = 3};

// An object on so many tiles: its picture has room for what rises `height` storeys above them, and its
// pivot is the lower corner of its diamond.
Picture Standing(const std::string& name, Vec2 tiles, float height, std::function<void(const Iso&)> draw);

// Objects that larger views use too.
void DrawLighthouse(const Iso& iso);
void DrawCottage(const Iso& iso, int kind);  // 0 to 3
void DrawPalm(Canvas& canvas, Vec2 foot, float size, int seed);
void DrawTree(Canvas& canvas, Vec2 foot, float size, Color leaves, int seed);
void DrawPine(Canvas& canvas, Vec2 foot, float size, int seed);
void DrawBush(Canvas& canvas, Vec2 foot, float size, Color leaves, int seed);
void DrawBoat(Canvas& canvas, Vec2 middle, float size, Color hull);

}  // namespace art

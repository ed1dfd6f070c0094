#pragma once

#include <functional>
#include <vector>

#include "content/art/House.h"

namespace art {

// A building of the villages: its house, which is drawn in ruins, with a scaffold and finished, and what
// is added to the finished one.
struct Building {
    const char* Type;  // as the map names it
    Vec2 Tiles;
    float Height;  // of the finished building with its roof
    House Walls;
    std::function<void(const Iso&)> After;
    std::function<void(const Iso&)> Moving = {};  // on the map it is a picture of its own, for an animator
};

// The buildings that make things out of other things.
std::vector<Building> Workshops();

// Four sails of cloth on a cross, seen nearly from the front.
void MillSails(Canvas& canvas, Vec2 hub);

// Windows in a row along a wall, with flowers when there is room.
std::function<void(Canvas&, Vec2)> Windows(int count, Color frame, bool flowers, bool lit = false);
// A sign that hangs on a wall, with a picture on it.
void Sign(Canvas& canvas, Vec2 at, const char* emoji, float size = 46);
// The same, but `icon` draws the picture.
void Sign(Canvas& canvas, Vec2 at, void (*icon)(Canvas&), float size, Color ground);
// A striped cloth on two poles before the wall that shows to the lower right.
void Awning(const Iso& iso, float x, float y, float width, float top, Color color);
void Crate(const Iso& iso, float x, float y, float size, const char* goods = nullptr);

}  // namespace art

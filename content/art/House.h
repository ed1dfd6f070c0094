#pragma once

#include <functional>

#include "content/builder/Iso.h"

namespace art {

// How far a building has come back to life.
enum class Repair { Ruin, Scaffold, Done };

using Texture = void (*)(Canvas&, const Rect&, Color, int seed);

// The usual ones; boards run along the longer side.
void Boards(Canvas& canvas, const Rect& area, Color color, int seed);
void Stones(Canvas& canvas, const Rect& area, Color color, int seed);
void Tiles(Canvas& canvas, const Rect& area, Color color, int seed);

// A house with a gable roof, as most in the villages have. Measures in tiles.
struct House {
    Rect Body{0.25f, 0.25f, 1.5f, 1.5f};  // where its walls stand
    float Walls = 0.85f;                  // their height
    float Roof = 0.95f;                   // how much the ridge is higher
    bool RidgeToRight = false;            // the ridge runs along x, else along y

    Texture WallOf;
    Color Wall;
    Texture RoofOf;
    Color RoofColor;
    Color Trim = palette::White;
    int Seed = 1;

    // What is on the walls: drawn on them, 100 to a tile, (0, 0) in their upper left corner.
    std::function<void(Canvas&, Vec2 size)> OnLeft, OnRight;
    std::function<void(Canvas&)> OnGable;  // (0, 0) is the middle of its lower edge
};

void Draw(const Iso& iso, const House& house, Repair repair = Repair::Done);

// A chimney that comes out of a roof; `at` is its foot on the picture.
void Chimney(Canvas& canvas, Vec2 at, Color color, int seed);
// A round tower that stands at `foot`, the middle of its ground: a wall of coloured rings.
struct Tower {
    float Radius, TopRadius, Height;  // on the picture
    Color First, Second;
    int Rings = 1;
};
void Draw(Canvas& canvas, Vec2 foot, const Tower& tower);
// A pointed or round roof on a tower.
void Cone(Canvas& canvas, Vec2 foot, float radius, float height, Color color, bool dome = false);
// A box of one material, standing at its lower corner; sizes in tiles.
void Block(const Iso& iso, engine::Vec3 at, engine::Vec3 size, Color color, Texture texture = nullptr);
// A beam of wood between two points of the picture.
void Beam(Canvas& canvas, Vec2 from, Vec2 to, float width, Color color);

// Poles and boards in front of a wall that is being built.
void Scaffold(const Iso& iso, const Rect& area, float height);

}  // namespace art

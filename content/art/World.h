#pragma once

#include "content/builder/Iso.h"
#include "content/builder/Picture.h"

namespace art {

// What the pictures of the map have in common.

const Finish WorldInk{.Sun = 0.85f, .Ink = 3};
const Finish WorldFlat{.Ink = 3};  // what lies flat, turns, or goes on in the next picture

// An object of this many tiles: its picture has room for what rises `height` storeys above them, and its
// pivot is the lower corner of its diamond.
Picture Standing(const std::string& name, Vec2 tiles, float height, std::function<void(const Iso&)> draw);

// A type of object on the map with its states: "World/<Type>_State_<n>", and one as the icon for shops and
// quests, "UIIcon/QV_UI_Icon_<Type>". Its templates are made of this as well, so nobody else needs to know
// how large it is.
struct MapObject {
    std::string Type;
    Vec2 Tiles;
    float Height;
    int States;
    std::function<void(const Iso&, int state)> Draw;
    int IconState = -1;  // the last one; one beyond that is drawn for the icon alone
    bool IsAfloat = false;
};
void Add(std::vector<Picture>& all, const MapObject& object);
// Two common ways to draw an object: round, from the middle of its square ground; or as boxes that fill their
// tiles. A `shadow` of 1 is that of a round thing as large as a tile, or of boxes one storey high; without
// one, boxes can stand in rows. The icon of a round object shows its first state.
void AddRound(std::vector<Picture>& all, std::string type, float tiles, float height, int states,
              float shadow, std::function<void(Canvas&, Vec2 middle, int state)> draw);
void AddBoxed(std::vector<Picture>& all, std::string type, Vec2 tiles, float height, float shadow,
              std::function<void(const Iso&)> draw);

// Objects that larger views use too.
void DrawLighthouse(const Iso& iso, bool isBurning = true);
void DrawCottage(const Iso& iso, int kind);  // 0 to 3
void DrawPalm(Canvas& canvas, Vec2 foot, float size, int seed);
void DrawTree(Canvas& canvas, Vec2 foot, float size, Color leaves, int seed);
void DrawPine(Canvas& canvas, Vec2 foot, float size, int seed);
void DrawBush(Canvas& canvas, Vec2 foot, float size, Color leaves, int seed);
void DrawDeadTree(Canvas& canvas, Vec2 foot, int seed);
void DrawReeds(Canvas& canvas, Vec2 middle, int seed);
void DrawBoat(Canvas& canvas, Vec2 middle, float size, Color hull);
void DrawDynamite(Canvas& canvas, Vec2 middle, float radius, float height);

}  // namespace art

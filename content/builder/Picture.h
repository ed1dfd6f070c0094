#pragma once

#include <functional>
#include <span>
#include <string>
#include <vector>

#include "content/builder/Canvas.h"

namespace art {

// One picture of the game: its key, how large it is, and what draws it.
struct Picture {
    std::string Key;  // as the game asks for it: "UI/ButtonGreen"
    Vec2 Size;
    std::function<void(Canvas&)> Draw;

    // What goes into the ".sprite" file beside it; only what differs from these is written.
    Vec2 Pivot{0.5f, 0.5f};  // as a fraction from the lower left corner
    struct {
        int Left = 0, Bottom = 0, Right = 0, Top = 0;
    } Border;
    float PixelsPerUnit = 100;
    // How much finer than the result it is drawn. Full-screen pictures without hard edges need no more
    // than 1.
    float Fineness = 2;
    std::string Source = {};  // a text that it is drawn from, if any: a change draws it again

    // For things on the map: their tiles, and how high they rise, in storeys.
    Vec2 Tiles = {};
    float Height = 0;
    bool IsAfloat = false;  // stands in the water, or leads over it
};

// The pictures of one source file of content/art, which gives the group its name. A change of that file draws
// them again, and a change of code that several groups can use draws all pictures again.
struct Group {
    std::string Name;
    std::vector<Picture> (*Pictures)();
};

// The table of all groups, in content/art/Groups.cpp.
std::span<const Group> Groups();

}  // namespace art

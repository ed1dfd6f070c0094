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
    std::string Source = {};  // what it is drawn from besides the code: a change draws it again

    // Of what stands on the map: its tiles, and how high it rises, in storeys.
    Vec2 Tiles = {};
    float Height = 0;
    bool IsAfloat = false;  // it stands in the water, or leads over it
};

// The pictures of one source file of content/art, which is also its name. When that file changes, these are
// drawn again; when anything else does that they could use, all are.
struct Group {
    std::string Name;
    std::vector<Picture> (*Pictures)();
};

// The table of all groups, in content/art/Groups.cpp.
std::span<const Group> Groups();

}  // namespace art

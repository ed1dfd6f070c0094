#pragma once

#include <string>
#include <utility>
#include <vector>

#include "content/builder/Iso.h"

namespace art {

// What covers the ground at a point, each from 0 to 1; a half is where it ends.
struct Cover {
    float Land = 0, Grass = 0, Path = 0;
    float Shallow = 0;  // of the sea: 1 at the shore, 0 far out
    // What the grass and the path are like, as far as there are any.
    float Bloom = 0, Forest = 0, Rock = 0;
    float Earth = 0;  // the path is trodden, not paved
};

// The colours that differ from island to island.
struct Climate {
    Color GrassDark = Rgb(0x6cb047), GrassLight = Rgb(0x9ccb5c);
    Color SeaDeep = Rgb(0x1d8fc0), SeaLight = Rgb(0x58d6da);
    Color Light = Rgb(0xffffff);  // that falls on the land
};

// Colour of the ground at a place, given in tiles. With a period it repeats after that many tiles.
Color GroundColor(Vec2 at, Cover cover, int period = 0, const Climate& climate = {});

// The ground of a whole location, from a plan with a letter for each tile:
//     ' ' or '~' sea   's' sand   'g' grass   'm' flowers   'f' forest floor   'r' rock
//     'p' paved path   'd' trodden path   'w' planks over the water
// The first line is the row with the highest y, and each line runs along x. Where there is no sand between
// land and sea the land ends in a bank, and rock in a cliff.
class Plan {
public:
    // Beyond its borders lies the sea, if wanted with islets in it.
    explicit Plan(std::vector<std::string> rows, bool hasIslets = false);

    std::string Text() const;  // all rows
    int Width() const { return int(_rows[0].size()); }
    int Height() const { return int(_rows.size()); }
    char At(int x, int y) const;
    Cover CoverAt(Vec2 at) const { return CoverAt(at, true); }
    Color ColorAt(Vec2 at, const Climate& climate) const;

private:
    Cover CoverAt(Vec2 at, bool withShallows) const;
    bool IsDeck(Vec2 at) const;
    Color DeckColor(Vec2 at) const;

    std::vector<std::string> _rows;
    // The plan with as much sea around it as a picture of it shows; empty without islets.
    std::string _around;
    int _margin = 0;
};

}  // namespace art

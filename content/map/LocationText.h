#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace map {

using engine::Vec2Int;

// Something that stands on a location, on the tiles from its cell on.
struct Thing {
    std::string Type;
    Vec2Int Cell;
    int State = 0;
    bool Flip = false;
};

// A part of the location that lies in fog. It opens when all things on the cells of one group are gone.
struct Zone {
    std::vector<Vec2Int> Cells;
    std::vector<std::vector<Vec2Int>> Opens;
};

// A location as it is drawn with letters in content/locations/ (Location_01.txt tells how). Things for which
// no letter is left stand below "more things", with their cells.
struct LocationText {
    std::vector<std::string> Ground;  // from the highest y down
    std::vector<Thing> Things;
    std::map<int, Zone> Zones;

    Vec2Int Size() const { return {int(Ground.front().size()), int(Ground.size())}; }
    char GroundAt(Vec2Int cell) const;  // '~' beyond the border
};

// Throws, naming the line, when it makes no sense.
LocationText ReadLocation(const std::filesystem::path& file);

}  // namespace map

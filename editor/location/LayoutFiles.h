#pragma once

#include <string>
#include <vector>

#include "location/loading/LocationLayout.h"

namespace editor {

using namespace game;

// The layout of a location, as the game loads it, and what was changed in it by hand. The changes lie beside
// the location's drawing, from which the next build makes the same layout again.
class LayoutFiles {
public:
    // Where the drawings lie, and the layouts that were made of them.
    static inline std::string Drawings = LOCATIONS_FOLDER;
    static inline std::string Layouts = LAYOUTS_FOLDER;

    static std::vector<std::string> Locations();  // those that there are
    static std::string LayoutFile(const std::string& location);

    // Throws when there is none that can be read.
    static LocationDataOriginal Read(const std::string& location);
    // Leaves the old file or the new one, whatever happens. Throws when it can't.
    static void Write(const std::string& location, const LocationDataOriginal& before,
                      const LocationDataOriginal& layout);
    // Whether somebody else has changed the same things since it was read; writing would undo that.
    static bool Clash(const std::string& location, const LocationDataOriginal& before,
                      const LocationDataOriginal& layout);
    // What the next build would refuse of the layout as it lies there.
    static std::vector<std::string> Faults(const std::string& location);
    static bool AreEqual(const LocationDataOriginal& one, const LocationDataOriginal& other);
};

}  // namespace editor

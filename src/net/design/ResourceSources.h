#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game {

struct GameObjectsSettings;

// A kind of thing on the map that gives a resource. A new kind of thing that makes, holds or drops something
// gets a place here, and is found by everybody who looks for that: the hints that lead the player to it, and
// the build, which refuses a resource that nobody could find.
struct ResourceSource {
    enum Kind {
        Debris,
        Animal,
        Building,
        Field,
        Plot,
        RescueWheel,
        Leftover,  // a treasure that appears when an animal has given everything
        Treasure,
        Pet,  // the adventure camp, which sends pets for it
    };
    Kind From;
    std::vector<std::string> Types = {};  // by their asset names
    std::string Plant = {};               // what has to grow in the field or on the plot
};

// The sources of a resource, by its asset name. What can be done at once comes first.
std::vector<ResourceSource> SourcesOf(const GameObjectsSettings& settings, std::string_view resource);

// Resources that the player uses, but that nobody makes, holds or drops. Tools and other extras are left out
// if they are sold.
std::vector<std::string> ResourcesWithoutSource(const GameObjectsSettings& settings);

// Resources that are taken from the player when their location closes, though they may be wanted elsewhere:
// for a building, for an order, or by a trader or a recipe that doesn't belong to that location.
std::vector<std::string> ResourcesThatOutliveTheirLocation(const GameObjectsSettings& settings);

}  // namespace game

#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace map {

// A type of thing that stands on the map, "Decor_12". Its size is that of its pictures (content/art/World.h).
struct Type {
    std::string Name;
    // The component of such things, "MapObjectDecor". Scenery has none: it only stands there.
    std::string Component;
    int X = 1, Y = 1;
    float Height = 0;  // in storeys
    bool IsAfloat = false;
    std::string_view Figure = {}, Skin = {};  // of people and animals, who have no pictures
};

// For a type whose figure the game chooses itself.
constexpr std::string_view Nobody = "Nobody";

// The component of people, who are made differently from things.
constexpr std::string_view Character = "CharacterNPC";

// All types, by their names.
std::span<const Type> Types();
const Type* FindType(std::string_view name);

// Something that moves about a thing in its last state, such as smoke over a chimney: a part of the
// templates, and its place in tiles and storeys.
struct Effect {
    std::string_view Type, Part;
    engine::Vec3 At;
};
std::span<const Effect> Effects();

}  // namespace map

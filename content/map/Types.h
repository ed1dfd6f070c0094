#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace map {

// A type of map object: its tiles and how high it stands, in storeys, as it is drawn. People and animals are
// figures; the others have pictures, which are called like the type.
struct Type {
    std::string_view Name;
    int X = 1, Y = 1;
    float Height = 0;
    std::string_view Figure = {}, Skin = {};
};

// The types of one kind, with the component that makes a template a thing of that kind. What has no component
// is scenery: it stands there, and nobody can do anything with it.
struct Kind {
    std::string_view Component;
    std::span<const Type> Types;
    bool IsAfloat = false;  // stands in the water, or leads over it
};

// The component of people, who are made differently from things.
constexpr std::string_view Character = "CharacterNPC";

std::span<const Kind> Kinds();

// What moves about a thing that is as good as new: a part of the templates, and its place in tiles and
// storeys.
struct Effect {
    std::string_view Type, Part;
    engine::Vec3 At;
};
std::span<const Effect> Effects();

struct Found {
    const map::Kind* Kind = nullptr;
    const map::Type* Type = nullptr;
};
// Nothing when there is no such type.
Found FindType(std::string_view name);

}  // namespace map

#pragma once

#include <map>
#include <string>
#include <vector>

#include "content/map/LocationText.h"
#include "engine/base/Json.h"

namespace map {

// Finds what would go wrong in the game with the layout that is made of a drawing and its changes, such as
// things in the sea or in one another, zones that no player could open, and triggers that aren't there or
// can't be cleared away. The build refuses such a layout, and the location editor reports it when it saves.
std::vector<std::string> FaultsOf(const LocationText& drawing, const engine::Json& layout);

// "Decor_1 at 12,8", as the faults say.
std::string NameAt(const std::string& type, Vec2Int place);

// An object keeps its id, and so its place in the players' saves, as long as it stays where it is drawn.
std::string IdOf(const std::string& location, const Thing& thing);

// `changed` are things that were changed in the editor and aren't in the drawing. Finds those that once were
// in it: if they have been moved in the drawing since, they would stand on the map twice.
std::vector<std::string> StraysOf(const std::string& location, const LocationText& drawing,
                                  const std::map<std::string, engine::Json>& changed);

}  // namespace map

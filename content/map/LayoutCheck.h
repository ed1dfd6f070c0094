#pragma once

#include <map>
#include <string>
#include <vector>

#include "content/map/LocationText.h"
#include "engine/base/Json.h"

namespace map {

// What would be wrong in the game with a layout that was made of the drawing, with all that was changed
// since: things in the sea or in one another, zones that no player could ever open, and triggers that
// aren't there or never go. The build refuses such a layout, and the location editor tells it when it saves.
std::vector<std::string> FaultsOf(const LocationText& drawing, const engine::Json& layout);

// "Decor_1 at 12,8", as the faults say.
std::string NameAt(const std::string& type, Vec2Int place);

// An object keeps its id, and so its place in the players' saves, as long as it stays where it is drawn.
std::string IdOf(const std::string& location, const Thing& thing);

// Of things that the editor has changed and the drawing doesn't have, by their ids: those that were drawn
// elsewhere since. They would stand there twice.
std::vector<std::string> StraysOf(const std::string& location, const LocationText& drawing,
                                  const std::map<std::string, engine::Json>& changed);

}  // namespace map

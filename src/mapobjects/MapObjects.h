#pragma once

namespace game {

// Makes the components of the map objects known to the templates, a class for each kind. Once, before the
// first location is loaded.
void RegisterMapObjects();

}  // namespace game

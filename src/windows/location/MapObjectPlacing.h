#pragma once

namespace game {

class MapObjectBase;

// What the windows have in common that accompany a map object on its way over the map.

void PlayPlacingClick();
// False, with a note for the player, when something is in its way.
bool CanPutDown(const MapObjectBase& object);

}  // namespace game

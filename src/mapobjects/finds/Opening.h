#pragma once

namespace game {

class MapObjectBase;

// Shows how a find opens, with light and sparks: "Prefab/QV_Loc_<type>_Opening". What it gives is the
// player's at once, and the object may leave the map at once; this is seen to its end nevertheless.
void ShowOpening(const MapObjectBase& object);

}  // namespace game

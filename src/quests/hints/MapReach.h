#pragma once

#include <optional>

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace game {

class MapObjectBase;

// Where a finger reaches a map object once the camera is there. It asks what the game's pointer would hit, so
// whatever hints point at is what a tap there is for.
struct MapReach {
    std::optional<Vec2> Point;  // in the world; nothing when other things cover all of it
    bool IsInSight = false;     // at least half of it is free
    bool IsTipFree = false;     // a tap where an arrow over it points hits it, too
    Ref<MapObjectBase> Cover;   // what lies in front of most of the rest
};

MapReach ReachOf(const MapObjectBase& object);

}  // namespace game

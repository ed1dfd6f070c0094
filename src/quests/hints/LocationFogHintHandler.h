#pragma once

#include <memory>
#include <set>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "location/loading/LocationLayout.h"

namespace engine {
class Tile;
class TileMap;
}  // namespace engine

namespace game {

class MapObjectBase;

// Shows the way to what lies in fog: which object has to go first so that a zone opens, which one then opens
// the next, and so on to the target.
class LocationFogHintHandler : public BaseHandler {
public:
    // When a location loads.
    void SetView(TileMap& tilemap, const ZonesData& zones);

    void FindFog(int zone);
    void FindFog(const MapObjectBase& object);

    void ClearPath();
    void CloseFogHint();  // the mark at its end, too

private:
    // A closed zone, and what opens it: an object in the zone before, or on open ground.
    struct Step {
        int Zone;
        Ref<MapObjectBase> Trigger;
    };

    void Find(int zone, Vec2Int target);
    bool FindWay(int zone, std::set<int>& visited, std::vector<Step>& steps) const;
    int ZoneOf(const MapObjectBase& object) const;  // -1: it can be reached
    void Draw(const std::vector<Step>& steps, Vec2Int target);
    void DrawPath(const Step& step, Vec2Int end);
    void SetTile(Vec2Int cell, const std::shared_ptr<const Tile>& tile);

    ZonesData _zones;
    Ref<TileMap> _tilemap;
    std::shared_ptr<const Tile> _dot;
    std::shared_ptr<const Tile> _cross;
};

}  // namespace game

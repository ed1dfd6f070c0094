#pragma once

#include <memory>
#include <optional>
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

// Shows the way to what lies in fog: points at the object that has to go first so that a zone opens, then at
// the next one, and so on until the target is free or something else is looked for.
class LocationFogHintHandler : public BaseHandler {
public:
    // When a location loads.
    void SetView(TileMap& tilemap, const ZonesData& zones);

    void FindFog(int zone);
    void FindFog(const MapObjectBase& object);
    bool FindAnyFog();  // false when there is none that could be lifted
    bool IsGuiding() const { return _goal.has_value(); }
    bool IsInFog(const MapObjectBase& object) const { return ZoneOf(object) >= 0; }  // or a part of it

    void Forget();

private:
    // A closed zone, and what opens it: an object in the zone before, or on open ground.
    struct Step {
        int Zone;
        Ref<MapObjectBase> Trigger;
    };

    struct Goal {
        int Zone;
        Vec2Int Target;
    };

    void Find(int zone, Vec2Int target);
    bool FindWay(int zone, std::set<int>& visited, std::vector<Step>& steps) const;
    bool IsOpen(int zone) const;
    int ZoneOf(const MapObjectBase& object) const;  // -1: it can be reached
    std::vector<MapObjectBase*> TriggersOf(const ZoneData& zone) const;
    void Guide(bool moveCamera);
    void GoOn();
    void ClearPath();
    void DrawPath(const Step& step, Vec2Int end);
    void SetTile(Vec2Int cell, const std::shared_ptr<const Tile>& tile);

    ZonesData _zones;
    std::optional<Goal> _goal;
    Ref<MapObjectBase> _next;  // the object that has to go first
    bool _wasInSight = true;
    Ref<TileMap> _tilemap;
    std::shared_ptr<const Tile> _dot;
    std::shared_ptr<const Tile> _cross;
};

}  // namespace game

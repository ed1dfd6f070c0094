#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"
#include "location/paths/PathGrid.h"

namespace engine {
struct Tile;
class TileMap;
}  // namespace engine

namespace game {

class LocationView;
class MapObjectBase;

// Which object stands on which tile of the location, where another one may be put, and where characters can
// walk. While an object is being placed its tiles are marked: green where it can stand, red where it can't.
class CharactersPathBuilder : public ManagersBinder {
public:
    using ManagersBinder::ManagersBinder;

    // A new location: nothing stands there yet.
    void Initialize(LocationView& view);

    // --- placing ---

    void MapObjectOnGridApply(MapObjectBase& object, bool isNewGameObject);
    void RemoveMapObjectFromGrid(MapObjectBase& object);
    void Occupy(MapObjectBase& object);  // nothing else can be put there

    void MapObjectOnGridEditStart(MapObjectBase& object);  // an object that stood there is lifted
    void MapObjectOnGridEdit(MapObjectBase& object);       // it was moved or turned
    void MapObjectOnGridCancelCreateNewMapObject();

    bool MapObjectOnGridCanPut(const MapObjectBase& object) const;
    bool MapObjectOnGridCanPut(const Vec3& position, const Vec3& size) const;

    OneListener<bool> OnMapObjectOnGridEdit;             // whether it can stand where it is now
    OneListener<bool, bool> OnMapObjectOnGridEditStart;  // whether it can be flipped, and sold

    // --- walking ---

    bool CheckTileIsFreeForCharacterMove(Vec2Int tile) const;
    std::vector<Node> GetCharacterPath(Vec2Int startTile, Vec2Int endTile, bool diagonally);
    const PathGrid& LevelMap() const { return _grid; }
    // Whether there would be a way if the player had cleared away what lies there. There is none over water.
    bool IsOnOneBank(Vec2Int startTile, Vec2Int endTile) const;

    // --- tiles ---

    // The one that was there first; null when there is none.
    MapObjectBase* GetMapObjectByTilePosition(Vec2Int tile) const;
    Vec2Int First() const { return _first; }  // the tile of the grid's first node
    // Whether a thing there could be seen: on the map, or not far beyond its border.
    bool IsOnMap(const Vec3& position) const;
    Vec3 NearestOnMap(const Vec3& position) const;  // its tile, or the closest there is

    // Called when a zone opens.
    void GlobalMapRefresh();

private:
    bool IsTileFreeForPlaceMapObject(Vec2Int tile) const;
    void Release(MapObjectBase& object);
    void SetCost(Vec2Int tile, bool isFree);
    void RefreshLifted();

    Ref<TileMap> _path;       // where one can stand or walk
    Ref<TileMap> _indicator;  // the marks
    std::shared_ptr<const Tile> _pathTile;
    std::shared_ptr<const Tile> _indicatorTile;
    Vec2Int _first;
    PathGrid _grid;
    std::unordered_map<uint64_t, std::vector<Ref<MapObjectBase>>> _occupants;
    std::vector<Vec2Int> _lifted;  // where the edited object stood. Nobody walks there before it is put down
};

}  // namespace game

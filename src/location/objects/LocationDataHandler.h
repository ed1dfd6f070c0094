#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "core/records/Table.h"
#include "engine/base/Guid.h"
#include "engine/base/Math.h"
#include "location/objects/MapObjectPools.h"

namespace engine {
class SceneObject;
}

namespace game {

class LocationCharacter;
class LocationView;
class TimeCorrection;
struct MapObjectItemDataSave;
enum class GameValue : int;
enum class MapObjectMode;
enum class NPCType;

// Knows every object that stands on the loaded location's map, makes new ones, and is where everybody tells
// and hears what happens to them:
//
//     LocationManager().DataHandler().OnProductCollected.Add(on<&Quest::OnCollected>(this));
//     LocationManager().DataHandler().OnProductCollected.Invoke(*this);
class LocationDataHandler : public BaseHandler, public MapObjectPools {
public:
    // --- what happens ---

    OneListener<MapObjectBase&> OnMapObjectApplyOnGrid;     // put on the grid: loaded, placed or moved
    OneListener<MapObjectBase&> OnNewMapObjectApplyOnGrid;  // a new one was placed, or made in another object
    OneListener<MapObjectBase&> OnMapObjectRemoved;         // left the grid
    OneListener<MapObjectBase&> OnMapObjectAfterRemoved;    // right after that
    OneListener<MapObjectBase&> OnMapObjectUpgrade;         // reached another state
    OneListener<MapObjectBase&, GameValue, int> OnResourceCollectedCallback;
    OneListener<MapObjectBase&, GameValue, int> OnResourceSpendCallback;
    OneListener<MapObjectBase&, MapObjectBase&> OnPlantCreated;         // the field, and what grows there
    OneListener<MapObjectBase&, MapObjectBase&> OnFieldCollectContent;  // the field, and what was harvested
    OneListener<GameValue> OnCraftResourceAdded;                        // ordered in a building
    OneListener<MapObjectBase&> OnAnimalCollectFull;
    OneListener<MapObjectBase&> OnProductCollected;
    OneListener<> OnDynamitePlaced;
    OneListener<> OnDynamiteExplode;
    OneListener<Vec2> OnMainCharacterInitialized;

    // --- the grid tells ---

    void AddMapObject(MapObjectBase& object, bool isNew);
    void RemoveMapObject(MapObjectBase& object);

    // --- what stands there. The pools answer by kind ---

    bool ContainsMapObject(const Guid& id) const { return TryGet(id) != nullptr; }
    MapObjectBase* TryGet(const Guid& id) const;
    MapObjectBase* TryGet(std::string_view type) const;  // the first of that type
    // The objects around a footprint that can be touched, ring by ring.
    std::vector<MapObjectBase*> GetMapObjectInRadius(const Vec3& position, const Vec3& size,
                                                     int radius) const;

    // --- new objects. Null when there is no such template ---

    // To be placed by the player: at a position, or under the pointer.
    MapObjectBase* CreateNewMapObject(const std::string& type);
    MapObjectBase* CreateNewMapObject(const std::string& type, const Vec3& position, int state, bool flip);
    MapObjectBase* CreateNewMapObjectFromStorage(const std::string& type);
    MapObjectBase* CreateNewMapObjectFromStorage(const std::string& type, const Vec3& position);
    // Placed by the game, whatever stands there.
    MapObjectBase* CreateAndApplyNewMapObject(const std::string& type, const Vec3& position, int state,
                                              bool flip);
    // Make an object that lies in another one, below its node `parent`. The other one keeps the id of the new
    // object, and calls CreateContentMapObject with it after each load.
    MapObjectBase* CreateNewContentMapObject(const std::string& type, const Vec3& position,
                                             SceneObject& parent);
    MapObjectBase* CreateContentMapObject(const Guid& id, const Vec3& position, SceneObject& parent);

    LocationCharacter* CreateNewCharacter(const std::string& type, NPCType role, const Vec3& position,
                                          const std::string& skin);
    LocationCharacter* CreateNewPet(const std::string& type, const Vec3& position);
    // Makes a character whose Init is still to be called.
    LocationCharacter* MakeCharacter(const std::string& type);

    // Null when it can't stand there: no template, no place on this map, or a record that can't be read. Its
    // saved record stays as it is.
    MapObjectBase* MakeMapObject(game::MapObjectMode mode, const Guid& id,
                                 const MapObjectItemDataSave& record, SceneObject* parent = nullptr,
                                 bool isPlacedByPlayer = false);

    // --- the loaded location ---

    void SetView(LocationView& view);
    LocationView* View() const;
    SceneObject& World() const;  // the parent of all that stands on the map

    void DisposeMapObjects();
    void OnInitialize() override;
    void Dispose() override;

private:
    void Clear();
    void CorrectDates(TimeCorrection& correction);

    Ref<LocationView> _view;
    Table<Guid, Ref<MapObjectBase>> _objects;
};

// The border of an object's footprint: its lower and upper rows, then its left and right columns, each cell
// once. The first is its corner.
std::vector<Vec2Int> GetMapObjectCellsFoundationArea(const MapObjectBase& object);
// The cells around a footprint, ring by ring.
std::vector<Vec2Int> GetCellsAround(Vec2Int corner, Vec2Int size, int radius);

}  // namespace game

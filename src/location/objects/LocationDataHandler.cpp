/*
 * Makes the map objects and characters of the current location from templates and keeps the table
 * in which others find the objects by id or type. Creation goes through MakeMapObject or
 * MakeCharacter, which need the view to be set first, since its world is the parent unless another
 * is given. Making an object does not enter it in the table: AddMapObject does that and tells the
 * listeners. Before each load the table and pools are emptied, while the old view still exists.
 */
#include "location/objects/LocationDataHandler.h"

#include <cmath>

#include "content/AddressablesPath.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Contains.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationCharacter.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/view/LocationView.h"
#include "net/NetManager.h"

namespace game {
namespace {

// The record of a new object that belongs to the player.
MapObjectItemDataSave NewRecord(const std::string& type, const Vec3& position, int state = 0,
                                bool flip = false) {
    // The flag marks it as the player's own, and the mediator makes such records in Player mode at
    // the next load.
    return {.Type = type,
            .StateId = state,
            .Position = ToModel(position),
            .Flip = flip,
            .IsPlayerMapObject = true};
}

}  // namespace

void LocationDataHandler::OnInitialize() {
    Subscribe(LocationManager().Loader().PreLoad(), on<&LocationDataHandler::Clear>(this));
    Subscribe(NetManager().Time().Corrected(), on<&LocationDataHandler::CorrectDates>(this));
}

void LocationDataHandler::Dispose() {
    Clear();
}

void LocationDataHandler::SetView(LocationView& view) {
    _view = &view;
}

// Null before the first view is set, so callers must test it.
LocationView* LocationDataHandler::View() const {
    return _view.Get();
}

// Needs a view and does not test for one. Call it only after SetView.
SceneObject& LocationDataHandler::World() const {
    return _view->IsoWorld();
}

// Corrects everything in the scene, so also what is being placed or lies in another object.
void LocationDataHandler::CorrectDates(TimeCorrection& correction) {
    if (!_view) return;
    for (MapObjectBase* object : World().GetAllInChildren<MapObjectBase>(true))
        if (!object->IsDestroyed()) object->CorrectDates(correction);
}

// --- registration ---

void LocationDataHandler::AddMapObject(MapObjectBase& object, bool isNew) {
    // Pool and table come first, so that listeners can already find the object. If the id is in
    // the table, the earlier entry stays, but the listeners are told all the same.
    AddToPool(object);
    if (!_objects.Contains(object.Id())) _objects.Set(object.Id(), &object);
    OnMapObjectApplyOnGrid.Invoke(object);
    if (isNew) OnNewMapObjectApplyOnGrid.Invoke(object);
}

void LocationDataHandler::RemoveMapObject(MapObjectBase& object) {
    // By the time the listeners hear of it, look-ups no longer find the object, though the
    // reference they get is still good. The second event is raised when all listeners of the first
    // are through, for work that builds on theirs.
    RemoveFromPool(object);
    _objects.Remove(object.Id());
    OnMapObjectRemoved.Invoke(object);
    OnMapObjectAfterRemoved.Invoke(object);
}

void LocationDataHandler::DisposeMapObjects() {
    // Disposes the objects but leaves the table as it is. A reload calls this, and Clear does so
    // again when the next load begins, so an object's Dispose must bear a second call.
    for (const auto& [id, object] : _objects) {
        if (object) object->Dispose();
    }
}

void LocationDataHandler::Clear() {
    // Goes through the table, so it has to come before the table is emptied.
    DisposeMapObjects();
    ClearPools();
    _objects.Clear();
}

// --- look-ups ---

MapObjectBase* LocationDataHandler::TryGet(const Guid& id) const {
    const Ref<MapObjectBase>* object = _objects.Find(id);
    // Null both for an unknown id and for an entry whose object is gone.
    return object ? object->Get() : nullptr;
}

MapObjectBase* LocationDataHandler::TryGet(std::string_view type) const {
    // Goes through the whole table and gives the first match. Where several objects share a type,
    // the order of the table decides which one that is.
    for (const auto& [id, object] : _objects) {
        if (object && object->Type() == type) return object.Get();
    }
    return nullptr;
}

std::vector<MapObjectBase*> LocationDataHandler::GetMapObjectInRadius(const Vec3& position, const Vec3& size,
                                                                      int radius) const {
    const CharactersPathBuilder& grid = LocationManager().Path().CharactersPath();
    std::vector<MapObjectBase*> found;
    // The cells under the given area are not among these, so what stands right there is not found
    // through them. An object that covers several cells is met several times but listed once, and
    // those on nearer rings come first.
    for (const Vec2Int cell : GetCellsAround(ToCell(position), ToCell(size), radius)) {
        MapObjectBase* object = grid.GetMapObjectByTilePosition(cell);
        if (object && object->Interactable() && !Contains(found, object)) found.push_back(object);
    }
    return found;
}

// Gives the rings around a rectangle, the nearest first, without the rectangle itself; a radius of
// 0 gives nothing. For corner (5, 5), size (2, 1) and radius 1, left is 4, right 7, bottom 4 and
// top 6. That makes 2 cells at the sides, 4 below and above, and 4 corners: 10 in all.
std::vector<Vec2Int> GetCellsAround(Vec2Int corner, Vec2Int size, int radius) {
    std::vector<Vec2Int> cells;
    for (int i = 1; i <= radius; ++i) {
        const int left = corner.X - i, right = corner.X + size.X - 1 + i;
        const int bottom = corner.Y - i, top = corner.Y + size.Y - 1 + i;
        for (int y = bottom + 1; y < top; ++y)
            cells.insert(cells.end(), {{left, y}, {right, y}});
        for (int x = left + 1; x < right; ++x)
            cells.insert(cells.end(), {{x, bottom}, {x, top}});
        // The corners are the farthest cells of a ring and come last, so a search for the first
        // free cell prefers the straight sides.
        cells.insert(cells.end(), {{left, bottom}, {right, top}, {left, top}, {right, bottom}});
    }
    return cells;
}

// Gives the cells along the edge of the object's area, not those inside. At (3, 4) with size (3,
// 3), the rows are 4 and 6 and the columns 3 and 5, which makes 8 cells without the middle one at
// (4, 5).
std::vector<Vec2Int> GetMapObjectCellsFoundationArea(const MapObjectBase& object) {
    const Vec3 position = object.Position(), size = object.Size();
    const Vec2Int corner = ToCell(position), extent = ToCell(size);
    std::vector<Vec2Int> cells;
    // The corners belong to both a row and a column, and in an area one cell wide both edges are
    // the same, so repeats are dropped here.
    const auto add = [&](Vec2Int cell) {
        if (!Contains(cells, cell)) cells.push_back(cell);
    };
    for (int x = corner.X; float(x) < position.X + size.X; ++x) {
        add({x, corner.Y});
        add({x, corner.Y + extent.Y - 1});
    }
    for (int y = corner.Y; float(y) < position.Y + size.Y; ++y) {
        add({corner.X, y});
        add({int(position.X + size.X - 1), y});
    }
    return cells;
}

// --- new objects ---

MapObjectBase* LocationDataHandler::MakeMapObject(game::MapObjectMode mode, const Guid& id,
                                                  const MapObjectItemDataSave& record, SceneObject* parent,
                                                  bool isPlacedByPlayer) {
    // Every refusal leaves a line in the console and gives null, so callers have to test the
    // result.
    const auto refuse = [&](std::string_view reason) {
        Console::Error(Format("{0} ({1}) can't be placed: {2}", record.Type, id.ToString(), reason));
        return nullptr;
    };
    if (!IsMapObjectType(record.Type)) return refuse("there is no such kind of object");
    // An object with a parent lies inside another one, so its position is not held against the
    // map.
    if (!parent && !LocationManager().Path().CharactersPath().IsOnMap(ToVec3(record.Position)))
        return refuse("its place is not on the map");
    const auto source = Template::Load(AddressablesPath::PrefabPath(record.Type));
    if (!source) return refuse("it has no template");

    SceneObject& instance = source->Instantiate(parent ? parent : &World());
    MapObjectBase* object = instance.Get<MapObjectBase>();
    if (!object) {
        // The instance is already in the scene at this point and would stay there if it were not
        // destroyed.
        instance.Destroy();
        return refuse("its template is no map object's");
    }
    // Comes before Init, so that the object can reach the managers while it sets itself up.
    object->InitializeBinder(Managers());
    // A record that an object can't accept costs only that object: the error is reported, the
    // instance removed, and the loading of the others goes on.
    try {
        object->Init(mode, id, record, isPlacedByPlayer);
    } catch (const std::exception& error) {
        instance.Destroy();
        return refuse(error.what());
    }
    return object;
}

MapObjectBase* LocationDataHandler::CreateNewMapObject(const std::string& type) {
    return CreateNewMapObject(type, LocationInputHandler::GetTilePosition(), 0, false);
}

MapObjectBase* LocationDataHandler::CreateNewMapObject(const std::string& type, const Vec3& position,
                                                       int state, bool flip) {
    // A fresh id and New mode, marked as placed by the player. It is only made here, not yet put
    // on the grid.
    return MakeMapObject(MapObjectMode::New, Guid::New(), NewRecord(type, position, state, flip), nullptr,
                         true);
}

MapObjectBase* LocationDataHandler::CreateNewMapObjectFromStorage(const std::string& type) {
    return CreateNewMapObjectFromStorage(type, LocationInputHandler::GetTilePosition());
}

MapObjectBase* LocationDataHandler::CreateNewMapObjectFromStorage(const std::string& type,
                                                                  const Vec3& position) {
    const LocationStorageItem stored = LocationManager().LocationStorage().GetDataByType(type);
    // The record keeps the stored state, data and id, so the object that comes back is the same
    // one to everything that knows it by its id.
    MapObjectItemDataSave record = NewRecord(type, position, stored.StateId);
    record.Data = stored.Data;
    return MakeMapObject(MapObjectMode::New, stored.Id, record, nullptr, true);
}

MapObjectBase* LocationDataHandler::CreateAndApplyNewMapObject(const std::string& type, const Vec3& position,
                                                               int state, bool flip) {
    MapObjectBase* object =
        MakeMapObject(MapObjectMode::New, Guid::New(), NewRecord(type, position, state, flip));
    // The place is taken without a test, so the caller has to choose one that is free.
    if (object) object->ApplyGameObjectOnGrindWithoutCheckPlace();
    return object;
}

MapObjectBase* LocationDataHandler::CreateNewContentMapObject(const std::string& type, const Vec3& position,
                                                              SceneObject& parent) {
    MapObjectItemDataSave record = NewRecord(type, position);
    record.IsContent = true;
    // Player mode, as an object inside another is never carried about the map to find its place.
    MapObjectBase* object = MakeMapObject(MapObjectMode::Player, Guid::New(), record, &parent);
    if (!object) return nullptr;
    // Saved before the listeners are told. CreateContentMapObject later finds the object through
    // this record.
    object->SaveProgress();
    OnNewMapObjectApplyOnGrid.Invoke(*object);
    return object;
}

MapObjectBase* LocationDataHandler::CreateContentMapObject(const Guid& id, const Vec3& position,
                                                           SceneObject& parent) {
    const MapObjectItemDataSave* saved = LocationManager().LocationSaveData().MapObjectDataByGuid(id);
    if (!saved) return nullptr;
    // A copy is changed, not the save. The position is the one the parent gives it now, and it is
    // no longer underground, whatever was saved.
    MapObjectItemDataSave record = *saved;
    record.Position = ToModel(position);
    record.IsContent = true;
    record.IsUnderground = false;
    return MakeMapObject(MapObjectMode::Player, id, record, &parent);
}

LocationCharacter* LocationDataHandler::MakeCharacter(const std::string& type) {
    // The name is tested before a path is made from it. An unknown name, a missing template and a
    // template without a character all end in the same error and null.
    const auto source =
        ValueOf<CharacterType>(type) ? Template::Load(AddressablesPath::PrefabPath(type)) : nullptr;
    SceneObject* instance = source ? &source->Instantiate(&World()) : nullptr;
    LocationCharacter* character = instance ? instance->Get<LocationCharacter>() : nullptr;
    if (character) {
        // Only binds the managers. The caller must still call Init, with saved data as the
        // mediator does or with a role as CreateNewCharacter does.
        character->InitializeBinder(Managers());
    } else {
        Console::Error("there is no character " + type);
        if (instance) instance->Destroy();
    }
    return character;
}

LocationCharacter* LocationDataHandler::CreateNewCharacter(const std::string& type, NPCType role,
                                                           const Vec3& position, const std::string& skin) {
    LocationCharacter* character = MakeCharacter(type);
    // The type can be read without a test, as MakeCharacter gives null for a name that is no
    // CharacterType. The position is moved by one cell on both axes, so (5, 5) becomes (4, 4);
    // saved positions go to Init unchanged.
    if (character) character->Init(*ValueOf<CharacterType>(type), role, position - Vec3(1, 1), skin);
    return character;
}

LocationCharacter* LocationDataHandler::CreateNewPet(const std::string& type, const Vec3& position) {
    return CreateNewCharacter(type, NPCType::Pet, position, "Normal");
}

}  // namespace game

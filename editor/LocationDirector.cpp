/*
 * Loads a location, keeps track of which item stands on which cell, and saves the layout. Load
 * creates the view and places an item for each record; Spawn, Lift, Apply and Remove then change
 * them. _items lists the map objects by id and _taken tells who occupies a cell. Characters are in
 * neither, so they never block a cell. Save compares the present layout with the last saved one
 * and writes only the differences into a change file and into the game's own file.
 */
#include "editor/LocationDirector.h"

#include <algorithm>
#include <filesystem>
#include <system_error>

#include "content/map/Changes.h"
#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "core/types/LocationType.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/world/Collider.h"
#include "location/objects/MapObjectTouchController.h"

namespace editor {
namespace {

const Records<CharacterItemDataOriginal, MapObjectItemDataOriginal, ZoneData> records;

constexpr Color Green{0, 1, 0}, Red{1, 0, 0};

std::string ChangesFile(const std::string& location) {
    return LocationDirector::Drawings + "/" + location + ".changes";
}

// Without the numbers that the game's saves give to their records.
Json Plain(Json json) {
    // Works from the outside in, on a copy. For example, {"$id": "4", "a": [{"$id": "5", "x": 1}]}
    // becomes {"a": [{"x": 1}]}.
    if (json.IsObject()) json.Remove("$id");
    if (json.IsObject())
        for (auto& [name, member] : json.Members())
            member = Plain(member);
    if (json.IsArray())
        for (Json& item : json.Items())
            item = Plain(item);
    return json;
}

template <class Record>
std::string TextOf(const Record& record) {
    // Two records with the same content give the same text even if the serializer numbered them
    // differently, so Compare can simply compare strings.
    return Plain(Json::Parse(LocalDataManager::Serialize(record))).Write();
}

// What differs between two tables of the layout, by the text of each entry.
template <class Key, class Value>
void Compare(const Table<Key, Value>& before, const Table<Key, Value>& after, const std::string& section,
             auto nameOf, map::Changes& changes) {
    // Entries that are gone are recorded here, new and altered ones in the second loop. From {1:
    // a, 2: b} to {2: c, 3: d} the keys 1, 2 and 3 are recorded; an entry with the same text
    // isn't.
    for (const auto& [key, value] : before)
        if (!after.Contains(key)) changes.Set(section, nameOf(key), "");
    for (const auto& [key, value] : after) {
        const std::string text = TextOf(value);
        const Value* old = before.Find(key);
        // The pointer is null for a new key, so it is tested before the old text is made.
        if (!old || TextOf(*old) != text) changes.Set(section, nameOf(key), text);
    }
}

}  // namespace

std::string LocationDirector::LayoutFile(const std::string& location) {
    return Layouts + "/QV_Data_" + location + ".json";
}

std::vector<std::string> LocationDirector::Locations() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(Drawings))
        if (file.path().extension() == ".txt") names.push_back(file.path().stem());
    // A directory is listed in no particular order, so the names are sorted to keep the choices
    // steady.
    std::ranges::sort(names);
    return names;
}

// Leaves _view null, which Save takes to mean that nothing is loaded. Load calls it before
// anything can fail, so after a failed load the former location is gone too.
void LocationDirector::Unload() {
    if (_view) _view->Object().Destroy();
    _view = nullptr;
    _layout = {};
    _items.clear();
    _taken.clear();
    _unplaced = {};
    _unplacedCharacters = {};
}

bool LocationDirector::Load(const std::string& name) {
    Unload();
    const auto source = Engine::Assets().Resource<Template>("QV_" + name);
    if (!source) {
        Console::Error("Location prefab " + name + " not exist");
        return false;
    }
    try {
        // A file that can't be read and one that can't be understood end up in the same handler,
        // because value() throws in both cases.
        _layout =
            LocalDataManager::Deserialize<LocationDataOriginal>(ReadFile(LayoutFile(name)).value()).value();
    } catch (const std::exception&) {
        Console::Error("Location config " + name + " not exist");
        return false;
    }
    _layout.LocationType = name;
    // A copy is needed because the zones are edited within _layout itself. Map objects need none:
    // their edits live in the items until a save.
    _savedZones = _layout.zones;
    // Kept as plain text, only to be searched for ids by IsInQuest. A location without quests
    // still loads.
    _quests = ReadFile(Layouts + "/QV_Quest_" + name + ".json").value_or("");
    _view = source->Instantiate().Get<LocationView>();
    // The game's own touch handling is switched off so that the pointer serves the editor's
    // LocationInput alone.
    _view->Ground().Get<MapObjectTouchController>()->SetEnabled(false);  // the game's
    _view->Object().Add<LocationInput>();
    Camera::Main()->SetOrthographicSize(7.68f);
    AddGrid();
    // Characters have no id of their own and are known by type. A record for which no item can be
    // made is put aside, and Collect writes it back, so that saving doesn't lose it.
    for (const auto& [type, record] : _layout.characters) {
        if (!Place(std::string(NameOf(type)), {.Position = record.Position}, {}))
            _unplacedCharacters.Set(type, record);
    }
    for (const auto& [id, record] : _layout.mapObjects) {
        if (!Place(record.Type, record, id)) _unplaced.Set(id, record);
    }
    ClearIndicator();
    // Raised once at the end, when the listeners can see everything that was placed.
    ITEMS_CHANGED.Invoke();
    return true;
}

void LocationDirector::AddGrid() {
    constexpr int Order = -50;
    TileMap& grid = _view->Object().AddChild("Tilemap_GridDevelop").Add<TileMap>();
    grid.SetOrder(Order);
    grid.SetTint({1, 1, 1, 0.4f});
    // The area is a corner and a size, so the grid covers the cells from -200 to 199 both ways.
    grid.Fill({{-200, -200}, {400, 400}}, Engine::Assets().Resource<Tile>("Palette/Grid"));
}

LocationItem* LocationDirector::Place(const std::string& type, const MapObjectItemDataOriginal& record,
                                      const Guid& id) {
    LocationItem* item = LocationItem::Make(_view->IsoWorld(), type);
    if (!item) return nullptr;
    item->Id = id;
    item->Record = record;
    // Set after the record is copied, because the record made for a character carries no type.
    item->Record.Type = type;
    item->Show();
    // Comes after Show, once the item has its place, since it occupies the cells found from there.
    Take(*item);
    return item;
}

// --- saving ---

LocationDataOriginal LocationDirector::Collect() const {
    LocationDataOriginal layout = _layout;
    // Both tables start with the records that couldn't be shown, and the items on the map are
    // added to them. The rest of the layout, zones included, comes from the copy of _layout.
    layout.mapObjects = _unplaced;
    layout.characters = _unplacedCharacters;
    for (const LocationItem* item : Items()) {
        if (item->IsCharacter) {
            // The name was made from the same enum when the character was loaded, so it is
            // expected to convert back and isn't tested.
            const CharacterType type = *ValueOf<CharacterType>(item->Record.Type);
            layout.characters.Set(type, {.Type = type, .Position = item->Record.Position});
        } else {
            layout.mapObjects.Set(item->Id, item->Record);
        }
    }
    return layout;
}

bool LocationDirector::Save() {
    if (!_view) return false;
    LocationDataOriginal layout = Collect();
    LocationDataOriginal before = _layout;
    // Collect writes the type into each character. It is filled in here as well, or characters
    // would count as changed where the loaded record lacks it.
    for (auto& [type, character] : before.characters)
        character.Type = type;
    try {
        // Earlier changes are read first and the new ones set on top, so the file gathers the
        // edits of many sessions.
        map::Changes changes = map::Changes::Read(ChangesFile(Name()));
        const auto idOf = [](const Guid& id) { return id.ToString(); };
        const auto numberOf = [](int id) { return std::to_string(id); };
        const auto typeOf = [](CharacterType type) { return std::string(NameOf(type)); };
        Compare(before.mapObjects, layout.mapObjects, "mapObjects", idOf, changes);
        Compare(before.characters, layout.characters, "characters", typeOf, changes);
        Compare(_savedZones, layout.zones, "zones", numberOf, changes);
        // The game's file is read again and only the changed entries are put into it, so whatever
        // the editor doesn't know stays as it is.
        Json game = Json::Parse(ReadFile(LayoutFile(Name())).value());
        changes.Apply(game);
        // Both files are written only after reading, comparing and applying have succeeded; an
        // error in those steps leaves them untouched.
        changes.Write(ChangesFile(Name()));
        WriteFile(LayoutFile(Name()), game.Write());
    } catch (const std::exception& error) {
        Console::Error("the layout can't be saved: " + std::string(error.what()));
        return false;
    }
    // Must come before the next line, which moves the layout away. Both are updated only after a
    // successful save, so a failed one finds the same differences when it is tried again.
    _savedZones = layout.zones;
    _layout = std::move(layout);
    return true;
}

// --- what stands there ---

LocationItem* LocationDirector::TryGet(const Guid& id) const {
    // Finds map objects only. A character, or a spawned item that wasn't applied yet, gives null.
    const auto found = _items.find(id);
    return found == _items.end() ? nullptr : found->second.Get();
}

bool LocationDirector::IsInQuest(const LocationItem& item) const {
    return !item.IsCharacter && _quests.find(item.Id.ToString()) != std::string::npos;
}

int LocationDirector::GetCount(const std::string& type) const {
    // References that have become empty are tested first and not counted.
    return int(std::ranges::count_if(
        _items, [&](const auto& entry) { return entry.second && entry.second->Record.Type == type; }));
}

int LocationDirector::CountContaining(std::string_view part) const {
    return int(std::ranges::count_if(_items, [&](const auto& entry) {
        return entry.second && entry.second->Record.Type.find(part) != std::string::npos;
    }));
}

template <class Function>
void LocationDirector::ForEachCell(const LocationItem& item, Function function) {
    // Runs from the item's own cell toward higher X and Y. An item of size 2 by 3 at (5, 4) gives
    // the six cells from (5, 4) to (6, 6).
    for (int x = 0; x < item.Size().X; ++x)
        for (int y = 0; y < item.Size().Y; ++y)
            function(item.Cell() + Vec2Int{x, y});
}

LocationItem* LocationDirector::Spawn(const MapObjectItemDataOriginal& record) {
    LocationItem* item = LocationItem::Make(_view->IsoWorld(), record.Type);
    if (!item) return nullptr;
    // The item gets its id now but enters neither _items nor _taken, so it is neither saved nor in
    // the way of others until Apply.
    item->Id = Guid::New();
    item->Record = record;
    item->Show();
    return item;
}

void LocationDirector::Take(LocationItem& item) {
    if (item.IsCharacter) return;
    _items[item.Id] = &item;
    ForEachCell(item, [&](Vec2Int cell) {
        // The lookup makes an empty entry for a free cell. If another item is there already, the
        // clash is only logged and the later item takes over the cell.
        Ref<LocationItem>& there = _taken[cell];
        if (there && there.Get() != &item)
            Console::Error(" ====== Attention!!! Dont ignore! Collide mapObjects : " + there->Record.Type +
                           " and " + item.Record.Type + " in position " + std::to_string(cell.X) + ", " +
                           std::to_string(cell.Y));
        there = &item;
    });
}

void LocationDirector::Apply(LocationItem& item) {
    Take(item);
    ClearIndicator();
    ITEMS_CHANGED.Invoke();
}

// Must be called before the item moves, because the cells are found from its present position. It
// stays in _items and so is still counted and saved.
void LocationDirector::Lift(LocationItem& item) {
    ForEachCell(item, [&](Vec2Int cell) {
        const auto there = _taken.find(cell);
        // After a clash the cell may belong to another item, whose entry must stay.
        if (there != _taken.end() && there->second.Get() == &item) _taken.erase(there);
    });
}

void LocationDirector::Remove(LocationItem& item) {
    Lift(item);
    // The id is read before the object is destroyed. For an item that was never applied there is
    // simply nothing to erase.
    _items.erase(item.Id);
    item.Object().Destroy();
    ClearIndicator();
    ITEMS_CHANGED.Invoke();
}

bool LocationDirector::Edit(const LocationItem& item) {
    TileMap& indicator = _view->TileMapIndicator();
    indicator.Clear();
    bool isValid = true;
    ForEachCell(item, [&](Vec2Int cell) {
        const auto there = _taken.find(cell);
        // The item's own cells count as free, so it can be set down where it stands or overlap its
        // old place.
        const bool isFree = there == _taken.end() || !there->second || there->second.Get() == &item;
        indicator.SetTile(cell, _view->BuildIndicatorTile());
        indicator.SetColor(cell, isFree ? Green : Red);
        // The loop goes on after a cell that is taken, so that every cell under the item gets its
        // colour. If one of four is taken, three are green, one is red and the result is false.
        isValid = isValid && isFree;
    });
    return isValid;
}

int LocationDirector::PathCellsCount() const {
    const TileMap& path = _view->TileMapPath();
    const CellArea& area = path.CellBounds();
    int count = 0;
    // The upper bound is exclusive: from X -2 with a width of 3 the columns are -2, -1 and 0.
    // HasTile adds 1 or 0 to the count.
    for (int x = area.Min.X; x < area.Max().X; ++x)
        for (int y = area.Min.Y; y < area.Max().Y; ++y)
            count += path.HasTile({x, y});
    return count;
}

}  // namespace editor

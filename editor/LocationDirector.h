#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "editor/LocationInput.h"
#include "editor/LocationItem.h"
#include "engine/base/Event.h"
#include "engine/world/TileMap.h"
#include "location/view/LocationView.h"

namespace editor {

// The location that is being edited: reads the layout that the game loads, and writes it. What was changed is
// also kept beside the location's drawing, from which the next build makes the same layout again.
class LocationDirector : public Tracked {
public:
    // Where the drawings lie, and the layouts that were made of them.
    static inline std::string Drawings = LOCATIONS_FOLDER;
    static inline std::string Layouts = LAYOUTS_FOLDER;

    static std::vector<std::string> Locations();  // those that there are
    static std::string LayoutFile(const std::string& location);

    // False, and an error in the console, when there is no such location. Then none is loaded.
    bool Load(const std::string& name);
    // Writes the old file or the new one, whatever happens. False when it can't.
    bool Save();
    bool IsLoaded() const { return bool(_view); }
    const std::string& Name() const { return _layout.LocationType; }

    LocationInput& Input() const { return *_view->Object().Get<LocationInput>(); }
    LocationView& View() const { return *_view; }
    Table<int, ZoneData>& Zones() { return _layout.zones; }

    // --- what stands there ---

    std::vector<LocationItem*> Items() const {
        return _view->IsoWorld().GetAllInChildren<LocationItem>(true);
    }
    LocationItem* TryGet(const Guid& id) const;
    // Whether a quest of the location names it. Such a thing had better stay.
    bool IsInQuest(const LocationItem& item) const;
    int GetCount(const std::string& type) const;  // of things of that type
    int CountContaining(std::string_view part) const;
    Event<> ITEMS_CHANGED;

    // A new one, which is not on the map before it is applied.
    LocationItem* Spawn(const MapObjectItemDataOriginal& record);
    void Apply(LocationItem& item);  // takes its cells
    void Lift(LocationItem& item);   // leaves them
    void Remove(LocationItem& item);
    // Whether it may stand where it is; marks its tiles green and red.
    bool Edit(const LocationItem& item);
    void ClearIndicator() { _view->TileMapIndicator().Clear(); }
    int PathCellsCount() const;

private:
    void Unload();
    void AddGrid();
    void Take(LocationItem& item);
    LocationItem* Place(const std::string& type, const MapObjectItemDataOriginal& record, const Guid& id);
    LocationDataOriginal Collect() const;
    template <class Function>
    static void ForEachCell(const LocationItem& item, Function function);

    Ref<LocationView> _view;
    LocationDataOriginal _layout;  // as it was loaded or saved last, but with the zones of the moment
    Table<int, ZoneData> _savedZones;
    std::string _quests;
    // What has no template any more stays in the file.
    Table<Guid, MapObjectItemDataOriginal> _unplaced;
    Table<CharacterType, CharacterItemDataOriginal> _unplacedCharacters;
    std::unordered_map<Guid, Ref<LocationItem>> _items;
    std::map<Vec2Int, Ref<LocationItem>> _taken;
};

}  // namespace editor

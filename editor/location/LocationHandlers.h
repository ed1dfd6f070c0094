#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "editor/context/ContextItem.h"
#include "editor/location/LocationItem.h"

namespace editor {

// What is to be placed next.
class LocationSpawner : public Handler {
public:
    // A record without a type: nothing.
    void SetSelected(const MapObjectItemDataOriginal& record);
    const MapObjectItemDataOriginal& Selected() const { return _selected; }
    Event<> SelectionChange;

    void Spawn(Vec2Int cell);
    Event<const MapObjectItemDataOriginal&> SpawnRequest;

private:
    MapObjectItemDataOriginal _selected;
};

// Finds and counts what stands on the location.
class LocationItems : public Handler {
public:
    void Register(LocationItem& item);
    void Unregister(LocationItem& item);

    LocationObject* Find(const Guid& id) const;  // null when it isn't there
    int GetCount(const std::string& type) const;
    int DebrisCount() const { return CountOf("Debris"); }
    int TreasuresCount() const { return CountOf("Treasure"); }

    Event<const std::string&, int> OnRegister, OnUnregister;  // with the type and how many there are now

private:
    int CountOf(std::string_view part) const;

    std::map<std::string, int> _items;
    std::unordered_map<Guid, Ref<LocationObject>> _objects;
};

// Knows the things that the location's quests name: the designer should leave them there.
class QuestLocationItems : public Handler {
public:
    bool Contains(const Guid& id) const { return _items.contains(id); }

protected:
    void OnInitialize() override;

private:
    void OnLoad(const std::string& location);

    std::unordered_set<Guid> _items;
};

// Knows the cells where scenes make characters stand or walk to.
class CharactersScenariosPoints : public Handler {
public:
    const std::vector<Vec2Int>& GetPoints(const std::string& location);

private:
    std::map<std::string, std::vector<Vec2Int>> _points;
};

}  // namespace editor

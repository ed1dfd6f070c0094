#pragma once

#include "editor/location/LocationDirector.h"
#include "editor/location/LocationHandlers.h"

namespace editor {

// Has the handlers for the loaded location, and for what is placed on it.
class LocationManager : public Manager {
public:
    LocationDirector& Director() const { return *_director; }
    LocationSpawner& Spawner() const { return *_spawner; }
    editor::CharactersScenariosPoints& CharactersScenariosPoints() const { return *_points; }
    LocationItems& Items() const { return *_items; }
    QuestLocationItems& QuestItems() const { return *_questItems; }
    // Null when no location is loaded.
    LocationZones* Zones() const;

protected:
    void OnBindHandlers() override;

private:
    LocationDirector* _director = nullptr;
    LocationSpawner* _spawner = nullptr;
    editor::CharactersScenariosPoints* _points = nullptr;
    LocationItems* _items = nullptr;
    QuestLocationItems* _questItems = nullptr;
};

}  // namespace editor

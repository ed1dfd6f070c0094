/*
 * Creates the handlers for a location and keeps plain pointers to them, so the getters, Zones()
 * included, may be used only after OnBindHandlers has run.
 */
#include "editor/location/LocationManager.h"

namespace editor {

void LocationManager::OnBindHandlers() {
    _director = &Handlers.Add<LocationDirector>();
    _spawner = &Handlers.Add<LocationSpawner>();
    _points = &Handlers.Add<editor::CharactersScenariosPoints>();
    _items = &Handlers.Add<LocationItems>();
    _questItems = &Handlers.Add<QuestLocationItems>();
}

LocationZones* LocationManager::Zones() const {
    EditorLocationMediator* location = _director->Location();
    return location ? &location->Zones() : nullptr;
}

}  // namespace editor

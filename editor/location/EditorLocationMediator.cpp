/*
 * Builds the editor's tools around a location's view and gathers the map back into a layout. The
 * constructor connects the tools with each other, Initialize ties them to the view and starts the
 * spawning last, and Collect reads the items on the map for comparing and saving.
 */
#include "editor/location/EditorLocationMediator.h"

#include "editor/location/LocationCamera.h"
#include "location/objects/MapObjectTouchController.h"

namespace editor {

// Members are built in the order of the header: _zones takes _config.zones, and _input and
// _provider take the validator, so those must stay declared before them.
EditorLocationMediator::EditorLocationMediator(LocationView& view, LocationDataOriginal layout,
                                               ManagersHub& hub)
    : _view(&view),
      _config(std::move(layout)),
      _zones(_config.zones, hub),
      _input(view.Object().Add<LocationTilemapInput>(), _validator, hub),
      _provider(_validator, _input, view, hub),
      _charactersScenariosPoints(hub) {
    Inject(hub);
}

EditorLocationMediator::~EditorLocationMediator() {
    if (_view) _view->Object().Destroy();
}

void EditorLocationMediator::Initialize(std::function<void()> completed) {
    _view->Ground().Get<MapObjectTouchController>()->SetEnabled(false);  // the game's own touches
    LocationCamera::Initialize(*_view, _input, Hub());
    _validator.Initialize(*_view);
    _zones.Initialize(*_view, _input.Tilemap());
    _charactersScenariosPoints.Initialize(*_view, Name());
    _provider.Spawn(_config, std::move(completed));
}

LocationDataOriginal EditorLocationMediator::Collect() const {
    // Starts from the entries that the provider has not placed: one that is missing from the
    // result would count as removed when the layout is saved.
    LocationDataOriginal layout = _provider.Unplaced();
    layout.LocationType = Name();
    layout.zones = _config.zones;
    for (const LocationItem* item : GetItems<LocationItem>()) {
        if (item->ItemId == Guid()) continue;
        if (const auto* object = dynamic_cast<const LocationObject*>(item)) {
            layout.mapObjects.Set(object->Id, object->Record);
        } else if (const auto type = ValueOf<CharacterType>(item->Type())) {
            // A character is stored by its type, with nothing but type and position taken from the
            // map.
            layout.characters.Set(*type, {.Type = *type, .Position = item->Record.Position});
        }
    }
    return layout;
}

}  // namespace editor

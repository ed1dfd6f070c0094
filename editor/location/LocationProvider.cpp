/*
 * Turns records into items on the map. A whole layout comes through Spawn and a single choice of
 * the designer through SpawnRequest, and both use Make to build the item and connect its mediator.
 * Items of the layout are applied and registered at once, while a requested one stays a preview
 * until its edit is applied. Records that can't be made are collected in _unplaced.
 */
#include "editor/location/LocationProvider.h"

#include "editor/context/ManagersHub.h"
#include "editor/location/LocationInput.h"
#include "editor/location/LocationItemMediator.h"
#include "editor/location/LocationManager.h"
#include "editor/location/LocationValidator.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "location/view/LocationView.h"

namespace editor {

LocationProvider::LocationProvider(LocationValidator& validator, LocationInput& input, LocationView& view,
                                   ManagersHub& hub)
    : _validator(validator), _input(input), _view(view) {
    Inject(hub);
    _subscriptions.Add(hub.Location().Spawner().SpawnRequest, on<&LocationProvider::OnSpawnRequest>(this));
}

LocationItem* LocationProvider::Make(const MapObjectItemDataOriginal& record, const Guid& id) {
    LocationItem* item = EditorViewLoader::TryGetView(record.Type, _view.IsoWorld());
    if (!item) return nullptr;
    // Set before the mediator is initialized, since that looks the id up among the quest items.
    if (auto* object = dynamic_cast<LocationObject*>(item)) object->Id = id;
    item->Initialize(record);
    item->Object().Add<LocationItemMediator>().Initialize(_input, Hub());
    return item;
}

void LocationProvider::OnSpawnRequest(const MapObjectItemDataOriginal& record) {
    // The result isn't needed: the mediator hands the item to LocationInput, and so to the
    // preview.
    Make(record, Guid::New());
}

void LocationProvider::Spawn(const LocationDataOriginal& layout, std::function<void()> completed) {
    _view.StartRoutine(Place(layout, std::move(completed)));
}

bool LocationProvider::PlaceOf(const MapObjectItemDataOriginal& record, const Guid& id) {
    LocationItem* item = Make(record, id);
    if (!item) return false;
    _validator.Apply(*item);
    item->Object().Get<LocationItemMediator>()->Register();
    return true;
}

// The layout is taken by value, because the routine goes on over later frames, when the caller's
// own may be gone.
Routine LocationProvider::Place(LocationDataOriginal layout, std::function<void()> completed) {
    constexpr int64_t FrameTime = 12'000;  // microseconds
    int64_t start = Engine::Clock().Microseconds();
    const auto isLate = [&] { return Engine::Clock().Microseconds() - start > FrameTime; };
    for (const auto& [type, record] : layout.characters) {
        const std::string name(NameOf(type));
        // A character is made from its type and position alone, but if that fails the whole record
        // is kept.
        if (!PlaceOf({.Type = name, .Position = record.Position}, {})) _unplaced.characters.Set(type, record);
    }
    for (const auto& [id, record] : layout.mapObjects) {
        if (!PlaceOf(record, id)) _unplaced.mapObjects.Set(id, record);
        // Checked after each thing: at 11 ms the next one still follows in this frame, at 13 ms it
        // waits for the next. The characters before aren't split up, but their time counts.
        if (!isLate()) continue;
        co_await NextFrame();
        start = Engine::Clock().Microseconds();
    }
    // Waits even when the layout is empty, so `completed` never runs in the frame of the last
    // item.
    co_await NextFrame();
    completed();
}

}  // namespace editor

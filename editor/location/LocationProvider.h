#pragma once

#include <functional>

#include "editor/context/ContextItem.h"
#include "editor/location/LocationItem.h"

namespace game {
class LocationView;
}

namespace editor {

class LocationInput;
class LocationValidator;

// Puts items on the loaded location: those of its layout, and those that the designer chooses.
class LocationProvider : public ManagersInjector {
public:
    LocationProvider(LocationValidator& validator, LocationInput& input, LocationView& view,
                     ManagersHub& hub);

    // Places the items over several frames. If the view goes meanwhile, `completed` isn't called.
    void Spawn(const LocationDataOriginal& layout, std::function<void()> completed);

    // Entries whose template is gone. They aren't shown, but are saved as they were.
    const LocationDataOriginal& Unplaced() const { return _unplaced; }

private:
    void OnSpawnRequest(const MapObjectItemDataOriginal& record);
    Routine Place(LocationDataOriginal layout, std::function<void()> completed);
    // Null when there is no such type.
    LocationItem* Make(const MapObjectItemDataOriginal& record, const Guid& id);
    bool PlaceOf(const MapObjectItemDataOriginal& record, const Guid& id);

    LocationValidator& _validator;
    LocationInput& _input;
    LocationView& _view;
    LocationDataOriginal _unplaced;
    Subscriptions _subscriptions;
};

}  // namespace editor

#pragma once

#include <functional>
#include <vector>

#include "editor/location/LocationCharactersScenariosPoints.h"
#include "editor/location/LocationInput.h"
#include "editor/location/LocationProvider.h"
#include "editor/location/LocationValidator.h"
#include "editor/zones/LocationZones.h"
#include "location/view/LocationView.h"

namespace editor {

// A loaded location with all its tools. Ends with its view.
class EditorLocationMediator : public ManagersInjector {
public:
    EditorLocationMediator(LocationView& view, LocationDataOriginal layout, ManagersHub& hub);
    ~EditorLocationMediator() override;

    void Initialize(std::function<void()> completed);

    const std::string& Name() const { return _config.LocationType; }
    LocationView& View() const { return *_view; }
    LocationZones& Zones() { return _zones; }
    LocationInput& Input() { return _input; }
    int PathCellsCount() const { return _validator.PathCellsCount(); }

    template <class T>
    std::vector<T*> GetItems() const {
        return _view->IsoWorld().GetAllInChildren<T>(true);
    }
    // The layout as it stands on the map now.
    LocationDataOriginal Collect() const;

private:
    Ref<LocationView> _view;
    LocationDataOriginal _config;  // as it was loaded, but with the zones as they are now
    LocationValidator _validator;
    LocationZones _zones;
    LocationInput _input;
    LocationProvider _provider;
    LocationCharactersScenariosPoints _charactersScenariosPoints;
};

}  // namespace editor

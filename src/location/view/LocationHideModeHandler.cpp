/*
 * Holds which of two views the location is in and passes it on, first to the listeners and then to
 * each building and decoration on the map, even if the view stays the same.
 */
#include "location/view/LocationHideModeHandler.h"

#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

void LocationHideModeHandler::OnInitialize() {
    Subscribe(Scenarios().Director().Ran(), on<&LocationHideModeHandler::ScenarioStarted>(this));
}

void LocationHideModeHandler::SetMode(bool isDefault) {
    // Set before the listeners are called, so IsDefaultMode already gives them the new view.
    _isDefaultMode = isDefault;
    _onViewChanged.Invoke(isDefault);
    const LocationDataHandler& data = LocationManager().DataHandler();
    for (const MapObjects& objects : {data.MapBuildingPool().All(), data.MapDecorPool().All()}) {
        for (const Ref<MapObjectBase>& object : objects) {
            if (object) object->SetShowMode(isDefault);
        }
    }
}

}  // namespace game

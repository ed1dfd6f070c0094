/*
 * Tells whether a location is offered by looking for its enum name, as text, in the list from the
 * design settings.
 */
#include "location/loading/LocationAvailableHandler.h"

#include "engine/base/Contains.h"
#include "net/DesignModelManager.h"

namespace game {

bool LocationAvailableHandler::IsLocationAvailable(LocationType type) const {
    const auto settings = DesignModelManager().GameObjectsSettings.Settings();
    const std::vector<std::string>& available = settings->GeneralSettings.AvailableLocations;
    return Contains(available, NameOf(type));
}

}  // namespace game

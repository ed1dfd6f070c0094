#include "location/loading/LocationAvailableHandler.h"

#include <algorithm>

#include "net/DesignModelManager.h"

namespace game {

bool LocationAvailableHandler::IsLocationAvailable(LocationType type) const {
    const auto settings = DesignModelManager().GameObjectsSettings.Settings();
    const std::vector<std::string>& available = settings->GeneralSettings.AvailableLocations;
    return std::ranges::find(available, NameOf(type)) != available.end();
}

}  // namespace game

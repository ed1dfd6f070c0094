/*
 * Creates the handlers of the location from the rows of LOCATION_HANDLERS. Each is handed to
 * AddHandler, and the address of what that returns goes into the field that its getter reads. The
 * includes are needed because make_unique must know the whole class, while the header only
 * declares it.
 */
#include "location/LocationManager.h"

#include <memory>

#include "characters/LocationCharacterHandler.h"
#include "characters/LocationPetHandler.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationAvailableHandler.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/loading/LocationNewPlayerStartGameHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/player/LocationExplorationPointsHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationMarketNotificationHandler.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "location/view/LocationUISpecialEffectHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "quests/hints/LocationHintHandler.h"

namespace game {

void LocationManager::InitializeHandlers() {
// The row of Path becomes _Path = &AddHandler(std::make_unique<LocationPathHandler>()). Rows run
// from top to bottom, so while one handler is constructed, the fields of later rows are still null
// and their getters must not be used.
#define CREATE(getter, type) _##getter = &AddHandler(std::make_unique<type>());
    LOCATION_HANDLERS(CREATE)
#undef CREATE
}

}  // namespace game

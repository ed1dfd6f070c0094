#include "location/LocationManager.h"

#include <memory>

#include "characters/LocationCharacterHandler.h"
#include "characters/LocationPetHandler.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "location/LocationAvailableHandler.h"
#include "location/LocationBuildingSkinHandler.h"
#include "location/LocationConfigHandler.h"
#include "location/LocationDataHandler.h"
#include "location/LocationHideModeHandler.h"
#include "location/LocationLoadHandler.h"
#include "location/LocationManagementHandler.h"
#include "location/LocationNewPlayerStartGameHandler.h"
#include "location/LocationRecordHandlers.h"
#include "location/LocationSaveDataHandler.h"
#include "location/LocationScenarioProgressHandler.h"
#include "location/LocationStorageHandler.h"
#include "location/LocationTreasureBonusHandler.h"
#include "location/LocationUISpecialEffectHandler.h"
#include "location/LocationWorkersHandler.h"
#include "location/input/LocationInputHandler.h"
#include "location/paths/LocationPathHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "quests/LocationHintHandler.h"

namespace game {

void LocationManager::InitializeHandlers() {
#define CREATE(getter, type) _##getter = &AddHandler(std::make_unique<type>());
    LOCATION_HANDLERS(CREATE)
#undef CREATE
}

}  // namespace game

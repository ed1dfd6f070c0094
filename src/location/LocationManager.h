/*
 * Keeps one list of handlers and expands it several times with different macros: here into forward
 * declarations, getters and fields, and in InitializeHandlers into the code that creates them. A
 * getter and its field therefore can't drift apart. A new handler takes one row, at the place
 * where its turn should come, and the include of its header where the handlers are created.
 */
#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The handlers of the location: getter and class. They are created, initialised and disposed in this order.
#define LOCATION_HANDLERS(ROW)                                         \
    ROW(DataHandler, LocationDataHandler)                              \
    ROW(Management, LocationManagementHandler)                         \
    ROW(AvailableHandler, LocationAvailableHandler)                    \
    ROW(Zones, LocationZonesHandler)                                   \
    ROW(LocationConfig, LocationConfigHandler)                         \
    ROW(LocationSaveData, LocationSaveDataHandler)                     \
    ROW(Loader, LocationLoadHandler)                                   \
    ROW(Input, LocationInputHandler)                                   \
    ROW(Path, LocationPathHandler)                                     \
    ROW(NewPlayerStartGameHandler, LocationNewPlayerStartGameHandler)  \
    ROW(Characters, LocationCharacterHandler)                          \
    ROW(CameraOptions, LocationCameraOptionsHandler)                   \
    ROW(MapObjectSettings, LocationMapObjectSettingsHandler)           \
    ROW(PetHandler, LocationPetHandler)                                \
    ROW(OrderBoard, LocationOrderBoardHandler)                         \
    ROW(Delivery, LocationDeliveryHandler)                             \
    ROW(ScenarioProgress, LocationScenarioProgressHandler)             \
    ROW(DailyTask, LocationDailyTaskHandler)                           \
    ROW(ResourceTask, LocationResourceTaskHandler)                     \
    ROW(Hint, LocationHintHandler)                                     \
    ROW(LocationStorage, LocationStorageHandler)                       \
    ROW(LocationMarketNotification, LocationMarketNotificationHandler) \
    ROW(TreasureBonus, LocationTreasureBonusHandler)                   \
    ROW(TreasureLock, LocationTreasureLockHandler)                     \
    ROW(Workers, LocationWorkersHandler)                               \
    ROW(ExplorationPoints, LocationExplorationPointsHandler)           \
    ROW(BuildingSkin, LocationBuildingSkinHandler)                     \
    ROW(HideMode, LocationHideModeHandler)                             \
    ROW(SpecialEffect, LocationUISpecialEffectHandler)

// A declaration is enough here, as the getters return references and the fields are pointers.
// Whoever calls a method of a handler has to include that handler's own header.
#define FORWARD(getter, type) class type;
LOCATION_HANDLERS(FORWARD)
#undef FORWARD

// Everything about the locations, and the one that the player is in:
//
//     LocationManager().Path().CharactersPath().GetMapObjectByTilePosition(tile);
//
// The handlers stay when the player travels; each load of a location sets them up anew.
class LocationManager : public BaseManager {
public:
    // Has to run before any getter is used, since it fills the fields.
    void InitializeHandlers() override;

// The row of Path becomes LocationPathHandler& Path() const { return *_Path; }. The manager may be
// const and still give out a handler that can be changed. There is no check for null.
#define GETTER(getter, type) \
    type& getter() const {   \
        return *_##getter;   \
    }
    LOCATION_HANDLERS(GETTER)
#undef GETTER

private:
// Plain pointers that own nothing: the unique_ptr of each handler is passed on to AddHandler.
#define FIELD(getter, type) type* _##getter = nullptr;
    LOCATION_HANDLERS(FIELD)
#undef FIELD
};

}  // namespace game

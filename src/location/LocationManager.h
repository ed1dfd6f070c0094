#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"

namespace game {

class LocationLoadHandler;

using LocationManagementHandler = ProfileBlockHandler<&ClientProfile::LocationManagementData>;
using LocationPetHandler = ProfileBlockHandler<&ClientProfile::LocationPetsData>;
using LocationOrderBoardHandler = ProfileBlockHandler<&ClientProfile::LocationOrderBoardData>;
using LocationDeliveryHandler = ProfileBlockHandler<&ClientProfile::LocationDeliveryData>;
using LocationScenarioProgressHandler = ProfileBlockHandler<&ClientProfile::ScenariosProgressData>;
using LocationDailyTaskHandler = ProfileBlockHandler<&ClientProfile::LocationDailyTaskData>;
using LocationResourceTaskHandler = ProfileBlockHandler<&ClientProfile::LocationsResourceTaskData>;
using LocationStorageHandler = ProfileBlockHandler<&ClientProfile::LocationStorageData>;
using LocationMarketNotificationHandler =
    ProfileBlockHandler<&ClientProfile::LocationMarketObjectNotificationData>;
using LocationTreasureBonusHandler = ProfileBlockHandler<&ClientProfile::LocationTreasureBonusData>;
using LocationTreasureLockHandler = ProfileBlockHandler<&ClientProfile::LocationTreasureLockData>;
using LocationWorkersHandler = ProfileBlockHandler<&ClientProfile::LocationAdditionalWorkersData>;
using LocationExplorationPointsHandler = ProfileBlockHandler<&ClientProfile::LocationExplorationPointsData>;
using LocationBuildingSkinHandler = ProfileBlockHandler<&ClientProfile::LocationBuildingSkinData>;

// The location that the player is in, made of the handlers of everything that happens there.
class LocationManager : public BaseManager {
public:
    void InitializeHandlers() override;

    LocationLoadHandler& Loader() { return *_loader; }
    LocationManagementHandler& Management() { return *_management; }
    LocationPetHandler& PetHandler() { return *_petHandler; }
    LocationOrderBoardHandler& OrderBoard() { return *_orderBoard; }
    LocationDeliveryHandler& Delivery() { return *_delivery; }
    LocationScenarioProgressHandler& ScenarioProgress() { return *_scenarioProgress; }
    LocationDailyTaskHandler& DailyTask() { return *_dailyTask; }
    LocationResourceTaskHandler& ResourceTask() { return *_resourceTask; }
    LocationStorageHandler& LocationStorage() { return *_locationStorage; }
    LocationMarketNotificationHandler& LocationMarketNotification() { return *_locationMarketNotification; }
    LocationTreasureBonusHandler& TreasureBonus() { return *_treasureBonus; }
    LocationTreasureLockHandler& TreasureLock() { return *_treasureLock; }
    LocationWorkersHandler& Workers() { return *_workers; }
    LocationExplorationPointsHandler& ExplorationPoints() { return *_explorationPoints; }
    LocationBuildingSkinHandler& BuildingSkin() { return *_buildingSkin; }

private:
    LocationLoadHandler* _loader = nullptr;
    LocationManagementHandler* _management = nullptr;
    LocationPetHandler* _petHandler = nullptr;
    LocationOrderBoardHandler* _orderBoard = nullptr;
    LocationDeliveryHandler* _delivery = nullptr;
    LocationScenarioProgressHandler* _scenarioProgress = nullptr;
    LocationDailyTaskHandler* _dailyTask = nullptr;
    LocationResourceTaskHandler* _resourceTask = nullptr;
    LocationStorageHandler* _locationStorage = nullptr;
    LocationMarketNotificationHandler* _locationMarketNotification = nullptr;
    LocationTreasureBonusHandler* _treasureBonus = nullptr;
    LocationTreasureLockHandler* _treasureLock = nullptr;
    LocationWorkersHandler* _workers = nullptr;
    LocationExplorationPointsHandler* _explorationPoints = nullptr;
    LocationBuildingSkinHandler* _buildingSkin = nullptr;
};

}  // namespace game

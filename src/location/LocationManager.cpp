#include "location/LocationManager.h"

#include "location/LocationLoadHandler.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/QuestRecords.h"

namespace game {

void LocationManager::InitializeHandlers() {
    const auto add = [this]<class T>(T*& handler, const char* file) {
        handler = &AddHandler(std::make_unique<T>(file));
    };
    add(_management, "LocationManagement");
    add(_petHandler, "LocationPets");
    add(_orderBoard, "LocationOrderBoard");
    add(_delivery, "LocationDelivery");
    add(_scenarioProgress, "LocationScenarioProgress");
    add(_dailyTask, "LocationDailyTask");
    add(_resourceTask, "LocationResourceTasks");
    add(_locationStorage, "LocationStorage");
    add(_locationMarketNotification, "LocationMarketNotification");
    add(_treasureBonus, "LocationTreasureBonus");
    add(_treasureLock, "LocationTreasureLock");
    add(_workers, "LocationAdditionalWorkers");
    add(_explorationPoints, "LocationExplorationPoints");
    add(_buildingSkin, "LocationBuildingSkin");
    _loader = &AddHandler(std::make_unique<LocationLoadHandler>());
}

}  // namespace game

#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "core/types/GameValue.h"
#include "engine/base/Math.h"
#include "engine/base/Time.h"
#include "net/records/Amounts.h"
#include "ui/WindowData.h"

namespace game {

// What plots and animals hand over to their windows.

// A crop or a tree that can be planted.
struct PlantData {
    std::string AssetName;
    GameValue Product = GameValue::None;
    int UnlockLevel = 0;
    ResourceAmountModel Price;
    Duration ProduceTime;
    int ExplorationPointsAmount = 0;  // that the player must have
};

// UI_Window_PlantContainer
struct WindowPlantingContainerData : WindowData {
    using Choice = std::function<void(const std::string& assetName)>;

    WindowPlantingContainerData(std::vector<PlantData> plants, Choice onCurrentPlantChanged)
        : CurrentPossiblePlants(std::move(plants)), OnCurrentPlantChanged(std::move(onCurrentPlantChanged)) {}
    std::vector<PlantData> CurrentPossiblePlants;  // by unlock level
    Choice OnCurrentPlantChanged;                  // the player is about to plant it
};

// UI_Window_HarvestReap
struct WindowHarvestReapData : WindowData {
    explicit WindowHarvestReapData(const Vec3& position) : IconWorldPosition(position) {}
    Vec3 IconWorldPosition;
};

// UI_Window_FeedObjectContainer
struct WindowFeedObjectContainerData : WindowData {
    WindowFeedObjectContainerData(GameValue resource, std::string feedType)
        : Resource(resource), FeedType(std::move(feedType)) {}
    GameValue Resource;    // one is used up for each feeder
    std::string FeedType;  // the type of the feeder
};

}  // namespace game
